/*
 * Plays sound effects on the mixer channels that music leaves free. A Sound is a small handle that
 * can be copied: it holds a channel and the number of its play there. Once the channel plays
 * something newer, `playCounts` has moved on and old handles no longer touch it. The counts are
 * shared by all pools, as the channels are.
 */
#include "engine/audio/SoundPool.h"

#include "engine/audio/SoundMixer.h"

#include <SDL_mixer.h>
#include <SDL_timer.h>

#include <algorithm>
#include <array>

namespace {

/// How many sounds each channel has played.
std::array<int, SoundMixer::mixerChannels> playCounts = {};

int FindFreeChannel() {
    for (int channel = SoundMixer::musicChannels; channel < SoundMixer::mixerChannels; ++channel) {
        if (!Mix_Playing(channel)) return channel;
    }
    return -1;
}

} // namespace

bool Sound::IsPlaying() const {
    return channel >= 0 && playCounts[channel] == playNumber && Mix_Playing(channel) &&
           Mix_FadingChannel(channel) != MIX_FADING_OUT;
}

void Sound::Stop() {
    if (!IsPlaying()) return;
    // Silent channels can't be faded out.
    const bool isFading = Mix_FadeOutChannel(channel, SoundMixer::ToFadeMilliseconds(0));
    if (!isFading) Mix_HaltChannel(channel);
}

void Sound::EndLoop() {
    if (!IsPlaying()) return;
    // After 2300 ms of a 1000 ms loop, `played` is 300 and the channel expires in 700 ms. `length`
    // is never 0, so the division is defined and at least 1 ms remains.
    const std::uint32_t played = (SDL_GetTicks() - start) % length;
    Mix_ExpireChannel(channel, static_cast<int>(length - played));
}

SoundPool::SoundPool(int maxSounds)
    : maxSounds(maxSounds) {}

SoundPool::~SoundPool() {
    StopAll();
}

Sound SoundPool::Play(std::shared_ptr<AudioClip> clip, float loudness, bool loop) {
    if (!SoundMixer::Open()) return {};
    // Ended and fading sounds must go first, or they would count towards `maxSounds`.
    std::erase_if(running, [](const Running& one) { return !one.sound.IsPlaying(); });
    const int channel = FindFreeChannel();
    if (!clip || !clip->Samples() || channel < 0 || std::ssize(running) >= maxSounds) return {};

    Mix_Volume(channel, SoundMixer::ToMixerVolume(loudness * volume));
    const int repeats = loop ? -1 : 0; // -1 repeats forever
    const bool isStarted = Mix_PlayChannel(channel, clip->Samples(), repeats) >= 0;
    if (!isStarted) return {};
    ++playCounts[channel];
    Sound sound;
    sound.channel = channel;
    sound.playNumber = playCounts[channel];
    sound.start = SDL_GetTicks();
    sound.length = SoundMixer::GetMilliseconds(*clip->Samples());
    // Holds the clip, whose destructor would free the samples during playback. The loudness is
    // stored without the pool's volume, so that SetVolume can multiply it afresh.
    running.push_back({.sound = sound, .clip = std::move(clip), .volume = loudness});
    return sound;
}

void SoundPool::Stop(std::string_view clipName) {
    for (Running& one : running) {
        // New sounds are appended, so the first match is the oldest.
        if (one.clip->Name() == clipName && one.sound.IsPlaying()) return one.sound.Stop();
    }
}

void SoundPool::StopAll() {
    for (Running& one : running) one.sound.Stop();
}

void SoundPool::SetVolume(float newVolume) {
    volume = newVolume;
    for (const Running& one : running) {
        if (one.sound.IsPlaying())
            Mix_Volume(one.sound.channel, SoundMixer::ToMixerVolume(one.volume * volume));
    }
}
