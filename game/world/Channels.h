#pragma once

#include <string>

// Where a Vexling shows videos.
struct Channel {
    std::string Vexling;
    // Stands after Document::VideoChannelsUrl in the address of the channel.
    std::string Name;
    // What the rules board opens, for the four whose cameras work. Without one it tells what the
    // camera shows.
    std::string VideoUrl;
};

// Of "QUENNA".
Channel& ChannelOf(const std::string& vexling);
