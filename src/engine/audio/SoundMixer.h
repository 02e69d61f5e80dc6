#pragma once

struct Mix_Chunk;

/// The sound device, with its channels shared out between Music and the SoundPools.
namespace SoundMixer {

constexpr int musicChannels = 2; ///< one track can go while the next one comes
constexpr int channels = 64;

/// Opens the device when it isn't open yet. Where there is none, a silent one takes its place, so that
/// players needn't care.
void Open();

/// A volume from 0 to 1 in the device's steps.
int Steps(float volume);

/// Milliseconds of a fade: never so few that a sound starts or ends with a click.
int FadeTime(float seconds);

/// Milliseconds that it takes to play; at least one.
unsigned Length(const Mix_Chunk& samples);

} // namespace SoundMixer
