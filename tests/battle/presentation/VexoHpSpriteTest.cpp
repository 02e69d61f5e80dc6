/*
 * Drives a bar with health, last stand points, shield, curses and buffs, and reads the result from
 * its scene objects. Tests call the methods of the bar, run frames to let animations pass, and
 * then look at active children, texts, sizes and positions found by path. SyncHP and SyncShield
 * show a state at once, while UpdateHP and UpdateShield animate toward it. Sounds go to a
 * recorder, which is registered in the Locator before the bar is built and removed after each
 * test.
 */
#include "battle/presentation/hp/VexoHpSprite.h"
#include "StageTest.h"
#include "app/audio/SilentAudioService.h"
#include "battle/presentation/FighterEffect.h"
#include "battle/presentation/effects/BuffEffect.h"
#include "config/ViewNames.h"
#include "engine/stage/SpriteRenderer.h"
#include "engine/stage/WorldText.h"
#include "ui/framework/UIHelper.h"

using testing::ElementsAre;
using testing::FloatNear;

namespace {

struct RecordingAudioService : SilentAudioService {
    void PlaySfxSound(const std::string& name) override { played.push_back(name); }
    std::vector<std::string> played;
};

class VexoHpSpriteTest : public StageTest {
protected:
    void SetUp() override {
        StageTest::SetUp();
        Locator<IAudioService>::Set(std::shared_ptr<IAudioService>(audio));
        bar = UIHelper::New<VexoHpSprite>(ViewNames::Components::VexoHpSprite, nullptr);
    }
    void TearDown() override {
        Locator<IAudioService>::Set(nullptr);
        StageTest::TearDown();
    }

    SceneObject& Part(const std::string& path) const {
        SceneObject* part = LayoutUtil::FindDeep(bar->GetObject(), path);
        EXPECT_TRUE(part) << path;
        return *part;
    }
    std::string TextOf(const std::string& path) const {
        return Part(path).GetComponent<WorldText>()->GetText();
    }
    float FillWidth() const { return Part("hpFillImage").GetComponent<SpriteRenderer>()->GetSize().x; }
    /// Returns the names of the active children.
    std::vector<std::string> GetActiveChildren(const std::string& path) const {
        std::vector<std::string> names;
        for (const SceneObject* child : Part(path).GetChildren()) {
            if (child->IsActive()) names.push_back(child->name);
        }
        return names;
    }
    std::vector<float> GetPositions(const std::string& path, const char* without = "") const {
        std::vector<float> places;
        for (const SceneObject* child : Part(path).GetChildren()) {
            if (child->IsActive() && child->name != without)
                places.push_back(child->GetTransform()->GetLocalPosition().x);
        }
        return places;
    }

