#include "stage/Storage.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <cstdlib>
#include <fstream>
#include <sstream>

namespace stage {
namespace {

// Names lead to files of the folder itself. Those with a dot in front are kept for texts that are
// still being written.
bool IsName(const std::string& name) {
    return !name.empty() && name[0] != '.' && name.find('/') == std::string::npos &&
           name.find('\0') == std::string::npos;
}

bool WriteAll(int file, const std::string& text) {
    for (size_t done = 0; done < text.size();) {
        ssize_t count = write(file, text.data() + done, text.size() - done);
        if (count <= 0) return false;
        done += size_t(count);
    }
    return true;
}

// Flushed texts survive a loss of power; that takes a while.
bool WriteFile(const std::filesystem::path& path, const std::string& text, bool flushes) {
    int file = open(path.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    if (file < 0) return false;
    bool isWritten = WriteAll(file, text) && (!flushes || fsync(file) == 0);
    return close(file) == 0 && isWritten;
}

}  // namespace

TextStore::~TextStore() {
    if (_claim >= 0) close(_claim);
}

bool TextStore::Claim() {
    std::error_code failed;
    std::filesystem::create_directories(_folder, failed);
    if (_claim < 0)
        _claim = open((_folder / ".claim").c_str(), O_WRONLY | O_CREAT | O_CLOEXEC, 0600);
    // Where nothing can be written, nobody is in the way of anybody.
    return _claim < 0 || flock(_claim, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}

std::string TextStore::Read(const std::string& name) const {
    if (!IsName(name)) return "";
    std::ifstream file(_folder / name, std::ios::binary);
    std::ostringstream text;
    text << file.rdbuf();
    return text.str();
}

bool TextStore::Write(const std::string& name, const std::string& text) const {
    if (!IsName(name)) return false;
    std::error_code failed;
    std::filesystem::create_directories(_folder, failed);
    std::filesystem::path unfinished = _folder / ("." + name);
    if (WriteFile(unfinished, text, true)) {
        std::filesystem::rename(unfinished, _folder / name, failed);
        if (!failed) return true;
    }
    std::filesystem::remove(unfinished, failed);
    return false;
}

bool TextStore::HasRoomFor(size_t length) const {
    std::error_code failed;
    std::filesystem::create_directories(_folder, failed);
    std::filesystem::path trial = _folder / ".room";
    bool hasRoom = WriteFile(trial, std::string(length, ' '), false);
    std::filesystem::remove(trial, failed);
    return hasRoom;
}

std::filesystem::path TextStore::UserFolder(const std::string& program) {
    // The convention knows only absolute paths.
    const char* data = std::getenv("XDG_DATA_HOME");
    if (data && *data == '/') return std::filesystem::path(data) / program;
    const char* home = std::getenv("HOME");
    return std::filesystem::path(home ? home : ".") / ".local/share" / program;
}

}  // namespace stage
