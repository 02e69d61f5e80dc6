/*
 * Plays cards by simulated touches and checks where they end up and which picks are requested.
 * BeginRound deals a hand, Pull and Play drag cards to the field, and Answer stands in for the
 * server's response. Requested picks collect in a list, while calls such as OnDropCard and
 * OnPickCard on the layer play the server's confirmations. The tests cover pending picks, surplus
 * cards, fallen fighters, speed order, undo and interrupted drags.
 */
#include "HudTest.h"

#include "app/audio/SilentAudioService.h"
#include "app/kit/Locator.h"
#include "battle/flow/BattleConfig.h"
#include "battle/flow/BattleEventInfo.h"
#include "battle/flow/PlayerPhase.h"
#include "battle/hud/cards/BattleAvatarController.h"
#include "battle/hud/cards/CardLayerController.h"
#include "battle/hud/cards/CardPickingSlot.h"
#include "battle/net/CardBattleStage.h"
#include "battle/net/RustBattleState.h"
#include "battle/net/state/BattleState.h"
#include "content/cards/CardRegistry.h"
#include "engine/ui/Button.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/cards/CommonCard.h"
#include "ui/figures/BattleObjectFactory.h"
#include "ui/framework/UIHelper.h"
#include "ui/keys/CursorManager.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using namespace BattleEventId;

/// The card layer of a player, with the picks that it sends to the server.
struct CardsTest : HudTest {
    void SetUp() override {
        HudTest::SetUp();
        // Both services are registered before the layer is created, so they are available from its
        // creation on.
        Locator<BattleObjectFactory>::Set(std::make_shared<BattleObjectFactory>());
        Locator<IAudioService>::Set(std::shared_ptr<IAudioService>(std::make_shared<SilentAudioService>()));
        const auto state = std::make_shared<RustBattleState>(std::make_shared<BattleState>());
        const BattleConfig config(
            PvPBattleStage(state, BattleGameInfo{.firstClientId = "me", .secondClientId = "you"}));
        layer = UIHelper::New<CardLayerController>("Battle/Cards", canvas);
        layer->Init(config, *state);
        // Records each requested pick without answering it, so a pick stays pending until a test
        // calls Answer.
        BattleEventBus::AddListener(OnTryPickCard, canvas,
                                    [this](const std::string& card) { asked.push_back(card); });
    }
    void TearDown() override {
        Locator<BattleObjectFactory>::Set(nullptr);
        Locator<IAudioService>::Set(nullptr);
        Frame::Shutdown();
    }

    /// Starts a round with `count` cards in the player's hand, all of one fighter.
    void BeginRound(int count) {
        BattleEventBus::Dispatch(OnPlayerPhaseChanged, PlayerPhase::Syncing);
        std::vector<CardDisableInfo> hand;
        std::vector<std::string> playable;
        // Ids start at 1 in every round, so a round of 13 after one of 14 keeps cards 1 to 13 and
        // lacks only 14.
        for (int i = 1; i <= count; ++i) {
            playable.push_back(std::to_string(i));
            Locator<CardRegistry>::Instance()->RegisterCard(101, "285", playable.back());
            hand.push_back({.cardUniqueId = playable.back()});
        }
        layer->NewRound(hand);
        layer->SetPlayableUniqueCardIds(playable);
        // The wait grows with the hand: 3 cards get 1.6 seconds, 14 cards get 3.8. Input opens
        // only after it.
        Run(0.2 * count + 1);
        BattleEventBus::Dispatch(OnPlayerPhaseChanged, PlayerPhase::Inputing);
    }
    /// Returns the card's object, or null while it isn't on screen.
    const SceneObject* Find(const std::string& card) const {
        for (const auto* view : canvas->GetComponentsInChildren<CommonCard>()) {
            const bool isInBattle =
                view->GetObject()->name == "battleCard"; // unlike the enlarged card above the hand
            if (isInBattle && view->GetCardId() == card) return view->GetObject();
        }
        return nullptr;
    }
    bool IsIn(const std::string& card, const char* holder) const {
        const SceneObject* view = Find(card);
        // A card that isn't on screen counts as not in the holder, so a false result alone doesn't
        // prove that the card still exists.
        return view && view->IsBelow(LayoutUtil::FindDeep(canvas, holder));
    }
    // Drags from a point to the field and leaves the finger down, so that a test can interrupt the
    // drag or release elsewhere.
    void Pull(Vec2 from) {
        Press(from);
        constexpr int steps = 20;
        // The cast avoids an integer division, which would give 0 until the last step. Step 20
        // gives 1 and ends exactly on the field.
        for (int i = 1; i <= steps; ++i) Move(Lerp(from, field, static_cast<float>(i) / steps));
        Run(0.2);
    }
    void Play(const std::string& card) {
        // The card must be on screen, because the result of Find is used without a null check.
        Pull(PlaceOf(*Find(card)));
        Release(field);
        Run(0.5);
    }
    // Without an error the pick is accepted; an error text means that the server refuses it.
    static void Answer(const std::string& card, std::optional<std::string> error = {}) {
        BattleEventBus::Dispatch(OnTryPickCardResponse, PickCardResponse{card, std::move(error)});
    }

