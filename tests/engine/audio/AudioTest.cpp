/*
 * Plays generated tones through SDL_mixer and judges music and sound pools by the loudness that
 * reaches the device. The levels are taken on the audio thread and handed to the test under a
 * mutex, while the waiting test runs the work posted to the main thread. The suite first goes
 * without a device and then opens a dummy one, which the tests share along with the music.
 * SDL_mixer has a single post-mix hook, so only one listener can be attached at a time.
 */
#include "ProjectFiles.h"
#include "engine/audio/Music.h"
#include "engine/audio/SoundPool.h"
#include "engine/core/Log.h"
#include "engine/core/MainThread.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <gmock/gmock.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <condition_variable>
#include <filesystem>
#include <fstream>
#include <functional>
#include <future>
#include <mutex>
#include <numbers>
#include <vector>

using testing::AllOf;
using testing::Each;
using testing::Gt;
using testing::Lt;

namespace {

/// Listens to what is sent to the device: the loudness, from 0 to 1, of each buffer of about 23 ms.
class Ear {
public:
    Ear() { Mix_SetPostMix(&Ear::Hear, this); }
    ~Ear() { Mix_SetPostMix(nullptr, nullptr); }

    /// Returns the next `count` buffers.
    std::vector<float> Listen(std::size_t count) {
        // Older levels are dropped, so that what is returned was heard after the call.
        Forget();
        return ListenUntil([&] { return heard.size() >= count; });
    }
    /// Returns all buffers from the call of `act` until there is silence, however long `act` takes.
    std::vector<float> ListenToTheEnd(const std::function<void()>& act) {
        Forget();
        act();
        // Only a last buffer of exactly 0 counts as silence. The check for emptiness comes first
        // because back() needs an element.
        return ListenUntil([&] { return !heard.empty() && heard.back() == 0; });
    }
    /// Each device has its own thread, whose id identifies it.
    int GetDevice() {
        const std::lock_guard lock(mutex);
        return device;
    }

private:
    void Forget() {
        const std::lock_guard lock(mutex);
        heard.clear();
    }
    // `condition` is called with the mutex held, so it may read `heard` but must not lock the
    // mutex itself.
    std::vector<float> ListenUntil(const std::function<bool()>& condition) {
        std::unique_lock lock(mutex);
        while (!condition()) {
            // Posted work runs without the lock, since Hear would otherwise block the audio thread
            // for as long as that work takes.
            lock.unlock();
            MainThread::RunPosted();
            lock.lock();
            // The wait is limited, so that posted work gets its turn even while no buffer arrives,
            // such as when the device is still to be opened.
            more.wait_for(lock, std::chrono::milliseconds(10));
        }
        return heard;
    }
    static void Hear(void* ear, Uint8* bytes, int size) {
        const auto* samples = reinterpret_cast<const Sint16*>(bytes);
        // `size` counts bytes and a sample has two of them, hence the halving. The highest sample
        // is enough for a sine wave: a peak of 16384 gives 16384 / 32767, or about 0.5.
        const int loudest = std::abs(*std::max_element(samples, samples + size / 2));
        auto& self = *static_cast<Ear*>(ear);
        const std::lock_guard lock(self.mutex);
        self.heard.push_back(static_cast<float>(loudest) / 32767);
        self.device = gettid();
        self.more.notify_one();
    }

