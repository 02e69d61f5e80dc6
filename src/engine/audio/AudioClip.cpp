#include "engine/audio/AudioClip.h"

#include "engine/audio/SoundMixer.h"
#include "engine/core/Log.h"

#include <SDL_mixer.h>
#include <sndfile.h>

#include <algorithm>
#include <string_view>
#include <vector>

namespace {

/// Recognises sounds by the first bytes of their files.
bool IsSound(const std::string& content) {
    const bool isWave = content.starts_with("RIFF") && content.compare(8, 4, "WAVE") == 0;
    const bool isBareMp3 = content.size() > 1 && content[0] == '\xff' && (content[1] & 0xe0) == 0xe0;
    return isWave || isBareMp3 || content.starts_with("OggS") || content.starts_with("ID3") ||
           content.starts_with("fLaC");
}

/// A file in memory, with the functions that libsndfile needs to read it.
struct MemoryFile {
    std::string_view content;
    sf_count_t position = 0;

    static MemoryFile& From(void* file) { return *static_cast<MemoryFile*>(file); }
    static sf_count_t GetSize(void* file) { return std::ssize(From(file).content); }
    static sf_count_t GetPosition(void* file) { return From(file).position; }
    static sf_count_t Seek(sf_count_t distance, int from, void* file) {
        const sf_count_t start = from == SEEK_SET ? 0 : from == SEEK_CUR ? GetPosition(file) : GetSize(file);
        From(file).position = std::clamp<sf_count_t>(start + distance, 0, GetSize(file));
        return From(file).position;
    }
    static sf_count_t Read(void* to, sf_count_t size, void* file) {
        const std::string_view left = From(file).content.substr(static_cast<std::size_t>(GetPosition(file)));
        const std::size_t taken = left.copy(static_cast<char*>(to), static_cast<std::size_t>(size));
        From(file).position += static_cast<sf_count_t>(taken);
        return static_cast<sf_count_t>(taken);
    }
};

/// Moves `size` converted bytes into a new chunk, which Mix_FreeChunk frees together with its samples.
Mix_Chunk* TakeChunk(SDL_AudioStream& converter, int size) {
    auto* chunk = static_cast<Mix_Chunk*>(SDL_malloc(sizeof(Mix_Chunk)));
    *chunk = {.allocated = true,
              .abuf = static_cast<Uint8*>(SDL_malloc(static_cast<std::size_t>(size))),
              .alen = static_cast<Uint32>(size),
              .volume = MIX_MAX_VOLUME};
    SDL_AudioStreamGet(&converter, chunk->abuf, size);
    return chunk;
}

/// Decodes a sound to the mixer's own format; returns null if it is broken or empty. The mixer could read the
/// file itself, but would block the sound device meanwhile, which interrupts all other sounds.
Mix_Chunk* Unpack(std::string_view content) {
    MemoryFile memory{content};
    SF_VIRTUAL_IO reading{.get_filelen = &MemoryFile::GetSize,
                          .seek = &MemoryFile::Seek,
                          .read = &MemoryFile::Read,
                          .write = nullptr,
                          .tell = &MemoryFile::GetPosition};
    SF_INFO info{};
    const std::unique_ptr<SNDFILE, decltype(&sf_close)> file(
        sf_open_virtual(&reading, SFM_READ, &info, &memory), &sf_close);
    if (!file) return nullptr;
    const std::unique_ptr<SDL_AudioStream, decltype(&SDL_FreeAudioStream)> converter(
        SDL_NewAudioStream(AUDIO_F32SYS, static_cast<Uint8>(info.channels), info.samplerate, AUDIO_S16SYS,
                           SoundMixer::outputChannels, SoundMixer::frequency),
        &SDL_FreeAudioStream);
    if (!converter) return nullptr;

    constexpr int framesPerRead = 4096;
    std::vector<float> frames(static_cast<std::size_t>(framesPerRead * info.channels));
    const auto convert = [&](int count) {
        SDL_AudioStreamPut(converter.get(), frames.data(), count * info.channels * int(sizeof(float)));
    };
    std::int64_t length = 0;
    while (const auto count = static_cast<int>(sf_readf_float(file.get(), frames.data(), framesPerRead))) {
        convert(count);
        length += count;
    }
    // When it resamples, the converter holds back the end until more samples follow, so some
    // silence is added.
    std::ranges::fill(frames, 0.0f);
    convert(framesPerRead);
    SDL_AudioStreamFlush(converter.get());
    constexpr int bytesPerFrame = SoundMixer::outputChannels * 2; // 16 bits per sample
    const int sizeWithoutSilence = int(length * SoundMixer::frequency / info.samplerate) * bytesPerFrame;
    const int size = std::min(SDL_AudioStreamAvailable(converter.get()), sizeWithoutSilence);
    return size > 0 ? TakeChunk(*converter, size) : nullptr;
}

} // namespace

std::shared_ptr<AudioClip> AudioClip::FromFile(std::string name, std::string content) {
    if (IsSound(content)) return std::make_shared<AudioClip>(std::move(name), std::move(content));
    Log::Warning("{} isn't a sound file", name);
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
        if (!samples) Log::Warning("Can't decode sound {}: {}", name, sf_strerror(nullptr));
        content = {};
    });
    return samples;
}
