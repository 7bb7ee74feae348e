#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <vector>

#include "stage/ClipClass.h"

namespace stage {

// Reads all clip files of a folder into the library. Answers every mistake in them, each with file
// and line; classes with a mistake are there as far as they could be read.
std::vector<std::string> ReadClipFiles(const std::filesystem::path& folder, Library& library);

// The same, class by class, so that something can be shown meanwhile.
class ClipLoading {
public:
    ClipLoading(const std::filesystem::path& folder, Library& library);
    ~ClipLoading();

    // This class now, with all that it holds.
    void Read(const std::string& name);
    // False once all are read.
    bool ReadNext();
    // How much is read, from 0 to 1.
    double Share() const;
    std::vector<std::string> Faults() const;

private:
    struct Files;
    std::unique_ptr<Files> _files;
};

}  // namespace stage
