// How the world is seen, and switches of the engine.

#include <algorithm>

#include "engine/core/ClipData.h"
#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/RootFrames.h"
#include "engine/core/Stop.h"
#include "engine/core/TesterTools.h"
#include "engine/core/Web.h"
#include "engine/items/objItem.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/EndOfGame.h"
#include "engine/tasks/RoomChange.h"
#include "engine/tasks/TaskClips.h"
#include "engine/tasks/TaskKinds.h"
#include "engine/tasks/kinds/Event.h"
#include "engine/tasks/kinds/Speech.h"
#include "engine/tasks/objFriend.h"
#include "engine/text/RepeatMonitor.h"
#include "engine/text/Screens.h"
#include "engine/world/DepthSort.h"
#include "engine/world/Proximity.h"
#include "engine/world/Registry.h"
#include "engine/world/Walking.h"
#include "engine/world/objMovieCharacter.h"
#include "engine/world/objScene.h"
#include "engine/world/objSortRule.h"
#include "stage/Stage.h"

namespace {

// The flag is only ever raised here, so a task that does not want the check cannot cancel one that
// another task asked for.
void AskForDepthSort(const objTask& task) {
    if (task.CheckVisibility) engine->DepthSort->CheckVisibilityEnterFrame = true;
}

// ZOOM

// A room that is left and entered again shows the same view.
void NoteView(objScene& scene) {
    scene.CurrentX = scene.Movie->X;
    scene.CurrentY = scene.Movie->Y;
    scene.CurrentXScale = scene.Movie->ScaleX;
    scene.CurrentYScale = scene.Movie->ScaleY;
}

// Sets the goal itself instead of a last step, so no rounding remains. An instant zoom and the
// last frame of a glide both end here.
void ShowGoal(objTask& task) {
    stage::Clip& clip = *task.MovingClip;
    clip.X = task.TargetX;
    clip.Y = task.TargetY;
    clip.ScaleX = task.TargetXScale;
    clip.ScaleY = task.TargetYScale;
    NoteView(*task.Scene);
    task.Finish();
}

// The start scales are those PerformZoom noted before the first zoom.
void AimAtStart(objTask& task) {
    const objScene& scene = *task.Scene;
    task.TargetX = scene.MovieStartX;
    task.TargetY = scene.MovieStartY;
    task.TargetXScale = scene.MovieStartXScale;
    task.TargetYScale = scene.MovieStartYScale;
}

// The clip aimed at fills the width of the stage, its origin in the upper left corner. False when
// it is missing.
bool AimAtClip(objTask& task) {
    stage::Clip& clip = *task.MovingClip;
    std::string name = ResolveVars(task.MovieName, &task).ToText();
    const stage::Clip* aim = clip.Child(name);
    // Measured in the root's coordinates, so the scale that the room has at this moment is already
    // in it.
    double width = aim ? aim->Bounds(engine->Root).Width : 0;
    // Covers a missing clip and an empty one, and keeps the division below from a zero width.
    if (width <= 0) return false;
    // A clip half as wide as the stage gives 2, which doubles both scales of the room.
    double factor = stage::kWidth / width;
    task.TargetXScale = clip.ScaleX * factor;
    task.TargetYScale = clip.ScaleY * factor;
    stage::Point corner = aim->StagePoint();
    stage::Point origin = clip.StagePoint();
    // Scaling moves the corner away from the room's origin, and the shift takes it back to zero.
    // With room and origin at 10, the corner at 110 and a factor of 2, the corner would land at
    // 210; so the room goes to 10 - 210 = -200.
    task.TargetX = clip.X - (origin.X + (corner.X - origin.X) * factor);
    task.TargetY = clip.Y - (origin.Y + (corner.Y - origin.Y) * factor);
    return true;
}

// ZoomFrames must be above zero; PerformZoom lets nothing else glide.
void StartZoom(objTask& task) {
    const stage::Clip& clip = *task.MovingClip;
    task.DeltaX = (task.TargetX - clip.X) / task.ZoomFrames;
    task.DeltaY = (task.TargetY - clip.Y) / task.ZoomFrames;
    task.DeltaXScale = (task.TargetXScale - clip.ScaleX) / task.ZoomFrames;
    task.DeltaYScale = (task.TargetYScale - clip.ScaleY) / task.ZoomFrames;
    task.CurZoomFrame = 0;
    task.State = kTaskStepped;
}

// Each frame is reckoned back from the goal rather than added to the last one, so errors do not
// pile up. From 100 to 200 in 4 frames the step is 25: 3 left gives 125, then 150 and 175, and the
// fourth call shows 200.
void ProcessZoom(objTask& task) {
    int left = task.ZoomFrames - ++task.CurZoomFrame;
    if (left <= 0) {
        ShowGoal(task);
        return;
    }
    stage::Clip& clip = *task.MovingClip;
    clip.X = task.TargetX - left * task.DeltaX;
    clip.Y = task.TargetY - left * task.DeltaY;
    clip.ScaleX = task.TargetXScale - left * task.DeltaXScale;
    clip.ScaleY = task.TargetYScale - left * task.DeltaYScale;
}

void PerformZoom(objTask& task) {
    // An unnamed or unknown room means the current one.
    objScene* named = task.SceneName.empty() ? nullptr : FindScene(task.SceneName);
    objScene& scene = named ? *named : *engine->curScene;
    stage::Clip& clip = *scene.Movie;
    task.Scene = &scene;
    task.MovingClip = &clip;

    // The start of the sub kind tells the direction and its end the manner, so one that has both
    // glides back. Fast testing never glides.
    bool goesBack = task.SubKind.starts_with("RESET");
    bool glides =
        task.SubKind.ends_with("TWEEN") && task.ZoomFrames > 0 && !engine->Game->FastTesting;
    // Only the first zoom notes the scales. A second one from within a zoom would take the
    // enlarged room for the start, and a reset would no longer lead back.
    if (!goesBack && !scene.InZoom) {
        scene.MovieStartXScale = clip.ScaleX;
        scene.MovieStartYScale = clip.ScaleY;
    }
    // Must follow the test above, which needs the old value.
    scene.InZoom = !goesBack;
    // An instant change begins from the unzoomed room, so AimAtClip measures there. A glide has to
    // start from what is on screen and leaves the room alone.
    if (!glides) {
        clip.X = scene.MovieStartX;
        // Other rooms wait above the stage.
        if (&scene == engine->curScene) clip.Y = scene.MovieStartY;
        clip.ScaleX = scene.MovieStartXScale;
        clip.ScaleY = scene.MovieStartYScale;
    }

    if (goesBack) {
        AimAtStart(task);
    } else if (!AimAtClip(task)) {
        Fatal("FATAL ERROR: No se encontró el movie zoom: " + task.MovieName);
        return;
    }
    if (glides) {
        StartZoom(task);
    } else if (goesBack) {
        NoteView(scene);
        // NoteView has just read the clip's Y, which for a room waiting above the stage is not the
        // one to show on entering.
        scene.CurrentY = scene.MovieStartY;
        task.Finish();
    } else {
        ShowGoal(task);
    }
}

// Depth and facing

void PerformVisibility(objTask& task) {
    if (task.SubKind == "ENABLED") engine->DepthSort->VisibilityDisabled = false;
    if (task.SubKind == "DISABLED") engine->DepthSort->VisibilityDisabled = true;
    // Asks for a single check and leaves the switch as it is.
    if (task.SubKind == "PROCESS") engine->DepthSort->CheckVisibilityEnterFrame = true;
    task.Finish();
}

// A movie name comes first, then the named character; with neither, the current one watches. The
// result may be null.
objItem* FindWatcher(const objTask& task) {
    const objScene& scene = *engine->curScene;
    if (!task.CharacterMovieName.empty())
        return scene.GetItemByMovieName(ResolveVars(task.CharacterMovieName, &task).ToText());
    return task.CharacterName.empty() ? scene.CurCharacterItem : task.ItemCharacter;
}

// The part of a thing that stands on the floor is what one looks at.
const stage::Clip* FindWatched(const objTask& task, const objScene& scene) {
    if (task.SubKind == "MOVIE") {
        // A clip directly on the root is preferred to one of the same name in the room.
        const stage::Clip* clip = engine->Root->Child(task.MovieName);
        return clip ? clip : scene.Movie->Child(task.MovieName);
    }
    const stage::Clip* clip = nullptr;
    if (task.SubKind == "CHARACTER") clip = scene.Movie->Child(task.TargetCharacterMovieName);
    if (task.SubKind == "ITEM")
        if (const objItem* item = FindItem(task.ItemName, &task)) clip = item->mc;
    if (!clip) return nullptr;
    // The base wins for things and characters alike. Without it, a thing is looked at by its
    // mcGraph, a character by its whole clip.
    if (const stage::Clip* base = clip->Child("mcBase")) return base;
    const stage::Clip* graph = task.SubKind == "ITEM" ? clip->Child("mcGraph") : nullptr;
    return graph ? graph : clip;
}

void PerformWatch(objTask& task) {
    objItem* watcher = FindWatcher(task);
    const stage::Clip* watched =
        watcher && watcher->mc ? FindWatched(task, *watcher->Scene) : nullptr;
    if (watched) {
        // The watcher's own room turns it, which need not be the current one.
        watcher->Scene->StandCharacter(GetDirectionTo(watcher->mc, watched), watcher, true);
        ApplyExpresion(task, "", false, watcher);
        AskForDepthSort(task);
    }
    task.Finish();
}

// The second character turns as the first one stands. False, with the engine stopped, when one of
// them is no character.
bool CopyFacing(const stage::Clip* from, const stage::Clip* to) {
    // Past this loop both clips and their items are known to exist, and the lines after it rely on
    // that.
    for (const stage::Clip* clip : {from, to}) {
        const objItem* item = clip ? clip->Data->ParentObject : nullptr;
        if (item && item->IsCharacter) continue;
        Fatal("FATAL ERROR ... El item : " +
              (clip ? clip->Name + " no es character" : " no existe ") +
              "... se detiene el engine!!!!!");
        return false;
    }
    // A character that has not faced anywhere yet is merely logged; the result is still true, so
    // the task goes on and finishes.
    if (from->Data->Facing)
        engine->curScene->StandCharacter(*from->Data->Facing, to->Data->ParentObject);
    else
        WriteLog("ERROR!!!! El caracter: " + from->Name +
                 " no tiene una ultima posición registrada (FRONT, LEFT, RIGHT, BACK)");
    return true;
}

stage::Clip* ClipOfItem(const objTask& task, const std::string& name) {
    const objItem* item = FindItem(ResolveVars(name, &task).ToText(), &task);
    return item ? item->mc : nullptr;
}

// POSITION_ITEM finds both sides by item name and the rest by clip. The two POSITION kinds copy
// the facing and move nothing; X, Y and XY move and do not turn.
void PerformAlign(objTask& task) {
    bool items = task.SubKind == "POSITION_ITEM";
    const stage::Clip* from =
        items ? ClipOfItem(task, task.ItemName) : FindMovieFor(task, task.MovieName);
    stage::Clip* to =
        items ? ClipOfItem(task, task.OtherItemName) : FindMovieFor(task, task.TargetMoviePath);
    bool turns = items || task.SubKind == "POSITION_MOVIE_CHAR";
    // The engine has been stopped by then, so the task is left unfinished.
    if (turns && !CopyFacing(from, to)) return;
    if (from && to) {
        // The numbers are copied without conversion, so the clips meet only when their parents
        // share the same coordinates.
        if (task.SubKind == "X" || task.SubKind == "XY") to->X = from->X;
        if (task.SubKind == "Y" || task.SubKind == "XY") to->Y = from->Y;
        const objItem* item = to->Data->ParentObject;
        // Unless the task decides it, only characters have their proximity worked out after the
        // move.
        if (task.ProcessProximity.value_or(item && item->IsCharacter)) ProcessProximity(to, true);
        AskForDepthSort(task);
    }
    task.Finish();
}

void PerformSortRule(objTask& task) {
    const objScene* scene = FindScene(ResolveVars(task.SceneName, &task).ToText());
    objSortRule* rule =
        scene ? scene->GetSortRule(ResolveVars(task.SortRuleName, &task).ToText()) : nullptr;
    std::string value = task.val.ToText();
    if (!rule) {
        WriteLog("No se encontró la regla: " + task.SortRuleName);
    } else if (task.SubKind == "PROCESS") {
        rule->Process();
    } else if (task.SubKind == "STATE" && value == "DISABLED") {
        rule->Enabled = false;
    } else if (task.SubKind == "STATE" && value == "ENABLED") {
        rule->Enabled = true;
        // Switching on marks the rule's items and applies it at once, while switching off only
        // stops it from then on.
        rule->MarkRuleItems();
        rule->Process();
    }
    AskForDepthSort(task);
    task.Finish();
}

void PerformProximity(objTask& task) {
    objMovieCharacter* who =
        FindMovieCharacter(ResolveVars(task.CharacterMovieName, &task).ToText());
    // DISABLED does not end in ENABLED, so it gives false. The prefix CHARACTER_ picks one
    // character; without it the switch holds for the whole walking, and an unknown character
    // changes nothing.
    bool enables = task.SubKind.ends_with("ENABLED");
    if (!task.SubKind.starts_with("CHARACTER_"))
        engine->Walking->CheckProximity = enables;
    else if (who)
        who->ProcessProximity = enables;
    task.Finish();
}

// In front of a clip of the room, or behind it.
void PerformCharacterPosition(objTask& task) {
    const objItem* item =
        task.ItemCharacter ? task.ItemCharacter : engine->curScene->CurCharacterItem;
    stage::Clip* room = item ? item->Scene->Movie : nullptr;
    stage::Clip* other = room ? room->Child(task.MovieName) : nullptr;
    if (other) {
        // A higher index is drawn in front. With the character at 3 and the other clip at 5, FRONT
        // swaps them, while any other sub kind finds them in order already.
        bool isInFront = room->IndexOf(item->mc) > room->IndexOf(other);
        if (isInFront != (task.SubKind == "FRONT")) room->Swap(item->mc, other);
        AskForDepthSort(task);
    }
    task.Finish();
}

void PerformFreeze(objTask& task) {
    objItem* character =
        task.CharacterName.empty() ? engine->curScene->CurCharacterItem : task.ItemCharacter;
    // Every sub kind but START lets the character go again.
    if (character) character->Frozen = task.SubKind == "START";
    task.Finish();
}

void PerformDisfraz(objTask& task) {
    UpdateAllDisfraces();
    task.Finish();
}

// MAP

// The part of a room's name that the clips of the map are named after.
std::string MapName(const std::string& sceneName) {
    constexpr std::string_view kPrefix = "CUARTO_";
    std::string name = sceneName;
    // Searches from the beginning after each removal until no prefix is left, wherever in the name
    // it stood.
    for (size_t at; (at = name.find(kPrefix)) != name.npos;) name.erase(at, kPrefix.size());
    return ToCamelCase(name);
}

void PerformMap(objTask& task) {
    const stage::Clip* map = engine->Root->Child("mcCuartoMapa");
    // A missing map or clip is passed over quietly. The clip is handed back so that the caller can
    // go on with it.
    auto show = [map](const std::string& name, bool shown) {
        stage::Clip* clip = map ? map->Child(name) : nullptr;
        if (clip) clip->Visible = shown;
        return clip;
    };
    std::string room = MapName(task.val.ToText());
    // SHOW_X passes here too: the room's sign gives way to its map part, and the cross is added
    // after that.
    if (task.SubKind.starts_with("SHOW")) {
        show("mcSigno" + room, false);
        show("mc" + room + "Mapa", true);
    }
    if (task.SubKind == "SHOW_X") show("mcEquis" + room, true);
    // Concerns the room that was left, not the one in the value, and does nothing before there has
    // been one.
    if (task.SubKind.ends_with("UPDATE") && engine->RoomChange->PrevScene)
        if (stage::Clip* way = show("mc" + MapName(engine->RoomChange->PrevScene->Name), true))
            way->GotoAndPlay(1);
    task.Finish();
}

// Switches

void PerformFrameRate(objTask& task) {
    double rate = task.val.ToNumber();
    // Zero, negative numbers and NaN all fail this test and leave the rate as it is.
    if (rate > 0) SetGameFrameRate(rate);
    task.Finish();
}

void PerformLinkYoutube(objTask& task) {
    std::string value = task.val.ToText();
    const std::string& channels = engine->Game->VideoChannelsUrl;
    // URL opens the value as it stands. Otherwise it is appended to the channels' address, and
    // nothing opens when the game has none.
    if (task.SubKind == "URL")
        getURL(value);
    else if (!channels.empty())
        getURL(channels + value);
    task.Finish();
}

void PerformPool(objTask& task) {
    // The tracker starts anew with any sub kind, before the switches are set.
    engine->WrongUses->WrongUseTracker.Reset();
    if (task.SubKind == "STATE") engine->WrongUses->TrackWrongUses = task.val.ToFlag();
    if (task.SubKind == "COUNTER_STATE") engine->WrongUses->WrongUseCounterOn = task.val.ToFlag();
    task.Finish();
}

void PerformScoreTimer(objTask& task) {
    if (task.SubKind == "START") engine->Score->ProcessScoreTimer = true;
    if (task.SubKind == "STOP") engine->Score->ProcessScoreTimer = false;
    task.Finish();
}

void PerformTestMode(objTask& task) {
    // PerformWalk reads this too and then shows the map for walks to a character.
    engine->Tester->DebugMode = task.val.ToFlag();
    task.Finish();
}

// Kept for rooms that mark their data; nothing happens.
void PerformData(objTask& task) { task.Finish(); }

void PerformCheckTaskEnable(objTask& task) {
    EnableEvent(task);
    task.Finish();
}

// FACEBOOK_SHARE lasts until the panel ends it.

void PerformFacebookShare(objTask& task) {
    stage::Clip* panel = engine->Root->Child("mcFacebookShare");
    // When sharing is not ready or has no panel, nobody could ever end the task, so it ends here
    // and the flow goes on.
    if (!engine->Screens->FacebookShareReady || !panel) {
        task.Finish();
        return;
    }
    // An earlier sharing must not be taken for the result of this one.
    RemoveAction("PLAYER_SHARED_GAME");
    // The task is left unfinished on purpose; through this pointer the panel can end it.
    engine->Screens->FacebookShareTask = &task;
    panel->Visible = true;
}

bool EndFacebookShare(objTask&) {
    // Cleared so that the panel no longer reaches a task that is over.
    engine->Screens->FacebookShareTask = nullptr;
    engine->Root->ShowChild("mcFacebookShare", false);
    return true;
}

// WAIT_FOR_ACTION

void PerformWaitForAction(objTask& task) {
    // A task that is performed again must have its full time again.
    task.CurWaitForActionFrames = 0;
    task.State = kTaskStepped;
}

// The action is looked for in every step, so one that is already there ends the wait in the first.
// With a limit of 2, two steps count up and the third finishes. Both endings look alike to the
// flow.
void ProcessWaitForAction(objTask& task) {
    bool isOver = HasAction(ResolveVars(task.val, &task).ToText()) ||
                  task.CurWaitForActionFrames >= task.WaitForActionLimit;
    if (isOver)
        task.Finish();
    else
        task.CurWaitForActionFrames++;
}

}  // namespace

