/*
 * Decodes Ogg Vorbis files and mixes them into one stereo stream. Play opens a file and puts a
 * Voice on the mixer's list; SDL's audio thread then calls Fill, which lets each voice add its
 * samples. Advance, called between frames, takes the ended voices off the list and runs their
 * completions. Without a device, Advance also moves the voices on by the time that has passed. The
 * caller and the audio thread share the list under a lock, and volume, position and end of a sound
 * through atomics.
 */
#include "stage/Sound.h"

#include <SDL.h>
#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <cmath>
#include <mutex>
#include <set>
#include <vector>

namespace stage {
namespace {

// Nothing here resamples, so the device is opened at this rate and Play refuses files with
// another.
constexpr int kRate = 44100;
constexpr int kEndless = 9999;

// A sound on its way through its file.
struct Voice {
    // Zeroed, since the destructor clears it even when the file could not be opened.
    OggVorbis_File File = {};
    std::shared_ptr<SoundChannel> Channel;
    // Repetitions still to play, the present one included. Length and At count frames, a frame
    // being one sample for each side.
    int Times = 1;
    long Length = 0;
    long At = 0;
    bool PlayedOut = false;
    // The volume as it is heard. It glides to the wanted one, since a jump clicks.
    float Gain = 0;

    explicit Voice(std::shared_ptr<SoundChannel> channel) : Channel(std::move(channel)) {}
    Voice(const Voice&) = delete;
    ~Voice() { ov_clear(&File); }

    void MoveTo(long frame);
    bool IsSilenced() const { return Channel->Ended && Gain == 0; }
    void Mix(float* to, int frames, float volume);
    void Skip(long frames);
};

// Reaching Length ends a repetition. With Times at 2, the first end leaves 1 and starts over, the
// second leaves 0 and sets PlayedOut. From kEndless on, nothing is counted down.
void Voice::MoveTo(long frame) {
    At = frame;
    if (At >= Length) {
        At = 0;
        if (Times < kEndless && --Times == 0) PlayedOut = true;
    }
    Channel->PositionMs = At * 1000.0 / kRate;
}

// `to` holds left and right by turns.
void Voice::Mix(float* to, int frames, float volume) {
    // From silence to full volume, or back, in 6 milliseconds.
    constexpr float kGlide = 1.0f / 256;
    // A stopped sound glides to silence first. The last step is just what is left, so Gain becomes
    // exactly 0 and IsSilenced can compare with it.
    if (Channel->Ended) volume = 0;
    while (frames > 0 && !PlayedOut && !IsSilenced()) {
        float** sound = nullptr;
        // May give fewer frames than asked for, hence the loop. An end or an error that comes too
        // early finishes the sound.
        long count = ov_read_float(&File, &sound, frames, nullptr);
        if (count <= 0) {
            PlayedOut = true;
            return;
        }
        const float* left = sound[0];
        // A mono file has its one channel played on both sides.
        const float* right = sound[ov_info(&File, -1)->channels > 1 ? 1 : 0];
        for (long i = 0; i < count; i++) {
            Gain += std::clamp(volume - Gain, -kGlide, kGlide);
            *to++ += left[i] * Gain;
            *to++ += right[i] * Gain;
        }
        frames -= int(count);
        MoveTo(At + count);
        // `count` is above 0, so At is 0 only when MoveTo has begun a new repetition or ended the
        // last one.
        if (At == 0) ov_pcm_seek(&File, 0);
    }
}

void Voice::Skip(long frames) {
    while (frames > 0 && !PlayedOut) {
        // Stops at the end of each repetition so that MoveTo can count it. With Length 1000, At
        // 900 and 250 frames to go, it moves by 100, then by 150. Length must be above 0, which
        // Play sees to.
        long count = std::min(frames, Length - At);
        frames -= count;
        MoveTo(At + count);
    }
}

}  // namespace

struct SoundPlayer::Mixer {
    std::filesystem::path Folder;
    std::set<std::string> Names;
    SDL_AudioDeviceID Device = 0;
    std::atomic<double> Volume = 1;
    // The part of a frame that Advance has yet to pass on when there is no device.
    double SilentFrames = 0;

    // Guards the list; the device reads it on a thread of its own.
    std::mutex Lock;
    std::vector<std::unique_ptr<Voice>> Voices;

