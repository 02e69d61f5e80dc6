/*
 * Checks how bytes become a battle state and how later operations change it. The first tests read
 * numbers, nodes, lists and maps from hex digits. Others use Changes, which applies operations to
 * one small battle and lets listeners write a story, so that a single string shows which of them
 * ran, in what order and with which values. Listeners for fields are registered on a state's type,
 * those for entries on one list object.
 */
#include "battle/net/state/BattleState.h"

#include "../RecordedBattles.h"
#include "../StateWriter.h"
#include "battle/net/RushWrapper.h"
#include "battle/net/state/StateMap.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

#include <functional>

using namespace StateWriter;
using testing::ElementsAre;

namespace {

StateReader Read(std::string_view hexDigits) {
    return StateReader(BytesOf(hexDigits));
}

template <class Collection>
auto ItemsOf(const Collection& collection) {
    return std::vector(collection.begin(), collection.end());
}

TEST(StateReader, ReadsNumbers) {
    const struct {
        const char* bytes;
        int number;
        int index; // the same as a 16-bit number
    } cases[] = {
        {"80", 0, 0},
        {"FF", 127, 127},
        {"01 80", 128, 128},
        {"02 AC", 300, 300},
        {"04 00 80", 65536, 0},
        {"0F 7F 7F 7F FF", -1, 65535},
        {"10 00 00 00 80", 0, 0},
        {"00 00 85", 5, 5},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.bytes);
        const std::string bytes = BytesOf(c.bytes);
        // Three copies, one for each way of reading. Every read must take exactly one copy, and
        // peeking must take none, or the index and the final check at the end would be off.
        StateReader reader(bytes + bytes + bytes);
        EXPECT_EQ(reader.PeekVarInt(), c.number);
        EXPECT_EQ(reader.ReadVarInt(), c.number);
        EXPECT_EQ(reader.index, bytes.size());
        EXPECT_EQ(reader.ReadVarUShort(), c.index);
        // The whole number counts, not its low 16 bits: 65536 is true although its index is 0.
        EXPECT_EQ(reader.ReadVarBool(), c.number != 0);
        EXPECT_TRUE(reader.IsAtEnd());
        EXPECT_EQ(reader.PeekVarInt(), 255);
    }
    // The byte 01 lacks the top bit that ends a number, so another byte would have to follow.
    StateReader cut = Read("01");
    EXPECT_THROW(cut.ReadVarInt(), std::out_of_range);
    EXPECT_TRUE(cut.IsAtEnd());
}

TEST(StateNode, ReadsKnownFieldsAndSkipsOthers) {
    // After the size come two fields: 80 E4 is field 0 with 100, and 88 A8 is field 1 with 40,
    // since 88 stands for 1 * 8.
    StateReader stats = Read("85 82 80 E4 88 A8");
    EXPECT_EQ(StatsState::Deserialize(stats)->Speed, 40);

    // Fields 5, 6 (three bytes), 15 and -1 don't exist in CardState.
    StateReader reader = Read("90 86 A8 81 B2 83 01 02 03 F8 81 0F 7F 7F 7F F8 81 C8 82 D0 01 80");
    // The low three bits of a field's number tell how to skip it. B2 is 50 = 6 * 8 + 2, where the
    // 2 means that a size and that many bytes follow. The known fields are C8 = 9 * 8 with the
    // energy, and D0 = 10 * 8 with 128. Field 0 isn't sent, so UniqueId stays 0.
    const auto card = CardState::Deserialize(reader);
    EXPECT_TRUE(reader.IsAtEnd());
    EXPECT_EQ(card->Energy, 2);
    EXPECT_TRUE(card->Disabled) << "every number but 0 is true";
    EXPECT_EQ(card->UniqueId, 0);
}

