/*
 * Runs recorded battles through the client and checks it against the server's own record. One test
 * mirrors the state from the messages and compares it in full. Another feeds a Screen that reads
 * the state at the start of a round and then follows events and turns, and compares its numbers
 * with those that ReadServer derives from the server's JSON. Both sides leave out zeros, so the
 * maps can be compared as a whole. The last test damages a recording and accepts exceptions, but
 * no crash.
 */
#include "RecordedBattles.h"
#include "TestProcessor.h"
#include "battle/net/RustBattleState.h"
#include "battle/net/state/BattleState.h"

#include <map>

namespace {

using RecordedBattlesTest = ProcessorTest;

TEST_F(RecordedBattlesTest, AreMirroredExactly) {
    // Without recordings the loops below would pass without checking anything.
    ASSERT_GT(RecordedBattles().size(), 3u);
    for (const auto& steps : RecordedBattles()) {
        std::shared_ptr<BattleState> mirrored;
        std::shared_ptr<BattleState> loaded;
        for (const RecordedStep& step : steps) {
            // Both calls share this reader, so the second starts where the first stopped. Together
            // they have to consume every byte.
            StateReader messages(step.messages);
            ApplyStateOps(mirrored, messages, true);
            ApplyStateOps(mirrored, messages, false);
            ASSERT_TRUE(messages.IsAtEnd());
            // Indented text lets a mismatch show up as a difference of a few lines.
            ASSERT_EQ(ShowAsServer(*mirrored).ToIndentedText(), Plain(step.state).ToIndentedText());
            StateReader fullState(step.fullState);
            // `loaded` is kept between steps, so this also checks that a full state replaces
            // everything an older one left behind.
            ApplyStateOps(loaded, fullState, true);
            ASSERT_EQ(ShowAsServer(*loaded), ShowAsServer(*mirrored));
        }
    }
}

using Numbers = std::map<std::string, int>;

/// A screen that reads the state once per round, and otherwise only relies on events and turns.
struct Screen {
    // The handlers capture `this`, so a Screen mustn't be moved, and the processor mustn't raise
    // events after the Screen is gone.
    explicit Screen(TestProcessor& battle)
        : battle(battle) {
        battle.events.onDrawCard = [this](int card, int) { Set("card", std::to_string(card), 1); };
        battle.events.onDropCard = [this](int card, int) { Set("card", std::to_string(card), 0); };
        battle.events.onSyncEnergy = [this](int team, int energy) {
            Set("energy", std::to_string(team), energy);
        };
        battle.events.onUpdateArmor = [this](const std::string& fighter, int armor) {
            Set("armor", fighter, armor);
        };
    }
    // A zero removes the entry, so a card that was dropped looks the same as one that was never
    // there. ReadServer drops its zeros for the same reason.
    void Set(const std::string& what, const std::string& of, int value) {
        shown[what + " " + of] = value;
        if (value == 0) shown.erase(what + " " + of);
    }
    // The buff's kind is above the low byte, which holds the level plus 128. For example, 3201 is
    // 12 * 256 + 129, so kind 12 at level 1. A low byte of 128 means level 0 and removes the buff.
    void SetBuff(const std::string& fighter, int packed) {
        Set("buff " + std::to_string(packed >> 8), fighter, (packed & 255) - 128);
    }

    // Starts over from the full state, or keeps what is shown if there is none. Armor isn't read
    // here, so it has to arrive through onUpdateArmor or a turn.
    void BeginRound() {
        const auto loaded = battle.LoadFullState();
        if (!loaded) return;
        const RustBattleState& model = *loaded;
        shown.clear();
        for (const auto& card : battle.GetCards().GetHandCardStates(BattleCards::BothTeams))
            Set("card", card.cardUniqueId, 1);
        for (const int team : {0, 1}) Set("energy", std::to_string(team), model.GetTeamEnergy(team));
        for (int i = 0; i < model.TotalFighters(); i++) {
            const FighterInfo fighter = *model.GetFighterIndex(i);
            Set("hp", fighter.id, fighter.hp);
            Set("last stand", fighter.id, fighter.lastStandTurns);
        }
        for (const auto& [fighter, buff] : model.GetBuffStacks()) SetBuff(std::to_string(fighter), buff);
    }
    void PlayTurns() {
        for (const auto& turn : *battle.PendingTurnsInRound()) {
            for (const auto& change : turn->statsChangeTriggers) {
                // Indexed by statsId, so the order matters. Buffs are handled separately because
                // their value is packed.
                constexpr const char* names[] = {"hp", "armor", "last stand"};
                if (change.statsId == change.Buff) {
                    SetBuff(change.vexoId, change.newValue);
                } else {
                    Set(names[change.statsId], change.vexoId, change.newValue);
                }
            }
            for (const auto& change : turn->playerStateChangeTriggers)
                std::visit(*this, change.syncActionInfo);
        }
        for (const DamageInfo& damage : *battle.PendingCurseTurns()) {
            Set("hp", std::to_string(damage.targetId), damage.newHp);
            Set("last stand", std::to_string(damage.targetId), damage.newLastStandTurns);
        }
        // Both lists have to be emptied, or the next call would play the same turns again.
        battle.PendingTurnsInRound()->clear();
        battle.PendingCurseTurns()->clear();
    }
    void operator()(const SyncAction::DrawCard& action) { Set("card", action.card, 1); }
    void operator()(const SyncAction::DropCard& action) { Set("card", action.card, 0); }
    void operator()(const SyncAction::SyncEnergy& action) {
        Set("energy", std::to_string(action.team), action.energy);
    }
    // std::visit needs an overload for every kind of action. This one takes those that change
    // nothing on the screen.
    void operator()(const auto&) {}

