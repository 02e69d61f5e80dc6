#include "Brackets.h"

#include "Dates.h"
#include "Diary.h"
#include "Http.h"
#include "Midnight.h"
#include "Standings.h"
#include "World.h"
#include "battle/Battle.h"

#include <boost/json.hpp>
#include <fmt/core.h>

#include <algorithm>
#include <map>

namespace {

/// A tournament in the bracket service's format, with its participants and matches. Winners' rounds are
/// numbered 1, 2 and so on, losers' rounds -1, -2 and so on.
class Bracket {
public:
    explicit Bracket(json::object& data)
        : data(data) {
        for (json::value& match : data.at("matches").as_array())
            rounds[match.at("round").to_number<int>()].push_back(&match.as_object());
    }

    /// Returns the undecided match between these two; null if there is none.
    json::object* FindMatch(const std::string& player, const std::string& opponent) {
        for (json::value& match : data.at("matches").as_array()) {
            const bool isTheirs =
                FindSide(match.as_object(), player) >= 0 && FindSide(match.as_object(), opponent) >= 0;
            if (isTheirs && match.at("winner_id").is_null()) return &match.as_object();
        }
        return nullptr;
    }

    int FindSide(const json::object& match, const std::string& player) const {
        for (int side : {0, 1}) {
            const json::value& id = GetSide(match, side);
            if (!id.is_null() && GetPlayer(id) == player) return side;
        }
        return -1;
    }

    void Decide(json::object& match, int winner) {
        json::array& sides = match.at("points_by_participant").as_array();
        for (const int side : {0, 1})
            sides.at(static_cast<std::size_t>(side)).at("scores") = json::array{side == winner ? 1 : 0};
        match.at("winner_id") = GetSide(match, winner);
        match.at("state") = "complete";
        match.at("scores") = winner == 0 ? "1 - 0" : "0 - 1";
        match.at("score_in_sets") = json::array{json::array{1 - winner, winner}};
        const int round = match.at("round").to_number<int>();
        const std::vector<json::object*>& matches = rounds.at(round);
        const auto place = static_cast<std::size_t>(std::ranges::find(matches, &match) - matches.begin());
        AdvanceWinner(round, place, GetSide(match, winner));
        // A player who loses in a losers' round is out.
        const bool isWinnersRound = round > 0;
        if (isWinnersRound) DropLoser(round, place, GetSide(match, 1 - winner));
    }

    /// Decides all matches that can be played without `players`. The better seed wins four of five matches.
    void PlayOthers(const std::vector<std::string>& players) {
        const auto isReady = [&](const json::value& value) {
            const json::object& match = value.as_object();
            const bool isOpen = match.at("winner_id").is_null() && !GetSide(match, 0).is_null() &&
                                !GetSide(match, 1).is_null();
            const auto isInIt = [&](const std::string& player) { return FindSide(match, player) >= 0; };
            return isOpen && std::ranges::none_of(players, isInIt);
        };
        json::array& matches = data.at("matches").as_array();
        const auto findNext = [&] { return std::ranges::find_if(matches, isReady); };
        for (auto next = findNext(); next != matches.end(); next = findNext()) {
            json::object& match = next->as_object();
            // The participants' ids are in the order of their seeds.
            const int better = GetSide(match, 0).as_int64() < GetSide(match, 1).as_int64() ? 0 : 1;
            const int weaker = 1 - better;
            const bool isUpset = match.at("id").as_int64() % 5 == 0;
            Decide(match, isUpset ? weaker : better);
        }
        const auto done = std::ranges::count_if(
            matches, [](const json::value& match) { return !match.at("winner_id").is_null(); });
        data.at("tournament").at("progress_meter") = 100 * done / std::ssize(matches);
    }

