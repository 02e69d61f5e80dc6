#pragma once

#include "engine/core/Callback.h"

struct Mix_Chunk;

/// The sound device. Music and the SoundPools share its channels.
namespace SoundMixer {

// Format of the samples, which have 16 bits each.
constexpr int frequency = 44100;
constexpr int outputChannels = 2;

constexpr int musicChannels = 2; ///< one track can fade out while the next one fades in
constexpr int mixerChannels = 64;

/// Opens the device if it isn't open yet, or again if it was removed. If none is found, later calls look for
/// one only now and then. Returns whether a device is open; without one, no channel may be used.
bool Open();
/// Raised after a device has been opened. All of its channels are silent then.
inline Event<> onOpened;

/// Converts a volume from 0 to 1 to the mixer's own scale.
int ToMixerVolume(float volume);

/// Converts a fade's duration to milliseconds: at least enough to start or end a sound without a click.
int ToFadeMilliseconds(float seconds);

/// Returns how many milliseconds the samples take to play; at least one.
unsigned GetMilliseconds(const Mix_Chunk& samples);

} // namespace SoundMixer
