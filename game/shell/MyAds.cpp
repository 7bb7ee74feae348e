/*
 * Connects the document's two ad requests to a kit and lets failures lead back to the game: a
 * failed start, an ad that is not ready and a dismissed one all end in AdBreak_ResumeGame.
 */
#include "game/shell/MyAds.h"

#include "engine/core/Document.h"
#include "engine/core/Engine.h"
#include "engine/tasks/kinds/Ads.h"

void MyAds::SetUp(Document& game, AdsKit kit) {
    _kit = std::move(kit);
    if (!_kit.Start) game.ShowAds = false;
    game.RequestAd = [this] { RequestMidRollAd(); };
    game.ShowAd = [this] { ShowAd(); };
}

void MyAds::RequestMidRollAd() {
    // The kit is started by the first request and not in SetUp; once that has worked, later
    // requests only load.
    if (!_isStarted) _isStarted = _kit.Start(AdsAppId);
    if (_isStarted) return _kit.Load(InterstitialAdUnitId);
    engine->Game->ShowAds = false;
    AdBreak_ResumeGame();
}

void MyAds::ShowAd() {
    if (_kit.IsReady())
        _kit.Show();
    else
        OnAdFailedToReceive();
}

void MyAds::OnAdReceived() {
    // The game waits no longer.
    if (!engine->Ads->RequestAdTask) return _kit.Drop();
    AdArrived();
}

void MyAds::OnAdFailedToReceive() { OnScreenDismissed(); }

void MyAds::OnScreenDismissed() {
    _kit.Drop();
    AdBreak_ResumeGame();
}
