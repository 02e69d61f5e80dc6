#include "engine/audio/Music.h"

#include "engine/audio/SoundMixer.h"
#include "engine/core/MainThread.h"
#include "engine/platform/Worker.h"

#include <SDL_mixer.h>

#include <array>

namespace Music {

namespace {

void PlayCurrentTrack(float fade);

struct Player {
    Player() {
        SoundMixer::onOpened.Add(Callback<>([this] {
            if (hasTrack) PlayCurrentTrack(0);
        }));
    }

    std::array<std::shared_ptr<AudioClip>, SoundMixer::musicChannels> clips; ///< by channel
    int channel = 0;                                                         ///< channel of the current track
    bool hasTrack = false; ///< whether there's a current track that isn't fading out
    bool isPlaying = false;
    bool isPaused = false;
    float volume = 1;
    int requests = 0; ///< counts calls of Play and Stop; a track decoded for an earlier call is dropped
    Worker unpacker;
};

Player& GetPlayer() {
    static Player player;
    return player;
}

void FadeOutTrack(float fade) {
    GetPlayer().hasTrack = false;
    const int channel = GetPlayer().channel;
    const bool isPaused = Mix_Paused(channel);
    if (!isPaused && Mix_FadingChannel(channel) == MIX_FADING_OUT) return;
    // A track that has only just started is still silent, and silent channels can't be faded out.
    const bool isFading = !isPaused && Mix_FadeOutChannel(channel, SoundMixer::ToFadeMilliseconds(fade));
    if (!isFading) Mix_HaltChannel(channel);
}

/// Plays the current track from its beginning.
void PlayCurrentTrack(float fade) {
    const Player& player = GetPlayer();
    Mix_Chunk* samples = player.clips[player.channel]->Samples();
    // The music's volume is set on the clip and fades use the channel's, so neither disturbs the other.
    Mix_VolumeChunk(samples, SoundMixer::ToMixerVolume(player.volume));
    Mix_Volume(player.channel, MIX_MAX_VOLUME);
    constexpr int forever = -1;
    Mix_FadeInChannel(player.channel, samples, forever, SoundMixer::ToFadeMilliseconds(fade));
    if (player.isPaused) Mix_Pause(player.channel);
}

void SwitchTrack(std::shared_ptr<AudioClip> clip, float fade) {
    FadeOutTrack(fade);
    const bool hasDevice = SoundMixer::Open();
    Player& player = GetPlayer();
    const bool isSound = clip->Samples() != nullptr;
    player.hasTrack = isSound;
    player.isPlaying = isSound;
    if (!isSound) return;
    player.channel = (player.channel + 1) % SoundMixer::musicChannels;
    player.clips[player.channel] = std::move(clip);
    if (hasDevice) PlayCurrentTrack(fade);
}

} // namespace

void Play(std::shared_ptr<AudioClip> clip, float fade) {
    if (!clip) return Stop(fade);
    Player& player = GetPlayer();
    player.isPlaying = true;
    player.isPaused = false;
    // The previous track keeps playing until this one has been decoded. The clip then returns to the main
    // thread, because it must be destroyed there.
    ++player.requests;
    player.unpacker.Do([clip, fade, request = player.requests]() mutable {
        clip->Samples();
        MainThread::Post([clip = std::move(clip), fade, request] {
            if (request == GetPlayer().requests) SwitchTrack(clip, fade);
        });
    });
}

void Stop(float fade) {
    Player& player = GetPlayer();
    ++player.requests;
    if (player.isPlaying) FadeOutTrack(fade);
    player.isPlaying = false;
    player.isPaused = false;
}

void Pause() {
    Player& player = GetPlayer();
    if (!player.isPlaying) return;
    player.isPaused = true;
    Mix_Pause(player.channel);
}

void Resume() {
    Player& player = GetPlayer();
    if (!player.isPaused) return;
    player.isPaused = false;
    Mix_Resume(player.channel);
}

bool IsPlaying() {
    return GetPlayer().isPlaying && !GetPlayer().isPaused;
}

void SetVolume(float volume) {
    Player& player = GetPlayer();
    player.volume = volume;
    if (Mix_Chunk* samples = Mix_GetChunk(player.channel))
        Mix_VolumeChunk(samples, SoundMixer::ToMixerVolume(volume));
}

} // namespace Music
