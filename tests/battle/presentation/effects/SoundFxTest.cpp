/*
 * Checks that sound effects are found by file name, loaded in the background and limited in number
 * while playing. The fixture fills a fresh folder with short silent files and one broken file, and
 * the tests count busy SDL_mixer channels instead of listening. Loading finishes through posts to
 * the main thread, so a test has to run frames, as Await does, before a sound can play.
 */
#include "battle/presentation/effects/SoundFx.h"
#include "../../../app/audio/Silence.h"
#include "../../../engine/platform/FreshFolder.h"
#include "battle/presentation/effects/InitVFX.h"
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/MainThread.h"
#include "engine/core/Resources.h"

#include <SDL_mixer.h>
#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

class SoundFxTest : public FreshFolder {
protected:
    SoundFxTest() {
        Clock::UseTestTime();
        Resources::AddFolder(root);
        for (const char* name : {"SkillSounds/bite_attack", "SkillSounds/bite_hit", "BuffSounds/fear"})
            Place(std::string(name) + ".ogg", Silence(1));
        // This file holds no audio. Loading has to skip it and still deliver the others.
        Place("SkillSounds/broken.ogg", "no sound");
    }
    ~SoundFxTest() override {
        // Frames are shut down before the folders and the test clock they ran with are taken away.
        Frame::Shutdown();
        Resources::ClearFolders();
        Clock::UseDeviceTime();
    }

    static int CountPlaying() {
        int playing = 0;
        // Channels 0 and 1 are left out of the count. Passing -1 to Mix_AllocateChannels only asks
        // for the number of channels. A channel that fades out still counts as playing for
        // SDL_mixer, so it is excluded here.
        for (int channel = 2; channel < Mix_AllocateChannels(-1); ++channel)
            playing += Mix_Playing(channel) && Mix_FadingChannel(channel) != MIX_FADING_OUT;
        return playing;
    }
    /// Waits until the sounds are loaded, and plays one of them.
    template <class T>
    static void Await(SoundFx<T>& sounds, const std::string& key) {
        // The loop ends as soon as any sound is playing, so the caller has to make sure that it is
        // quiet before. Otherwise the key is not played at all.
        for (int i = 0; i < 1000 && CountPlaying() == 0; ++i) {
            MainThread::WaitForPost(0.002);
            Frame::Run(0);
            sounds.PlayOneShot(key);
        }
    }
};

TEST_F(SoundFxTest, LoadsAllSoundsAndLimitsConcurrentOnes) {
    const Log::Capture log;
    SkillSoundFx& sounds = *SkillSoundFx::Instance();
    sounds.PlayOneShot("bite_hit");
    EXPECT_EQ(CountPlaying(), 0) << "nothing is loaded yet";

    // Only the skill sounds are passed, yet the buff sounds must become available too.
    InitVFX(sounds);
    Await(*BuffSoundFx::Instance(), "fear");
    EXPECT_EQ(CountPlaying(), 1);
    BuffSoundFx::Instance()->Clear();
    Await(sounds, "bite_hit");
    sounds.PlayOneShot("nothing of this name");
    EXPECT_EQ(CountPlaying(), 1);
    // One sound is playing, so two of the five requests get through and the other three are
    // dropped.
    for (int i = 0; i < 5; ++i) sounds.PlayOneShot("bite_attack");
    EXPECT_EQ(CountPlaying(), 3) << "a third sound may join two playing ones";
    sounds.Stop("bite_hit");
    EXPECT_EQ(CountPlaying(), 2);
    sounds.Clear();
    EXPECT_EQ(CountPlaying(), 0);
    sounds.PlayOneShot("bite_hit");
    EXPECT_EQ(CountPlaying(), 0);
}

TEST_F(SoundFxTest, FindsSoundsByFileName) {
    const Log::Capture log;
    const auto names = [](const auto& clips) {
        std::vector<std::string> all;
        for (const auto& [name, clip] : clips) all.push_back(name);
        return all;
    };
    // An empty list of names stands for the whole folder; broken is missing because it can't be
    // loaded.
    EXPECT_THAT(names(SkillSoundFx::PreloadResources("SkillSounds", {})),
                ElementsAre("bite_attack", "bite_hit"));
    EXPECT_THAT(names(SkillSoundFx::PreloadResources("SkillSounds", {"bite_hit", "bite_hit", "none"})),
                ElementsAre("bite_hit"));
    // The first and the last match are the same, so the repeated name wasn't loaded twice.
    EXPECT_EQ(log.Text().find("preload sound: bite_hit"), log.Text().rfind("preload sound: bite_hit"));
}

} // namespace
