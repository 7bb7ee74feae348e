#include <iostream>

#include "game/shell/Main.h"
#include "game/shell/Preloader.h"

int main() {
    stage::SoundPlayer sounds(ASSETS "/sounds");
    stage::TextStore store(stage::TextStore::UserFolder("vexlings"));
    stage::Window window;
    if (!window.Open("Vexlings")) return 1;
    if (!sounds.OpenDevice()) std::cerr << "There is no sound device: the game is silent.\n";

    stage::Library clips;
    if (!LoadClips(clips, window, sounds, store)) return 0;
    if (!clips.Find("mcRoot")) {
        std::cerr << "The game's pictures are missing: " ASSETS "/clips\n";
        return 1;
    }

    bool isRestarting = true;
    while (isRestarting) {
        Main program(clips, sounds, store, window.Outside());
        program.Game.Restart = [&window] { window.Leave(); };
        program.Start();
        isRestarting = window.Run(program.Stage);
    }
}
