/*
 * Holds one table of channels, shared by all callers: what one writes through the reference, the
 * next one reads.
 */
#include "game/world/Channels.h"

#include <algorithm>

Channel& ChannelOf(const std::string& vexling) {
    static Channel channels[] = {
        {"QUENNA", "Quenna", ""}, {"YSELDE", "Yselde", ""}, {"DUSTO", "Dusto", ""},
        {"TAMBLO", "Tamblo", ""}, {"QUORRIN", "Quorrin"},   {"HOLLIS", "Hollis"},
        {"KETTARO", "Kettaro"},
    };
    return *std::ranges::find(channels, vexling, &Channel::Vexling);
}
