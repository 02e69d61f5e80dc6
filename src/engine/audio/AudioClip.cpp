#include "engine/audio/AudioClip.h"

#include "engine/core/Log.h"

#include <SDL_mixer.h>

namespace {

/// By what their files begin with.
bool IsSound(const std::string& content) {
    const bool isWave = content.starts_with("RIFF") && content.compare(8, 4, "WAVE") == 0;
    const bool isBareMp3 = content.size() > 1 && content[0] == '\xff' && (content[1] & 0xe0) == 0xe0;
    return isWave || isBareMp3 || content.starts_with("OggS") || content.starts_with("ID3") ||
           content.starts_with("fLaC");
}

} // namespace

std::shared_ptr<AudioClip> AudioClip::FromFile(std::string name, std::string content) {
    if (IsSound(content)) return std::make_shared<AudioClip>(std::move(name), std::move(content));
    Log::Warning("{} is no sound", name);
    return nullptr;
}

AudioClip::AudioClip(std::string name, std::string content)
    : name(std::move(name))
    , content(std::move(content)) {}

AudioClip::~AudioClip() {
    Mix_FreeChunk(samples);
}

Mix_Chunk* AudioClip::Samples() {
    std::call_once(unpacked, [this] {
        samples = Mix_LoadWAV_RW(SDL_RWFromConstMem(content.data(), static_cast<int>(content.size())), 1);
        if (!samples) Log::Warning("The sound {} is broken: {}", name, Mix_GetError());
        content = {};
    });
    return samples;
}