    bool IsOver() const {
        return std::ranges::none_of(data.at("matches").as_array(),
                                    [](const json::value& match) { return match.at("winner_id").is_null(); });
    }
    /// Puts everybody back into the first round.
    void BeginAnew() {
        for (json::value& one : data.at("matches").as_array()) {
            const bool isFirst = one.at("round") == 1;
            for (json::value& side : one.at("points_by_participant").as_array()) {
                side.at("scores") = json::array();
                if (!isFirst) side.at("participant_id") = nullptr;
            }
            one.at("state") = isFirst ? "open" : "pending";
            one.at("winner_id") = nullptr;
            one.at("scores") = "";
            one.at("score_in_sets") = json::array();
        }
        json::value& tournament = data.at("tournament");
        tournament.at("progress_meter") = 0;
        for (auto& [name, time] : tournament.at("timestamps").as_object()) time = Dates::Now();
    }

private:
    static const json::value& GetSide(const json::object& match, int side) {
        return match.at("points_by_participant").at(static_cast<std::size_t>(side)).at("participant_id");
    }
    std::string GetPlayer(const json::value& participant) const {
        for (const json::value& one : data.at("participants").as_array()) {
            if (one.at("id") != participant) continue;
            const std::string name(one.at("name").as_string());
            return name.substr(name.rfind("0x")); // the player's id follows the name
        }
        return "";
    }

    void SetParticipant(int round, std::size_t place, std::size_t side, const json::value& participant) {
        json::object& match = *rounds.at(round).at(place);
        match.at("points_by_participant").at(side).at("participant_id") = participant;
        if (!GetSide(match, 0).is_null() && !GetSide(match, 1).is_null()) match.at("state") = "open";
    }

    /// Moves the winner of a match to the next one. Usually, the winners of two matches meet there, so the
    /// next round has half as many matches. It has equally many if the opponents come from the other kind of
    /// rounds:
    /// - in every second losers' round, from a winners' round (as side 0; see DropLoser),
    /// - in the final, which is the last winners' round, from the last losers' round (as side 1).
    void AdvanceWinner(int round, std::size_t place, const json::value& winner) {
        const bool isLosersRound = round < 0;
        const auto next = rounds.find(isLosersRound ? round - 1 : round + 1);
        if (next == rounds.end()) {
            const int finalRound = rounds.rbegin()->first;
            if (isLosersRound) SetParticipant(finalRound, 0, 1, winner);
            return;
        }
        const bool meetsOtherKind = next->second.size() == rounds.at(round).size();
        if (meetsOtherKind) {
            const std::size_t freeSide = isLosersRound ? 1 : 0;
            SetParticipant(next->first, place, freeSide, winner);
        } else {
            SetParticipant(next->first, place / 2, place % 2, winner);
        }
    }
    /// Moves the loser of a winners' round to the losers' rounds, if there are any.
    void DropLoser(int round, std::size_t place, const json::value& loser) {
        // The losers of round 1 meet each other in round -1. Those of round 2 join in round -2, those of
        // round 3 in round -4, and so on, where each meets the winner of a match in the losers' round before.
        const int next = round == 1 ? -1 : -2 * (round - 1);
        if (!rounds.contains(next)) return;
        if (round == 1) {
            SetParticipant(next, place / 2, place % 2, loser);
        } else {
            SetParticipant(next, place, 0, loser);
        }
    }

    json::object& data;
    std::map<int, std::vector<json::object*>> rounds;
};

json::object* Find(World& world, const json::value& id) {
    for (auto& [name, bracket] : world["brackets"]) {
        if (bracket.at("tournament").at("id") == id) return &bracket.as_object();
    }
    return nullptr;
}

json::value GetOption(const json::object& options, std::string_view name) {
    const json::value* value = options.if_contains(name);
    return value ? *value : nullptr;
}

json::object MakeMatch(std::int64_t number, int round) {
    const json::object side{{"participant_id", nullptr}, {"scores", json::array()}};
    return {{"id", 1000 + number},
            {"state", "pending"},
            {"round", round},
            {"identifier", std::to_string(number)},
            {"suggested_play_order", number},
            {"tie", false},
            {"scores", ""},
            {"score_in_sets", json::array()},
            {"points_by_participant", {side, side}},
            {"winner_id", nullptr},
            {"timestamps", {{"created_at", Dates::FromNow(-86400)}, {"updated_at", Dates::FromNow(0)}}}};
}

} // namespace

