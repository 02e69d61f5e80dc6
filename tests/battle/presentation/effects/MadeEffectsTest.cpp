/*
 * Plays the built skill, buff and artifact effects on a fixture fighter in simulated time and
 * checks when they show, report their moments and vanish. The fixture class makes the assets and
 * loaders available, and its destructor takes the shared caches down again. Each test then plays
 * one id after another, advances time with Wait, in hundredths of a second, and looks at the
 * fighter through IsSeen. A log capture inside each loop ties any message to the id that caused
 * it.
 */
#include "EffectFixture.h"

#include "ProjectFiles.h"
#include "engine/core/Log.h"
#include "engine/core/Resources.h"
#include "engine/graphics/SpriteSheet.h"
#include "engine/stage/ParticleRenderer.h"
#include "engine/stage/SpriteRenderer.h"

namespace {

/// Plays the effects that the build generates, as a battle does.
class MadeEffectsTest : public EffectFixture {
protected:
    // The folders are registered before the sheets are loaded, because the sheet paths are
    // relative to them.
    MadeEffectsTest() {
        Resources::AddFolder(ProjectFile("assets"));
        Resources::AddFolder(BuildFile("assets"));
        for (const char* sheet : {"effects", "skills", "buffs", "items", "items-2"})
            SpriteSheet::Load(std::string("sheets/") + sheet + ".json");
        // The loaders are static members, so they have to be set before a test plays its first
        // effect by id.
        SkillEffect::asyncLoader = &Layout::Get;
        BuffEffect::asyncLoader = &Layout::Get;
    }
    // Layouts, sheets and folders are held in static state, which would otherwise leak into the
    // next test.
    ~MadeEffectsTest() override {
        Layout::ClearCache();
        SpriteSheet::ForgetAll();
        Resources::ClearFolders();
    }

    /// Returns whether any of the fighter's effects is visible.
    static bool IsSeen(const FighterEffect& fighter) {
        // The height is compared by magnitude, because flipped sprites have a negative scale. A
        // sprite shrunk to 0.01 or less counts as hidden.
        for (const auto* sprite : fighter.GetComponentsInChildren<SpriteRenderer>())
            if (sprite->GetSprite() && std::abs(sprite->GetTransform()->GetScale().y) > 0.01f) return true;
        for (const auto* particles : fighter.GetComponentsInChildren<ParticleRenderer>())
            if (!particles->IsFinished()) return true;
        return false;
    }
};

TEST_F(MadeEffectsTest, SkillsHitOnTimeAndDisappear) {
    std::vector<std::string> ids = {"default"};
    for (const char* name : {"beast", "bug", "bird", "plant", "aquatic", "reptile", "mech", "dawn", "dusk"})
        for (const char* action : {"bite", "gore", "slash", "smash", "cast", "throw", "projectile"})
            ids.push_back(std::string(name) + "_" + action);
    float hit = 0, back = 0;
    // The handlers are added once but measure from the current skill, so they read its start
    // through this pointer. It has to be set before PlaySkill, which may report a moment.
    const double* start = nullptr;
    const auto since = [&] { return static_cast<float>(Clock::Time() - *start); };
    right->onSkillHit.Add(right, [&] { hit = since(); });
    right->onSkillBack.Add(right, [&] { back = since(); });
    for (const std::string& id : ids) {
        SCOPED_TRACE(id);
        const Log::Capture log;
        const double now = Clock::Time();
        start = &now;
        right->PlaySkill({.id = id, .targets = {left}});
        // Skills that send something flying hit 0.3 s later than the others: at 0.62 s instead of
        // 0.32 s.
        const bool flies = id.ends_with("throw") || id.ends_with("projectile");
        Wait(flies ? 62 : 32);
        EXPECT_TRUE(IsSeen(*right));
        Wait(80);
        EXPECT_NEAR(hit, flies ? 0.62 : 0.32, 0.02);
        EXPECT_NEAR(back - hit, 0.25, 0.02);
        EXPECT_FALSE(IsSeen(*right)) << "0.8 s after the hit";
        EXPECT_EQ(log.Text(), "");
        // Another second passes before the next id, so that two skills don't overlap.
        Wait(100);
    }
}

TEST_F(MadeEffectsTest, BuffsAreVisibleForOneSecond) {
    // The literals are joined into one string, so each line but the last needs its trailing space.
    // Without it two ids would merge, and the count of 42 below would fail.
    const std::string ids = "bleed_apply bubble_bomb bubble buff_apply cleanse cleanser cure "
                            "death_mark_apply debuff_apply disarmed dispel "
                            "dmg_boost doubt drain fear feather fragile fury_form fury_on_transfrom "
                            "heal_block heal healing_boost hex leaf "
                            "poison_apply power_awaken power_gain rage reflect_damage secret_apply "
                            "shield_boost shield_break shield silence "
                            "sleep stealth stunned summon_on_cast summon_on_death taunt vulnerable weak";
    std::istringstream words(ids);
    int count = 0;
    for (std::string id; words >> id; ++count) {
        SCOPED_TRACE(id);
        const Log::Capture log;
        BuffEffect* played = nullptr;
        right->PlayBuff(id, [&](BuffEffect* effect) { played = effect; });
        // The callback has to run within PlayBuff, because no frame passes before this check.
        ASSERT_TRUE(played);
        // The buff is checked at 0.5 s and again at 1.05 s, just after its second is over.
        Wait(50);
        EXPECT_TRUE(IsSeen(*right));
        Wait(55);
        EXPECT_FALSE(IsSeen(*right));
        EXPECT_EQ(log.Text(), "");
    }
    EXPECT_EQ(count, 42);
}

TEST_F(MadeEffectsTest, ArtifactEffectsEndAndDisappear) {
    for (const char* name : {"plant", "aquatic", "beast", "reptile", "bug", "bird"}) {
        SCOPED_TRACE(name);
        const Log::Capture log;
        int ends = 0;
        right->PlayBuff(std::string("artifact_") + name, [&](BuffEffect* effect) {
            // A failed assertion leaves only this lambda. The test goes on, but ends stays 0 and
            // the check for one end fails too.
            ASSERT_TRUE(effect);
            effect->onEnd.Add(right, [&] { ++ends; });
        });
        // Artifact effects last longer than buffs: they still show after 1 s and have ended by 1.5
        // s.
        Wait(100);
        EXPECT_TRUE(IsSeen(*right));
        EXPECT_EQ(ends, 0);
        Wait(50);
        EXPECT_FALSE(IsSeen(*right));
        EXPECT_EQ(ends, 1);
        EXPECT_EQ(log.Text(), "");
    }
}

} // namespace
