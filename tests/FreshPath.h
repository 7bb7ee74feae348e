#pragma once

#include <unistd.h>

#include <filesystem>
#include <string>

// Where nothing lies yet, and nobody else writes: tests run side by side.
inline std::filesystem::path FreshPath() {
    static int count = 0;
    auto name = "vexlings-" + std::to_string(getpid()) + "-" + std::to_string(count++);
    std::filesystem::path path = std::filesystem::temp_directory_path() / name;
    std::filesystem::remove_all(path);
    return path;
}
