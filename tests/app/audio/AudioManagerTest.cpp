#include "app/audio/AudioManager.h"

#include "../../engine/platform/FreshFolder.h"
#include "ProjectFiles.h"
#include "Silence.h"
#include "app/Main.h"
#include "app/kit/Locator.h"
#include "config/SoundNames.h"
#include "engine/assets/Assets.h"
#include "engine/audio/Music.h"
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/MainThread.h"
#include "engine/core/Resources.h"
#include "engine/data/Hash.h"
#include "engine/platform/Preferences.h"

#include <SDL_mixer.h>
#include <fmt/format.h>
#include <gtest/gtest.h>

namespace {

/// A content server that only responds when the test tells it to.
class SlowHost final : public AssetFetcher {
public:
    // Hands out a task that stays pending until the test finishes the source stored under the same
    // address. The requested range is ignored.
    Task<AssetPiece> Fetch(std::string address, std::int64_t, std::int64_t) override {
        return asked[address].GetTask();
    }
    std::map<std::string, TaskSource<AssetPiece>> asked;
};

class AudioManagerTest : public FreshFolder {
protected:
    // The two music files differ in length so that `ListenToMusic` can tell them apart. All files
    // contain WAV data in spite of their names.
    AudioManagerTest() {
        Clock::UseTestTime();
        Resources::AddFolder(root);
        Place("sounds/Home.ogg", Silence(1));
        Place("sounds/Queue.ogg", Silence(2));
        Place("sounds/UI/Click.ogg", Silence(1));
        Place("sounds/UI/Back.ogg", Silence(1));
    }
    // The locator is global. Without the reset, the next test would find this test's assets.
    ~AudioManagerTest() override {
        Music::Stop();
        Frame::Shutdown();
        Locator<Assets>::Set(nullptr);
        Resources::ClearFolders();
        Preferences::DeleteAll();
        Clock::UseDeviceTime();
    }