TEST(ListState, KeepsIndexes) {
    // The size is five bytes and the count is 3, but only the indexes 0 and 2 are sent. Index 1 is
    // filled with 0.
    StateReader numbers = Read("85 83 80 87 82 89");
    EXPECT_THAT(ItemsOf(*ListState<int>::Deserialize(numbers)), ElementsAre(7, 0, 9));

    // Two empty entries, and a card at index 5.
    StateReader cards = Read("86 82 85 83 81 80 85");
    const StatePath path = StatePath::Root.Child(0).Child(2);
    const auto hand = ListState<CardState>::Deserialize(cards, path);
    // The card's index lies beyond the two announced entries, so the list grows to six, and the
    // places before it are null. Nested and NonNull have to cope with these gaps.
    EXPECT_EQ(hand->Count(), 6);
    EXPECT_EQ((*hand)[5]->CardId, 5);
    EXPECT_EQ((*hand)[5]->Path.Parent(), path);
    EXPECT_EQ((*hand)[5]->Path.Index(), 5);
    EXPECT_EQ(hand->Nested(0), nullptr);
    EXPECT_EQ(hand->Nested(5), (*hand)[5]);
    EXPECT_EQ(std::ranges::distance(NonNull(hand)), 1);

    StateReader out = Read("85 87"); // index 7 doesn't exist
    hand->Remove(out, true);
    hand->Remove(out, true);
    // Removing an entry empties its place and doesn't move or drop any, so the indexes that later
    // operations use stay valid.
    EXPECT_EQ(hand->Count(), 6);
    EXPECT_EQ((*hand)[5], nullptr);
}

TEST(StateMap, AddsReplacesAndRemovesByKey) {
    // A map has no size in front, only a count and pairs of key and value. 04 88 is 4 * 128 + 8 =
    // 520.
    StateReader reader = Read("82 85 87 04 88 89"   // 7 at key 5, and 9 at key 520
                              "85 81 86 82 04 88"); // 1 at key 5, 2 at key 6, and 520 is removed
    const auto map = StateMap<int>::Deserialize(reader);
    map->ReplaceAt(reader, true);
    map->ReplaceAt(reader, true);
    map->Remove(reader, true);
    EXPECT_TRUE(reader.IsAtEnd());
    // Key 6 wasn't in the map, so its new value was read but not added.
    EXPECT_THAT(ItemsOf(*map), ElementsAre(std::pair(5, 1)));
}

/// A battle with one team that has 3 energy, a fighter with 10 HP, and an empty hand.
struct Changes {
    Changes() {
        // Listeners on the state's types outlive a test and refer to its local variables, so they
        // must be gone before the next test runs as well as when this one ends.
        RushWrapper::CleanAllEvents();
        const std::string fighters = List({Node({{3, Number(10)}})});
        Apply(Whole({{0, Node({{0, fighters}, {2, List({})}, {4, Number(3)}})}}), true);
    }
    ~Changes() { RushWrapper::CleanAllEvents(); }

    bool Apply(const std::string& operations, bool fullStateOnly = false) {
        StateReader reader(operations);
        const bool isApplied = ApplyStateOps(state, reader, fullStateOnly);
        // Tells whether the operations were read to their end. Apply can succeed and still stop
        // before the end.
        isDone = reader.IsAtEnd();
        return isApplied;
    }
    void Note(const char* word, int before, int now) {
        story += fmt::format("{} {}->{} ", word, before, now);
    }
    std::string TakeStory() { return std::exchange(story, {}); }

    std::shared_ptr<BattleState> state;
    bool isDone = false;
    std::string story;
};

