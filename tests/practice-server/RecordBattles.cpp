#include "SampleSides.h"
#include "battle/Battle.h"
#include "battle/Computer.h"
#include "battle/Hex.h"

#include <boost/json.hpp>

#include <fstream>

namespace json = boost::json;

/// Lets the computer play a battle, and records it in steps: the messages for clients, the state after them,
/// both encoded and as JSON, and the number of cards in the decks.
static json::array Play(unsigned seed, const std::string& first, const std::string& second) {
    BattleRecord record;
    record.sides = {MakeSide(101, first), MakeSide(201, second)};
    record.sides[0].artifact = Artifact{.id = 7, .kind = 2, .rounds = 2, .level = 2};
    record.sides[1].isComputer = true;
    for (Creature& creature : record.sides[1].creatures) creature.genes = "0x01ab";
    record.dice.seed = seed;
    Battle battle(std::move(record), Cards());
    const StateLog& log = battle.record.log;

    json::array steps;
    std::size_t told = 0;
    const auto note = [&] {
        steps.push_back(
            {{"messages", Hex::Encode(log.Frame({told, log.Size()}).substr(8))},
             {"whole", Hex::Encode(log.EncodeState())},
             {"state", log.StateToJson()},
             {"decks", {battle.record.sides[0].deck.size(), battle.record.sides[1].deck.size()}}});
        told = log.Size();
    };
    while (!battle.state.winner) {
        battle.BeginRound();
        note();
        if (battle.state.rounds == 1) battle.CastArtifact(0, 5);
        const int undone = battle.state.teams[0].hand[0]->uniqueId;
        if (battle.Pick(0, undone).empty()) battle.Undo(0, {undone});
        for (const int team : {0, 1}) PlayByComputer(battle, team);
        note();
        battle.PlayRound();
        note();
    }
    return steps;
}

int main(int, char** arguments) {
    constexpr const char* kinds[] = {"beast", "plant", "bug", "aquatic", "bird", "reptile"};
    json::array battles;
    for (unsigned seed = 1; seed <= 6; seed++) {
        battles.push_back(Play(seed, kinds[seed % 6], kinds[(seed + 2) % 6]));
    }
    std::ofstream(arguments[1]) << battles;
}