    struct Heard {
        int seconds = 0; ///< the music's length; 0 if none is playing
        int volume = 0;  ///< in percent
        bool operator==(const Heard&) const = default;
    };
    /// The music that is playing, without music that is being faded out.
    static Heard ListenToMusic() {
        for (int channel = 0; channel < 2; ++channel) {
            // May be null or out of date for an idle channel, so it is used only after the check
            // that the channel is playing.
            Mix_Chunk* chunk = Mix_GetChunk(channel);
            if (!Mix_Playing(channel) || Mix_Paused(channel) || Mix_FadingChannel(channel) == MIX_FADING_OUT)
                continue;
            // The length assumes 16-bit stereo at 44100 Hz, which is 4 bytes per sample frame:
            // 176400 bytes are one second. A volume of -1 queries without changing anything. The
            // result lies between 0 and 128, and the division rounds down, so 32 steps become 25
            // percent.
            return {static_cast<int>(chunk->alen / 44100 / 4), Mix_VolumeChunk(chunk, -1) * 100 / 128};
        }
        return {};
    }
    /// Waits until the expected music plays, since long tracks are decoded on another thread.
    static bool Hears(Heard expected) {
        // Returns early only on a match. An `EXPECT_FALSE` on this method therefore watches
        // through all the rounds that the music does not turn up.
        for (int i = 0; i < 1000 && ListenToMusic() != expected; ++i) {
            MainThread::WaitForPost(0.002);
            Frame::Run(0);
        }
        return ListenToMusic() == expected;
    }
    /// The volumes of the sound effects that are playing, in percent.
    static std::vector<int> ListenToEffects() {
        std::vector<int> volumes;
        // An argument of -1 asks for the number of channels without changing it.
        for (int channel = 2; channel < Mix_AllocateChannels(-1); ++channel) {
            if (Mix_Playing(channel) && Mix_FadingChannel(channel) != MIX_FADING_OUT)
                volumes.push_back(Mix_Volume(channel, -1) * 100 / 128);
        }
        return volumes;
    }
};

TEST_F(AudioManagerTest, PlaysMusicAtTheChosenVolume) {
    AudioManager& audio = *AudioManager::Instance();
    audio.PlayMusic("Home");
    EXPECT_TRUE(Hears({1, 25}));
    // Music plays at half the global volume: 80 becomes 0.4, which is step 51 of 128, and that
    // reads as 39 percent.
    audio.SetGlobalMusicVolume(80);
    EXPECT_TRUE(Hears({1, 39})) << "0.4, rounded to the device's steps";
    audio.PlayMusic("nothing of this name");
    EXPECT_TRUE(Hears({1, 39})) << "the old music keeps playing";

    audio.SetGlobalMusicVolume(0);
    EXPECT_TRUE(Hears({}));
    // Music requested at volume 0 is remembered. It becomes audible when the volume is raised,
    // without another request.
    audio.PlayMusic("Queue");
    EXPECT_TRUE(Hears({}));
    audio.SetGlobalMusicVolume(100);
    EXPECT_TRUE(Hears({2, 50}));

    audio.FadeMusic(100, 20);
    // Twelve frames cover 1.2 seconds of game time, by which the fade must have reached its target
    // of 20.
    for (int i = 0; i < 12; ++i) Frame::Run(0.1);
    EXPECT_TRUE(Hears({2, 20}));
    audio.ReleaseMusic(); // works even if the music has only just started
    EXPECT_TRUE(Hears({}));
    // After the release, music starts at 100 percent, neither at the 20 of the fade nor at the 50
    // from before it.
    audio.PlayMusic("Home");
    EXPECT_TRUE(Hears({1, 100}));
}

// Three valid requests in one frame give two sounds, as the repeated click is dropped and the
// empty name is ignored. Effects play at 0.8 of the global volume: 0.8 is step 102 of 128 and
// reads as 79 percent, and half of that is step 51, or 39 percent. A changed volume also applies
// to effects that are already playing.
TEST_F(AudioManagerTest, PlaysEffectsTogetherButNoneTwice) {
    AudioManager& audio = *AudioManager::Instance();
    audio.PlaySfxSound("UI/Click");
    audio.PlaySfxSound("UI/Click");
    audio.PlayBattleSfx("UI/Back");
    audio.PlayBattleSfx("");
    EXPECT_EQ(ListenToEffects(), (std::vector{79, 79})) << "the same effect plays once a frame at most";
    audio.SetGlobalSfxVolume(50);
    EXPECT_EQ(ListenToEffects(), (std::vector{39, 39}));

    const Log::Capture log;
    // The message appears only while this channel's logging is on. The switch is global, so it is
    // turned off again below.
    Main::SetLogging(LogChannel::Audio, true);
    audio.PlaySfxSound("UI/Nothing");
    EXPECT_TRUE(log.Contains("interfaceSounds UI/Nothing not extis"));
    Main::SetLogging(LogChannel::Audio, false);

    // Muting does not end the two effects that are playing, it only silences them. The click
    // requested afterwards adds no third entry.
    audio.SetGlobalSfxVolume(0);
    EXPECT_FALSE(audio.IsSfxOn());
    audio.PlaySfxSound("UI/Click");
    EXPECT_EQ(ListenToEffects(), (std::vector{0, 0}));
}

TEST_F(AudioManagerTest, AllSoundsThatCodePlaysExist) {
    Resources::AddFolder(BuildFile("assets"));
    using namespace SoundNames;
    for (const char* name : {NormalClick, NegativeClick, ForbiddenClick, CardFlip, ShieldBreak, BattleStart,
                             BattleRound, BattleEnergy, BattleCountdown, BattleCritical, BattleHitNormal,
                             BattleEvade, "UI/Click", "UI/Back", "UI/Popup", "UI/Error"}) {
        // Begins a new frame, so that the limit of one playback per frame can't suppress a name
        // that occurs twice in the list.
        Frame::Run(0);
        AudioManager::Instance()->PlaySfxSound(name);
        EXPECT_EQ(ListenToEffects().size(), 1u) << name;
        // Stops all channels, so that the next name is again expected to be the only sound.
        Mix_HaltChannel(-1);
    }
}

TEST_F(AudioManagerTest, RemembersTheVolumes) {
    AudioManager::Instance()->SetGlobalMusicVolume(70);
    AudioManager::Instance()->SetGlobalSfxVolume(30);
    // Destroys the manager. The next call of `Instance` creates another one, which has to read
    // both volumes from storage.
    Frame::Shutdown();
    EXPECT_EQ(AudioManager::Instance()->GlobalMusicVolume(), 70);
    EXPECT_EQ(AudioManager::Instance()->GlobalSfxVolume(), 30);
}

TEST_F(AudioManagerTest, PlaysOnlyTheLatestBattleMusic) {
    auto fetcher = std::make_unique<SlowHost>();
    // Remains valid after the move below, because `assets` keeps the fetcher alive.
    SlowHost& host = *fetcher;
    const auto assets = std::make_shared<Assets>(std::move(fetcher));
    Locator<Assets>::Set(assets);
    // Finishing a download only completes its task. Running the posted work lets the waiting code
    // continue before the test goes on.
    const auto send = [&](const std::string& address, const std::string& bytes) {
        host.asked[address].Finish({0, bytes});
        MainThread::RunPosted();
    };
    const std::string slow = Silence(3), quick = Silence(4);
    std::string entries;
    // The catalog's keys are in lower case although the test asks for "SlowTheme", so the lookup
    // must ignore case. Size and hash are computed from the real bytes so that the downloads match
    // their entries.
    for (const auto& [name, file] : {std::pair("slowtheme", &slow), {"quicktheme", &quick}}) {
        entries += fmt::format(
            R"({}{{"key": "vintrel_musics/{}", "address": "https://host/{}", "size": {}, "sha256": "{}"}})",
            entries.empty() ? "" : ",", name, name, file->size(), Hash::Hex(Hash::Sha256(*file)));
    }
    const Task<> catalog = assets->LoadCatalog("catalog");
    send("catalog", R"({"version": 1, "assets": [)" + entries + "]}");
    ASSERT_TRUE(catalog.IsDone());

    AudioManager& audio = *AudioManager::Instance();
    audio.PlayMusic("Home");
    audio.PlayBattleMusic("SlowTheme");
    EXPECT_TRUE(Hears({1, 25})) << "the old music plays until the new one is loaded";
    audio.PlayBattleMusic("QuickTheme");
    send("https://host/quicktheme", quick);
    EXPECT_TRUE(Hears({4, 25}));
    // The older request arrives last and must not replace the newer music.
    send("https://host/slowtheme", slow);
    EXPECT_FALSE(Hears({3, 25})) << "other music was requested meanwhile";

    // Requested again, the slow theme plays without another `send`, as its download has already
    // finished.
    audio.PlayBattleMusic("SlowTheme");
    EXPECT_TRUE(Hears({3, 25}));
}

} // namespace
