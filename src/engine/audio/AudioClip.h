#pragma once

#include <memory>
#include <mutex>
#include <string>

struct Mix_Chunk;

/// A sound that Music or a SoundPool can play. It is kept as it came until it is first played. Once unpacked,
/// it ends on the main thread, where the mixer may be opened anew.
class AudioClip {
public:
    /// The sound in a file's content: WAV, OGG, MP3 or FLAC, whatever the file's name. None, after a log line
    /// with the name, when it is no sound.
    static std::shared_ptr<AudioClip> FromFile(std::string name, std::string content);

    AudioClip(std::string name, std::string content);
    ~AudioClip();

    const std::string& Name() const { return name; }

    /// The unpacked sound, for the players. The first call takes a while for a long one; any thread may make
    /// it. None, after a log line with the name, when the sound is broken.
    Mix_Chunk* Samples();

private:
    std::string name;
    std::string content;
    std::once_flag unpacked;
    Mix_Chunk* samples = nullptr;
};