    const Vec2 field = {960, 560};
    CardLayerController* layer = nullptr;
    std::vector<std::string> asked;
};

TEST_F(CardsTest, OnlyOnePickIsPendingAndItEndsWithTheRound) {
    BeginRound(3);
    Play("2");
    // Card 2 is still unanswered, so this drag must not request a second pick.
    Play("1");
    EXPECT_THAT(asked, ElementsAre("2"));
    EXPECT_TRUE(layer->IsSubmiting());
    Answer("2", "Out of Energy");
    EXPECT_FALSE(layer->IsSubmiting());
    EXPECT_TRUE(IsIn("2", "hands"));

    Play("1");
    // The new round starts while the pick of card 1 is unanswered. The same id is dealt again, so
    // the late answer below names a card that is really in the hand.
    BeginRound(3);
    EXPECT_FALSE(layer->IsSubmiting()) << "the player could never submit the round";
    Answer("1");
    EXPECT_TRUE(IsIn("1", "hands")) << "the response belongs to the previous round";
    Play("1");
    Answer("1");
    EXPECT_TRUE(IsIn("1", "picking"));
    EXPECT_THAT(layer->CollectCardToUndoByVexoId("101"), IsEmpty())
        << "the server hasn't confirmed the pick yet";
    // An accepted answer moves the card to the picking area, but only this call makes it one that
    // can be undone.
    layer->OnPickCard("1");
    EXPECT_THAT(layer->CollectCardToUndoByVexoId("101"), ElementsAre("1"));
}

