/*
 * Ties together the SVG files, the pose table and the class reader for one folder, and lets the
 * classes be read in one go or one at a time. Faults of the pose table come first in the answer,
 * then those the SVG files have gathered so far.
 */
#include "stage/clips/ClipFiles.h"

#include "stage/clips/CheckWords.h"
#include "stage/clips/ClipReader.h"
#include "stage/clips/PoseTable.h"
#include "stage/clips/SvgFile.h"

namespace stage {

// Poses must stand before PoseFaults, which its Read fills. Reader is made last, after CheckWords,
// from the other members.
struct ClipLoading::Files {
    Files(const std::filesystem::path& folder, Library& library)
        : Drawn(folder), PoseFaults(Poses.Read(folder / "poses.txt")) {
        CheckWords(Drawn);
        Reader.emplace(Drawn, Poses, library);
    }

    SvgFiles Drawn;
    PoseTable Poses;
    std::vector<std::string> PoseFaults;
    std::optional<ClipReader> Reader;
};

ClipLoading::ClipLoading(const std::filesystem::path& folder, Library& library)
    : _files(std::make_unique<Files>(folder, library)) {}

// Files is complete only here, and unique_ptr needs that to delete it.
ClipLoading::~ClipLoading() = default;

void ClipLoading::Read(const std::string& name) { _files->Reader->Read(name); }

bool ClipLoading::ReadNext() { return _files->Reader->ReadNext(); }

double ClipLoading::Share() const { return _files->Reader->ShareRead(); }

std::vector<std::string> ClipLoading::Faults() const {
    std::vector<std::string> faults = _files->PoseFaults;
    std::vector<std::string> found = _files->Drawn.Faults();
    faults.insert(faults.end(), found.begin(), found.end());
    return faults;
}

std::vector<std::string> ReadClipFiles(const std::filesystem::path& folder, Library& library) {
    ClipLoading loading(folder, library);
    while (loading.ReadNext()) {
    }
    return loading.Faults();
}

}  // namespace stage