TEST(StateOps, ChangeTheValueAtTheirPath) {
    Changes changes;
    const auto apply = [&](std::string_view hexDigits) {
        EXPECT_TRUE(changes.Apply(BytesOf(hexDigits)));
        EXPECT_TRUE(changes.isDone);
    };
    // This is operation 1 with an empty path, then field 5 (A8 is 5 * 8) and the value 1. The next
    // one has the path 0, 0, 0 and sets field 3 to 25.
    apply("81 80 A8 81");
    EXPECT_EQ(changes.state->Winner, 1);
    apply("81 83 80 80 80 98 99");
    EXPECT_EQ((*changes.state->FirstTeam->Fighters)[0]->Hp, 25);
    apply("82 82 80 82 83 81 80 85");
    EXPECT_EQ((*changes.state->FirstTeam->ActiveCardDeck)[0]->CardId, 5);
    apply("84 81 80 A8 82"); // starts with an unknown operation
    EXPECT_EQ(changes.state->Winner, 2);
}

/// An ignored change must still be read to its end. Otherwise, the next operation would start in
/// the middle of it.
TEST(StateOps, IgnoreChangesToMissingParts) {
    const std::string card = Node({{0, Number(5)}});
    const std::string cases[] = {
        Replace({3}, 2, Number(1)),       // there's no round
        Add({3, 1}, card),                // so there are no picks
        Remove({3, 7}, 0),                // and no effects
        Replace({0, 0, 7}, 3, Number(1)), // there's no eighth fighter
        Replace({1, 0, 1}, 8, List({card})),
        Replace({31}, 1, Number(1)),   // an unknown field
        Replace({0, 1}, 0, Number(1)), // an entry of a missing deck
    };
    Changes changes;
    BattleState::OnUpdateWinner(
        [&](int now, int before, const BattleState&) { changes.Note("winner", before, now); });
    RoundState::OnUpdateFirstPlayerReady(
        [&](bool, bool, const RoundState&) { changes.Note("nobody's", 0, 0); });
    for (const std::string& operation : cases) {
        // The winner is set after each ignored operation. If that operation were read too short or
        // too long, this one would be garbled and its call would be missing from the story.
        EXPECT_TRUE(changes.Apply(operation + Replace({}, 5, Number(1))));
        EXPECT_TRUE(changes.isDone);
    }
    EXPECT_EQ(changes.TakeStory(),
              "winner 0->1 winner 1->1 winner 1->1 winner 1->1 winner 1->1 winner 1->1 winner 1->1 ");
    EXPECT_FALSE(changes.state->Round);
    // A replaced field says in its number how to skip it, but an added entry doesn't. Under an
    // unknown path its end can't be found, so reading must stop with an exception.
    EXPECT_THROW(changes.Apply(Add({31}, card)), std::domain_error) << "the type of the new entry is unknown";
}

TEST(StateOps, StopBetweenChangesAndFullStates) {
    Changes changes;
    const std::string change = Replace({}, 5, Number(1));
    // When only full states are wanted, a change at the front means that nothing is applied.
    // Otherwise, the changes are applied up to the next full state, which is left unread.
    EXPECT_FALSE(changes.Apply(change + Whole({}), true));
    EXPECT_TRUE(changes.Apply(change + Whole({})));
    EXPECT_FALSE(changes.isDone);
    EXPECT_TRUE(changes.state->FirstTeam);
    // Here the reading stops at the change behind the full states, so the winner stays 0.
    EXPECT_TRUE(changes.Apply(Whole({}) + Whole({{8, Number(7)}}) + change, true));
    EXPECT_EQ(changes.state->RoundIndex, 7) << "the last full state counts";
    EXPECT_EQ(changes.state->Winner, 0);
    EXPECT_FALSE(changes.Apply(""));
}

