/*
 * Gives a name panel two addresses in turn and checks that a late name is taken only for the
 * current one, with its markup removed.
 */
#include "HudTest.h"

#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "battle/hud/BattleHUD.h"
#include "battle/hud/BattlePvPInfo.h"
#include "engine/ui/Label.h"
#include "ui/framework/UIHelper.h"

namespace {

TEST_F(HudTest, NamesThatComeLateAreOnlyThoseOfThePlayerAndAreShownAsPlainText) {
    const auto* hud = UIHelper::New<BattleHUD>("Battle/HUD", canvas);
    SceneObject* panel = LayoutUtil::FindDeep(hud->GetObject(), "leftPvPInfo");
    const auto* name = LayoutUtil::FindDeep(panel, "nameText")->GetComponent<Label>();
    panel->GetComponent<BattlePvPInfo>()->SetAddress(0, false, "0xa");
    panel->GetComponent<BattlePvPInfo>()->SetAddress(0, false, "0xb");
    const std::string before = name->GetText();
    // The second SetAddress call replaced 0xa, so a name for it must leave the text as it was.
    SignalHub::Emit(ProfileNameChanged{"0xa", "Ann"});
    EXPECT_EQ(name->GetText(), before);
    SignalHub::Emit(ProfileNameChanged{"0xb", "<size=200>Ben</size>"});
    EXPECT_EQ(name->GetText(), "Ben");
}

} // namespace
