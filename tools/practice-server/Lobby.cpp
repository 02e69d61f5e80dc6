#include "Lobby.h"

#include "Brackets.h"
#include "Diary.h"
#include "Doings.h"
#include "Http.h"
#include "Puzzles.h"
#include "Sides.h"
#include "Tickets.h"
#include "Tournaments.h"
#include "Towers.h"
#include "World.h"
#include "battle/KeptBattle.h"

#include <boost/json.hpp>
#include <boost/uuid/random_generator.hpp>
#include <boost/uuid/uuid_io.hpp>
#include <fmt/core.h>

#include <algorithm>
#include <random>
#include <ranges>

namespace {

constexpr const char* terminated = R"({"message":"connection_terminated"})";

bool IsOn(const std::shared_ptr<Match>& match) {
    return match && !match->IsOver();
}

/// Clients show where they are in a world by it; towers have floors.
int ReadStage(const json::object& wish) {
    for (const char* name : {"stageID", "floorIndex"}) {
        if (const json::value* number = wish.if_contains(name)) return number->to_number<int>();
    }
    return 0;
}

/// Nothing in other modes.
json::value ReadTournament(const json::object& wish) {
    const json::value* id = wish.if_contains("tournamentID");
    return id ? *id : nullptr;
}

BattleRecord MakeRecord(const json::object& rules) {
    BattleRecord record;
    record.uuid = to_string(boost::uuids::random_generator()());
    record.dice.seed = rules.at("seed").to_number<std::uint64_t>();
    if (!record.dice.seed) record.dice.seed = std::random_device()();
    record.critChance = rules.at("critChance").to_number<int>();
    record.missChance = rules.at("missChance").to_number<int>();
    record.rushFrom = rules.at("rushFrom").to_number<int>();
    return record;
}

} // namespace

Lobby::Lobby(World& world, Doings& doings, Puzzles& puzzles, Post post)
    : world(world)
    , doings(doings)
    , puzzles(puzzles)
    , post(std::move(post)) {}

void Lobby::GiveTicket(const std::string& player, std::string_view mode, const json::object& wish) {
    if (IsOn(guests[player].match)) throw GameError(409, 409001, "You are in a battle");
    if (mode == "bracket") Brackets::CheckTicket(world, player, wish);
    if (mode == "tower") Towers::CheckTicket(world, player, wish);
    Tickets::MakeSide(world, player, mode, wish); // made again when he starts, perhaps after days
    if (Tickets::GetMode(mode).isPvE) Tickets::MakeScenes(world, player, mode, wish);
    StopWatching(player);
    guests[player] = {};
    doings.Set(player, "queued", {{"mode", mode}}, wish);
}

void Lobby::TakeTicketBack(const std::string& player) {
    if (IsOn(guests[player].match)) throw GameError(409, 409001, "You are in a battle");
    guests[player].side.reset();
    doings.Set(player, "idle");
}

void Lobby::Greet(const std::string& player, double now) {
    Guest& guest = guests[player];
    guest.side.reset(); // who was cut off while he waited has to start again
    // The client first throws away what it hears on a new line.
    if (guest.watched) guest.remindAt = now + 1;
}

void Lobby::Hear(const std::string& player, BattleRequest request, const json::object& data, double now,
                 const Reply& reply) {
    Guest& guest = guests[player];
    const auto terminate = [&] { post.say(player, terminated); };
    const std::shared_ptr<Match> match = guest.watched ? guest.watched : guest.match;
    switch (request) {
    case BattleRequest::Start: {
        if (IsOn(guest.match)) return reply({}, {}); // asked again
        const std::string_view error = Enter(player, data);
        reply(error, {});
        return error.empty() ? Seek(player, now) : terminate();
    }
    case BattleRequest::LeaveQueue:
        if (IsOn(guest.match)) return reply("The battle has begun", {});
        TakeTicketBack(player); // clients have to know it before they hear the rest
        reply({}, {});
        return terminate();
    case BattleRequest::Watch:
        return reply(Watch(player, std::string(data.at("client_id").as_string())), {});
    case BattleRequest::StopWatching:
        StopWatching(player);
        return reply({}, {});
    case BattleRequest::SolveCaptcha: {
        // Without its puzzles the client sends the server's own error.
        const int answer = data.at("client_result").to_number<int>();
        const bool isRight = answer >= 500 || puzzles.Answer(Match::GetPuzzle(player), answer);
        reply(isRight ? "" : "That's not upright", {});
        if (!isRight && IsOn(match)) match->AskForCaptcha(player);
        return;
    }
    default:
        if (match) return match->Hear(player, request, data, now, reply);
        reply("No battle", {});
        const std::string_view state = doings.GetState(player);
        if (state.starts_with("in_game") || state == "viewing")
            doings.Set(player, "idle"); // or he would come back for it for ever
    }
}

