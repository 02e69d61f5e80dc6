/*
 * Checks how rewards are read from server messages and how the scenes after a battle present them.
 * The scene tests sign in, enter a battle on the test server, set its result and load a result
 * scene with EnterScene. Seen then turns the visible parts into one string, and Confirm moves from
 * page to page until the player is back home. Rewards may arrive before or after the scene has
 * opened, or not at all, and the player must be able to leave in each case.
 */
#include "../net/OnlineTest.h"

#include "app/Main.h"
#include "app/kit/Locator.h"
#include "battle/net/CardBattleStage.h"
#include "battle/result/BattleRewards.h"
#include "battle/result/DroppedItemSlotView.h"
#include "battle/result/ExtraRewardView.h"
#include "config/AppFlags.h"
#include "config/SceneNames.h"
#include "config/ViewNames.h"
#include "engine/core/Clock.h"
#include "engine/core/Layout.h"
#include "engine/core/SceneObject.h"
#include "engine/core/Scenes.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "localization/LocalizationManager.h"
#include "models/LocalPlayerProfile.h"
#include "models/battle/MorvaleCampaignData.h"
#include "store/actions/StoreActions.h"
#include "store/slices/LoginStateReducer.h"
#include "ui/framework/UIHelper.h"
#include "ui/framework/UIManager.h"

namespace {

TEST(BattleRewardsTest, ReadsServerMessages) {
    // Condenses the rewards into one line: a change of rating, the item ids and the chest with its
    // amount. Parts that are missing add nothing, so a message without rewards gives an empty
    // text.
    const auto read = [](const char* text) {
        const BattleRewards rewards = BattleRewards::Read(Json::Parse(text), 1);
        std::string told;
        if (rewards.rating) told = fmt::format("{} to {}: ", rewards.rating->before, rewards.rating->now);
        for (const BattleRewardItem& item : rewards.items) told += item.itemId + " ";
        if (rewards.HasChest())
            told += fmt::format("{} {}", rewards.IsJackpot() ? "jackpot" : "chest", rewards.GetChestAmount());
        return told;
    };
    // The reader is asked for player 1, so the second entry of eloAndItem counts, and a list with
    // one entry gives no rating. A missing old score is taken as 0, and an unchanged score isn't
    // reported. Chest items stay in the list and are also added up: 40 + 5 = 45. Fields of the
    // wrong type are treated as absent.
    const struct {
        const char* message;
        const char* told;
    } cases[] = {
        {R"({"reward_item": {"eloAndItem": [{}, {"old_score": 20, "new_score": 8}]}})", "20 to 8: "},
        {R"({"reward_item": {"eloAndItem": [{}, {"old_elo": 5, "new_elo": 9, "items": []}]}})", "5 to 9: "},
        {R"({"reward_item": {"eloAndItem": [{}, {"new_score": 12}]}})", "0 to 12: "},
        {R"({"reward_item": {"eloAndItem": [{}, {"old_score": 20, "new_score": 20}]}})", ""},
        {R"({"reward_item": {"eloAndItem": [{"old_score": 20, "new_score": 8}]}})", ""},
        {R"({"reward_item": {"items": [{"itemId": "gold", "amount": 3, "source": "battle"}]}})", "gold "},
        {R"({"reward_item": {"items": [{"itemId": "zlt", "amount": 40, "source": "zlt_chest_normal"},
                                       {"itemId": "zlt", "amount": 5, "source": "zlt_chest_bonus"}]}})",
         "zlt zlt chest 45"},
        {R"({"reward_item": {"items": [{"itemId": "zlt", "amount": 9, "source": "zlt_chest_big"}]}})",
         "zlt jackpot 9"},
        {R"({"reward_item": {"items": "none"}})", ""},
        {R"({"reward_item": "of the last battle"})", ""},
    };
    for (const auto& [message, told] : cases) EXPECT_EQ(read(message), told) << message;
}

/// A player in the scene after a battle.
class BattleResultTest : public OnlineTest {
protected:
    void SetUp() override {
        OnlineTest::SetUp();
        me = SignIn();
        const Json login{{"userId", me.id}, {"gameToken", me.token}};
        // Restores the login as if it had been saved earlier, so that the scenes know whose result
        // they show.
        Finish(StoreActions::RestoreData(LoginStateReducer::Name(), login.ToText()));
        for (const char* name : {SceneNames::BattleResultPvP, SceneNames::BattleResultPvE}) {
            Scenes::Add(name, [name] { Layout::Get(std::string("scenes/") + name)->CreateScene(); });
        }
        Scenes::Add(SceneNames::Transitioning, [] {});
        // The flag is global, and a test below relies on it being off at the start.
        AppFlags::RequestSyncCurrentTeam = false;
    }

