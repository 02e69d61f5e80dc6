/*
 * Turns a document from the bracket service into a BracketData and answers questions about who
 * plays where. FromJson reads the tournament, its matches and its participants, drops a repeated
 * final and only then links each round to the next, since linking compares the sizes of rounds and
 * holds pointers into `matches`. Lookups go from a side of a match to a participant by id, and
 * from there to a player of this game by the address at the end of the participant's raw name.
 */
#include "models/modes/BracketData.h"

#include "app/util/JsonUtil.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"

#include <map>

REFLECT(BracketTimestamps) {
    FIELD(startedAt).Key("started_at");
    FIELD(createdAt).Key("created_at");
    FIELD(updatedAt).Key("updated_at");
    FIELD(completedAt).Key("completed_at");
    FIELD(underwayAt).Key("underway_at");
}
REFLECT(BracketTournament) {
    FIELDS(id, url, name, state, description, timestamps);
    FIELD(type).Key("tournament_type");
    FIELD(typeName).Key("decorated_tournament_type");
    FIELD(gameName).Key("game_name");
    FIELD(pageUrl).Key("full_challonge_url");
    FIELD(imageUrl).Key("live_image_url");
    FIELD(participantsCount).Key("participants_count");
    FIELD(progressMeter).Key("progress_meter");
}
REFLECT(BracketMatch::ParticipantPoints) {
    FIELD(participantId).Key("participant_id");
    FIELDS(scores);
}
REFLECT(BracketMatch) {
    FIELDS(id, state, round, identifier, scores, timestamps, tie);
    FIELD(suggestedPlayOrder).Key("suggested_play_order");
    FIELD(scoreInSets).Key("score_in_sets");
    FIELD(pointsByParticipant).Key("points_by_participant");
    FIELD(winnerId).Key("winner_id");
    FIELD(prevMatchOrders).Key("prev_match_orders");
    FIELD(nextMatchOrder).Key("next_match_order");
}
REFLECT(BracketParticipant) {
    FIELDS(id, seed);
    FIELD(raw).Key("name");
}
REFLECT(BracketData) {
    FIELDS(tournament, matches, participants, isPublic, updatedAt);
}

// Also true if `pointsByParticipant` is empty, since no side then lacks an id.
bool BracketMatch::HasEnoughPlayers() const {
    return std::ranges::all_of(pointsByParticipant,
                               [](const auto& side) { return side.participantId.has_value(); });
}

// Cuts the name before its last "0x" and drops the one character in front of it, whatever that is.
// In "Player 0x12ab" the address starts at 7, so the first 6 characters remain: "Player". A name
// without an address is returned whole, and a bare address gives an empty name.
std::string BracketParticipant::GetDisplayName() const {
    const std::size_t address = raw.rfind("0x");
    return address == raw.npos ? raw : raw.substr(0, address > 0 ? address - 1 : 0);
}

// The last "0x" counts, so a name may itself contain one. Everything after it belongs to the
// result.
std::string BracketParticipant::GetAddress() const {
    const std::size_t address = raw.rfind("0x");
    return address == raw.npos ? "" : Letters::Lower(raw.substr(address)); // typed by people, in any case
}

// The service puts the id beside "attributes", not into it, so the id is read separately, after
// the other fields.
template <class Record>
static Record ReadResource(const Json& resource) {
    Record record;
    JsonRecord::Fill(record, resource["attributes"]);
    record.id = JsonUtil::GetInt(resource, "id");
    return record;
}

/// Removes the second final. The final may be listed twice, because a player from the losers' bracket has to
/// win it twice.
static void DropSecondFinal(std::vector<BracketMatch>& matches) {
    // Gives the first of several matches with the highest round, so a second final can only come
    // after it.
    const auto last = std::ranges::max_element(matches, {}, &BracketMatch::round);
    // Without matches, `last + 1` would go past the end.
    if (last == matches.end()) return;
    const auto second = std::ranges::find(last + 1, matches.end(), last->round, &BracketMatch::round);
    if (second != matches.end()) matches.erase(second);
}