void Brackets::CheckTicket(World& world, const std::string& player, const json::object& options) {
    json::object* bracket = Find(world, GetOption(options, "bracketID"));
    const json::value opponent = GetOption(options, "opponentID");
    if (!bracket || !opponent.is_string() || opponent.as_string().empty())
        throw GameError(400, 400285, "Nobody knows yet who your opponent is.");
    const json::object* match = Bracket(*bracket).FindMatch(player, std::string(opponent.as_string()));
    if (!match || match->at("id") != GetOption(options, "matchID"))
        throw GameError(409, 409295, "This match isn't yours to play.");
}

void Brackets::Create(World& world, const std::string& player, const std::vector<std::string>& players) {
    json::object& bracket = world["brackets"].at("practice").as_object();
    json::array participants, matches;
    for (const std::string& one : players) {
        const std::int64_t seed = std::ssize(participants) + 1;
        const json::value& name = world.Player(one).at("profile").at("name");
        participants.push_back({{"id", 5000 + seed},
                                {"seed", seed},
                                {"name", fmt::format("{} {}", name.as_string().c_str(), one)}});
    }
    const auto addRound = [&](int round, std::size_t count) {
        for (std::size_t i = 0; i < count; ++i) matches.push_back(MakeMatch(std::ssize(matches) + 1, round));
    };
    int winnersRound = 1;
    for (std::size_t count = players.size() / 2; count > 0; count /= 2) {
        addRound(winnersRound, count);
        winnersRound++;
    }
    addRound(winnersRound, 1); // the final, against the winner of the losers' rounds
    // In the second of two losers' rounds, the losers of a winners' round join, so both have the same size.
    int losersRound = -1;
    for (std::size_t count = players.size() / 4; count > 0; count /= 2) {
        addRound(losersRound, count);
        addRound(losersRound - 1, count);
        losersRound -= 2;
    }
    for (std::size_t i = 0; i < players.size(); ++i) {
        json::object& match = matches.at(i / 2).as_object();
        match.at("points_by_participant").at(i % 2).at("participant_id") = participants.at(i).at("id");
        match.at("state") = "open";
    }
    bracket.at("tournament").at("participants_count") = std::ssize(players);
    bracket.at("participants") = std::move(participants);
    bracket.at("matches") = std::move(matches);
    Bracket(bracket).PlayOthers({player});
    world.Keep("brackets");
}

/// Restarts finished tournaments. In all others, decides the open matches, except those of players who
/// checked in within the last week.
void Midnight::ChangeBrackets(World& world) {
    std::vector<std::string> here;
    for (auto& [id, player] : world["players"]) {
        json::value& lastCheckIn = player.at("lastCheckIn");
        // Older servers didn't save the date of the last check-in. Players who have ever
        // checked in get today's.
        if (lastCheckIn == 0 && Diary::Get(player.at("counts").as_object(), "days") > 0)
            lastCheckIn = Dates::Today();
        const bool wasHereThisWeek = lastCheckIn.as_int64() + 7 > Dates::Today();
        if (wasHereThisWeek) here.emplace_back(id);
    }
    for (auto& [name, data] : world["brackets"]) {
        Bracket bracket(data.as_object());
        if (bracket.IsOver()) {
            bracket.BeginAnew();
        } else {
            bracket.PlayOthers(here);
        }
    }
}

void Standings::CountBracket(World& world, const BattleRecord& battle, json::object&) {
    json::object* data = Find(world, GetOption(json::parse(battle.ticketOptions).as_object(), "bracketID"));
    const int winner = *battle.log.state.winner;
    const bool hasWinner = winner == Battle::FirstWins || winner == Battle::SecondWins;
    if (!data || !hasWinner) return; // a draw is played again
    Bracket bracket(*data);
    json::object* match = bracket.FindMatch(battle.sides[0].player, battle.sides[1].player);
    if (!match) return;
    // The sides of the battle may be swapped in the bracket.
    const std::string& winnerId = battle.sides[static_cast<std::size_t>(winner)].player;
    bracket.Decide(*match, bracket.FindSide(*match, winnerId));
    std::vector<std::string> people;
    for (const Side& side : battle.sides) {
        if (!side.isComputer) people.push_back(side.player);
    }
    bracket.PlayOthers(people);
    world.Keep("brackets");
}
