#pragma once

#include <atomic>
#include <filesystem>
#include <functional>
#include <memory>
#include <string>

namespace stage {

// One sound that is playing.
struct SoundChannel {
    std::atomic<double> Volume = 1;
    // Runs between frames when the last repetition has ended, never after Stop.
    std::function<void()> OnComplete;

    // Milliseconds into the present repetition.
    double Position() const { return PositionMs; }
    void Stop() { Ended = true; }

    std::atomic<double> PositionMs = 0;
    std::atomic<bool> Ended = false;
};

// Plays the sounds of a folder: Ogg Vorbis, 44100 samples a second. Without a device, time passes
// all the same, so that sounds end.
class SoundPlayer {
public:
    explicit SoundPlayer(const std::filesystem::path& folder);
    ~SoundPlayer();

    // False when there is none; everything else works as before, in silence.
    bool OpenDevice();

    bool Has(const std::string& name) const;
    // `times` of 9999 and more means until stopped. No channel for an unknown name.
    std::shared_ptr<SoundChannel> Play(const std::string& name, int times = 1, double startMs = 0,
                                       double volume = 1);
    void StopAll();
    // Everything stands still until it is let go.
    void Hold(bool held);
    // Ends what has played out. Called between frames with the time since the last call.
    void Advance(double passedMs);

    double Volume() const;
    void SetVolume(double volume);

private:
    struct Mixer;
    std::unique_ptr<Mixer> _mixer;
};

}  // namespace stage
