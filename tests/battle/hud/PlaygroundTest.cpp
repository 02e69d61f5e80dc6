/*
 * Drives the playground phase with key presses and checks which turns it starts. Enter puts the
 * ability lists into DataHub, creates the phase and finds its UI; Press then sends a key, updates
 * the phase once and returns the started turns as text. A listener on the event bus collects this
 * text in a shared string, which is emptied whenever it is returned. No animation is played here,
 * so a test has to call FinishTurn before the playground accepts the next ability.
 */
#include "../net/TestProcessor.h"
#include "HudTest.h"

#include "app/constants/ContentConfigKeys.h"
#include "battle/flow/CardCastingController.h"
#include "battle/flow/phases/BattlePhase.h"
#include "battle/hud/BattleHUD.h"
#include "battle/hud/cards/CardLayerController.h"
#include "battle/hud/playground/BattleDebugLayer.h"
#include "battle/hud/playground/PlaygroundUI.h"
#include "battle/net/CardBattleStage.h"
#include "battle/net/RustBattleState.h"
#include "battle/net/state/BattleState.h"
#include "content/DataHub.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "ui/framework/UIHelper.h"
#include "ui/widgets/texts/BalloonTextController.h"

namespace {

using namespace ContentConfigKeys::Tags;

/// The playground of a battle in which the fighters 11 and 12 face 21.
class PlaygroundTest : public HudTest {
protected:
    void SetUp() override {
        HudTest::SetUp();
        config.emplace(PvPBattleStage(std::make_shared<RustBattleState>(std::make_shared<BattleState>()),
                                      BattleGameInfo()));
        for (const auto& [id, team] : {std::pair("11", 0), std::pair("12", 0), std::pair("21", 1)}) {
            config->initFighters.emplace_back().id = id;
            config->initFighters.back().teamIndex = team;
        }
        // The context needs these components, but the playground doesn't use them.
        others = SceneObject::CreateRect("others", canvas);
        // Kept inactive so that these components take no part in the test.
        others->SetActive(false);
        context.emplace(BattleContext{*config, battle, *others->AddComponent<CardLayerController>(),
                                      *others->AddComponent<BattleHUD>(), casting,
                                      *others->AddComponent<BalloonTextController>()});
        BattleEventBus::AddListener(
            BattleEventId::OnTurnCommandBegin, canvas,
            [this](const std::shared_ptr<ITurnCommand>& command) { played += Describe(*command) + "\n"; });
    }

    void Enter(const char* creatures, const char* chimeras = "[]") {
        DataHub::Insert(AbilitiesVexoTimelineTag, std::make_shared<DataHub::Text>(creatures), true);
        DataHub::Insert(AbilitiesSlimeTimelineTag, std::make_shared<DataHub::Text>(chimeras), true);
        phase = BattlePhase::Create(PlayerPhase::Playground, *context);
        phase->OnEnter();
        // The UI doesn't exist before OnEnter, so it can't be looked up earlier.
        ui = canvas->GetComponentInChildren<PlaygroundUI>();
    }

    // A single turn becomes "12 bite 21": attacker, ability, target. In a combo each turn gets its
    // number in front and a space behind, or "! " if the target counters.
    static std::string Describe(const ITurnCommand& command) {
        if (const auto* combo = dynamic_cast<const TurnComboAttackCommand*>(&command)) {
            std::string all;
            for (const auto& turn : combo->attacks) {
                const char* ending = turn->shouldCounter ? "! " : " ";
                all += std::to_string(turn->processId) + ":" + Describe(*turn) + ending;
            }
            return all;
        }
        // The cast to a reference throws if the command is of another kind, so an unexpected
        // command fails the test instead of being described wrongly.
        const auto& turn = dynamic_cast<const TurnData&>(command);
        return turn.attackerId + " " + turn.attackAbilityId + " " + turn.defenderId;
    }

    /// Presses the key and returns the turns that start.
    std::string Press(Key key) {
        Do({.type = InputEvent::Type::KeyDown, .key = key});
        // The update lies between pressing and releasing, so the phase sees the key go down
        // exactly once.
        phase->OnUpdate();
        Do({.type = InputEvent::Type::KeyUp, .key = key});
        return std::exchange(played, "");
    }
    static void FinishTurn() { BattleEventBus::Dispatch(BattleEventId::OnTurnCommandEnd, std::string("12")); }

    // Members are destroyed in reverse order. The phase therefore goes before the context, and the
    // context before the config, battle and casting that it was built from.
    std::optional<BattleConfig> config;
    TestProcessor battle;
    CardCastingController casting;
    SceneObject* others = nullptr;
    std::optional<BattleContext> context;
    std::unique_ptr<BattlePhase> phase;
    PlaygroundUI* ui = nullptr;
    std::string played;
};

// The last entry repeats the id "bite" with another type. The dropdown must list it once, which
// leaves three abilities to step through.
constexpr const char* threeAbilities = R"([{"id": "bite"}, {"id": "throw", "expectType": "Range"},
    {"id": "cheer", "expectType": "Support"}, {"id": "bite", "expectType": "melee"}])";

