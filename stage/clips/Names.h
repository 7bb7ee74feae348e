#pragma once

#include <cctype>
#include <string_view>

namespace stage {

// Names that make a group a clip of its own: "mcDisco", "btnPlay", "txtTitle".
inline bool IsClipName(std::string_view name) {
    for (std::string_view start : {"mc", "btn", "mov", "txt"}) {
        if (!name.starts_with(start) || name.size() == start.size()) continue;
        char next = name[start.size()];
        if (std::isupper(static_cast<unsigned char>(next)) ||
            std::isdigit(static_cast<unsigned char>(next)))
            return true;
    }
    return false;
}

}  // namespace stage
