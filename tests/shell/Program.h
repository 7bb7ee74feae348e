#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <vector>

#include "game/shell/Main.h"

// The program as the player has it, without a window: starts, is closed and starts again, with what
// it has stored between.
struct Program {
    Program();
    ~Program();

    // The second one is what the player has asked for at the start.
    void Start(const std::string& language = "Spanish", const std::string& wanted = "");
    void Tick(int frames = 1);
    // Pointer down and up in the middle of a part of the root. False when something else lies
    // there.
    bool Press(const std::string& part);
    // Until the game can be played.
    void Load();

    // The page of the menus before the game ("Intro"), or the root's frame.
    std::string Page() const;
    stage::Clip* Root(const std::string& part) const { return Run->Playing.Root->Find(part); }
    bool Shows(const std::string& part) const;

    std::filesystem::path Folder;
    double Now = 0;
    int Restarts = 0;
    std::vector<std::string> OpenedLinks;
    stage::SoundPlayer Sounds;
    // Starts with the game itself, without the menus before it.
    bool SkipsMenus = false;
    // The room in which a new game begins; the game's own when empty.
    std::string Room;
    // Cannot keep anything while this is set.
    bool DiskIsFull = false;
    std::unique_ptr<stage::TextStore> Store;
    std::unique_ptr<Main> Run;
};

const stage::Library& GameClips();
