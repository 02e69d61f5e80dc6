/*
 * Opens the battle's popups through UIManager and clicks their buttons as a player would. Popups
 * come and go over several frames, so the tests run frames until the expected view is in front.
 * Tests that need cards or energy first call BeginBattle, which enters a PvP battle as a signed-in
 * player and steps it to the first input phase. The menu tests need no battle, because their
 * permission to surrender is passed in as the view's data.
 */
#include "../../net/OnlineTest.h"

#include "app/kit/Locator.h"
#include "battle/flow/BattleEventBus.h"
#include "battle/flow/PlayerPhase.h"
#include "battle/hud/popups/CardBattleReadyButton.h"
#include "battle/net/RustBattleState.h"
#include "config/ViewNames.h"
#include "engine/core/SceneObject.h"
#include "engine/core/Scenes.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "ui/cards/CommonCard.h"
#include "ui/framework/UIHelper.h"
#include "ui/framework/UIManager.h"

namespace {

class PopupsTest : public OnlineTest {
protected:
    static SceneObject* Show(const char* view, const Any& data) {
        return UIManager::Instance()->Show(view, {.initData = data})->GetObject();
    }
    static bool IsFront(const char* view) {
        const BaseUIView* front = UIManager::Instance()->GetCurrentView();
        return front && front->GetViewProperty().Name == view;
    }
    /// Starts a battle and waits until the player can pick cards.
    void BeginBattle() {
        // A fatal failure leaves just the function it occurs in. The macro makes BeginBattle stop
        // as well, and its callers wrap it in the same way.
        ASSERT_NO_FATAL_FAILURE(Enter(SignIn(), "pvp"));
        battle = std::make_unique<TimedLiveBattleDataProcessor>();
        // The locator gets a mere reference; the fixture still owns the processor.
        Locator<IBattleDataProcessor>::Set(Ref<IBattleDataProcessor>(battle.get()));
        player = std::make_unique<Player>(*battle);
        ASSERT_TRUE(RunFramesUntil([&] {
            player->course.Step();
            return player->course.GetPhase() == BattleCourse::Phase::Inputing;
        }));
    }

