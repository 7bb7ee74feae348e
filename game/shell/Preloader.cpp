/*
 * Reads the clips in portions between frames, so that the bar can move and the window can be
 * closed meanwhile. The preloader's own clip is read first, as it has to be on the stage during
 * the rest.
 */
#include "game/shell/Preloader.h"

#include <cmath>
#include <iostream>

#include "stage/clips/ClipFiles.h"

namespace {

constexpr double kBarWidth = 452;
// The villain keeps moving.
constexpr double kReadingMs = 25;

void ShowPercentage(stage::Clip* preloader, double share) {
    stage::Clip* bar = preloader->Child("mcBar");
    stage::Clip* shape = preloader->Child("mcBarShape");
    // At a share of 0.25 the bar stands 0.75 * 452 = 339 to the left of its full place. The text
    // rounds up: 0.251 reads 26 %.
    bar->X = shape->StageBounds().X - (1 - share) * kBarWidth;
    preloader->Child("txtPorcentaje")->Text->Text =
        std::to_string(int(std::ceil(share * 100))) + " %";
}

}  // namespace

bool LoadClips(stage::Library& clips, stage::Window& window, stage::SoundPlayer& sounds,
               stage::TextStore& store) {
    stage::ClipLoading loading(ASSETS "/clips", clips);
    loading.Read("mcPreloader");

    stage::Stage stage(clips, sounds, store);
    stage.Outside = window.Outside();
    stage::Clip* preloader = stage.Make("mcPreloader");
    // True, as nobody has closed the window; the caller looks for mcRoot itself.
    if (!preloader) return true;
    stage.Root().Add(preloader);
    ShowPercentage(preloader, loading.Share());
    stage.Root().Listen(stage::EventKind::EnterFrame, "loading", [&](stage::Event&) {
        double start = stage.Clock();
        // The time is checked before each portion, so a long one can run over it.
        while (stage.Clock() - start < kReadingMs)
            if (!loading.ReadNext()) return window.Leave();
        ShowPercentage(preloader, loading.Share());
    });
    bool isLoaded = window.Run(stage);
    for (const std::string& fault : loading.Faults()) std::cerr << fault << "\n";
    return isLoaded;
}
