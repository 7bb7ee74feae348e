/*
 * Turns a tree of clips into text and two texts into a short report, so that tests can compare
 * whole scenes as strings.
 */
#include "tests/storage/Compare.h"

#include <sstream>

#include "engine/core/Value.h"
#include "stage/Clip.h"

std::string Look(const stage::Clip& clip) {
    // A hidden clip hides its children too, so changes below it do not count.
    if (!clip.Visible || clip.Alpha <= 0) return "";
    std::string seen = clip.Name + " " + std::to_string(clip.Frame());
    for (double number : {clip.X, clip.Y, clip.ScaleX, clip.ScaleY, clip.Rotation, clip.Alpha})
        seen += " " + NumberToText(number);
    if (clip.Text) seen += " " + clip.Text->Text;
    if (clip.Mask) seen += " in " + clip.Mask->Name;
    seen += "\n";
    for (const stage::Clip* child : clip.Children()) seen += Look(*child);
    return seen;
}

std::string Differences(const std::string& one, const std::string& other) {
    if (one == other) return "";
    // This heading keeps the answer from being empty when one text merely goes on longer than the
    // other.
    std::string found = "They differ\n";
    std::string record;
    std::istringstream left(one);
    std::istringstream right(other);
    for (std::string a, b; std::getline(left, a) && std::getline(right, b);) {
        size_t name = a.find("_$#|_");
        if (name != a.npos) record = a.substr(name, 40);
        if (a != b && found.size() < 2000) found += record + ": " + a + " / " + b + "\n";
    }
    return found;
}
