#pragma once

#include <string>
#include <vector>

#include "engine/core/InputLocks.h"
#include "engine/items/objDisfraz.h"
#include "stage/Geometry.h"

namespace stage {
class Clip;
}

struct objItem;
struct objScene;
struct objTask;

// One character of the game, shared by its copies in all rooms. Copies are known by their clip's
// instance name.
struct objMovieCharacter {
    int Index = 0;
    std::string MovieName;

    // How it starts
    std::string StartScene;
    // The player controls it at the start.
    bool StartCharacter = false;
    std::string Expresion = "Normal";
    // A facing or the label of a pose.
    std::string Position = "Front";
    std::string StartPositionName;
    stage::Clip* StartPosition = nullptr;
    // "POSITIVE" or another word; empty keeps the clip's own facing.
    std::string StartScaleSign;

    // How it is drawn
    // The side that the lateral drawing faces when the clip is not mirrored: "LEFT" or "RIGHT".
    std::string LateralSide = "LEFT";
    // One lateral drawing, mirrored for the other side.
    bool SingleLateralWalk = true;
    // Its front walk is the lateral drawing.
    bool NoFrontWalk = false;
    // Appended to every walk and stand label, after "@".
    std::string WalkAlias;
    std::string PanelAligment;
    bool ProcessProximity = true;
    std::vector<objDisfraz> Disfraces;

    // Where it is
    objScene* CurrentScene = nullptr;
    objItem* CurItem = nullptr;
    stage::Clip* CurMovie = nullptr;

    // How it walks
    bool swWalking = false;
    objTask* WalkTask = nullptr;
    // From the target back to the start.
    std::vector<stage::Point> fPath;
    // The point of fPath on which it stands; -1 when it does not walk.
    int curWalking = -1;
    // "Front", "Back", "Lateral", or empty before the first step.
    std::string curWalkMode;
    // The one before, in capitals.
    std::string LastWalkMode;
    // For walks whose task does not say how the steps are drawn.
    std::string WalkDirection;
    int VWalkCounter = 0;
    int HWalkCounter = 0;
    double MouseX = -1;
    double MouseY = -1;
    // fPath as saved games hold it.
    std::vector<double> fPath1;
    std::vector<double> fPath2;

    InputLocks Locks;

    // Counts the character among the visible ones of that room.
    objMovieCharacter(std::string movieName, objScene* scene);

    // The label with the alias of the character.
    std::string Label(const std::string& label) const;
    // Finds out which walks the clip has.
    void ProbeWalks(const stage::Clip* clip);
    void SplitPath();
    void JoinPath();
    // Takes it off the list of walkers. Its task is still to be ended.
    void LeaveWalk();
    // Ends the walk where it is, with its task.
    void StopWalking();
    void ResetLocks(bool blocked);

    // Costumes (engine/items)
    void AddDisfraz(const std::string& path, const std::string& rule);
    void RefreshDisfraces();
};
