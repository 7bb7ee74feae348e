/*
 * Creates and owns the state of every subject of the engine, such as input, inventory and flows.
 * The records lie together in one SubjectRecords, and the constructor points a member of Engine at
 * each. Other code reaches them through the global engine pointer, as in engine->Input.
 */
#include "engine/core/Engine.h"

#include "engine/core/Input.h"
#include "engine/core/Languages.h"
#include "engine/core/LocalStorage.h"
#include "engine/core/Log.h"
#include "engine/core/PauseRequest.h"
#include "engine/core/Settings.h"
#include "engine/core/Sounds.h"
#include "engine/core/TesterTools.h"
#include "engine/items/Inventario.h"
#include "engine/items/objDisfraz.h"
#include "engine/items/objItem.h"
#include "engine/run/Loader.h"
#include "engine/run/MainLoop.h"
#include "engine/tasks/Actions.h"
#include "engine/tasks/EndOfGame.h"
#include "engine/tasks/RoomChange.h"
#include "engine/tasks/Scheduler.h"
#include "engine/tasks/SkipIntro.h"
#include "engine/tasks/kinds/Ads.h"
#include "engine/tasks/kinds/Event.h"
#include "engine/tasks/objFriend.h"
#include "engine/tasks/objTask.h"
#include "engine/text/Bubble.h"
#include "engine/text/DialogWindow.h"
#include "engine/text/Heads.h"
#include "engine/text/Menus.h"
#include "engine/text/RepeatMonitor.h"
#include "engine/text/Screens.h"
#include "engine/text/objBlockAdmin.h"
#include "engine/text/objDialog.h"
#include "engine/text/objFrasePool.h"
#include "engine/text/objGesture.h"
#include "engine/text/objHintManager.h"
#include "engine/text/objVoice.h"
#include "engine/world/DepthSort.h"
#include "engine/world/Registry.h"
#include "engine/world/Walking.h"
#include "engine/world/objMovieCharacter.h"
#include "engine/world/objScene.h"
#include "engine/world/objSceneGroup.h"
#include "engine/world/objSortRule.h"

// Null until an Engine is made and assigned. Code elsewhere uses it without a test, so that must
// happen before items, clips or sounds are set up.
Engine* engine = nullptr;

// The records are held by value, so they are built in this order and destroyed in the reverse one.
// A record that needs another while it is built or destroyed must stand after it.
struct SubjectRecords {
    EngineLog Log;
    PlayerSettings Settings;
    StorageState Storage;
    SoundState Sound;
    InputState Input;
    PauseState Pause;
    TesterState Tester;
    RegistryState Registry;
    WalkingState Walking;
    DepthSortState DepthSort;
    Inventario Inventory;
    DisfrazState Disfraces;
    FactState Facts;
    FlowState Flows;
    WatcherState Watchers;
    RoomChangeState RoomChange;
    AdState Ads;
    SkipIntroState SkipIntro;
    ScoreState Score;
    BubbleState Bubbles;
    DialogState Dialog;
    MenuState Menus;
    ScreenState Screens;
    FraseState Frases;
    WrongUseState WrongUses;
    HeadState Heads;
    LoadState Loading;
    LoopState Loop;
};

// Subjects has to be filled before the pointers are taken from it. C++ initialises members in the
// order of their declaration in the class, not in the order of this list, so Subjects must be
// declared before them. A new subject needs a record above, a pointer in the class and a line
// here. The pointers own nothing and hold as long as Subjects does.
Engine::Engine()
    : Subjects(std::make_unique<SubjectRecords>()),
      Log(&Subjects->Log),
      Settings(&Subjects->Settings),
      Storage(&Subjects->Storage),
      Sound(&Subjects->Sound),
      Input(&Subjects->Input),
      Pause(&Subjects->Pause),
      Tester(&Subjects->Tester),
      Registry(&Subjects->Registry),
      Walking(&Subjects->Walking),
      DepthSort(&Subjects->DepthSort),
      Inventory(&Subjects->Inventory),
      Disfraces(&Subjects->Disfraces),
      Facts(&Subjects->Facts),
      Flows(&Subjects->Flows),
      Watchers(&Subjects->Watchers),
      RoomChange(&Subjects->RoomChange),
      Ads(&Subjects->Ads),
      SkipIntro(&Subjects->SkipIntro),
      Score(&Subjects->Score),
      Bubbles(&Subjects->Bubbles),
      Dialog(&Subjects->Dialog),
      Menus(&Subjects->Menus),
      Screens(&Subjects->Screens),
      Frases(&Subjects->Frases),
      WrongUses(&Subjects->WrongUses),
      Heads(&Subjects->Heads),
      Loading(&Subjects->Loading),
      Loop(&Subjects->Loop) {}

// Defined here because the unique_ptr can delete SubjectRecords only where that type is complete,
// and it is complete only in this file.
Engine::~Engine() = default;