    static LocalPlayerProfile& Profile() { return *LocalPlayerProfile::Instance(); }
    static bool IsHome() { return Scenes::GetActiveName() == SceneNames::Transitioning; }
    static void EnterScene(const char* name, int result) {
        // The result is set before the scene is loaded, because the scene chooses its background
        // from it. A battle must have been entered, or there is no stage to write to.
        Profile().GetCardBattleStage<CardBattleStage>()->resultStatus = result;
        Main::LoadScene(name);
        ASSERT_TRUE(RunFramesUntil([&] { return Scenes::GetActiveName() == name; }));
        Live(0.1);
    }
    static void Live(double seconds) {
        const double end = Clock::Time() + seconds;
        RunFramesUntil([&] { return Clock::Time() >= end; });
    }
    /// Returns the names of the visible parts.
    static std::string Seen() {
        std::string seen;
        // The names are checked in this fixed order, so the text doesn't depend on the order of
        // objects in the scene. A part inside a hidden parent doesn't count as visible.
        for (const char* name : {"winBg", "loseBg", "drawBg", "teamHolder", "eloHolder", "rewardHolder",
                                 "chestHolder", "content"}) {
            const SceneObject* object = Scenes::Find(name);
            if (object && object->IsActiveInTree()) seen += std::string(name) + " ";
        }
        return seen;
    }
    /// Presses the button as soon as it works.
    static void Confirm() {
        // A page ignores clicks for a while after it has appeared, so an immediate click would be
        // lost.
        Live(1.6);
        Scenes::Find("confirm")->GetComponent<Button>()->Click();
    }

    Account me;
};

TEST_F(BattleResultTest, NamesDroppedItems) {
    // The expected texts depend on the language, so it is set explicitly.
    LocalizationManager::SwitchLanguage("en");
    SceneObject* canvas = SceneObject::CreateRect("canvas");
    const auto text = [](const char* name) { return Scenes::Find(name)->GetComponent<Label>()->GetText(); };
    auto* slot = UIHelper::New<DroppedItemSlotView>("Components/DroppedItemSlot", canvas);
    const struct {
        const char* id;
        int amount;
        const char* told;
    } drops[] = {{"gold", 1200, "1,200 gold"}, {"mvkx", 2500, "2.50 VKX"}, {"something_new", 3, "×3"}};
    for (const auto& [id, amount, told] : drops) {
        slot->SetInfo(id, amount);
        EXPECT_EQ(text("rewardAmountText"), told);
    }
}

TEST_F(BattleResultTest, ShowsAStagesExtraRewardInAPopup) {
    LocalizationManager::SwitchLanguage("en");
    // The popup names the stage, and that name comes from the campaign data.
    Locator<MorvaleCampaignData>::Set(MorvaleCampaignData::ReadPackaged());
    ASSERT_NO_FATAL_FAILURE(Enter(me, "pve"));
    ASSERT_NO_FATAL_FAILURE(EnterScene(SceneNames::BattleResultPvE, 0));
    // The rewards are stored before the first page is confirmed, so no server answer is needed.
    // Items from the source extra belong in the popup, while the 25 gold from the battle don't.
    Profile().jLastBattleReward = Json::Parse(R"({"reward_item": {"items": [
        {"itemId": "gold", "amount": 25, "source": "battle"}, {"itemId": "zlt", "amount": 3, "source": "extra"},
        {"itemId": "gold", "amount": 100, "source": "extra"}]}})");
    Confirm();
    const auto text = [](const char* name) { return Scenes::Find(name)->GetComponent<Label>()->GetText(); };
    ASSERT_TRUE(RunFramesUntil([] { return Scenes::Find("btnClaim"); }));
    EXPECT_EQ(text("msgText"), "You found something extra at Puddle Gate!");
    // Both zlt and gold have a text of this name, so the path picks the one below zlt.
    EXPECT_EQ(text("zlt/rewardAmountText"), "x 3");
    Scenes::Find("btnClaim")->GetComponent<Button>()->Click();
    Live(0.5);
    // Claiming closes the popup and leads on to the page with the ordinary rewards.
    EXPECT_TRUE(Scenes::Find("rewardHolder") && !Scenes::Find("btnClaim"));
    Locator<MorvaleCampaignData>::Set(nullptr);
    Confirm();
    EXPECT_TRUE(RunFramesUntil(&IsHome));
}

