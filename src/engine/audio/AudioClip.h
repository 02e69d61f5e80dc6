#pragma once

#include <memory>
#include <mutex>
#include <string>

struct Mix_Chunk;

/// A sound that Music or a SoundPool can play. The file's content is kept until the sound is first played.
/// Once decoded, a clip must be destroyed on the main thread, because that thread may reopen the mixer.
class AudioClip {
public:
    /// Creates a sound from the content of a WAV, OGG, MP3 or FLAC file, whatever the file's name. If it is
    /// none of these, logs a warning with `name` and returns null.
    static std::shared_ptr<AudioClip> FromFile(std::string name, std::string content);

    AudioClip(std::string name, std::string content);
    ~AudioClip();

    const std::string& Name() const { return name; }

    /// Returns the decoded sound, for the players. The first call takes a while for a long sound; any thread
    /// may make it. If the sound is broken, logs a warning with its name and returns null.
    Mix_Chunk* Samples();

private:
    std::string name;
    std::string content;
    std::once_flag unpacked;
    Mix_Chunk* samples = nullptr;
};