    TestProcessor& battle;
    Numbers shown;
};

/// Returns what a screen should show, according to the server.
Numbers ReadServer(const Json& state) {
    Numbers numbers;
    // Adds instead of assigning, because a fighter can have several buffs of the same kind, which
    // the screen shows as one number.
    const auto set = [&](const std::string& what, const Json& of, const Json& value) {
        numbers[what + " " + of.ToText()] += static_cast<int>(value.Integer());
    };
    // Maps a fighter's compressed number to its id. Buffs know only the number, so both teams have
    // to be read before them.
    std::map<std::int64_t, Json> fighterIds;
    for (const char* name : {"firstTeam", "secondTeam"}) {
        const Json& team = state[name];
        set("energy", team["index"], team["energy"]);
        for (const Json& card : team["hand"].Items()) {
            if (!card.IsNone()) set("card", card["uniqueId"], 1);
        }
        for (const Json& fighter : team["fighters"].Items()) {
            set("hp", fighter["id"], fighter["hp"]);
            set("armor", fighter["id"], fighter["shield"]);
            set("last stand", fighter["id"], fighter["lastStandTurns"]);
            fighterIds[fighter["number"].Integer()] = fighter["id"];
        }
    }
    for (const Json& buff : state["buffs"].Items()) {
        if (buff.IsNone()) continue;
        const Json& levels = buff["levels"];
        // Kind 12 counts as 1 per buff, so two of them on a fighter give 2. Other kinds add up
        // their levels, so +1 and -1 cancel out and the entry is erased below.
        const bool isPoison = buff["kind"] == 12;
        const std::int64_t sum =
            levels["attack"].Integer() + levels["speed"].Integer() + levels["morale"].Integer();
        set("buff " + buff["kind"].ToText(), fighterIds[buff["fighters"][0].Integer()], isPoison ? 1 : sum);
    }
    std::erase_if(numbers, [](const auto& number) { return number.second == 0; });
    return numbers;
}

TEST_F(RecordedBattlesTest, KeepAListeningScreenUpToDate) {
    for (const auto& steps : RecordedBattles()) {
        Locator<CardRegistry>::Instance()->ClearBattleCards();
        TestProcessor battle;
        Screen screen(battle);
        for (const RecordedStep& step : steps) {
            battle.messages.push_back(step.messages);
            // The state has to be read before Advance(), whose events then apply on top of it.
            if (battle.IsFullStateNext()) screen.BeginRound();
            battle.Advance();
            if (battle.PendingTurnsInRound()->empty()) {
                EXPECT_EQ(battle.GetCards().GetDeckCount(0), step.decks[0].Integer());
                EXPECT_EQ(battle.GetCards().GetDeckCount(1), step.decks[1].Integer());
            } else {
                screen.PlayTurns();
            }
            EXPECT_EQ(screen.shown, ReadServer(step.state));
        }
        EXPECT_EQ(battle.GetResultStatus(), steps.back().state["winner"].Integer());
        EXPECT_TRUE(battle.IsFullStateNext()) << "nothing is left, and there is a winner";
        EXPECT_EQ(battle.LoadFullState(), nullptr);
    }
}

/// Whatever a damaged recording contains, it mustn't crash the client.
TEST_F(RecordedBattlesTest, FailCleanlyWhenDamaged) {
    std::string recording; // the first two rounds
    for (int i = 0; i < 6; i++) recording += RecordedBattles()[0][i].messages;
    int failed = 0;
    const auto play = [&](std::string bytes) {
        Locator<CardRegistry>::Instance()->ClearBattleCards();
        TestProcessor battle;
        Screen screen(battle);
        battle.messages.push_back(std::move(bytes));
        try {
            for (int round = 0; round < 100 && battle.GetResultStatus() == -1; round++) {
                if (battle.IsFullStateNext()) screen.BeginRound();
                battle.Advance();
                // The results of these two calls don't matter. They only have to cope with a
                // damaged state.
                battle.GetCards().GetComboLimitedFighters(BattleCards::BothTeams);
                battle.GetCards().GetPendingAttack("101");
                screen.PlayTurns();
            }
        } catch (const std::exception&) {
            failed++;
            // A failure has to drop the battle exactly once.
            EXPECT_EQ(battle.dropped, 1);
        }
    };
    const Log::Capture log;
    // Every third position is used twice: the recording is cut off there, then a single bit is
    // flipped. At 3 that is bit 3, at 9 it is bit 1. As 3 and 8 share no factor, all eight bits
    // get their turn.
    for (std::size_t at = 0; at < recording.size(); at += 3) {
        play(recording.substr(0, at));
        std::string altered = recording;
        altered[at] = static_cast<char>(altered[at] ^ (1 << at % 8));
        play(std::move(altered));
    }
    // Some flipped bits still give a readable recording, so not every run has to fail. The
    // threshold shows that enough of the damage was noticed.
    EXPECT_GT(failed, 100);
}

} // namespace