using BracketRound = std::vector<BracketMatch*>;

/// Links the matches of a round to those of the next.
static void LinkToNextRound(const BracketRound& round, const BracketRound& next) {
    // If the next round has half as many matches, two lead to each of them; if it has equally many, one does.
    // Otherwise, nothing is linked.
    const bool isHalved = next.size() == round.size() / 2;
    // The division rounds down: of 3 matches before a round of 1, the first two are linked and the
    // third isn't.
    if (!isHalved && next.size() != round.size()) return;
    const std::size_t matchesPerNext = isHalved ? 2 : 1;
    // Relies on the order of the matches within their rounds. With 4 matches before 2, numbers 0
    // and 1 lead to match 0, and 2 and 3 to match 1.
    for (std::size_t i = 0; i < next.size() * matchesPerNext; ++i) {
        BracketMatch& from = *round[i];
        BracketMatch& to = *next[i / matchesPerNext];
        from.nextMatchOrder = to.suggestedPlayOrder;
        to.prevMatchOrders.push_back(from.suggestedPlayOrder);
    }
}

// The map is sorted by round, so neighbours in it are consecutive rounds that have matches.
static void LinkRounds(const std::map<std::int64_t, BracketRound>& rounds) {
    const BracketRound* previous = nullptr;
    for (const auto& [number, round] : rounds) {
        if (previous) LinkToNextRound(*previous, round);
        previous = &round;
    }
}

// Sets neither `isPublic` nor `updatedAt`; both keep their defaults until the caller fills them
// in.
std::shared_ptr<BracketData> BracketData::FromJson(const Json& document) {
    if (!document["data"].IsObject()) return nullptr;
    const auto bracket = std::make_shared<BracketData>();
    bracket->tournament = ReadResource<BracketTournament>(document["data"]);
    for (const Json& resource : document["included"].Items()) {
        const std::string& type = resource["type"].Text();
        if (type == "match") bracket->matches.push_back(ReadResource<BracketMatch>(resource));
        if (type == "participant")
            bracket->participants.push_back(ReadResource<BracketParticipant>(resource));
    }
    // Has to happen before pointers are collected, because erasing moves the matches behind the
    // gap. A last round of 2 after a round of 1 would also stay unlinked.
    DropSecondFinal(bracket->matches);
    // Rounds in the losers' bracket have negative numbers.
    std::map<std::int64_t, BracketRound> winners;
    std::map<std::int64_t, BracketRound> losers;
    for (BracketMatch& match : bracket->matches) {
        if (match.round > 0) winners[match.round].push_back(&match);
        // Keyed by the positive number, so that -1 comes before -2. The conversion comes before
        // the minus sign because the lowest int has no positive counterpart. Matches of round 0
        // are in neither map and get no links.
        if (match.round < 0) losers[-std::int64_t(match.round)].push_back(&match);
    }
    LinkRounds(winners);
    LinkRounds(losers);
    return bracket;
}

bool BracketData::IsOutdated() const {
    return StateModel::IsOutdated(updatedAt, 20);
}

const BracketParticipant* BracketData::FindParticipant(int id) const {
    return StateModel::FindById(participants, id);
}

const BracketParticipant* BracketData::FindParticipant(const BracketMatch::ParticipantPoints& side) const {
    return side.participantId ? FindParticipant(*side.participantId) : nullptr;
}

// Takes the first undecided match in the order of the list, not by `suggestedPlayOrder`. The
// opponent may still be unknown. The result points into `matches`, so it is valid only until that
// list changes.
const BracketMatch* BracketData::GetMatchToPlay(std::string_view playerId) const {
    const auto isPlayer = [&](const BracketMatch::ParticipantPoints& side) {
        const BracketParticipant* one = FindParticipant(side);
        return one && Letters::EqualIgnoringCase(one->GetAddress(), playerId);
    };
    const auto found = std::ranges::find_if(matches, [&](const BracketMatch& match) {
        return !match.tie && !match.winnerId && std::ranges::any_of(match.pointsByParticipant, isPlayer);
    });
    return found == matches.end() ? nullptr : &*found;
}
