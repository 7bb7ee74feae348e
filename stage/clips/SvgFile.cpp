/*
 * Loads the .svg files of a folder, indexes their elements by id and resolves links between them.
 * The constructor does all the reading, after which Find only looks up what ListIds has gathered.
 * Whatever goes wrong becomes a line in one list of faults, and reading goes on. An SvgNode holds
 * a bare pointer to its file, so it must not outlive the SvgFiles that owns the file.
 */
#include "stage/clips/SvgFile.h"

#include <algorithm>
#include <fstream>
#include <iterator>

namespace stage {

int SvgFile::LineAt(ptrdiff_t offset) const {
    offset = std::clamp<ptrdiff_t>(offset, 0, Text.size());
    return 1 + int(std::count(Text.begin(), Text.begin() + offset, '\n'));
}

std::string SvgNode::Place() const {
    return File->Name + ":" + std::to_string(File->LineAt(Node.offset_debug()));
}

std::vector<SvgNode> SvgNode::Children() const {
    std::vector<SvgNode> children;
    for (pugi::xml_node child : Node.children()) {
        if (child.type() != pugi::node_element) continue;
        std::string tag = child.name();
        // A colon marks a tag with a namespace prefix. Elements in defs are skipped here, yet
        // ListIds goes through them too, so links still reach them.
        bool isNote = tag.find(':') != tag.npos || tag == "metadata" || tag == "title" ||
                      tag == "desc" || tag == "defs";
        if (!isNote) children.push_back({File, child});
    }
    return children;
}

SvgFiles::SvgFiles(const std::filesystem::path& folder) {
    std::vector<std::filesystem::path> paths;
    std::error_code error;
    for (const auto& entry : std::filesystem::directory_iterator(folder, error))
        if (entry.path().extension() == ".svg") paths.push_back(entry.path());
    if (error) Fault(folder.string(), "cannot be read: " + error.message());
    // Directory iterators promise no order; sorting keeps files and faults in the same order on
    // each run.
    std::sort(paths.begin(), paths.end());
    for (const std::filesystem::path& path : paths) Read(path);
}

void SvgFiles::Read(const std::filesystem::path& path) {
    auto file = std::make_unique<SvgFile>();
    file->Name = path.filename().string();
    std::ifstream stream(path, std::ios::binary);
    file->Text.assign(std::istreambuf_iterator<char>(stream), {});
    // load_buffer parses a copy, so Text keeps its line breaks for LineAt to count.
    pugi::xml_parse_result result = file->Tree.load_buffer(file->Text.data(), file->Text.size());
    if (!result)
        Fault(file->Name + ":" + std::to_string(file->LineAt(result.offset)), result.description());
    ListIds(*file, file->Tree);
    _files.push_back(std::move(file));
}

void SvgFiles::ListIds(SvgFile& file, pugi::xml_node node) {
    for (pugi::xml_node child : node.children()) {
        if (pugi::xml_attribute id = child.attribute("id"))
            if (!file.Ids.try_emplace(id.value(), child).second)
                Fault({&file, child}, "a second id \"" + std::string(id.value()) + "\"");
        ListIds(file, child);
    }
}

SvgNode SvgFiles::Find(const SvgFile& from, const std::string& link) const {
    size_t hash = link.find('#');
    if (hash == link.npos) return {};
    std::string name = link.substr(0, hash);
    for (const std::unique_ptr<SvgFile>& file : _files) {
        // A link without a file name, such as "#lamp", is looked up only in the file it stands in.
        if (name.empty() ? file.get() != &from : file->Name != name) continue;
        auto found = file->Ids.find(std::string_view(link).substr(hash + 1));
        if (found != file->Ids.end()) return {file.get(), found->second};
    }
    return {};
}

void SvgFiles::Fault(const SvgNode& at, const std::string& what) { Fault(at.Place(), what); }

void SvgFiles::Fault(const std::string& place, const std::string& what) {
    std::string line = place + ": " + what;
    // A drawing that is used often is read as often.
    if (std::find(_faults.begin(), _faults.end(), line) == _faults.end()) _faults.push_back(line);
}

}  // namespace stage
