/*
 * Runs the whole program without a window, under a clock that the tests move. Start builds a new
 * Main over the kept folder, Tick moves clock, sound and stage on together, and Press, Load, Page
 * and Shows act on that run or look into it. Start has to come before all of these, as they use
 * Run unchecked.
 */
#include "tests/shell/Program.h"

#include <gtest/gtest.h>

#include "engine/core/Log.h"
#include "engine/run/Loader.h"
#include "game/world/GameWorld.h"
#include "stage/clips/ClipFiles.h"
#include "tests/FreshPath.h"

using stage::Clip;

const stage::Library& GameClips() {
    static stage::Library library;
    // Static, so that the files are read once for all tests.
    static auto faults = stage::ReadClipFiles(ASSETS "/clips", library);
    return library;
}

Program::Program() : Folder(FreshPath()), Sounds(ASSETS "/sounds") {}

Program::~Program() {
    // The run has to be gone before its folder is removed, and before the store it refers to.
    Run.reset();
    std::error_code ignored;
    std::filesystem::remove_all(Folder, ignored);
}

void Program::Start(const std::string& language, const std::string& wanted) {
    // The old Main holds a reference to the old store and must go before that is replaced. Now is
    // not set back, so time goes on across restarts.
    Run.reset();
    // Nothing can be stored below a file.
    Store = std::make_unique<stage::TextStore>(DiskIsFull ? "/dev/null/full" : Folder);
    stage::Outside outside;
    outside.Clock = [this] { return Now; };
    outside.OpenLink = [this](const std::string& address) { OpenedLinks.push_back(address); };
    Run = std::make_unique<Main>(GameClips(), Sounds, *Store, outside);
    Run->Game.Language = language;
    Run->Game.SkipPresentation = SkipsMenus;
    if (!Room.empty()) BeginIn(Room, Run->Game);
    Run->Game.Restart = [this] { Restarts++; };
    Run->Game.ShowError = [](const std::string&) {};
    Run->Start(wanted);
}

void Program::Tick(int frames) {
    while (frames-- > 0) {
        // Asked anew for each frame, because the rate changes during play: 40 ms at 25 frames a
        // second, 1000 ms at the paused rate of 1.
        double passed = 1000 / Run->Stage.FrameRate();
        Now += passed;
        Sounds.Advance(passed);
        Run->Stage.Tick();
    }
}

bool Program::Press(const std::string& part) {
    // Pages of the menus answer once they have landed.
    const Clip* menus = Root("mcPresentation");
    while (menus && !menus->TakesInput) Tick();
    Clip* button = Root(part);
    if (!button) return false;
    const Clip* face = button->Child("mcFace");
    stage::Point at = (face ? face : button)->StageBounds().Centre();
    Run->Stage.PointerMove(at);
    Run->Stage.ServeEvents();
    // Noted before the press, which may change the page. The press is made even if something else
    // lies on top; only the result tells.
    bool isFree = Run->Stage.UnderPointer() == button;
    Run->Stage.PointerDown(at);
    Run->Stage.PointerUp(at);
    Run->Stage.PointerGone();
    Run->Stage.ServeEvents();
    return isFree;
}

void Program::Load() {
    // Gives up after 2000 frames and reports the last log message, without ending the test.
    for (int i = 0; i < 2000 && Run->Playing.GameState != Engine::StatePlaying; i++) Tick();
    EXPECT_TRUE(Run->Playing.Loading->LoadingDone) << Run->Playing.Log->LastMessage;
}

std::string Program::Page() const {
    const Clip* shown = Root("mcPresentation");
    if (!shown) shown = Run->Playing.Root;
    // Only an exact match counts; between two labels the answer is empty.
    for (const auto& [label, frame] : shown->Class()->Labels)
        if (frame == shown->Frame()) return label;
    return "";
}

bool Program::Shows(const std::string& part) const {
    const Clip* clip = Root(part);
    if (!clip) return false;
    // One hidden parent is enough to hide the part.
    for (; clip; clip = clip->Parent())
        if (!clip->Visible) return false;
    return true;
}
