#pragma once

#include "engine/core/Callback.h"

struct Mix_Chunk;

/// The sound device, with its channels shared out between Music and the SoundPools.
namespace SoundMixer {

// The form of the samples that it plays, each of 16 bits.
constexpr int frequency = 44100;
constexpr int outputChannels = 2;

constexpr int musicChannels = 2; ///< one track can go while the next one comes
constexpr int mixerChannels = 64;

/// Opens the device when it isn't open yet, or anew after the sound server has gone. Where there is none, it
/// is looked for now and then. False while nothing can be heard: then no channel may play.
bool Open();
/// A device was found. All channels are silent.
inline Event<> onOpened;

/// A volume from 0 to 1 in the device's steps.
int ToMixerVolume(float volume);

/// Milliseconds of a fade: never so few that a sound starts or ends with a click.
int ToFadeMilliseconds(float seconds);

/// Milliseconds that it takes to play; at least one.
unsigned GetMilliseconds(const Mix_Chunk& samples);

} // namespace SoundMixer