TEST_F(CardsTest, SurplusCardsAreDismissedOrReturnToTheHand) {
    const auto isOpen = [&] { return LayoutUtil::FindDeep(canvas, "submitButton")->IsActiveInTree(); };
    BeginRound(14);
    EXPECT_FALSE(isOpen());
    // The hand holds at most 12 cards, so 14 cards leave two to dismiss and 13 leave one.
    layer->CheckMaxCardsInHandByTeam(0);
    Run(0.6); // the hand gets wider
    EXPECT_TRUE(isOpen());
    // Cards 14 and 3 use up the two places, so 5 has to go back. None of these drags may count as
    // a pick.
    for (const char* card : {"14", "3", "5"}) Play(card);
    EXPECT_THAT(asked, IsEmpty());
    // Find comes first because IsIn is also false for a card that has vanished.
    EXPECT_TRUE(Find("14") && !IsIn("14", "groupHolder"));
    EXPECT_TRUE(IsIn("5", "groupHolder")) << "only two cards have to go";

    // The round changes before the chosen cards are submitted: 3 is dealt again and has to be back
    // in the hand.
    BeginRound(13);
    EXPECT_FALSE(isOpen());
    EXPECT_TRUE(IsIn("3", "groupHolder"));
    EXPECT_FALSE(Find("14")) << "the server has removed the card";
    layer->CheckMaxCardsInHandByTeam(0);
    Run(0.6); // the hand gets wider
    Play("3");
    Tap(PlaceOf(*Find("3")));
    Run(0.5);
    EXPECT_TRUE(IsIn("3", "groupHolder")) << "a tap returns the card";
    Play("3");
    Press(PlaceOf(*Find("3")));
    // Separate points for press, moves and release make this a drag, unlike the tap before.
    for (const Vec2 way : {Vec2{300, 500}, Vec2{300, 200}, Vec2{60, 100}}) Move(way);
    Release({60, 100});
    Run(0.5);
    EXPECT_TRUE(IsIn("3", "groupHolder")) << "dragging returns the card, too";
    Play("4");
    // Both returns of card 3 freed the single place, so 4 is the card submitted here.
    LayoutUtil::FindDeep(canvas, "submitButton")->GetComponent<Button>()->Click();
    EXPECT_TRUE(layer->IsSubmiting());
    Run(0.5);
    EXPECT_FALSE(isOpen() || Find("4"));
    // The submission stays pending after the card has left the screen, until the server reports
    // the card as dropped.
    layer->OnDropCard("4");
    EXPECT_FALSE(layer->IsSubmiting()) << "the player can submit the round";

    BeginRound(13);
    layer->CheckMaxCardsInHandByTeam(0);
    Run(0.6); // the hand gets wider
    layer->SetDismissTime(31);
    EXPECT_EQ(LayoutUtil::FindDeep(canvas, "timeText")->GetComponent<Label>()->GetText(), "31s");
    Play("3");
    EXPECT_FALSE(IsIn("3", "groupHolder"));
    // No time runs between this event and the checks, so the card has to return and the popup has
    // to close at once.
    BattleEventBus::Dispatch(OnPlayerPhaseChanged, PlayerPhase::PostInput);
    EXPECT_TRUE(IsIn("3", "groupHolder")) << "time is up, so the popup must not cover the battle";
    EXPECT_FALSE(isOpen());
    // With no playable cards and the popup closed, a drag must leave the card in the hand.
    layer->SetPlayableUniqueCardIds({});
    Play("4");
    EXPECT_TRUE(IsIn("4", "groupHolder"));
}

TEST_F(CardsTest, CardsOfFallenFightersAreDismissedFirst) {
    BeginRound(12);
    for (const char* card : {"20", "21", "22"}) {
        Locator<CardRegistry>::Instance()->RegisterCard(102, "285", card);
        // Three more cards make 15, all three belonging to fighter 102, who falls below.
        layer->OnDrawCard(card);
    }
    Run(1);
    BattleEventBus::Dispatch(OnSetVexoHP, FighterHpInfo{.vexoId = "102", .hp = 0});
    std::vector<std::string> gone;
    BattleEventBus::AddListener(OnSubmitDissmissCards, canvas,
                                [&](const std::vector<std::string>& cards) { gone = cards; });
    // Dropping one of the other fighter's cards leaves 14, so exactly two are surplus.
    layer->OnDropCard("12");
    Run(1);
    layer->CheckMaxCardsInHandByTeam(0);
    Run(0.6); // the hand gets wider
    // The cards go without any drag: two of the fallen fighter's three are enough to get down to
    // 12, so 22 stays.
    EXPECT_THAT(gone, ElementsAre("20", "21"));
    EXPECT_FALSE(layer->IsDismissing()) << "the remaining cards fit into the hand";
}

TEST_F(CardsTest, SpeedOrderStaysWhenAFighterFalls) {
    std::vector<FighterInfo> fighters(2);
    fighters[0].id = "102";
    // Fighter 101, who owns the dealt card, comes second in the list, so its avatar has to show 2.
    fighters[1].id = "101";
    BattleEventBus::Dispatch(OnUpdateSpeedOrder, fighters);
    BeginRound(1);
    const auto getOrder = [&](const char* holder) {
        const SceneObject* object = LayoutUtil::FindDeep(canvas, holder);
        const auto faces = object->GetComponentsInChildren<BattleAvatarController>();
        return LayoutUtil::FindDeep(faces.back()->GetObject(), "orderText")->GetComponent<Label>()->GetText();
    };
    // The first pass, with 100 hit points, gives the normal case; in the second, 102 falls and 101
    // must not move up to 1.
    for (const int hp : {100, 0}) {
        BattleEventBus::Dispatch(OnSetVexoHP, FighterHpInfo{.vexoId = "102", .hp = hp});
        EXPECT_EQ(getOrder("hands"), "2") << hp;
        EXPECT_EQ(getOrder("slotHolder"), "2") << hp;
    }
}

