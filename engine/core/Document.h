#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace stage {
class Clip;
}

struct objFriend;

// What a game brings to the engine: its settings, its world and its own steps. Hooks that are not
// set do nothing.
struct Document {
    // Raised whenever older saved games no longer fit.
    int Release = 0;
    std::string SaveFilePrefix;
    std::string TitleMusicName;
    // Played when a thing comes into the inventory, and when it is left where it is used. Empty:
    // silence.
    std::string PickUpSound;
    std::string PutDownSound;
    // Passes a second once play has started.
    double InitialFrameRate = 25;

    // Switches of a build.
    bool TestVersion = false;
    bool LogEnabled = false;
    bool SaveLog = false;
    bool IsMobileApp = false;
    bool ShowAds = false;
    // Runs on a developer's machine.
    bool IsLocal = false;
    bool NoSound = false;
    bool SkipPresentation = false;
    // No walk grids, and texts that close on a press.
    bool FastTesting = false;
    // With it: animations jump to their end.
    bool FastTestingSkipAnimations = false;
    // Measures clips by what they draw.
    bool UsePixelBounds = false;
    // Where measured walk grids are stored on a developer's machine ("http://localhost/"), and the
    // game's name there. Empty: nowhere.
    std::string TerrainToolAddress;
    std::string TerrainToolGameName;

    // Bubbles.
    std::optional<bool> DefaultAdjustPanelPosition;
    std::optional<bool> PanelPopUpAlignment;
    // Started by the hint button while no main flow runs.
    objFriend* HintFlow = nullptr;

    // Languages.
    std::string Language = "Spanish";
    std::string LocalLanguage = "Spanish";
    // Offered besides Spanish and English, joined by ";".
    std::string ExtraLanguages;
    // The language that the page around the game or the start parameter asked for.
    std::optional<std::string> HostLanguage;
    bool LanguageFromHost = false;
    bool HasBrowserScripts = false;
    bool FirstLanguageCheck = true;
    // Parts of addresses that stand for Spanish-speaking sites.
    std::vector<std::string> PortalHosts;

    // The maker's site, without "http://", ending in "/". Empty: links to it do nothing.
    std::string MakerSiteUrl;
    std::string SpanishPageName;
    std::string PageName;
    // What stands before a creator's name in the address of their videos. Empty: no links.
    std::string VideoChannelsUrl;
    // What stands before the game's page in the address that tells friends about it. Empty: nobody
    // is asked to.
    std::string ShareUrl;

    // What start-up has already done.
    bool TitleMusicStarted = false;
    bool SaveIncompatible = false;

    // The world. Called once each while loading, in this order.
    std::function<void()> InitScenes;
    // Builds a room: its items, flows, tasks and texts. By name ("SF_CuartoIslaTasks").
    std::map<std::string, std::function<void()>> RoomScripts;
    std::function<void()> InitCharacters;
    std::function<void()> InitTerrainMaps;
    std::function<void()> InitItemBaseCache;

    // Every pass, before the tasks run and after all is done.
    std::function<void()> OnBeforePerform;
    std::function<void()> OnAfterPerform;

    // Video ads between rooms: load one, show it. Their answers go to engine/tasks/kinds/Ads.h.
    std::function<void()> RequestAd;
    std::function<void()> ShowAd;

    // What happens when the root shows a frame of its own, by the frame's label.
    std::map<std::string, std::function<void()>> RootFrames;
    // Code behind clips, by class name. Called for each clip of the class when it is made.
    std::map<std::string, std::function<void(stage::Clip&)>> ClipScripts;

    // Begins the program anew, with everything that belongs to a run.
    std::function<void()> Restart;

    // Where fatal messages go. Unset: the error output.
    std::function<void(const std::string& message)> ShowError;
};
