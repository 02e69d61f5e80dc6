#include "engine/audio/AudioClip.h"

#include "engine/audio/SoundMixer.h"
#include "engine/core/Log.h"

#include <SDL_mixer.h>
#include <sndfile.h>

#include <algorithm>
#include <string_view>
#include <vector>

namespace {

/// By what their files begin with.
bool IsSound(const std::string& content) {
    const bool isWave = content.starts_with("RIFF") && content.compare(8, 4, "WAVE") == 0;
    const bool isBareMp3 = content.size() > 1 && content[0] == '\xff' && (content[1] & 0xe0) == 0xe0;
    return isWave || isBareMp3 || content.starts_with("OggS") || content.starts_with("ID3") ||
           content.starts_with("fLaC");
}

/// A file in memory, as libsndfile reads it.
struct Source {
    std::string_view content;
    sf_count_t place = 0;

    static Source& Of(void* source) { return *static_cast<Source*>(source); }
    static sf_count_t GetSize(void* source) { return std::ssize(Of(source).content); }
    static sf_count_t GetPlace(void* source) { return Of(source).place; }
    static sf_count_t Seek(sf_count_t distance, int from, void* source) {
        const sf_count_t start = from == SEEK_SET ? 0 : from == SEEK_CUR ? GetPlace(source) : GetSize(source);
        return Of(source).place = std::clamp<sf_count_t>(start + distance, 0, GetSize(source));
    }
    static sf_count_t Read(void* to, sf_count_t size, void* source) {
        const std::string_view left = Of(source).content.substr(static_cast<std::size_t>(GetPlace(source)));
        const std::size_t taken = left.copy(static_cast<char*>(to), static_cast<std::size_t>(size));
        Of(source).place += static_cast<sf_count_t>(taken);
        return static_cast<sf_count_t>(taken);
    }
};

/// A sound in the mixer's own form; none when it is broken or empty. The mixer could read the file as well,
/// but would keep the device waiting meanwhile, and nothing would be heard.
Mix_Chunk* Unpack(std::string_view content) {
    Source source{content};
    SF_VIRTUAL_IO reading{&Source::GetSize, &Source::Seek, &Source::Read, nullptr, &Source::GetPlace};
    SF_INFO info{};
    const std::unique_ptr<SNDFILE, decltype(&sf_close)> file(
        sf_open_virtual(&reading, SFM_READ, &info, &source), &sf_close);
    if (!file) return nullptr;
    const std::unique_ptr<SDL_AudioStream, decltype(&SDL_FreeAudioStream)> converter(
        SDL_NewAudioStream(AUDIO_F32SYS, static_cast<Uint8>(info.channels), info.samplerate, AUDIO_S16SYS,
                           SoundMixer::sides, SoundMixer::frequency),
        &SDL_FreeAudioStream);
    if (!converter) return nullptr;

    constexpr int framesAtOnce = 4096;
    std::vector<float> frames(static_cast<std::size_t>(framesAtOnce * info.channels));
    const auto convert = [&](int count) {
        SDL_AudioStreamPut(converter.get(), frames.data(), count * info.channels * int(sizeof(float)));
    };
    std::int64_t length = 0;
    while (const auto count = static_cast<int>(sf_readf_float(file.get(), frames.data(), framesAtOnce))) {
        convert(count);
        length += count;
    }
    // When it changes the frequency, it keeps back the end until something follows.
    std::ranges::fill(frames, 0.0f);
    convert(framesAtOnce);
    SDL_AudioStreamFlush(converter.get());
    constexpr int bytesAFrame = SoundMixer::sides * 2;
    const int size = std::min(SDL_AudioStreamAvailable(converter.get()),
                              int(length * SoundMixer::frequency / info.samplerate) * bytesAFrame);
    if (size < 1) return nullptr;
    // Mix_FreeChunk frees both.
    auto* samples = static_cast<Mix_Chunk*>(SDL_malloc(sizeof(Mix_Chunk)));
    *samples = {true, static_cast<Uint8*>(SDL_malloc(static_cast<std::size_t>(size))),
                static_cast<Uint32>(size), MIX_MAX_VOLUME};
    SDL_AudioStreamGet(converter.get(), samples->abuf, size);
    return samples;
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
        samples = Unpack(content);
        if (!samples) Log::Warning("The sound {} is broken: {}", name, sf_strerror(nullptr));
        content = {};
    });
    return samples;
}