/// He stands at the door with his team. Gives the reason when he can't.
std::string_view Lobby::Enter(const std::string& player, const json::object& data) {
    if (doings.GetState(player) != "queued") return "Take a ticket first";
    const std::string mode = doings.GetMode(player);
    const json::object wish = doings.GetWish(player);
    Guest& guest = guests[player];
    try {
        const BattleMode& known = Tickets::GetMode(mode);
        if (data.at("type") != json::value(fmt::format("start_{}", known.start)))
            return "The ticket is for something else";
        guest.side = Tickets::MakeSide(world, player, mode, wish);
        if (known.isPvE) guest.scenes = Tickets::MakeScenes(world, player, mode, wish);
    } catch (const std::exception&) {
        guest.side.reset();
        return "This team can't play any more";
    }
    return {};
}

void Lobby::Seek(const std::string& player, double now) {
    const std::string mode = doings.GetMode(player), friendId = GetOpponent(player);
    if (Tickets::GetMode(mode).isPvE) return TryBegin({player}, now);
    for (const auto& [other, guest] : guests) {
        const bool fits = friendId.empty() || (other == friendId && GetOpponent(other) == player);
        if (other != player && fits && IsWaiting(other) && doings.GetMode(other) == mode &&
            ReadTournament(doings.GetWish(other)) == ReadTournament(doings.GetWish(player)) &&
            !Sides::ShareCreatures(*guest.side, *guests[player].side))
            return TryBegin({other, player}, now);
    }
    if (friendId.empty() || mode == "bracket") {
        guests[player].computerAt = now + world["battles"].at("seconds").at("opponent").to_number<double>();
    } else if (world.Player(friendId).at("isComputer").as_bool()) {
        TryBegin({player}, now);
    }
}

/// Whom he challenges, or has to meet; empty when anybody will do.
std::string Lobby::GetOpponent(const std::string& player) const {
    const json::object wish = doings.GetWish(player);
    const json::value* named = doings.GetMode(player) == "bracket" ? wish.if_contains("opponentID") : nullptr;
    return named ? std::string(named->as_string()) : doings.GetFriend(player);
}

/// Only for those whose line holds: nobody else would come.
bool Lobby::IsWaiting(const std::string& player) const {
    return guests.at(player).side && doings.GetState(player) == "queued" && post.reaches(player);
}

/// Those whose battle can't be, with cards that nobody knows, for instance, don't wait for it either.
void Lobby::TryBegin(const std::vector<std::string>& players, double now) {
    try {
        Begin(players, now);
    } catch (const std::exception&) {
        for (const std::string& player : players) {
            TakeTicketBack(player);
            post.say(player, terminated);
        }
    }
}

/// The computer is no match for newcomers. It learns with each battle that its opponent wins, as far as his
/// rating allows, or from stage to stage.
int Lobby::FindStrength(const BattleRecord& record) const {
    constexpr int best = 100;
    const json::object& steps = world["battles"].at("strength").as_object();
    const auto get = [&](const char* step) { return steps.at(step).as_int64(); };
    const json::object& player = world.Player(record.sides[0].player);
    const std::int64_t wins = Diary::Get(player.at("counts").as_object(), "wins"),
                       rating = player.at("stats").at("ranking").at("score").as_int64();
    const std::int64_t from = get("fromRating"), way = std::max<std::int64_t>(get("toRating") - from, 1),
                       allowed = best * (rating - from) / way;
    const std::int64_t strength =
        record.stage ? (*record.stage - 1) * get("stage") : std::min(wins * get("win"), allowed);
    return static_cast<int>(std::clamp<std::int64_t>(strength, 0, best));
}

/// Who finds no second player plays against the computer, which is always the second side.
void Lobby::Begin(const std::vector<std::string>& players, double now) {
    BattleRecord record = MakeRecord(world["battles"].at("rules").as_object());
    record.mode = doings.GetMode(players[0]);
    record.wish = json::serialize(doings.GetWish(players[0]));
    const Guest& first = guests[players[0]];
    record.sides[0] = *first.side;
    if (!first.scenes.empty()) {
        record.stage = ReadStage(doings.GetWish(players[0]));
        record.scenes = first.scenes;
        record.sides[1] = record.scenes.at(0);
    } else {
        record.sides[1] =
            players.size() > 1 ? *guests[players[1]].side : MakeOpponent(players[0], record.dice);
    }

    record.strength = FindStrength(record);
    Begin(std::move(record), now);
}

Match& Lobby::Begin(BattleRecord record, double now) {
    const std::string_view state = record.stage ? "in_game_pve" : "in_game_pvp";
    const auto match = matches.emplace_back(std::make_shared<Match>(world, doings, post, std::move(record)));
    for (const Side& side : match->Record().sides) {
        if (!match->HasPlayer(side.player)) continue;
        guests[side.player] = {.match = match};
        doings.Set(side.player, state, {{"mode", match->Record().mode}});
    }
    match->Begin(now);
    return *match;
}

Side Lobby::MakeOpponent(const std::string& player, Dice& dice) const {
    std::string opponent = GetOpponent(player);
    if (opponent.empty()) opponent = ChooseComputer(player, dice);
    Side side = Sides::OfComputer(world, opponent, dice, *guests.at(player).side);
    Tickets::ApplyRules(world, side, doings.GetMode(player), doings.GetWish(player));
    return side;
}

