#pragma once

#include <memory>
#include <mutex>
#include <string>

struct Mix_Chunk;

/// A sound that Music or a SoundPool can play. The file's content is kept until the sound is first played.
/// Once decoded, a clip must be destroyed on the main thread: the destructor uses the mixer, which the main
/// thread may be reopening.
class AudioClip {
public:
    /// Creates a sound from the content of a WAV, OGG, MP3 or FLAC file, whatever the file's name. If it is
    /// none of these, logs a warning with `name` and returns null.
    static std::shared_ptr<AudioClip> FromFile(std::string name, std::string content);

    AudioClip(std::string name, std::string content);
    ~AudioClip();

    const std::string& Name() const { return name; }

    /// Returns the decoded sound, for Music and SoundPool. The first call decodes it, which takes a
    /// while for a long sound. Any thread may call this. If the sound is broken, logs a warning with its
    /// name and returns null.
    Mix_Chunk* Samples();

private:
    std::string name;
    std::string content;
    std::once_flag unpacked;
    Mix_Chunk* samples = nullptr;
};
