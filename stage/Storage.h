#pragma once

#include <filesystem>
#include <string>

namespace stage {

// Named texts that outlive the program, one file each.
class TextStore {
public:
    explicit TextStore(std::filesystem::path folder) : _folder(std::move(folder)) {}
    TextStore(const TextStore&) = delete;
    ~TextStore();

    // Keeps other programs from doing the same, as long as this store is there. False when one of
    // them was first.
    bool Claim();

    // Empty when there is none.
    std::string Read(const std::string& name) const;
    // False when the text could not be kept; the old one is then still there.
    bool Write(const std::string& name, const std::string& text) const;
    // Whether a text of that length could be kept now. Quick enough to be asked between two frames.
    bool HasRoomFor(size_t length) const;

    // Where this system keeps the data of its users' programs.
    static std::filesystem::path UserFolder(const std::string& program);

private:
    std::filesystem::path _folder;
    int _claim = -1;
};

}  // namespace stage
