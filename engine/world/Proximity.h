#pragma once

#include <optional>

namespace stage {
class Clip;
}

// The heights of a room between which characters change their size.
struct ProximityRange {
    double Front = 0;
    double Bottom = 0;
    double Percent = 15;
};

// How much larger than drawn a character is at the height y. A character that started in front of
// the range shrinks on its way back, any other grows on its way forward. Nothing: keep the size.
std::optional<double> ProximityFactor(const ProximityRange& range, double startY, double y,
                                      bool forced);

// Gives a character, the controlled one unless given, the size for where it stands.
void ProcessProximity(stage::Clip* clip = nullptr, bool forced = false);
