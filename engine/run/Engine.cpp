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

Engine* engine = nullptr;

Engine::Engine()
    : Log(std::make_unique<EngineLog>()),
      Settings(std::make_unique<PlayerSettings>()),
      Storage(std::make_unique<StorageState>()),
      Sound(std::make_unique<SoundState>()),
      Input(std::make_unique<InputState>()),
      Pause(std::make_unique<PauseState>()),
      Tester(std::make_unique<TesterState>()),
      Registry(std::make_unique<RegistryState>()),
      Walking(std::make_unique<WalkingState>()),
      DepthSort(std::make_unique<DepthSortState>()),
      Inventory(std::make_unique<Inventario>()),
      Disfraces(std::make_unique<DisfrazState>()),
      Facts(std::make_unique<FactState>()),
      Flows(std::make_unique<FlowState>()),
      Watchers(std::make_unique<WatcherState>()),
      RoomChange(std::make_unique<RoomChangeState>()),
      Ads(std::make_unique<AdState>()),
      SkipIntro(std::make_unique<SkipIntroState>()),
      Score(std::make_unique<ScoreState>()),
      Bubbles(std::make_unique<BubbleState>()),
      Dialog(std::make_unique<DialogState>()),
      Menus(std::make_unique<MenuState>()),
      Screens(std::make_unique<ScreenState>()),
      Frases(std::make_unique<FraseState>()),
      WrongUses(std::make_unique<WrongUseState>()),
      Heads(std::make_unique<HeadState>()),
      Loading(std::make_unique<LoadState>()),
      Loop(std::make_unique<LoopState>()) {}

Engine::~Engine() = default;
