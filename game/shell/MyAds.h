#pragma once

#include <functional>
#include <string>

struct Document;

// What a kit for video ads does on a phone.
struct AdsKit {
    // False when it does not work here.
    std::function<bool(const std::string& appId)> Start;
    std::function<void(const std::string& unitId)> Load;
    std::function<bool()> IsReady;
    std::function<void()> Show;
    std::function<void()> Drop;
};

// Video ads between rooms. Two tasks of a flow ask for one and show it; whatever fails, the game
// goes on. The kit's answers come to the operations whose names begin with "On".
class MyAds {
public:
    // Takes the place of the document's ads. Without a kit there are none.
    void SetUp(Document& game, AdsKit kit);

    void OnAdReceived();
    void OnAdFailedToReceive();
    void OnScreenDismissed();

    std::string AdsAppId;
    std::string InterstitialAdUnitId;

private:
    void RequestMidRollAd();
    void ShowAd();

    AdsKit _kit;
    bool _isStarted = false;
};
