#pragma once

#include "engine/audio/AudioClip.h"

/// The one music track. Fades run by themselves. Without a sound device everything behaves the same,
/// silently.
namespace Music {

/// Plays a clip from its beginning, for ever. Over `fade` seconds the track before goes and this one comes.
void Play(std::shared_ptr<AudioClip> clip, float fade = 0);
void Stop(float fade = 0);

void Pause();
void Resume();

/// False while paused.
bool IsPlaying();

/// From 0 to 1. It stays for later tracks.
void SetVolume(float volume);

} // namespace Music