    std::shared_ptr<RecordingAudioService> audio = std::make_shared<RecordingAudioService>();
    VexoHpSprite* bar = nullptr;
};

TEST_F(VexoHpSpriteTest, HealthTurnsIntoLastStandPointsAndBack) {
    bar->SyncHP(0, 0);
    EXPECT_THAT(GetActiveChildren("layoutLayers"), ElementsAre());
    bar->SyncHP(50, 100);
    EXPECT_THAT(GetActiveChildren("layoutLayers"), ElementsAre("normal"));
    // Half of the health fills half of 0.9375. The center moves to minus half the width, -0.234,
    // which keeps the left edge at -0.46875.
    EXPECT_THAT(FillWidth(), FloatNear(0.46875f, 0.001f));
    EXPECT_THAT(Part("hpFillImage").GetTransform()->GetLocalPosition().x, FloatNear(-0.234f, 0.001f));

    bar->UpdateHP(0, 100);
    bar->SyncLastStand(3);
    EXPECT_EQ(TextOf("hpText"), "0");
    // The text is already 0, but the fill shrinks over time: after 0.25 seconds about half of
    // 0.46875 is left. The last stand layer waits until the fill is gone.
    Run(0.25);
    EXPECT_THAT(FillWidth(), FloatNear(0.234f, 0.05f));
    EXPECT_THAT(GetActiveChildren("layoutLayers"), ElementsAre("normal"));
    Run(0.3);
    EXPECT_THAT(GetActiveChildren("layoutLayers"), ElementsAre("lastStand"));
    const std::string points = "lastStand/points";
    EXPECT_THAT(GetPositions(points),
                ElementsAre(FloatNear(-0.5f, 1e-4f), FloatNear(0, 1e-4f), FloatNear(0.5f, 1e-4f)));

    bar->SyncLastStand(1);
    EXPECT_THAT(GetPositions(points), ElementsAre(FloatNear(-0.5f, 1e-4f)))
        << "the remaining point keeps its place";
    // Without health and points the whole bar is hidden, until healing brings it back below.
    bar->SyncLastStand(0);
    EXPECT_FALSE(Part("root").IsActive());

    bar->UpdateHP(40, 100);
    Run(0.5);
    EXPECT_TRUE(Part("root").IsActive());
    EXPECT_THAT(GetActiveChildren("layoutLayers"), ElementsAre("normal"));
    bar->SyncHP(0, 100);
    bar->SyncLastStand(4);
    EXPECT_EQ(GetPositions(points).size(), 4u) << "lost points are shown again";
    bar->SyncLastStand(std::numeric_limits<int>::max());
    EXPECT_EQ(GetPositions(points).size(), 100u) << "the number of points is limited";
}

TEST_F(VexoHpSpriteTest, ShieldGrowsShrinksAndBreaks) {
    bar->SyncShield(0);
    EXPECT_THAT(GetActiveChildren("shieldDecorate"), testing::Not(testing::Contains("normalHolder")));
    bar->UpdateShield(60);
    EXPECT_THAT(GetActiveChildren("anims"), ElementsAre("up"));
    Run(0.6);
    EXPECT_THAT(GetActiveChildren("anims"), ElementsAre());
    EXPECT_TRUE(Part("normalHolder").IsActive());
    EXPECT_EQ(TextOf("shieldText"), "60");

    bar->UpdateShield(0);
    EXPECT_THAT(GetActiveChildren("anims"), ElementsAre("down"));
    EXPECT_TRUE(audio->played.empty());
    // The sound comes with the break and not with the call: none has been played when the down
    // animation starts, one within the next 0.55 seconds.
    Run(0.55);
    EXPECT_THAT(audio->played, ElementsAre("common/shield-break"));
    EXPECT_EQ(TextOf("shieldText"), "");
    Run(2);
    EXPECT_THAT(GetActiveChildren("anims"), ElementsAre("broken"));

    // The broken animation is still active here, so this also checks that syncing removes it.
    bar->SyncShield(5);
    bar->SyncShield(0);
    EXPECT_THAT(GetActiveChildren("anims"), ElementsAre());
    EXPECT_EQ(audio->played.size(), 1u) << "syncing plays no break sound";
}

TEST_F(VexoHpSpriteTest, CursesWithTheSameIconAreUpdatedSeparately) {
    bar->SetCursed("beast_lv1", 2, "beast_lv3", 4);
    EXPECT_THAT(GetActiveChildren("cursedSparkHolder"), ElementsAre("beast"));
    // Both curses use the beast icon, so the full name with its level decides which one is
    // updated.
    bar->UpdateCursed("beast_lv3", 3);
    EXPECT_EQ(TextOf("primaryCurse/turnText"), "2");
    EXPECT_EQ(TextOf("secondaryCurse/turnText"), "3");

    bar->SetCursed("beast_lv1", 2, "bug_lv3", 4);
    // No turns left ends the first curse, and the spark changes to the one that remains.
    bar->UpdateCursed("beast_lv1", 0);
    EXPECT_FALSE(Part("primaryCurse").IsActive());
    EXPECT_THAT(GetActiveChildren("cursedSparkHolder"), ElementsAre("bug"));
    bar->SetCursed("", 0, "", 0);
    EXPECT_THAT(GetActiveChildren("cursedSparkHolder"), ElementsAre("none"));
    // A curse without a known icon stays hidden although it has 3 turns.
    bar->SetCursed("unheard_lv1", 3, "", 0);
    EXPECT_FALSE(Part("primaryCurse").IsActive());
}

TEST_F(VexoHpSpriteTest, EachCursePlaysItsEffectOnce) {
    SceneObject* fighter = SceneObject::Create("fighter");
    fighter->AddComponent<FighterEffect>();
    // The effects belong to the fighter, so the bar has to be its child before curses can play
    // them.
    bar->GetObject()->SetParent(fighter, false);
    std::vector<std::string> played;
    // Returning null means that no effect is created, so nothing is there to be reused and each
    // play shows up as a request.
    BuffEffect::asyncLoader = [&](const std::string& address) {
        played.push_back(address);
        return nullptr;
    };
    const Log::Capture log; // hides the warnings about missing effects
    bar->SetCursed("beast_lv1", 2, "", 0);
    // This call only changes the turns, and the next one moves beast to the second place. Neither
    // plays beast again, since it was there before; only bug is new.
    bar->SetCursed("beast_lv1", 1, "", 0);
    bar->SetCursed("bug_lv1", 2, "beast_lv1", 1);
    // The loader is static and refers to a local list, so it has to go before the test ends.
    BuffEffect::asyncLoader = nullptr;
    EXPECT_THAT(played, ElementsAre("BuffEffects/artifact_beast", "BuffEffects/artifact_bug"));
}

TEST_F(VexoHpSpriteTest, NewestBuffIsLastInTheRow) {
    for (const char* id : {"fear-stroke", "stun-stroke", "sleep-stroke", "bind-stroke", "aroma-stroke"})
        bar->AddBuff(id, 1);
    EXPECT_THAT(GetPositions("buffHolder"), ElementsAre(-1, -0.5f, 0, 0.5f, 1));
    EXPECT_EQ(TextOf("buffHolder/stun-stroke/stackLevel"), "");
    bar->AddBuff("stun-stroke", 3);
    EXPECT_THAT(GetActiveChildren("buffHolder"),
                ElementsAre("fear-stroke", "sleep-stroke", "bind-stroke", "aroma-stroke", "stun-stroke"));
    EXPECT_EQ(TextOf("buffHolder/stun-stroke/stackLevel"), "3");

    // A buff that returns while its icon is disappearing stays visible.
    bar->RemoveBuff("stun-stroke");
    bar->RemoveBuff("fear-stroke");
    Run(0.3);
    // Removing twice must not leave an animation behind that hides the icon after its return. The
    // second that follows is long enough for such a leftover to show.
    bar->RemoveBuff("stun-stroke");
    bar->AddBuff("stun-stroke", 2);
    Run(1);
    EXPECT_THAT(GetActiveChildren("buffHolder"),
                ElementsAre("sleep-stroke", "bind-stroke", "aroma-stroke", "stun-stroke"));
    EXPECT_EQ(Part("buffHolder/stun-stroke").GetTransform()->GetLocalScale(), (Vec2{1, 1}));

    for (int i = 0; i < 5; ++i) bar->AddBuff("more-" + std::to_string(i), 1);
    // Nine icons now share the width that five had: from -1 to 1 the gaps are 2 / 8 = 0.25 instead
    // of 0.5.
    EXPECT_THAT(GetPositions("buffHolder").back(), FloatNear(1, 1e-4f)) << "a longer row has smaller gaps";
    bar->ResetBuffs();
    EXPECT_THAT(GetActiveChildren("buffHolder"), ElementsAre());
}

TEST_F(VexoHpSpriteTest, RequestsNoDrawingWhenIdle) {
    bar->SyncHP(50, 100);
    bar->UpdateHP(80, 100);
    bar->UpdateShield(20);
    bar->AddBuff("stun-stroke", 2);
    Run(1);
    // Takes the request left by the animations above, so that the next check sees just the idle
    // second.
    Frame::TakeDrawingRequest();
    Run(1);
    EXPECT_FALSE(Frame::TakeDrawingRequest());
}

TEST_F(VexoHpSpriteTest, BuffEffectsAreReadFromTheTable) {
    EXPECT_EQ(VexoHpSprite::BuffVfxes().Count(), 21u);
    EXPECT_EQ(VexoHpSprite::BuffVfxes().At("poison-stroke"), "poison_apply");
}

} // namespace
