#pragma once

#include "engine/audio/AudioClip.h"

/// Plays one music track at a time. Fades run by themselves. Without a sound device, everything behaves the
/// same but is silent.
namespace Music {

/// Plays a clip from its beginning, in an endless loop. Crossfades from the previous track
/// over `fade` seconds.
void Play(std::shared_ptr<AudioClip> clip, float fade = 0);
void Stop(float fade = 0);

void Pause();
void Resume();

/// Returns false while paused.
bool IsPlaying();

/// Sets the volume, from 0 to 1, of the current track and all later ones.
void SetVolume(float volume);

} // namespace Music