    std::mutex mutex;
    std::condition_variable more;
    std::vector<float> heard;
    int device = 0;
};

// Decoding takes an unknown time, so this listens buffer by buffer until a tone is there. The
// limit lies a little below the 0.5 that a tone reaches at full volume.
void WaitForTone(Ear& ear) {
    float loudness = 0;
    while (loudness < 0.45f) loudness = ear.Listen(1).back();
}

/// A tone at half of the maximum loudness, as a WAV file.
std::shared_ptr<AudioClip> Tone(const std::string& name, double seconds, int pitch = 441,
                                unsigned frequency = 44100) {
    std::string samples;
    for (int i = 0; i < seconds * frequency; ++i) {
        const int value = static_cast<int>(16384 * std::sin(i * pitch * 2 * std::numbers::pi / frequency));
        // WAV stores the low byte of a sample first.
        samples += {static_cast<char>(value), static_cast<char>(value >> 8)};
    }
    // Takes the first four bytes in memory, which on a little-endian machine are the low ones in
    // the order that WAV expects.
    const auto number = [](std::size_t value) {
        return std::string(reinterpret_cast<const char*>(&value), 4);
    };
    // The explicit length of 4 is needed because the literals contain zero bytes, at which a plain
    // conversion to a string would stop.
    const std::string format = std::string("\1\0\1\0", 4) + number(frequency) + number(2 * frequency) +
                               std::string("\2\0\x10\0", 4); // one channel with 16 bits
    // The RIFF size counts all that follows it: 4 bytes for "WAVE", 8 + 16 for the format chunk
    // and 8 for the header of the data chunk make 36, plus the samples.
    return AudioClip::FromFile(name, "RIFF" + number(36 + samples.size()) + "WAVEfmt " + number(16) + format +
                                         "data" + number(samples.size()) + samples);
}

// A file that can't be read gives an empty string, for which FromFile returns null.
std::shared_ptr<AudioClip> Open(const std::string& path) {
    std::ifstream stream(path, std::ios::binary);
    return AudioClip::FromFile(path, {std::istreambuf_iterator<char>(stream), {}});
}

class AudioTest : public testing::Test {
protected:
    /// Simulates a sound server that starts some seconds after the game. Music that started earlier
    /// must then be heard.
    static void SetUpTestSuite() {
        SDL_InitSubSystem(SDL_INIT_EVENTS); // as a window does
        setenv("SDL_AUDIODRIVER", "none", 1);
        Music::Play(Tone("early", 0.3));
        // With this driver no device can be opened, so the sound is dropped, while the music above
        // stays wanted until there is a device.
        EXPECT_FALSE(SoundPool().Play(Tone("none", 3)).IsPlaying());
        EXPECT_TRUE(SDL_WasInit(SDL_INIT_EVENTS)) << "the window would get no more clicks";
        setenv("SDL_AUDIODRIVER", "dummy", 1);
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(10);
        // An argument of -1 only asks for the number of channels, which is 0 as long as no device
        // is open.
        while (Mix_AllocateChannels(-1) == 0 && std::chrono::steady_clock::now() < end) {
            MainThread::WaitForPost(0.01);
            MainThread::RunPosted();
            // There is nothing to play, but the attempt makes the pool look for a device again, as
            // the next sound in a game would.
            SoundPool().Play(nullptr);
        }
        ASSERT_GT(Mix_AllocateChannels(-1), 0) << "no device was opened";
        Ear ear;
        WaitForTone(ear);
        Music::Stop();
    }
    // The music outlives a test, so it is stopped here to keep its tone out of the next one.
    ~AudioTest() override { Music::Stop(); }
};

TEST_F(AudioTest, MusicCrossfadesBetweenTracks) {
    Ear ear;
    Music::Play(Tone("first", 0.3));
    EXPECT_TRUE(Music::IsPlaying());
    WaitForTone(ear); // it is still being decoded
    // Twenty buffers last about 0.46 s, longer than the track of 0.3 s, so at least one repetition
    // falls into them.
    EXPECT_THAT(ear.Listen(20), Each(AllOf(Gt(0.45f), Lt(0.55f)))) << "it repeats without a gap";

    Music::Play(Tone("second", 0.3, 2205), 0.3f);
    // These buffers cover the whole fade of 0.3 s. The bounds are wider than before because the
    // mix of two pitches varies in loudness.
    EXPECT_THAT(ear.Listen(20), Each(AllOf(Gt(0.35f), Lt(0.65f)))) << "one fades in as the other fades out";
    Music::SetVolume(0.5f);
    // The first buffers after a change are skipped, as they may still have the old volume. The
    // same goes for the pauses below.
    ear.Listen(2);
    EXPECT_THAT(ear.Listen(5), Each(AllOf(Gt(0.2f), Lt(0.3f))));
    Music::SetVolume(1);

    Music::Pause();
    EXPECT_FALSE(Music::IsPlaying());
    ear.Listen(2);
    EXPECT_THAT(ear.Listen(3), Each(0));
    Music::Resume();
    EXPECT_TRUE(Music::IsPlaying());
    ear.Listen(2);
    EXPECT_THAT(ear.Listen(3), Each(Gt(0.45f)));

    const std::vector<float> fading = ear.ListenToTheEnd([] { Music::Stop(0.3f); });
    EXPECT_FALSE(Music::IsPlaying());
    // An abrupt stop would go from 0.5 straight to 0, without a level in between.
    EXPECT_THAT(fading, testing::Contains(AllOf(Gt(0.1f), Lt(0.4f)))) << "it fades out";
}

TEST_F(AudioTest, MusicStoppedBeforeItIsDecodedStaysSilent) {
    Ear ear;
    Music::Play(Tone("late", 3));
    Music::Stop();
    // Listening also runs posted work, so a track whose decoding ends meanwhile would get its
    // chance to start.
    EXPECT_THAT(ear.Listen(15), Each(0));
}

TEST_F(AudioTest, MusicIsDecodedWhileTheDeviceIsBusy) {
    struct Busy {
        // Members are destroyed in reverse order, so the future, which waits for its thread, goes
        // before the clip that this thread reads.
        std::shared_ptr<AudioClip> clip = Open(ProjectFile("assets/sounds/Splash.ogg"));
        std::future<Mix_Chunk*> unpacking;
        std::promise<bool> isInTime;
    } busy;
    // Runs on the audio thread, where SDL holds the device's lock during the callback. Decoding on
    // another thread can only finish in time if it doesn't need that lock.
    const auto mix = [](void* data, Uint8*, int) {
        auto& [clip, unpacking, isInTime] = *static_cast<Busy*>(data);
        // The hook is called for each buffer, but a promise can be fulfilled only once.
        if (unpacking.valid()) return;
        unpacking = std::async(std::launch::async, &AudioClip::Samples, clip.get());
        isInTime.set_value(unpacking.wait_for(std::chrono::seconds(20)) == std::future_status::ready);
    };
    Mix_SetPostMix(mix, &busy);
    EXPECT_TRUE(busy.isInTime.get_future().get()) << "otherwise all sound stops until decoding is done";
    // The hook uses `busy`, so it must be gone before that is destroyed.
    Mix_SetPostMix(nullptr, nullptr);
}

TEST_F(AudioTest, TheNextSoundRestartsTheMusicAfterTheDeviceIsLost) {
    Ear ear;
    Music::Play(Tone("track", 0.3));
    WaitForTone(ear);
    const int before = ear.GetDevice();
    SDL_Event gone{};
    gone.adevice = {.type = SDL_AUDIODEVICEREMOVED, .which = 2};
    SDL_PushEvent(&gone);
    SoundPool().Play(nullptr);
    WaitForTone(ear);
    // A reopened device has a new audio thread, so a changed id proves that the tone doesn't come
    // from the old one.
    EXPECT_NE(ear.GetDevice(), before);
    EXPECT_THAT(ear.Listen(20), Each(AllOf(Gt(0.45f), Lt(0.55f)))) << "at full volume";
    EXPECT_TRUE(SDL_WasInit(SDL_INIT_EVENTS));
}

TEST_F(AudioTest, APoolDropsSurplusSounds) {
    Ear ear;
    SoundPool pool(2);
    const auto shortTone = Tone("short", 1), longTone = Tone("long", 3), otherTone = Tone("other", 3);
    Sound first = pool.Play(shortTone);
    const Sound second = pool.Play(longTone);
    // Both places are taken, so the new sound is dropped and the older ones play on.
    EXPECT_FALSE(pool.Play(shortTone).IsPlaying());
    EXPECT_TRUE(first.IsPlaying());
    while (first.IsPlaying()) ear.Listen(1);

    // The short sound has ended, which leaves a place for this one.
    const Sound third = pool.Play(otherTone, 0.5f);
    first.Stop(); // its channel may be playing another sound by now
    EXPECT_TRUE(third.IsPlaying());
    pool.Stop("long");
    EXPECT_FALSE(second.IsPlaying());
    EXPECT_TRUE(third.IsPlaying());

    pool.SetVolume(0.5f);
    ear.Listen(3);
    // The factors multiply: a tone of 0.5, played at 0.5 in a pool at 0.5, gives 0.125.
    EXPECT_THAT(ear.Listen(3), Each(AllOf(Gt(0.1f), Lt(0.15f))));
    pool.StopAll();
    ear.Listen(3);
    EXPECT_THAT(ear.Listen(3), Each(0));
}

TEST_F(AudioTest, EndLoopLetsARepeatingSoundFinish) {
    Ear ear;
    SoundPool pool;
    Sound sound = pool.Play(Tone("loop", 0.2), 1, true);
    // About 0.46 s is more than two rounds of 0.2 s, so the sound can only be playing still
    // because it repeats.
    ear.Listen(20);
    EXPECT_TRUE(sound.IsPlaying());
    sound.EndLoop();
    // The current round may finish, which takes at most 0.2 s of the 0.35 s waited here.
    ear.Listen(15);
    EXPECT_FALSE(sound.IsPlaying());
}

TEST_F(AudioTest, ResampledSoundsKeepTheirEnd) {
    for (const unsigned frequency : {22050u, 44100u, 48000u}) {
        SCOPED_TRACE(frequency);
        const auto clip = Tone("tone", 0.3, 441, frequency);
        const Mix_Chunk& samples = *clip->Samples();
        // Whatever the clip's own frequency, the samples are in the device's format: 13230 frames
        // of 4 bytes, for two channels with 16 bits each.
        EXPECT_EQ(samples.alen, 44100 * 0.3 * 4) << "otherwise there is a gap when it repeats";
        const auto* end = reinterpret_cast<const std::int16_t*>(samples.abuf + samples.alen);
        // The last 400 values are 200 frames, or two periods of 100 frames each, so a peak near
        // 16384 must be among them unless the end was cut off or left silent.
        EXPECT_GT(*std::max_element(end - 400, end), 15000);
    }
}

TEST_F(AudioTest, BrokenSoundsAreReportedOnce) {
    const Log::Capture log;
    EXPECT_EQ(AudioClip::FromFile("UI/Text", "{}"), nullptr);
    EXPECT_EQ(AudioClip::FromFile("UI/Empty", ""), nullptr);
    const auto broken = AudioClip::FromFile("UI/Broken", "OggS" + std::string(100, 'x'));
    SoundPool pool;
    for (int i = 0; i < 3; ++i) EXPECT_FALSE(pool.Play(broken).IsPlaying());
    // One line for each of the three files: playing the broken clip three times must not repeat
    // its message.
    EXPECT_EQ(std::count(log.Text().begin(), log.Text().end(), '\n'), 3) << log.Text();
    EXPECT_TRUE(log.Contains("UI/Text") && log.Contains("UI/Empty") && log.Contains("UI/Broken"));
}

TEST_F(AudioTest, AllPackagedSoundsCanBePlayed) {
    int count = 0;
    for (const std::string& folder : {ProjectFile("assets"), BuildFile("assets")}) {
        for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
            if (file.path().extension() != ".ogg") continue;
            const auto clip = Open(file.path());
            EXPECT_TRUE(clip && clip->Samples()) << file.path();
            ++count;
        }
    }
    // Without this, the test would pass if it found no sounds at all.
    EXPECT_GT(count, 0);
}

} // namespace