TEST_F(PlaygroundTest, KeysStepThroughTheAbilities) {
    Enter(threeAbilities, R"([{"id": "slime-sea-001"}])");
    EXPECT_EQ(ui->sequenceDropdown->GetOptions(), (std::vector<std::string>{"bite", "throw", "cheer"}));
    // At first "bite" at index 0 is next. Two steps back in a ring of three lead to index 1,
    // "throw".
    EXPECT_EQ(Press(Key::Left), "12 throw 21\n") << "two before the next ability";
    EXPECT_EQ(ui->abilityNameText->GetText(), "throw");
    // The key is dropped, not remembered: after the turn ends, one more press leads to "cheer",
    // which directly follows "throw".
    EXPECT_EQ(Press(Key::Right), "") << "an animation is still playing";
    FinishTurn();
    EXPECT_EQ(Press(Key::Right), "12 cheer \n") << "support has no target";
    FinishTurn();
    // Down repeats the ability played last, and the next Right goes on from there, past the end of
    // the list to "bite".
    EXPECT_EQ(Press(Key::Down), "12 cheer \n");
    FinishTurn();
    EXPECT_EQ(Press(Key::Right), "12 bite 21\n");
    FinishTurn();

    // A choice in the dropdown shows the name but starts nothing. The next Right plays the chosen
    // ability itself, not the one after it.
    ui->sequenceDropdown->SetValue(2);
    EXPECT_EQ(played, "");
    EXPECT_EQ(ui->abilityNameText->GetText(), "cheer");
    EXPECT_EQ(Press(Key::Right), "12 cheer \n");
    FinishTurn();
    // Without the filter "bite" would follow "cheer" here.
    ui->filterToggles.at(2)->SetValue(true);
    EXPECT_EQ(Press(Key::Right), "12 throw 21\n") << "the only ranged ability";
}

TEST_F(PlaygroundTest, PlaysAbilitiesAutomatically) {
    Enter(threeAbilities);
    EXPECT_EQ(Press(Key::Up), "");
    const auto run = [&](double seconds) {
        // The phase isn't part of the scene, so it has to be updated by hand after each frame.
        for (double time = 0; time < seconds; time += 0.02) {
            Run(0.02);
            phase->OnUpdate();
        }
        return std::exchange(played, "");
    };
    EXPECT_EQ(run(2), "12 bite 21\n") << "the next ability waits for the turn's end";
    FinishTurn();
    // The pause after a turn is longer than 0.4 seconds but ends within the next 0.3.
    EXPECT_EQ(run(0.4), "");
    EXPECT_EQ(run(0.3), "12 throw 21\n");
    EXPECT_EQ(Press(Key::Up), "") << "can be stopped during an animation, too";
    FinishTurn();
    EXPECT_EQ(run(2), "");
}

TEST_F(PlaygroundTest, PlaysCombos) {
    Enter(R"([{"id": "throw", "expectType": "Range"}])", R"([{"id": "slime-sea-001"}])");
    // The combo wraps two chimera attacks in two of the creature's own. The chimera
    // "slime-sea-001" appears in them without its middle part.
    EXPECT_EQ(Press(Key::C), "0:12 throw 21 1:12 slime-001 21 2:12 slime-001 21 3:12 throw 21 \n");
    // The same four turns, except that the target counters the last one.
    EXPECT_EQ(Press(Key::B), "0:12 throw 21 1:12 slime-001 21 2:12 slime-001 21 3:12 throw 21! \n");
    EXPECT_EQ(Press(Key::V), "") << "there is no support ability";
}

TEST_F(PlaygroundTest, DoesNothingWithoutAbilities) {
    // The second text is an object where a list is expected. Neither text may stop the phase from
    // starting.
    Enter("", "{}");
    for (const Key key : {Key::Right, Key::Left, Key::Down, Key::C, Key::Up}) EXPECT_EQ(Press(key), "");
    Run(1);
    EXPECT_EQ(phase->OnUpdate(), PlayerPhase::Playground);
}

TEST_F(HudTest, DebugLayerIsOnlyForPlayersWhoEnabledIt) {
    // Creates a new layer for each check, so that each one is decided by the settings of that
    // moment.
    const auto isThere = [&] { return UIHelper::New("Battle/BattleDebugLayer", canvas)->IsActive(); };
    EnvironmentConfig::Profile = "dev";
    EXPECT_FALSE(isThere());
    BattleDebugLayer::SetDebugPanelEnabled(true);
    EXPECT_TRUE(isThere());
    EnvironmentConfig::Profile = "production";
    EXPECT_FALSE(isThere());

    EnvironmentConfig::Profile = "dev";
    // The permission belongs to the player who gave it, so another login on the same device
    // doesn't inherit it.
    Restore<LoginStateReducer>(R"({"userId": "somebody else"})");
    EXPECT_FALSE(isThere());
    // The profile is static and would otherwise stay changed for later tests.
    EnvironmentConfig::Profile = "production";
}

} // namespace
