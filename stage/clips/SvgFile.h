#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <pugixml.hpp>
#include <string>
#include <vector>

namespace stage {

// One clip file as it was read.
struct SvgFile {
    std::string Name;
    std::string Text;
    pugi::xml_document Tree;
    std::map<std::string, pugi::xml_node, std::less<>> Ids;

    int LineAt(ptrdiff_t offset) const;
};

// A place in one of the files.
struct SvgNode {
    const SvgFile* File = nullptr;
    pugi::xml_node Node;

    explicit operator bool() const { return bool(Node); }
    std::string Value(const char* attribute) const { return Node.attribute(attribute).value(); }
    bool Has(const char* attribute) const { return bool(Node.attribute(attribute)); }
    std::string Tag() const { return Node.name(); }
    std::string Place() const;
    // Only what is drawn or groups drawings; notes of editors are left out.
    std::vector<SvgNode> Children() const;
};

// All files of a folder, and what is wrong with them.
class SvgFiles {
public:
    explicit SvgFiles(const std::filesystem::path& folder);

    const std::vector<std::unique_ptr<SvgFile>>& All() const { return _files; }
    // What "#id" or "file.svg#id" points at; nothing when it is not there.
    SvgNode Find(const SvgFile& from, const std::string& link) const;

    void Fault(const SvgNode& at, const std::string& what);
    void Fault(const std::string& place, const std::string& what);
    std::vector<std::string> Faults() const { return _faults; }

private:
    void Read(const std::filesystem::path& path);
    void ListIds(SvgFile& file, pugi::xml_node node);

    std::vector<std::unique_ptr<SvgFile>> _files;
    std::vector<std::string> _faults;
};

}  // namespace stage
