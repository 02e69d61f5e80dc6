/*
 * Checks the limits of the hits in a TurnData, which values count as its current hit, and how a
 * combo answers for all its attacks.
 */
#include "battle/net/TurnCommands.h"

#include <gmock/gmock.h>

namespace {

TEST(TurnData, ResetsAndClampsItsHits) {
    TurnData attack;
    EXPECT_EQ(attack.GetHitTimes(), 1);
    attack.GetHitDataAt(0)->hitDamage = 5;
    EXPECT_EQ(attack.GetHitDataAt(1), nullptr);
    attack.SetHitTimes(3);
    EXPECT_EQ(attack.GetHitDataAt(0)->hitDamage, 0) << "the old hits are gone";
    // A negative number leaves no hits at all, and a huge one is cut to 32, so a broken message
    // can't make the list large.
    attack.SetHitTimes(-1);
    EXPECT_EQ(attack.GetHitDataAt(0), nullptr);
    attack.SetHitTimes(1 << 30);
    EXPECT_EQ(attack.GetHitTimes(), 32);
}

TEST(TurnData, ReturnsTheCurrentHit) {
    TurnData attack;
    attack.counterDamage = 30;
    *attack.GetHitDataAt(0) = {.shouldHit = false, .shouldCrit = true, .hitDamage = 7, .critMultiplier = 2};
    const auto expect = [&](bool shouldHit, bool shouldCrit, int damage, float multiplier) {
        const HitData hit = attack.GetCurrentHit();
        EXPECT_EQ(hit.shouldHit, shouldHit);
        EXPECT_EQ(hit.shouldCrit, shouldCrit);
        EXPECT_EQ(hit.hitDamage, damage);
        EXPECT_EQ(hit.critMultiplier, multiplier);
    };
    expect(false, true, 7, 2);
    // The steps build on each other. A support ability hits even though its hit data says
    // otherwise. With index -1 there's no current hit, and the neutral values have a multiplier of
    // 1. A counterattack needs no hit data: it takes counterDamage, even with index -1.
    attack.attackAbilityType = TurnAttackType::Support;
    expect(true, true, 7, 2);
    attack.hitIndex = -1;
    expect(false, false, 0, 1);
    attack.isCounteringAttack = true;
    expect(true, false, 30, 1);
}

TEST(TurnComboAttackCommand, BelongsToTheFirstAttacker) {
    TurnComboAttackCommand combo;
    EXPECT_EQ(combo.GetOwner() + combo.GetDefenderId(), "");
    EXPECT_FALSE(combo.ShouldCounter());
    for (const char* attacker : {"101", "102"}) {
        combo.attacks.push_back(std::make_shared<TurnData>());
        combo.attacks.back()->attackerId = attacker;
    }
    // Only the second attack asks for a counter, which is enough for the whole combo.
    combo.attacks[1]->shouldCounter = true;
    EXPECT_EQ(combo.GetOwner(), "101");
    EXPECT_TRUE(combo.ShouldCounter());
}

} // namespace