// Process belongs to the two kinds whose Perform sets kTaskStepped, ZOOM for its glide and
// WAIT_FOR_ACTION. A new kind that goes on over several frames needs both.
std::vector<TaskKind> WorldKinds() {
    return {
        {.Code = "ZOOM", .Perform = PerformZoom, .Process = ProcessZoom},
        {.Code = "VISIBILITY", .Perform = PerformVisibility},
        {.Code = "WATCH", .Perform = PerformWatch},
        {.Code = "ALIGN", .Perform = PerformAlign},
        {.Code = "SORT_RULE", .Perform = PerformSortRule},
        {.Code = "PROXIMITY", .Perform = PerformProximity},
        {.Code = "CHARACTER_POSITION", .Perform = PerformCharacterPosition},
        {.Code = "FREEZE", .Perform = PerformFreeze},
        {.Code = "DISFRAZ", .Perform = PerformDisfraz},
        {.Code = "MAP", .Perform = PerformMap},
        {.Code = "FRAME_RATE", .Perform = PerformFrameRate},
        {.Code = "LINK_YOUTUBE", .Perform = PerformLinkYoutube},
        {.Code = "POOL", .Perform = PerformPool},
        {.Code = "SCORE_TIMER", .Perform = PerformScoreTimer},
        {.Code = "TEST_MODE", .Perform = PerformTestMode},
        {.Code = "DATA", .Perform = PerformData},
        {.Code = "CHECKTASK_ENABLE", .Perform = PerformCheckTaskEnable},
        {.Code = "FACEBOOK_SHARE", .Perform = PerformFacebookShare, .EndEffects = EndFacebookShare},
        {.Code = "WAIT_FOR_ACTION",
         .Perform = PerformWaitForAction,
         .Process = ProcessWaitForAction},
    };
}