TEST_F(CardsTest, UndoButtonShowsOnlyForPickedCards) {
    const auto canUndo = [&] {
        const auto slots = canvas->GetComponentsInChildren<CardPickingSlot>();
        return LayoutUtil::FindDeep(slots.at(0)->GetObject(), "undoButton")->IsActiveInTree();
    };
    std::vector<FighterInfo> fighters(1);
    fighters[0].id = "101";
    BattleEventBus::Dispatch(OnUpdateSpeedOrder, fighters);
    EXPECT_FALSE(canUndo()) << "the button must be hidden before the slot's first frame";
    BeginRound(1);
    EXPECT_FALSE(canUndo());
    Play("1");
    // The answer alone brings up the button; OnPickCard isn't needed for that.
    Answer("1");
    Run(0.1);
    EXPECT_TRUE(canUndo());
}

TEST_F(CardsTest, HandCursorShowsOverCards) {
    BeginRound(1);
    // No press comes before this move, so the pointer only hovers over the card.
    Move(PlaceOf(*Find("1")), 0);
    Run(0.1);
    EXPECT_EQ(CursorManager::Instance()->GetCursor(), CursorType::hand);
}

TEST_F(CardsTest, DraggingPlaysTheTopCardUnlessInterrupted) {
    BeginRound(12);
    // Each card covers a part of the previous one.
    const Vec2 edge = PlaceOf(*Find("2")) - Vec2{60, 0};
    // Confirms that the point also lies on card 1. Otherwise the pull wouldn't show that the upper
    // card wins, so the test stops here.
    ASSERT_TRUE(Find("1")->GetRectTransform()->Contains(edge));
    Pull(edge);
    Release(field);
    EXPECT_THAT(asked, ElementsAre("2"));
    Answer("2", "Out of Energy");
    // Card 2 is refused and drawn again, and the list is emptied, so the checks below see only
    // later picks.
    layer->OnDrawCard("2");
    asked.clear();

    // A popup covers the cards.
    SceneObject* popup = SceneObject::CreateRect("popup", canvas);
    popup->AddComponent<Image>();
    popup->GetRectTransform()->Read("fill");
    Run(0.1);
    Play("6");
    EXPECT_THAT(asked, IsEmpty());
    // The popup has to be gone before the next pulls, or it would keep covering the cards and they
    // would prove nothing.
    popup->DestroyNow();

    // The finger slides off the cards sideways, or leaves the window.
    for (const Vec2 end : {Vec2{1900, 90}, Vec2{960, -20}}) {
        Pull(PlaceOf(*Find("6")));
        Release(end);
        Run(0.5);
    }
    EXPECT_THAT(asked, IsEmpty());

    // Another view opens during the drag.
    Pull(PlaceOf(*Find("6")));
    // The release comes 0.1 seconds into a pause of 0.3, so it falls within the pause. The 0.5
    // seconds afterwards outlast it before the next drag.
    EventSystem::Pause(0.3);
    Run(0.1);
    Release(field);
    EXPECT_THAT(asked, IsEmpty());
    Run(0.5);

    // The server removes the card during the drag.
    Pull(PlaceOf(*Find("6")));
    // The finger is still down when the card goes, so the release below has no card left to play.
    layer->OnDropCard("6");
    Run(0.3);
    Release(field);
    EXPECT_THAT(asked, IsEmpty());

    // The time for picking ends during the drag.
    Pull(PlaceOf(*Find("7")));
    layer->SetPlayableUniqueCardIds({});
    Run(1);
    const auto* view = Find("7")->GetComponent<CommonCard>();
    // The finger still rests at a height of 560, so a y below 200 shows that the card no longer
    // follows it.
    EXPECT_LT(PlaceOf(*view->GetRootTransform()->GetObject()).y, 200)
        << "the card returns without being released";
    Release(field);
    EXPECT_THAT(asked, IsEmpty());
}

} // namespace