TEST_F(BattleResultTest, ShowsLateRewardsPageByPage) {
    ASSERT_NO_FATAL_FAILURE(Enter(me, "pvp"));
    // Remembered by address, to check at the end that the battle has become the last stage.
    const GameStage* battle = &Profile().GetPlayingStage();
    {
        const TimedLiveBattleDataProcessor processor; // exists while the battle's scene does
        ASSERT_NO_FATAL_FAILURE(EnterScene(SceneNames::BattleResultPvP, 0));
    }
    // The battle hasn't ended on the server yet, so the page opens without a rating.
    EXPECT_EQ(Seen(), "winBg teamHolder ");

    server.Command("battle", R"({"do": "end", "winner": 0})");
    ASSERT_TRUE(RunFramesUntil([] { return Seen() == "winBg teamHolder eloHolder "; }));
    EXPECT_EQ(Scenes::Find("eloGainText")->GetComponent<Label>()->GetText(), "(+12)");
    // The scene takes the rewards out of the profile when it shows them, so they can't appear a
    // second time.
    EXPECT_TRUE(Profile().jLastBattleReward.IsNone());

    Confirm();
    EXPECT_EQ(Seen(), "winBg eloHolder rewardHolder ");
    // This click comes right after the page change and must not skip the rewards.
    Scenes::Find("confirm")->GetComponent<Button>()->Click(); // too early
    EXPECT_EQ(Seen(), "winBg eloHolder rewardHolder ");
    Confirm();
    EXPECT_EQ(Seen(), "winBg eloHolder chestHolder ");
    // The chest page takes longer than the others. This click comes after the usual delay and
    // still has no effect until the content is visible.
    Confirm();
    EXPECT_EQ(Seen(), "winBg eloHolder chestHolder ") << "the chest is still opening";
    ASSERT_TRUE(RunFramesUntil([] { return Seen() == "winBg eloHolder chestHolder content "; }));
    EXPECT_EQ(Scenes::Find("amountText")->GetComponent<Label>()->GetText(), "+2");
    Confirm();
    ASSERT_TRUE(RunFramesUntil(&IsHome));
    EXPECT_EQ(Profile().GetLastStage(), battle);
}

TEST_F(BattleResultTest, StopsWaitingForRewardsAfterATimeout) {
    ASSERT_NO_FATAL_FAILURE(Enter(me, "pvp"));
    ASSERT_NO_FATAL_FAILURE(EnterScene(SceneNames::BattleResultPvP, 0));
    EXPECT_TRUE(Scenes::Find("countingCircle"));
    // The server stops answering for the battle, so the rewards can't arrive and only the time
    // limit can remove the circle.
    server.Command("silence", R"({"path": "/battle"})");
    EXPECT_TRUE(RunFramesUntil([] { return !Scenes::Find("countingCircle"); }));
}

TEST_F(BattleResultTest, EachResultHasItsOwnBackground) {
    ASSERT_NO_FATAL_FAILURE(Enter(me, "pvp"));
    const auto stage = Profile().GetCardBattleStage<CardBattleStage>();
    // In the PvP scene 2 is a draw, while 1 and -1 are defeats; in the PvE scene 1 is a defeat and
    // 8 a victory. The victory has to stay last, because it is the case that requests a team sync,
    // and the loop expects the flag to be off before each case.
    const struct {
        const char* scene;
        int result;
        const char* seen;
    } cases[] = {{SceneNames::BattleResultPvP, 2, "drawBg teamHolder "},
                 {SceneNames::BattleResultPvP, 1, "loseBg teamHolder "},
                 {SceneNames::BattleResultPvP, -1, "loseBg teamHolder "},
                 {SceneNames::BattleResultPvE, 1, "loseBg teamHolder "},
                 {SceneNames::BattleResultPvE, 8, "winBg teamHolder "}};
    for (const auto& [scene, result, seen] : cases) {
        // The stage is reused for both scenes, so its type has to be switched to fit the scene.
        stage->battleGameInfo->battleType =
            scene == SceneNames::BattleResultPvE ? BattleType::PvE : BattleType::PvP;
        EXPECT_FALSE(AppFlags::RequestSyncCurrentTeam);
        ASSERT_NO_FATAL_FAILURE(EnterScene(scene, result));
        EXPECT_EQ(Seen(), seen) << scene << " " << result;
    }
    EXPECT_TRUE(AppFlags::RequestSyncCurrentTeam);
    Confirm();
    EXPECT_TRUE(RunFramesUntil(&IsHome)) << "there are no rewards";
}

TEST_F(BattleResultTest, PlayersCanLeaveIfTheFirstPageFails) {
    // Registering the name again replaces the scene from SetUp. Without teamHolder the first page
    // can't be shown, but the confirm button must still lead home.
    Scenes::Add(SceneNames::BattleResultPvP, [] {
        Layout::Get("scenes/BattleResultPvP")->CreateScene();
        Scenes::Find("teamHolder")->DestroyNow();
    });
    ASSERT_NO_FATAL_FAILURE(Enter(me, "pvp"));
    ASSERT_NO_FATAL_FAILURE(EnterScene(SceneNames::BattleResultPvP, 0));
    Confirm();
    EXPECT_TRUE(RunFramesUntil(&IsHome));
}

TEST_F(BattleResultTest, GoesHomeWithoutABattle) {
    // EnterScene can't be used here, because it writes the result to a stage and there is none.
    // The scene has to leave by itself, without a click.
    Main::LoadScene(SceneNames::BattleResultPvE);
    EXPECT_TRUE(RunFramesUntil(&IsHome));
}

} // namespace