    std::unique_ptr<LiveBattleDataProcessor> battle;
    // Declared after the battle it refers to, so it is destroyed first.
    std::unique_ptr<Player> player;
};

TEST_F(PopupsTest, SurrenderNeedsPermissionAndConfirmation) {
    int surrenders = 0;
    Object listener;
    BattleEventBus::AddListener(BattleEventId::OnSurrenderBattle, &listener, [&] { surrenders++; });

    // The data tells the menu whether surrendering is allowed yet.
    const SceneObject* menu = Show(ViewNames::Battle::InGameMenu, false);
    EXPECT_FALSE(menu->Find("window/surrenderButton")->GetComponent<Button>()->IsInteractable());
    EXPECT_TRUE(menu->Find("window/lockedSurrenderLayer")->IsActive());
    UIManager::Instance()->Hide(ViewNames::Battle::InGameMenu);

    menu = Show(ViewNames::Battle::InGameMenu, true);
    EXPECT_FALSE(menu->Find("window/lockedSurrenderLayer")->IsActive());
    // Cancelling comes first because it returns to the menu, which the second pass uses again.
    for (const bool isSure : {false, true}) {
        menu->Find("window/surrenderButton")->GetComponent<Button>()->Click();
        ASSERT_TRUE(RunFramesUntil([] { return IsFront(ViewNames::CommonConfirmPopup); }));
        const SceneObject* question = UIManager::Instance()->GetCurrentView()->GetObject();
        question->Find("window/buttons")->Find(isSure ? "ok" : "cancel")->GetComponent<Button>()->Click();
        // After "cancel" the menu must be in front again, after "ok" it must not be.
        EXPECT_TRUE(RunFramesUntil([&] { return IsFront(ViewNames::Battle::InGameMenu) != isSure; }));
        // As a number, isSure is 0 in the first pass and 1 in the second, which is also the count
        // of surrenders expected by then.
        EXPECT_EQ(surrenders, isSure);
    }
}

TEST_F(PopupsTest, ClosingTheMenuClosesOnlyItsOwnQuestion) {
    const auto ask = [] {
        const SceneObject* menu = Show(ViewNames::Battle::InGameMenu, true);
        menu->Find("window/surrenderButton")->GetComponent<Button>()->Click();
        EXPECT_TRUE(RunFramesUntil([] { return IsFront(ViewNames::CommonConfirmPopup); }));
    };
    ask();
    UIManager::Instance()->Hide(ViewNames::Battle::InGameMenu);
    // The question belongs to the menu and must not outlive it, so no view is left.
    EXPECT_TRUE(RunFramesUntil([] { return !UIManager::Instance()->GetCurrentView(); }));

    ask();
    const SceneObject* question = UIManager::Instance()->GetCurrentView()->GetObject();
    question->Find("window/buttons")->Find("cancel")->GetComponent<Button>()->Click();
    ASSERT_TRUE(RunFramesUntil([] { return IsFront(ViewNames::Battle::InGameMenu); }));
    // This popup has the same view name as the menu's question. The menu therefore can't go by the
    // name when it closes, but has to know that its own question is already answered.
    UIManager::Instance()->ShowConfirmPopup("", "Somebody else signed in.", {});
    UIManager::Instance()->Hide(ViewNames::Battle::InGameMenu);
    // There is no event to wait for if nothing should happen, so the test gives a wrong closing
    // one second to show.
    for (int i = 0; i < 20; ++i) Frame::Run(0.05);
    EXPECT_TRUE(IsFront(ViewNames::CommonConfirmPopup));
}

TEST_F(PopupsTest, FighterPopupShowsItsCards) {
    ASSERT_NO_FATAL_FAILURE(BeginBattle());
    const auto& state = *battle->CurrentBattleData();
    const auto countCards = [](const SceneObject& view) {
        int count = 0;
        for (const auto* card : view.GetComponentsInChildren<CommonCard>())
            count += !card->GetCardId().empty();
        return count;
    };
    // A copy, because the level is changed below and the battle's own data must stay as it is.
    FighterInfo fighter = *state.GetFighterIndex(0);
    fighter.characterLevel = 0;
    const SceneObject* view = Show(ViewNames::Battle::InGameVexoCards, fighter);
    EXPECT_EQ(countCards(*view), std::ssize(state.GetFighterCardIds(std::stoi(fighter.id))));
    // Without this the comparison above would also hold if both sides were 0.
    EXPECT_GT(countCards(*view), 0);
    EXPECT_EQ(Scenes::Find("nameText")->GetComponent<Label>()->GetText(), "Vexo #" + fighter.id);
    // A vexo with level 0 is shown with level 1, while the chimera below keeps its 0.
    EXPECT_EQ(Scenes::Find("levelText")->GetComponent<Label>()->GetText(), "Lv. 1");
    // The labels are looked up by name in the whole scene, so the first popup is closed before the
    // second one opens.
    UIManager::Instance()->Hide(ViewNames::Battle::InGameVexoCards);

    // This id isn't a number, so the popup must cope with it without looking up cards by a numeric
    // id.
    view = Show(ViewNames::Battle::InGameVexoCards, FighterInfo{{.id = "slime-s3", .characterLevel = 0}});
    EXPECT_EQ(countCards(*view), 0);
    EXPECT_EQ(Scenes::Find("levelText")->GetComponent<Label>()->GetText(), "Lv. 0");
}

TEST_F(PopupsTest, ReadyButtonIsHighlightedIfNoCardIsPlayable) {
    ASSERT_NO_FATAL_FAILURE(BeginBattle());
    SceneObject* canvas = SceneObject::CreateRect("Canvas");
    canvas->AddComponent<Canvas>();
    const auto* ready = UIHelper::New<CardBattleReadyButton>("Battle/ReadyButton", canvas);
    const auto look = [&](PlayerPhase phase) {
        BattleEventBus::Dispatch(BattleEventId::OnPlayerPhaseChanged, phase);
        return fmt::format("{}{}", ready->GetObject()->Find("highlight")->IsActive() ? "calls " : "",
                           ready->GetComponent<Button>()->IsInteractable() ? "can be pressed" : "waits");
    };
    EXPECT_EQ(look(PlayerPhase::Inputing), "can be pressed");
    // Lets the player act again and again, and repeats the phase event after each step so that the
    // button looks at the remaining cards anew.
    ASSERT_TRUE(RunFramesUntil([&] {
        player->Act();
        return look(PlayerPhase::Inputing) == "calls can be pressed";
    })) << "all energy is spent";
    ready->GetObject()->SetActive(false); // as the HUD does between two rounds' inputs
    // The button has to hear the event while it is inactive. Otherwise it would come back in its
    // old state and accept a press while the opponent is awaited.
    EXPECT_EQ(look(PlayerPhase::WaitingOpponent), "waits");
}

} // namespace