TEST(StateListeners, AreCalledBeforeTheChangeIsMade) {
    Changes changes;
    const auto listen = [&](const char* name) {
        return TeamState::OnUpdateEnergy([&changes, name](int now, int before, const TeamState& team) {
            EXPECT_EQ(team.Energy, before);
            changes.Note(name, before, now);
            if (now == 9 && *name == 'b') throw std::runtime_error("No");
        });
    };
    listen("a");
    EXPECT_EQ(listen("b"), 1u);
    listen("c");
    // Setting the same value again still calls the listeners.
    changes.Apply(Replace({0}, 4, Number(3)));
    EXPECT_EQ(changes.TakeStory(), "a 3->3 b 3->3 c 3->3 ");
    // The exception of "b" keeps "c" from being called and leaves the energy at 3, because the
    // value is only written after all listeners have returned.
    EXPECT_THROW(changes.Apply(Replace({0}, 4, Number(9))), std::runtime_error);
    EXPECT_EQ(changes.TakeStory(), "a 3->9 b 3->9 ");
    EXPECT_EQ(changes.state->FirstTeam->Energy, 3);

    // Replacing a team or the full state doesn't notify the listeners of single fields.
    changes.Apply(Replace({}, 0, Node({{4, Number(4)}})));
    changes.Apply(Whole({{0, Node({{4, Number(5)}})}}), true);
    EXPECT_EQ(changes.TakeStory(), "");
}

TEST(StateListeners, AreCalledForChangesInTheirList) {
    using Cards = ListState<CardState>;
    Changes changes;
    const std::shared_ptr<Cards> hand = changes.state->FirstTeam->ActiveCardDeck;
    hand->OnAdd([&](const std::shared_ptr<CardState>& card, int place, const Cards& list) {
        // The place of the new card equals the count, so the list doesn't contain it yet.
        EXPECT_EQ(list.Count(), place);
        changes.Note("add", place, card->CardId);
        if (card->CardId == 9) throw std::runtime_error("No");
    });
    hand->OnUpdate([&](const std::shared_ptr<CardState>& now, const std::shared_ptr<CardState>& before, int,
                       const Cards&) { changes.Note("update", before->CardId, now->CardId); });
    hand->OnRemove([&](const std::shared_ptr<CardState>& card, int place, const Cards&) {
        changes.Note("remove", card->CardId, place);
    });
    const auto card = [](int id) { return Node({{0, Number(id)}}); };
    // The numbers in the middle spell out a replacement by hand: operation 1, a path of two steps,
    // 0 and 2, and then entry 0 with card 6. The last removal names an entry that doesn't exist,
    // so it isn't in the story.
    changes.Apply(Add({0, 2}, card(5)) + Number(1) + Number(2) + Number(0) + Number(2) + Number(0) + card(6) +
                  Remove({0, 2}, 0) + Remove({0, 2}, 1));
    EXPECT_EQ(changes.TakeStory(), "add 0->5 update 5->6 remove 6->0 ");
    EXPECT_THROW(changes.Apply(Add({0, 2}, card(9))), std::runtime_error);
    // The one entry is the emptied place of the removed card. Card 9 wasn't added, because its
    // listener threw.
    EXPECT_EQ(hand->Count(), 1);

    changes.TakeStory();
    // `hand` still points to the old list, while the team now has a new one without listeners.
    changes.Apply(Replace({0}, 2, List({})) + Add({0, 2}, card(5)));
    EXPECT_EQ(changes.TakeStory(), "") << "the listeners belonged to the old list";
}

/// A few bytes mustn't cost much memory or time.
TEST(StateReader, RejectsAbsurdSizes) {
    std::string manyLists;
    // Each operation takes only 8 bytes but announces 65535 entries, so the 240 bytes together
    // would ask for nearly two million.
    for (int i = 0; i < 30; i++) manyLists += Replace({0}, 1, Number(3) + Number(65535));
    const std::string cases[] = {
        Replace({}, 2, Number(5) + Number(-1)),                   // -1 buffs
        Replace({}, 2, Number(3) + Number(65536)),                // too many buffs
        Replace({}, 2, Number(-1) + Number(0)),                   // a length of -1 bytes
        Number(1) + Number(0) + Number(15 * 8 + 2) + Number(-16), // an unknown field of -16 bytes
        manyLists,
    };
    for (const std::string& operations : cases) {
        Changes changes;
        EXPECT_THROW(changes.Apply(operations), std::length_error);
    }
}

} // namespace
