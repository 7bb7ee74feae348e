/*
 * Turns played frames into numbered PNG files, one folder for each test. The constructor reads the
 * settings once, and Expose counts each frame and paints those that fit. With no folder set it
 * just counts.
 */
#include "tests/plays/Film.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>

#include "stage/Stage.h"

namespace {

std::string Setting(const char* name) {
    const char* value = std::getenv(name);
    return value ? value : "";
}

}  // namespace

Film::Film() : _folder(Setting("VEXLINGS_FILM")) {
    if (_folder.empty()) return;
    // Needs a running test: outside one, GoogleTest returns null here.
    const testing::TestInfo& play = *testing::UnitTest::GetInstance()->current_test_info();
    _folder /= std::string(play.test_suite_name()) + "." + play.name();
    std::filesystem::create_directories(_folder);

    std::string frames = Setting("VEXLINGS_FRAMES");
    if (frames.find('-') == std::string::npos) {
        if (!frames.empty()) _every = std::atoi(frames.c_str());
    } else {
        _every = 1;
        // For "270-330" the reading stops after two numbers, and _every stays 1.
        std::sscanf(frames.c_str(), "%d-%d/%d", &_first, &_last, &_every);
    }
    // A zero would divide by zero in Expose.
    _every = std::max(_every, 1);
}

void Film::Expose(const stage::Clip& root, const std::string& room, const std::string& step) {
    _frame++;
    // With "270-330/2" this lets through 270, 272 and so on up to 330.
    if (_folder.empty() || _frame < _first || _frame > _last || (_frame - _first) % _every) return;
    char number[16];
    std::snprintf(number, sizeof number, "%05d ", _frame);
    std::string name = number + room + " " + step + ".png";
    // A slash would be taken for a folder.
    std::ranges::replace(name, '/', '-');
    stage::WritePng(_painter.Paint(root, {0, 0, stage::kWidth, stage::kHeight}, 1), _folder / name);
}
