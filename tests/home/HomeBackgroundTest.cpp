/*
 * Fills the home background with different tier names and checks which badge sprite it picks.
 */
#include "home/HomeBackground.h"

#include "HomeTest.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Image.h"
#include "models/modes/LeaderboardDataV2.h"

namespace {

using HomeBackgroundTest = HomeTest;

TEST_F(HomeBackgroundTest, ChoosesTheBadgeByTheTiersName) {
    Open();
    auto* home = Find("figures")->GetParent()->GetComponent<HomeBackground>();
    const auto badgeOf = [&](const char* tier) {
        home->FillData({.tier = tier});
        return Find("tierBadge")->GetComponent<Image>()->GetSprite()->name;
    };
    // A badge matches if its name is part of the tier's text, with the same capitals. Without a
    // match the previous sprite stays, so the order of these checks matters.
    EXPECT_EQ(badgeOf("silver-2"), "ranks/silver");
    EXPECT_EQ(badgeOf("wood-1"), "ranks/silver");
    EXPECT_EQ(badgeOf("Gold-2"), "ranks/silver") << "no badge has this name, so the old one stays";
    EXPECT_EQ(badgeOf("gold over bronze"), "ranks/bronze") << "the first match in the list";
}

} // namespace
