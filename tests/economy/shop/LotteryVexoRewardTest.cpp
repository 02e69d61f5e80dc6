/*
 * Sets up one lottery reward with several edition tags in turn and checks the label, the badges,
 * the number and the translated label.
 */
#include "economy/shop/LotteryVexoReward.h"

#include "SignedIn.h"
#include "localization/LocalizationManager.h"
#include "ui/framework/UIHelper.h"

namespace {

using LotteryVexoRewardTest = SignedIn;

TEST_F(LotteryVexoRewardTest, ShowsTheEdition) {
    auto* reward =
        UIHelper::New<LotteryVexoReward>("Components/LotteryVexoReward", UIManager::Instance()->GetObject());
    // The same reward is set up again for each tag, so a badge left over from the previous tag
    // would appear in the returned string.
    const auto show = [&](const char* tag) {
        reward->Setup(7, tag);
        std::string seen = TextOf("tagFrame");
        for (const char* badge : {"tagOrigin", "tagJapan"}) {
            if (Find(badge)) seen += std::string(" ") + badge;
        }
        return seen;
    };
    EXPECT_EQ(show("Japan"), "Japan tagJapan");
    EXPECT_EQ(show("Origin"), "Origin tagOrigin");
    EXPECT_EQ(show("Summer"), "Summer");
    EXPECT_EQ(show(""), "");
    EXPECT_EQ(TextOf("idText"), "#7");
    LocalizationManager::SwitchLanguage("es");
    EXPECT_EQ(show("Japan"), "Japón tagJapan");
    LocalizationManager::SwitchLanguage("en");
}

} // namespace
