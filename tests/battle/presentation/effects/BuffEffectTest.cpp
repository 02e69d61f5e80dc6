/*
 * Plays buff effects and clip figures with clips of one second and checks when they start, end or
 * restart. The fixture supplies the fighters and a simulated clock; tests add inactive effects,
 * start them through Play and let hundredths of a second pass with Wait.
 */
#include "EffectFixture.h"

#include "battle/presentation/effects/LayeredAnimationState.h"

namespace {

class BuffEffectTest : public EffectFixture {
protected:
    BuffEffect* Play(const std::string& id) {
        // Stays null if PlayBuff doesn't call back, which tells tests that no effect was
        // available.
        BuffEffect* played = nullptr;
        right->PlayBuff(id, [&](BuffEffect* effect) { played = effect; });
        return played;
    }
    static constexpr const char* Second = R"(<clip length="1"/>)";
};

TEST_F(BuffEffectTest, HiddenEffectsDontEndTheNextPlay) {
    BuffEffect* effect = AddEffect<BuffEffect>(*right, "fear", Second);
    int ends = 0;
    effect->onEnd.Add(effect, [&] { ++ends; });
    ASSERT_EQ(Play("fear"), effect);
    Wait(60);
    right->HideBuff("fear");
    right->HideBuff("nothing of this name");
    EXPECT_EQ(Play("fear"), effect);
    // After this wait, 120 hundredths have passed since the first play but 60 since the second, so
    // an end left over from the first would show.
    Wait(60);
    EXPECT_TRUE(effect->GetObject()->IsActive()) << "the first play would have ended by now";
    EXPECT_EQ(ends, 0);
    Wait(60);
    EXPECT_FALSE(effect->GetObject()->IsActive());
    EXPECT_EQ(ends, 1);
}

TEST_F(BuffEffectTest, SeveralEffectsPlayAtOnceOnlyIfAllowed) {
    BuffEffect* first = AddEffect<BuffEffect>(*right, "poison", Second);
    BuffEffect* second = AddEffect<BuffEffect>(*right, "poison", Second);
    EXPECT_EQ(Play("poison"), first);
    EXPECT_EQ(Play("poison"), second);
    EXPECT_EQ(Play("poison"), nullptr) << "there is no third effect, and no loader to create one";
    BuffEffect::multipleEffect = false;
    EXPECT_EQ(Play("poison"), first) << "the effect restarts";
}

TEST_F(BuffEffectTest, LoopingEffectsRepeatUntilHidden) {
    BuffEffect* effect = AddEffect<BuffEffect>(*right, "rage", Second);
    effect->looping = true;
    int starts = 0;
    effect->onStart.Add(effect, [&] { ++starts; });
    Play("rage");
    // In 3.5 seconds a clip of one second starts at 0, 1, 2 and 3, which makes 4 starts.
    Wait(350);
    EXPECT_EQ(starts, 4);
    right->HideBuff("rage");
    Wait(200);
    EXPECT_EQ(starts, 4);
}

TEST_F(BuffEffectTest, ClipFiguresPlayClipsByName) {
    auto* player = SceneObject::Create("figure", right->GetObject())->AddComponent<ClipPlayer>();
    const auto jump = Clip::Read(Second, "jump"), stand = Clip::Read(Second, "stand");
    player->SetClip("jump", jump);
    auto* state = right->GetObject()->AddComponent<LayeredAnimationState>();
    state->SetAnimation(0, "fly", false);
    EXPECT_EQ(player->GetCurrent(), nullptr);
    // This clip stands in for names without a clip of their own, but HasAnimation doesn't count
    // it.
    player->clip = stand;
    state->SetAnimation(0, "fly", true);
    EXPECT_EQ(player->GetCurrent(), stand);
    EXPECT_FALSE(state->HasAnimation("fly"));
    EXPECT_TRUE(state->HasAnimation("jump"));
    state->SetAnimation(0, "jump", false);
    EXPECT_EQ(player->GetCurrent(), jump);
    // 1.1 seconds outlast the clip, which was started without looping.
    Wait(110);
    EXPECT_EQ(player->GetCurrent(), nullptr);
}

} // namespace
