#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <vector>

#include "stage/Sound.h"
#include "stage/Storage.h"
#include "tests/plays/Film.h"

class Main;
struct objItem;

// Somebody who plays the whole game by pointer, without a window:
//
//     Player player;
//     player.SkipOpening();
//     player.SwitchTo("Quenna");
//     player.Press("LINTERNA_INV");
//     player.Leave("ARRIBA");
//     player.Use("LINTERNA_INV", "PIZARRA_ARANA");
//     EXPECT_TRUE(player.Sees("ARANA_CUARTO_ARANA"));
//
// Things go by their item names. A step waits until the player may act, acts, and waits until all
// that came of it is over or the player is asked for something. One that gets stuck fails with its
// name and what still runs, and the later ones do nothing. Errors in the log fail too.
class Player {
public:
    // In front of the opening scene.
    Player();
    ~Player();

    // Into the hands of the seven: presses the button that skips the opening.
    void SkipOpening();
    // Opens the map, unless it is open, and presses the portrait: "Quenna".
    void SwitchTo(const std::string& vexling);

    // Things and floor of the room
    void Press(const std::string& item);
    void WalkTo(double x, double y);
    // Through the arrow: "IZQUIERDA", "DERECHA", "ARRIBA", "ABAJO".
    void Leave(const std::string& way);
    // Opens the thing's verbs and presses one.
    void Look(const std::string& item);
    void Grab(const std::string& item);
    void Talk(const std::string& item);

    // Carried things: a press on the box, and one on what the thing in hand is used on.
    void TakeInHand(const std::string& item);
    void UseHeldOn(const std::string& item);
    void Use(const std::string& item, const std::string& on);
    void UseAt(const std::string& item, double x, double y);

    // An option of the open menu or conversation, by its Spanish text or the beginning of it.
    void Choose(const std::string& option);
    // The label of the picture that lies over the room ("jason1"), and the press that closes it.
    std::string Screen();
    void CloseScreen();
    // On the keypad that is open.
    void Type(const std::string& digits);

    void Wait(int frames);
    // Until the action holds, whatever else runs.
    void WaitFor(const std::string& action);
    // Until nothing runs any more, or the player is to do something.
    void Settle();

    // What can be seen and known
    bool IsIn(const std::string& scene) const;
    bool Plays(const std::string& vexling) const;
    bool Carries(const std::string& item) const;
    bool Knows(const std::string& action) const;
    bool Sees(const std::string& item) const;
    std::string CaptionOf(const std::string& item) const;
    // What a picture says that has a frame for each of the texts.
    std::string Read(const std::string& picture, const std::vector<std::string>& texts) const;
    // The end screen, with these words on it.
    bool HasWon(const std::string& words) const;

    // What the player would have brought from other rooms, or set off there.
    void Receive(const std::string& item);
    void Learn(const std::string& action);
    void Unlearn(const std::string& action);
    void LetHappen(const std::string& flow, const std::string& item);

    // Leaves the game and starts the program anew, to go on where it was.
    void ComeBack();

    // Presses texts away instead of reading them.
    bool Hurries = false;
    // The most frames that a step may take.
    int Patience = 6000;

private:
    void StartProgram();
    void Begin(const std::string& step);
    void Fail(const std::string& reason);
    void Tick();
    void ReadLog();
    bool MayAct() const;
    bool IsAsked() const;

    void PressAt(stage::Point at);
    void PressPart(stage::Clip* part, const std::string& name);
    void PressVerb(const std::string& item, const std::string& verb);
    objItem* Find(const std::string& item);

    std::filesystem::path _folder;
    double _now = 0;
    stage::SoundPlayer _sounds;
    stage::TextStore _store;
    std::string _step = "Player";
    bool _ended = false;
    std::unique_ptr<Main> _program;
    int _steps = 0;
    Film _film;
};
