#pragma once

#include <string>
#include <string_view>

// One branch of a DECIDE task.
struct objCondition {
    // Terms joined by ";" that must all hold, or "ELSE".
    std::string CondText;
    // The task of the same flow that starts when they do.
    std::string TargetTask;

    // What some operators need besides their argument.
    std::string ItemName;
    std::string CharacterName;
    std::string MovieName;
    std::string Movie1;
    std::string Movie2;
    // How far apart two clips may be to count as being at one place.
    double DeltaX = 20;
    double DeltaY = 20;
    // The pointer as it is now, not where it was last released.
    bool UseLiveMouse = false;
};

// Whether a decision knows the operator of a term: "HAVE" of "HAVE@KEY".
bool IsOperator(std::string_view name);
