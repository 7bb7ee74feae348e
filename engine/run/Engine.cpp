#include "engine/core/Engine.h"

#include "engine/items/objItem.h"
#include "engine/tasks/objFriend.h"
#include "engine/text/objBlockAdmin.h"
#include "engine/text/objDialog.h"
#include "engine/text/objFrasePool.h"
#include "engine/text/objGesture.h"
#include "engine/text/objHintManager.h"
#include "engine/text/objVoice.h"
#include "engine/world/objMovieCharacter.h"
#include "engine/world/objScene.h"
#include "engine/world/objSceneGroup.h"
#include "engine/world/objSortRule.h"

Engine* engine = nullptr;

Engine::Engine() = default;
Engine::~Engine() = default;