    void Fill(float* to, int frames);
    std::vector<std::unique_ptr<Voice>> TakeEnded();
};

void SoundPlayer::Mixer::Fill(float* to, int frames) {
    // The voices add to what is there, so it has to begin as silence.
    std::fill(to, to + 2 * frames, 0.0f);
    std::lock_guard guard(Lock);
    for (const auto& voice : Voices) voice->Mix(to, frames, float(voice->Channel->Volume * Volume));
}

// Hands the ended voices out of the lock, so that their files are closed and their completions run
// without it. A completion that calls Play or StopAll would otherwise wait for a lock its own
// thread holds.
std::vector<std::unique_ptr<Voice>> SoundPlayer::Mixer::TakeEnded() {
    std::lock_guard guard(Lock);
    auto plays = [this](const auto& voice) {
        // With a device, a stopped voice stays until its glide is over; without one nothing
        // glides, so Ended is enough.
        return !voice->PlayedOut && !(Device ? voice->IsSilenced() : voice->Channel->Ended.load());
    };
    auto ended = std::stable_partition(Voices.begin(), Voices.end(), plays);
    std::vector<std::unique_ptr<Voice>> taken(std::make_move_iterator(ended),
                                              std::make_move_iterator(Voices.end()));
    Voices.erase(ended, Voices.end());
    return taken;
}

SoundPlayer::SoundPlayer(const std::filesystem::path& folder) : _mixer(std::make_unique<Mixer>()) {
    _mixer->Folder = folder;
    std::error_code none;
    // With `none` given, a folder that cannot be read throws nothing here and leaves the list of
    // names empty.
    for (const auto& file : std::filesystem::directory_iterator(folder, none))
        if (file.path().extension() == ".ogg") _mixer->Names.insert(file.path().stem());
}

SoundPlayer::~SoundPlayer() {
    if (!_mixer->Device) return;
    // Closing waits for a running callback, so it must come before the mixer is destroyed.
    SDL_CloseAudioDevice(_mixer->Device);
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

bool SoundPlayer::OpenDevice() {
    if (_mixer->Device) return true;
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return false;
    SDL_AudioSpec wanted = {};
    wanted.freq = kRate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 1024;
    wanted.userdata = _mixer.get();
    wanted.callback = [](void* mixer, Uint8* to, int bytes) {
        // A frame is two floats, so 8192 bytes make 1024 frames.
        int frames = bytes / int(2 * sizeof(float));
        static_cast<Mixer*>(mixer)->Fill(reinterpret_cast<float*>(to), frames);
    };
    // With no place given for the obtained format, SDL converts where the hardware differs, and
    // Fill can rely on the wanted one.
    _mixer->Device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (!_mixer->Device) {
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        return false;
    }
    // SDL opens devices paused.
    SDL_PauseAudioDevice(_mixer->Device, 0);
    return true;
}

bool SoundPlayer::Has(const std::string& name) const { return _mixer->Names.contains(name); }

std::shared_ptr<SoundChannel> SoundPlayer::Play(const std::string& name, int times, double startMs,
                                                double volume) {
    if (!Has(name) || times < 1) return nullptr;
    auto channel = std::make_shared<SoundChannel>();
    channel->Volume = volume;
    auto voice = std::make_unique<Voice>(channel);
    std::filesystem::path path = _mixer->Folder / (name + ".ogg");
    if (ov_fopen(path.c_str(), &voice->File) != 0) return nullptr;
    voice->Times = times;
    voice->Length = long(ov_pcm_total(&voice->File, -1));
    if (voice->Length <= 0 || ov_info(&voice->File, -1)->rate != kRate) return nullptr;

    // A start past the end is moved to the last frame, so the MoveTo below never uses up a
    // repetition.
    long start = std::clamp(std::lround(startMs * kRate / 1000), 0L, voice->Length - 1);
    // A start in the middle of the file glides in from silence. One at the beginning has its full
    // volume at once, so that its first notes are not softened.
    if (start > 0)
        ov_pcm_seek(&voice->File, start);
    else
        voice->Gain = float(volume * _mixer->Volume);
    voice->MoveTo(start);

    std::lock_guard guard(_mixer->Lock);
    _mixer->Voices.push_back(std::move(voice));
    return channel;
}

void SoundPlayer::StopAll() {
    std::lock_guard guard(_mixer->Lock);
    for (const auto& voice : _mixer->Voices) voice->Channel->Stop();
}

void SoundPlayer::Hold(bool held) {
    if (_mixer->Device) SDL_PauseAudioDevice(_mixer->Device, held);
}

void SoundPlayer::Advance(double passedMs) {
    if (!_mixer->Device) {
        // At 16 ms this adds 705.6 frames: 705 are skipped now and 0.6 is kept for the next call,
        // so that no time is lost.
        _mixer->SilentFrames += passedMs * kRate / 1000;
        long frames = long(_mixer->SilentFrames);
        _mixer->SilentFrames -= frames;
        for (const auto& voice : _mixer->Voices) voice->Skip(frames);
    }
    // A completion may stop others of this very list, or play new sounds.
    for (const auto& voice : _mixer->TakeEnded()) {
        SoundChannel& channel = *voice->Channel;
        // Stopped by its owner, or by a completion earlier in this loop: OnComplete must not run.
        if (channel.Ended) continue;
        channel.Stop();
        if (channel.OnComplete) channel.OnComplete();
    }
}

double SoundPlayer::Volume() const { return _mixer->Volume; }

void SoundPlayer::SetVolume(double volume) { _mixer->Volume = std::clamp(volume, 0.0, 1.0); }

}  // namespace stage
