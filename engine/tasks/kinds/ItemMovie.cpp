// ITEM changes a thing of the game and its clip, MOVIE any clip by its path.

#include <algorithm>
#include <cmath>
#include <map>

#include "engine/core/ClipData.h"
#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/items/Inventario.h"
#include "engine/items/objItem.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/TaskClips.h"
#include "engine/tasks/TaskKinds.h"
#include "engine/tasks/kinds/Speech.h"
#include "engine/tasks/kinds/Tween.h"
#include "engine/tasks/objFriend.h"
#include "engine/text/Heads.h"
#include "engine/world/DepthSort.h"
#include "engine/world/ItemBases.h"
#include "engine/world/MoveCharacter.h"
#include "engine/world/Registry.h"
#include "engine/world/objMovieCharacter.h"
#include "engine/world/objScene.h"
#include "engine/world/objSortRule.h"

namespace {

// What a sub-kind does. False when nothing is left to wait for, whatever the task's wait mode.
using Operations = std::map<std::string_view, bool (*)(objTask&)>;

bool IsOneOf(std::string_view text, std::initializer_list<std::string_view> list) {
    return std::ranges::find(list, text) != list.end();
}

// The forms with "MC" drive an item's whole clip instead of its drawing.
bool Plays(const objTask& task) { return IsOneOf(task.SubKind, {"GOTOANDPLAY", "GOTOANDPLAYMC"}); }

// The label forms, playing or stopping. TakeClip, ChangesFloor and both ending steps of ITEM treat
// them alike because a new frame may change the drawing.
bool GoesToLabel(const objTask& task) {
    return Plays(task) || IsOneOf(task.SubKind, {"GOTOANDSTOP", "GOTOANDSTOPMC"});
}

void SetPlaying(stage::Clip& clip, bool plays) {
    plays ? clip.Play() : clip.Stop();
    // IsPlaying is kept beside the clip's own state and must change with it, so code here should
    // start and stop clips through this function.
    clip.Data->IsPlaying = plays;
}

// For testers who skip animations: the clip shows their last frame at once.
bool SkipAnimation(objTask& task) {
    // Both switches are needed: fast testing alone shortens fades and resizes but leaves
    // animations playing.
    if (!engine->Game->FastTesting || !engine->Game->FastTestingSkipAnimations) return false;
    stage::Clip* parent = task.CurrentMovie->Parent();
    // The end frame is looked up by the names of the parent and the clip together with the label;
    // a clip without a parent uses an empty name.
    task.mcTarget->GotoAndStop(
        GetAnimationEndFrame(parent ? parent->Name : "", task.CurrentMovie->Name, task.Label));
    task.mcTarget->Data->IsPlaying = false;
    return true;
}

bool GoToLabel(objTask& task) {
    // Returning false makes Run end the task now. The clip already stands on its last frame, so
    // waiting for a marker would be in vain.
    if (Plays(task) && SkipAnimation(task)) return false;
    std::string label = ResolveVars(task.Label, &task).ToText();
    // Both forms jump with GotoAndStop, whose result tells whether the label exists, and
    // SetPlaying then starts the clip if needed. A missing label ends the task even in WAIT mode,
    // as no animation was begun that could end it.
    if (!task.mcTarget->GotoAndStop(label)) {
        WriteLog("El movie: " + task.mcTarget->Name + " no tiene definido el label:" + label);
        return false;
    }
    SetPlaying(*task.mcTarget, Plays(task));
    return true;
}

bool Stop(objTask& task) {
    SetPlaying(*task.mcTarget, false);
    return true;
}

bool Play(objTask& task) {
    SetPlaying(*task.mcTarget, true);
    return true;
}

bool Flip(objTask& task) {
    // Every value but "POSITIVE" mirrors the clip, an empty one included.
    task.CurrentMovie->Mirror(task.ScaleSign != "POSITIVE");
    return true;
}

bool BringForward(objTask& task) {
    if (stage::Clip* parent = task.CurrentMovie->Parent())
        parent->Move(task.CurrentMovie, int(parent->Children().size()) - 1);
    return true;
}

bool SendBackward(objTask& task) {
    if (stage::Clip* parent = task.CurrentMovie->Parent()) parent->Move(task.CurrentMovie, 0);
    return true;
}

// Fades go on in ProcessAlpha.
bool Fade(objTask& task) {
    stage::Clip& clip = *task.CurrentMovie;
    bool direct =
        task.SubKind == "ALPHA_DIRECT" || (task.SubKind == "ALPHA" && task.AlphaMode == "DIRECT");
    if (direct) {
        // Scripts give percentages and clips use 0 to 1: a value of 50 becomes 0.5.
        clip.Alpha = task.val.ToNumber() / 100;
        return true;
    }
    if (engine->Game->FastTesting) {
        clip.Alpha = task.AlphaTo / 100;
        return false;
    }
    double step = std::abs(task.DeltaAlpha);
    // A step above 1 is read as a percentage, so 5 becomes 0.05, while 0.05 is taken as it is.
    if (step > 1) step /= 100;
    // A number of frames overrides the step: from 100 to 0 in 20 frames is 0.05 a frame.
    if (task.Frames > 0) step = std::abs(task.AlphaTo - task.AlphaFrom) / 100 / task.Frames;
    // The sign comes from the two ends alone, so a script may write the step with either sign.
    task.DeltaAlpha = task.AlphaFrom > task.AlphaTo ? -step : step;
    clip.Alpha = task.AlphaFrom / 100;
    // This state makes Run leave without ending the task; ProcessAlpha does that on reaching the
    // target.
    task.State = kTaskStepped;
    return true;
}

void ProcessAlpha(objTask& task) {
    if (StepTowards(task.CurrentMovie->Alpha, task.DeltaAlpha, task.AlphaTo / 100)) task.Finish();
}

// Takes the clip over, so that its next marker frame ends the task, or stops what plays on after
// the task's end.
void TakeClip(objTask& task) {
    bool waits = task.WaitMode == "WAIT";
    // Without waiting, only a jump to a label needs the clip. Other changes are over already.
    if (!waits && !GoesToLabel(task)) return;
    task.AniMovieTarget = task.mcTarget;
    // A stop that nobody waits for puts NullTask here, so a task that held the clip before no
    // longer hears of its markers.
    task.mcTarget->Data->Task = waits || Plays(task) ? &task : engine->NullTask;
    if (waits && Plays(task)) task.WaitTerrainUntilFinish = true;
}

// An animation that plays on after the end of its task has come to its marker. True when the task
// has nothing else to end.
bool StopLateAnimation(objTask& task) {
    // The flow may have started anew since, without having come to the task again.
    bool isFromLastRun = task.State == kTaskWaiting && task.StartFrame != engine->NewVersion;
    bool isOver = task.State == kTaskFinished || task.OwnerFriend->State == 0;
    // A task that didn't wait is finished while its clip still plays. Reaching the marker then
    // only has to stop the clip, as it does for a task left waiting by an earlier run.
    bool isLate = isFromLastRun || (isOver && task.WaitMode != "WAIT");
    // The ending steps of ITEM and MOVIE return the opposite of this result, so true cuts the rest
    // of the ending short.
    if (!Plays(task) || !isLate || !task.mcTarget) return false;
    SetPlaying(*task.mcTarget, false);
    return true;
}

// ITEM

void BuildItem(objTask& task) {
    // The text becomes a message when the task is built, and ChangeInfo later hands the list to
    // the item.
    if (task.SubKind == "CHANGE_INFO") task.AddMessage(task.val.ToText());
}

bool FindItemMovie(objTask& task) {
    if (task.ItemName == "DRAGGED_ITEM")
        task.Item = engine->Inventory->LastItemDragged;
    else
        task.Item = FindItem(ResolveVars(task.ItemName, &task).ToText(), &task);
    if (!task.Item) {
        WriteLog("No se encontró el Item:" + task.ItemName + "!!!!!!!!!!!!!!");
        return false;
    }
    stage::Clip* clip = task.Item->mc;
    if (!clip) {
        WriteLog("El Item:" + task.ItemName + " no tiene un movie asociado!!!!!!!!");
        // Reset so that the ending and per-frame steps see no item at all; they read its clip
        // without testing it.
        task.Item = nullptr;
        return false;
    }
    clip->Data->OwnerItem = task.Item;
    task.CurrentMovie = clip;
    task.mcTarget = clip->Child("mcGraph");
    // The target is normally the inner drawing. Characters, clips without a drawing and clips of
    // more than two frames are driven whole: a clip of 2 frames with a drawing uses the drawing,
    // one of 3 frames doesn't.
    if (task.Item->IsCharacter || !task.mcTarget || clip->Frames() > 2) {
        task.mcTarget = clip;
        // The sub-kind is rewritten for good, and later steps rely on it to tell the whole clip
        // from the drawing. On another run the longer name no longer matches, so the suffix is
        // added once.
        if (IsOneOf(task.SubKind, {"GOTOANDPLAY", "GOTOANDSTOP"})) task.SubKind += "MC";
    }
    return true;
}

// Whether the item's place on the floor changes, unless the room script has decided it.
bool ChangesFloor(const objTask& task) {
    // An explicit setting, true or false, outweighs all the tests below.
    if (task.RefreshTerrain) return *task.RefreshTerrain;
    const objItem& item = *task.Item;
    // A moving item and the scene's current character are left out of the refresh.
    if (item.mc->Data->IsMoving || item.Scene->CurCharacter == item.ID) return false;
    // An animation that nobody waits for has no end at which its final base could be put back.
    if (Plays(task) && task.WaitMode != "WAIT") return false;
    stage::Clip* base = item.mc->Child("mcBase");
    // A base with a single frame, or none at all, can't change its shape with the label.
    // Characters are exempt from this shortcut.
    if (GoesToLabel(task) && !item.IsCharacter && (!base || base->Frames() == 1)) return false;
    return !IsOneOf(task.SubKind,
                    {"BRING_FORWARD", "SEND_BACKWARD", "ALWAYS_BACKWARD", "ALWAYS_FORWARD", "ALPHA",
                     "ALPHA_TWEEN", "MOUSE_ENABLED", "MOUSE_DISABLED", "CHANGE_INFO",
                     "CHANGE_GRAPH", "CHANGE_OWNER"});
}

// The base leaves the walk grid before the item changes, and comes back as it stands then.
void FreeBase(objTask& task) {
    objItem* item = task.Item;
    // Showing what is visible, or hiding what is hidden, must not take the base off the grid,
    // since ShowItem then does nothing to put it back.
    bool same = task.SubKind == "VISIBLE" && item->mc->Visible == task.val.ToFlag();
    if (!task.pRefreshTerrain || same) return;
    // The base may have a new shape afterwards and must be scanned again. Blocking or freeing it
    // changes the cells but not the shape.
    if (!IsOneOf(task.SubKind, {"BLOCK_BASE", "FREE_BASE"})) item->ReScanBase = true;
    BlockItemBase(item->Scene, item, false, true);
}

void RefreshCostume(objItem& item) {
    item.IsCharacter ? item.MovieCharacter->RefreshDisfraces() : item.RefreshDisfraces();
}

// The item's own shadow shows while its drawing has none.
void ShowShadow(const stage::Clip& clip) {
    stage::Clip* graph = clip.Child("mcGraph");
    if (stage::Clip* shadow = clip.Child("mcSombra"))
        shadow->Visible = !graph || !graph->Child("mcSombra");
}

bool ShowItem(objTask& task) {
    objItem* item = task.Item;
    stage::Clip& clip = *item->mc;
    bool shows = task.val.ToFlag();
    // Visibility concerns the whole clip even where FindItemMovie chose the inner drawing.
    task.mcTarget = &clip;
    if (clip.Visible != shows) {
        if (shows && item->Used) engine->Inventory->RemoveUsedItem(item);
        // A movie character with AutoRelocate is brought into the item's scene instead of merely
        // being made visible.
        if (shows && task.AutoRelocate && FindMovieCharacter(clip.Name)) {
            MoveCharacterToScene(clip.Name, item->Scene);
        } else {
            clip.Visible = shows;
            if (task.pRefreshTerrain && clip.Child("mcBase")) {
                // The sort rule runs once the clip is visible and before its base is written to
                // the grid. Showing blocks the cells, hiding frees them.
                if (shows && item->SortRule) item->SortRule->Process();
                BlockItemBase(item->Scene, item, shows, true);
            }
        }
    }
    item->RefreshDisfraces();
    return true;
}

bool GoItemToLabel(objTask& task) {
    // False is passed on to Run, so a skipped animation or a missing label also skips the shadow
    // and the expression.
    if (!GoToLabel(task)) return false;
    // If the drawing was moved, only the shadow may differ. If the whole clip was, the task's
    // expression is applied; without one, a running dialog leads to a warning.
    if (task.mcTarget != task.CurrentMovie) {
        ShowShadow(*task.CurrentMovie);
    } else if (!task.Expresion.empty()) {
        ApplyExpresion(task);
    } else if (engine->DialogTask) {
        WriteLog(
            "WARNING!!!!! ESTA HACIENDO UN GOTOANDSTOP A UN CHARACTER QUE ESTA EJECUTANDO UN "
            "DIALOGO ... TIENE QUE ESPECIFICAR LA EXPRESION DENTRO DEL GOTOANDSTOP");
    }
    return true;
}

// Width and height run as CurrentX and CurrentY; ProcessResize goes on.
bool Resize(objTask& task) {
    stage::Clip& clip = *task.CurrentMovie;
    task.MovingClip = &clip;
    // Targets build on the item's starting size, not its present one: a start of 80 with factor
    // 1.5 always gives 120, however often the task runs. "ORIGINAL" keeps the starting size, and
    // any other path copies the size of that clip.
    task.TargetX = task.Item->StartWidth;
    task.TargetY = task.Item->StartHeight;
    if (task.TargetMoviePath.empty()) {
        task.TargetX *= task.ScaleFactorX;
        task.TargetY *= task.ScaleFactorY;
    } else if (task.TargetMoviePath != "ORIGINAL") {
        stage::Clip* model = FindMovieFor(task, task.TargetMoviePath);
        if (!model) {
            WriteLog("No se encontró el movie: " + task.TargetMoviePath);
            return false;
        }
        task.TargetX = model->Width();
        task.TargetY = model->Height();
    }
    // The size is set at once and false ends the task. The test for frames also guards the
    // division below.
    if (task.SubKind == "RESIZE_DIRECT" || task.Frames <= 0 || engine->Game->FastTesting) {
        clip.SetWidth(task.TargetX);
        clip.SetHeight(task.TargetY);
        return false;
    }
    task.CurrentX = clip.Width();
    task.CurrentY = clip.Height();
    // From 80 to 120 in 10 frames, the width grows by 4 a frame; each side has its own step, so
    // both arrive together.
    task.DeltaX = (task.TargetX - task.CurrentX) / task.Frames;
    task.DeltaY = (task.TargetY - task.CurrentY) / task.Frames;
    task.State = kTaskStepped;
    return true;
}

void ProcessResize(objTask& task) {
    // Both results are stored before they are combined. Calling StepTowards inside the condition
    // would leave the height standing until the width had arrived.
    bool isWide = StepTowards(task.CurrentX, task.DeltaX, task.TargetX);
    bool isHigh = StepTowards(task.CurrentY, task.DeltaY, task.TargetY);
    task.MovingClip->SetWidth(task.CurrentX);
    task.MovingClip->SetHeight(task.CurrentY);
    if (task.CheckVisibility) engine->DepthSort->CheckVisibilityEnterFrame = true;
    if (isWide && isHigh) task.Finish();
}

// The item moves to where its marker is.
bool Sincro(objTask& task) {
    stage::Clip& clip = *task.CurrentMovie;
    stage::Clip* marker = clip.Child("mcSincro");
    if (!marker) return false;
    // The marker's place is taken on the stage and turned into the parent's coordinates, the ones
    // that the clip's X and Y are in.
    stage::Point there = clip.Parent()->OwnPoint(marker->StagePoint());
    clip.X = there.X;
    clip.Y = there.Y;
    return true;
}

// BaseBlocked is turned first, so that the cells are written even when nothing seems to change.
bool SwitchBase(objTask& task) {
    bool blocks = task.SubKind == "BLOCK_BASE";
    task.Item->BaseBlocked = !blocks;
    BlockItemBase(task.Item->Scene, task.Item, blocks, true);
    return true;
}

bool SwitchMouse(objTask& task) {
    task.Item->MouseBlocked = task.SubKind == "MOUSE_DISABLED";
    return true;
}

bool Restore(objTask& task) {
    task.Item->RestoreStartState();
    return true;
}

bool ChangeInfo(objTask& task) {
    // False ends the task at once: new messages involve no animation to wait for.
    task.Item->Messages = task.Messages;
    return false;
}

// The drawing of the item, in its room and on both copies in the inventory.
bool ChangeGraph(objTask& task) {
    objItem* item = task.Item;
    bool moves = task.MoveToFront.value_or(false);
    if (moves) engine->Inventory->MoveToFront(item);
    // Kept in the item besides being shown, so the choice outlasts the clips on display now.
    item->curGraphFrame = ResolveVars(task.val, &task);

    bool stops = task.GraphMode == "STOP";
    // With STOP, a carried item changes both inventory copies and its room clip. Otherwise the
    // copies alone play if they exist, and the room clip plays only when they don't.
    bool isCarried = stops ? item->InInventory : item->InventoryMovie != nullptr;
    std::vector<stage::Clip*> clips;
    if (isCarried) clips = {item->InventoryMovie, item->InventoryDragMovie};
    if (stops || !isCarried) clips.push_back(item->mc);
    for (stage::Clip* clip : clips) {
        stage::Clip* graph = clip ? clip->Child("mcGraph") : nullptr;
        if (!graph) continue;
        if (ShowFrame(graph, item->curGraphFrame))
            SetPlaying(*graph, !stops);
        else
            WriteLog("El item: " + item->ID +
                     " no tiene definido el label: " + item->curGraphFrame.ToText());
    }
    // The boxes are drawn again only after the copies have their new frame, and only if the order
    // changed.
    if (moves) engine->Inventory->RefreshBoxes();
    // The room's drawing becomes the target, so a waiting task listens to that one and not to the
    // copies.
    if (stage::Clip* graph = item->mc->Child("mcGraph")) task.mcTarget = graph;
    return true;
}

bool ChangeOwner(objTask& task) {
    task.Item->Owner = task.val.ToText();
    if (task.RefreshInventoryOnOwner) engine->Inventory->RefreshBoxes();
    return true;
}

// Functions listed under several names read SubKind again to tell the forms apart. A new sub-kind
// may also need a place in the lists of ChangesFloor, EndItemEarly and EndItem.
const Operations kItemOperations = {
    {"VISIBLE", ShowItem},
    {"GOTOANDSTOP", GoItemToLabel},
    {"GOTOANDSTOPMC", GoItemToLabel},
    {"GOTOANDPLAY", GoItemToLabel},
    {"GOTOANDPLAYMC", GoItemToLabel},
    {"STOP", Stop},
    {"PLAY", Play},
    {"ALPHA", Fade},
    {"ALPHA_TWEEN", Fade},
    {"RESIZE", Resize},
    {"RESIZE_DIRECT", Resize},
    {"FLIP", Flip},
    {"SINCRO", Sincro},
    {"BRING_FORWARD", BringForward},
    {"SEND_BACKWARD", SendBackward},
    {"MOUSE_ENABLED", SwitchMouse},
    {"MOUSE_DISABLED", SwitchMouse},
    {"BLOCK_BASE", SwitchBase},
    {"FREE_BASE", SwitchBase},
    {"RESTORE_VISUAL_PROPERTIES", Restore},
    {"CHANGE_INFO", ChangeInfo},
    {"CHANGE_GRAPH", ChangeGraph},
    {"CHANGE_OWNER", ChangeOwner},
};

// Sub-kinds that only turn a flag of the item to the task's value.
const std::map<std::string_view, bool objItem::*> kItemFlags = {
    {"ALWAYS_FORWARD", &objItem::AlwaysForward},
    {"ALWAYS_BACKWARD", &objItem::AlwaysBackward},
    {"ALWAYS_WALKABLE", &objItem::AlwaysWalkable},
    {"FORCE_OWNER", &objItem::ForceOwner},
};

// Carries out the sub-kind and ends the task, now or by its wait mode.
void Run(objTask& task, const Operations& operations) {
    auto operation = operations.find(task.SubKind);
    // A sub-kind without an entry counts as carried out, which is how those in kItemFlags pass
    // through here.
    bool waits = operation == operations.end() || operation->second(task);
    // Fades and resizes are ended by their Process step, so neither the wait mode nor TakeClip
    // applies to them.
    if (task.State == kTaskStepped) return;
    // GOTOANDPLAY in WAIT mode takes the clip and stays open until the marker. In other modes it
    // takes the clip too but ends now, and StopLateAnimation halts the clip later.
    if (waits) TakeClip(task);
    if (!waits || task.WaitMode != "WAIT") task.Finish();
}

void PerformMovieItem(objTask& task) {
    if (!FindItemMovie(task)) {
        // Clears what an earlier run may have left, since no base was taken off the grid this
        // time.
        task.pRefreshTerrain = false;
        task.Finish();
        return;
    }
    // The decision comes first because FreeBase reads it, and it needs the item's state from
    // before the change.
    task.pRefreshTerrain = ChangesFloor(task);
    FreeBase(task);
    auto flag = kItemFlags.find(task.SubKind);
    if (flag != kItemFlags.end()) task.Item->*flag->second = task.val.ToFlag();
    Run(task, kItemOperations);
}

bool EndItemEarly(objTask& task) {
    objItem* item = task.Item;
    if (!item) return true;
    const stage::Clip* controlled = engine->curScene->Personaje;
    // Applies only while some character is controlled, and only to characters other than that one.
    if (item->IsCharacter && controlled && controlled != item->mc)
        ApplyExpresion(task, "", false, item);

    bool changesDrawing =
        GoesToLabel(task) ||
        IsOneOf(task.SubKind, {"STOP", "PLAY", "SINCRO", "FLIP", "RESIZE", "RESIZE_DIRECT",
                               "CHANGE_GRAPH", "RESTORE_VISUAL_PROPERTIES"});
    // The outline and the costumes follow the drawing, so they are worked out anew only for
    // sub-kinds that can alter it.
    if (changesDrawing) {
        item->UpdateGraphRect();
        RefreshCostume(*item);
    }
    return !StopLateAnimation(task);
}

bool EndItem(objTask& task) {
    objItem* item = task.Item;
    if (!item) {
        WriteLog("La tarea no se ejecutará porque el item no existe ... ");
        // Marked as finished by hand, because the steps below need an item and false breaks off
        // the ending.
        task.State = kTaskFinished;
        return false;
    }
    stage::Clip& clip = *item->mc;
    // The parts are brought in line with the new frame before the front line is computed from
    // them.
    if (GoesToLabel(task) || task.SubKind == "CHANGE_GRAPH") SyncItemParts(&clip);
    if (GoesToLabel(task) && task.mcTarget != &clip) ShowShadow(clip);
    item->ComputeFrontLine();
    item->HideAuxMovies();
    if (task.CheckVisibility) engine->DepthSort->CheckVisibilityEnterFrame = true;

    // These have changed the walk grid already.
    if (IsOneOf(task.SubKind,
                {"VISIBLE", "FREE_BASE", "BLOCK_BASE", "ALWAYS_BACKWARD", "ALWAYS_FORWARD",
                 "ALWAYS_WALKABLE", "BRING_FORWARD", "ALPHA", "ALPHA_TWEEN"}))
        task.pRefreshTerrain = false;
    return true;
}

// Each frame of an item's drawing may change its outline and its costumes.
void ProcessGotoAndPlay(objTask& task) {
    // The exact name leaves out the form that drives the whole clip, which FindItemMovie has
    // renamed by now.
    if (task.SubKind != "GOTOANDPLAY" || !task.Item) return;
    stage::Clip& clip = *task.Item->mc;
    // The shadow is a clip of its own and would otherwise stay on its frame while the drawing
    // plays.
    if (task.SyncShadow) SyncFrame(clip.Child("mcSombra"), clip.Child("mcGraph"));
    if (task.CheckVisibility) engine->DepthSort->CheckVisibilityEnterFrame = true;
    task.Item->UpdateGraphRect();
    RefreshCostume(*task.Item);
}

void ProcessItem(objTask& task) {
    // Only Resize and Fade set the stepped state, so whatever isn't RESIZE is a fade.
    task.SubKind == "RESIZE" ? ProcessResize(task) : ProcessAlpha(task);
}

// MOVIE

bool ShowMovie(objTask& task) {
    // The value comes from VisibleValue here, whereas ITEM reads `val`.
    task.CurrentMovie->Visible = task.VisibleValue.ToFlag();
    return true;
}

bool HideHelpers(objTask& task) {
    HideHelperParts(*task.CurrentMovie);
    return true;
}

// Clips found by path have no item behind them, so labels use GoToLabel directly, with no shadow
// or expression to follow up.
const Operations kMovieOperations = {
    {"VISIBLE", ShowMovie},
    {"GOTOANDSTOP", GoToLabel},
    {"GOTOANDPLAY", GoToLabel},
    {"STOP", Stop},
    {"PLAY", Play},
    {"ALPHA", Fade},
    {"ALPHA_TWEEN", Fade},
    {"ALPHA_DIRECT", Fade},
    {"FLIP", Flip},
    {"HIDE_HELPERS", HideHelpers},
    {"BRING_FORWARD", BringForward},
};

void PerformMovie(objTask& task) {
    // Both fields name the same clip, since a plain movie has no separate drawing. When it isn't
    // found, the task ends so that the flow can go on.
    task.mcTarget = task.CurrentMovie = FindMovieFor(task, task.MovieName);
    if (task.CurrentMovie)
        Run(task, kMovieOperations);
    else
        task.Finish();
}

// Covers animations that nobody waited for: their marker only stops the clip, and the ending isn't
// repeated.
bool EndMovieEarly(objTask& task) { return !StopLateAnimation(task); }

bool EndMovie(objTask& task) {
    if (task.CheckVisibility) engine->DepthSort->CheckVisibilityEnterFrame = true;
    return true;
}

}  // namespace

// Process advances stepped tasks, and ProcessRunning follows an item's drawing while it plays.
// MOVIE can use ProcessAlpha directly because a fade is its only stepped operation; adding another
// would need a choice like the one in ProcessItem.
std::vector<TaskKind> ItemMovieKinds() {
    return {
        {.Code = "ITEM",
         .Build = BuildItem,
         .Perform = PerformMovieItem,
         .Process = ProcessItem,
         .ProcessRunning = ProcessGotoAndPlay,
         .EndEarly = EndItemEarly,
         .EndEffects = EndItem},
        {.Code = "MOVIE",
         .Perform = PerformMovie,
         .Process = ProcessAlpha,
         .EndEarly = EndMovieEarly,
         .EndEffects = EndMovie},
    };
}