std::string Lobby::ChooseComputer(const std::string& player, Dice& dice) const {
    // Whoever takes part in a tournament is played by the computer when he doesn't come himself.
    const std::vector<std::string> computers =
        doings.GetMode(player) == "tournaments"
            ? Tournaments::FindRivals(world, player, ReadTournament(doings.GetWish(player)))
            : FindComputers();
    if (computers.empty()) throw std::runtime_error("The practice world has no computer players");
    return computers[static_cast<size_t>(dice.Roll(std::ssize(computers)))];
}

std::vector<std::string> Lobby::FindComputers() const {
    std::vector<std::string> computers;
    for (const auto& [id, player] : world["players"]) {
        if (player.at("isComputer").as_bool()) computers.emplace_back(id);
    }
    return computers;
}

Match& Lobby::StartDuel(double now, const std::string& named) {
    std::vector<std::string> players = FindComputers();
    if (!named.empty()) {
        const auto next = players.begin() + std::ssize(matches) % std::ssize(players);
        players = {named, *next};
    }
    if (players.size() < 2) throw GameError(404, 404022, "A duel takes two whom the computer plays");
    BattleRecord record = MakeRecord(world["battles"].at("rules").as_object());
    auto& [first, second] = record.sides;
    first = Sides::OfComputer(world, players[0], record.dice);
    second = Sides::OfComputer(world, players[1], record.dice, first);
    return Begin(std::move(record), now);
}

std::string_view Lobby::Watch(const std::string& watcher, const std::string& player) {
    const auto latest = matches | std::views::reverse;
    const auto found = std::ranges::find_if(latest, [&](const auto& match) {
        return IsOn(match) && !match->Record().stage && match->HasPlayer(player);
    });
    if (found == latest.end()) return "There is nothing to watch";
    if (IsOn(guests[watcher].match)) return "You are in a battle";
    StopWatching(watcher);
    guests[watcher].watched = *found;
    (*found)->Record().watchers.insert(watcher);
    doings.Set(watcher, "viewing", {{"friendID", player}});
    return {};
}

void Lobby::StopWatching(const std::string& watcher) {
    const std::shared_ptr<Match> match = std::exchange(guests[watcher].watched, nullptr);
    if (!match) return;
    match->Record().watchers.erase(watcher);
    if (doings.GetState(watcher) == "viewing") doings.Set(watcher, "idle");
}

double Lobby::Advance(double now) {
    double next = Clock::never;
    for (auto& [player, guest] : guests) {
        if (guest.computerAt <= now) {
            guest.computerAt = Clock::never;
            if (IsWaiting(player)) TryBegin({player}, now);
        }
        if (guest.remindAt <= now) {
            guest.remindAt = Clock::never;
            if (guest.watched) guest.watched->Remind(player);
        }
        next = std::min({next, guest.computerAt, guest.remindAt});
    }
    for (const auto& match : matches) {
        if (match->Due() <= now) match->Advance(now);
        next = std::min(next, match->Due());
    }
    Keep();
    return next;
}

void Lobby::Keep() {
    std::size_t messages = 0;
    for (const auto& match : matches) messages += match->Record().log.Size();
    if (!world.IsKept() || std::exchange(kept, messages) == messages) return;
    json::array& battles = world["running"].at("battles").emplace_array();
    for (const auto& match : matches) {
        if (!match->IsOver()) battles.push_back(KeptBattle::Write(match->Record()));
    }
    world.Keep("running");
}

/// Whether a saved battle is over. Its players are saved as idle before the running battles are saved
/// without it, and the server may have been killed in between.
bool Lobby::HasEnded(const BattleRecord& record) const {
    return std::ranges::any_of(record.sides, [&](const Side& side) {
        return !side.isComputer && !doings.GetState(side.player).starts_with("in_game");
    });
}

void Lobby::Resume(double now) {
    for (const json::value& battle : world["running"].at("battles").as_array()) {
        try {
            const auto match = std::make_shared<Match>(world, doings, post, KeptBattle::Read(battle));
            if (HasEnded(match->Record())) continue;
            match->Resume(now);
            matches.push_back(match);
            for (const Side& side : match->Record().sides) {
                if (match->HasPlayer(side.player)) guests[side.player].match = match;
            }
        } catch (const std::exception& error) { // written by an older server, for instance
            fmt::print(stderr, "A battle can't go on: {}\n", error.what());
        }
    }
    // What isn't there any more can't be waited for.
    for (const auto& [id, record] : world["players"]) {
        const std::string player(id), state(doings.GetState(player));
        const bool goesOn = state == "queued"    ? doings.GetFriend(player).empty()
                            : state == "viewing" ? Watch(player, doings.GetFriend(player)).empty()
                                                 : IsOn(guests[player].match);
        if (!goesOn) doings.Set(player, "idle");
    }
}

void Lobby::Clear() {
    guests.clear();
    matches.clear();
}

Match& Lobby::Find(const std::string& player) const {
    for (const auto& match : matches | std::views::reverse) {
        if (player.empty() || match->HasPlayer(player)) return *match;
    }
    throw GameError(404, 404007, "There was no battle yet");
}
