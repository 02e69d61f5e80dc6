#include "Lobby.h"

#include "Brackets.h"
#include "Diary.h"
#include "Http.h"
#include "PlayerStates.h"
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

/// Returns the number of the stage or, in towers, of the floor. Clients show it as the player's position.
int ReadStage(const json::object& options) {
    for (const char* name : {"stageID", "floorIndex"}) {
        if (const json::value* number = options.if_contains(name)) return number->to_number<int>();
    }
    return 0;
}

/// Returns the id of the ticket's tournament; null in other modes.
json::value ReadTournament(const json::object& options) {
    const json::value* id = options.if_contains("tournamentID");
    return id ? *id : nullptr;
}

BattleRecord MakeRecord(const json::object& rules) {
    BattleRecord record;
    record.uuid = to_string(boost::uuids::random_generator()());
    record.dice.seed = rules.at("seed").to_number<std::uint64_t>();
    if (!record.dice.seed) record.dice.seed = std::random_device()(); // 0 in the rules means any
    record.critChance = rules.at("critChance").to_number<int>();
    record.missChance = rules.at("missChance").to_number<int>();
    record.rushFrom = rules.at("rushFrom").to_number<int>();
    return record;
}

} // namespace

Lobby::Lobby(World& world, PlayerStates& playerStates, Puzzles& puzzles, Post post)
    : world(world)
    , playerStates(playerStates)
    , puzzles(puzzles)
    , post(std::move(post)) {}

void Lobby::GiveTicket(const std::string& player, std::string_view mode, const json::object& options) {
    if (IsOn(guests[player].match)) throw GameError(409, 409001, "You are in a battle");
    if (mode == "bracket") Brackets::CheckTicket(world, player, options);
    if (mode == "tower") Towers::CheckTicket(world, player, options);
    Tickets::MakeSide(world, player, mode, options); // only checks the team; UseTicket creates the side
    if (Tickets::GetMode(mode).isPvE) Tickets::MakeScenes(world, player, mode, options);
    StopWatching(player);
    guests[player] = {};
    playerStates.Set(player, "queued", {{"mode", mode}}, options);
}

void Lobby::CancelTicket(const std::string& player) {
    if (IsOn(guests[player].match)) throw GameError(409, 409001, "You are in a battle");
    StopWatching(player);
    guests[player].side.reset();
    playerStates.Set(player, "idle");
}

void Lobby::OnConnected(const std::string& player, double now) {
    Guest& guest = guests[player];
    guest.side.reset(); // players who lost the connection while waiting have to start again
    // Clients discard the first messages on a new connection.
    if (guest.watchedMatch) guest.resendAt = now + 1;
}

void Lobby::HandleRequest(const std::string& player, BattleRequest request, const json::object& data,
                          double now, const Reply& reply) {
    switch (request) {
    case BattleRequest::Start:
        Start(player, data, now, reply);
        break;
    case BattleRequest::LeaveQueue:
        LeaveQueue(player, reply);
        break;
    case BattleRequest::Watch: {
        const std::string_view error = Watch(player, std::string(data.at("client_id").as_string()));
        reply(error, {});
        break;
    }
    case BattleRequest::StopWatching:
        StopWatching(player);
        reply(noError, {});
        break;
    case BattleRequest::SolveCaptcha:
        SolveCaptcha(player, data, reply);
        break;
    default:
        PassToMatch(player, request, data, now, reply);
    }
}

void Lobby::Start(const std::string& player, const json::object& data, double now, const Reply& reply) {
    if (IsOn(guests[player].match)) return reply(noError, {}); // a repeated request
    const std::string_view error = UseTicket(player, data);
    reply(error, {});
    if (error.empty()) {
        FindOpponent(player, now);
    } else {
        post.sendText(player, terminated);
    }
}

void Lobby::LeaveQueue(const std::string& player, const Reply& reply) {
    if (IsOn(guests[player].match)) return reply("The battle has begun", {});
    CancelTicket(player); // clients need the new state before the reply
    reply(noError, {});
    post.sendText(player, terminated);
}

void Lobby::SolveCaptcha(const std::string& player, const json::object& data, const Reply& reply) {
    // If a client can't load the puzzle, it sends the server's error code as its answer. That is accepted.
    constexpr int firstServerError = 500;
    const int answer = data.at("client_result").to_number<int>();
    bool isRight = true;
    if (answer < firstServerError) isRight = puzzles.CheckAnswer(Match::GetPuzzleName(player), answer);
    reply(isRight ? "" : "That's not upright", {});
    const std::shared_ptr<Match> match = GetMatch(player);
    if (!isRight && IsOn(match)) match->AskForCaptcha(player);
}

void Lobby::PassToMatch(const std::string& player, BattleRequest request, const json::object& data,
                        double now, const Reply& reply) {
    if (const std::shared_ptr<Match> match = GetMatch(player)) {
        match->HandleRequest(player, request, data, now, reply);
        return;
    }
    reply("No battle", {});
    const std::string_view state = playerStates.GetState(player);
    if (state.starts_with("in_game") || state == "viewing")
        playerStates.Set(player, "idle"); // or the client would try to rejoin forever
}

/// Returns the battle that the player is watching, or else the player's own.
std::shared_ptr<Match> Lobby::GetMatch(const std::string& player) const {
    const auto guest = guests.find(player);
    if (guest == guests.end()) return nullptr;
    return guest->second.watchedMatch ? guest->second.watchedMatch : guest->second.match;
}

/// Prepares the player for a battle: creates the side from the ticket. Returns an error if that fails.
std::string_view Lobby::UseTicket(const std::string& player, const json::object& data) {
    if (playerStates.GetState(player) != "queued") return "Take a ticket first";
    const std::string mode = playerStates.GetMode(player);
    const json::object options = playerStates.GetTicketOptions(player);
    Guest& guest = guests[player];
    try {
        const BattleMode& known = Tickets::GetMode(mode);
        if (data.at("type") != json::value(fmt::format("start_{}", known.startType)))
            return "The ticket is for something else";
        guest.side = Tickets::MakeSide(world, player, mode, options);
        if (known.isPvE) guest.scenes = Tickets::MakeScenes(world, player, mode, options);
    } catch (const std::exception&) {
        guest.side.reset();
        return "This team can't play any more";
    }
    return {};
}

void Lobby::FindOpponent(const std::string& player, double now) {
    const std::string mode = playerStates.GetMode(player);
    const std::string requiredOpponent = GetRequiredOpponent(player);
    if (Tickets::GetMode(mode).isPvE) return TryBegin({player}, now);
    for (const auto& [other, guest] : guests) {
        if (CanMeet(player, other)) return TryBegin({other, player}, now);
    }
    // In a bracket, the computer also plays for an opponent who doesn't come. Friends have to come.
    const bool canComputerJoin = requiredOpponent.empty() || mode == "bracket";
    if (canComputerJoin) {
        guests[player].computerJoinsAt =
            now + world["battles"].at("seconds").at("opponent").to_number<double>();
    } else if (world.Player(requiredOpponent).at("isComputer").as_bool()) {
        TryBegin({player}, now); // computer players are always ready
    }
}

/// Whether `other` is waiting for the same kind of battle. If `player` needs a certain opponent, the two must
/// need each other.
bool Lobby::CanMeet(const std::string& player, const std::string& other) const {
    const std::string wanted = GetRequiredOpponent(player);
    const bool isWanted = wanted.empty() || (other == wanted && GetRequiredOpponent(other) == player);
    if (!isWanted || other == player || !IsWaiting(other)) return false;
    if (playerStates.GetMode(other) != playerStates.GetMode(player)) return false;
    const bool isSameTournament = ReadTournament(playerStates.GetTicketOptions(other)) ==
                                  ReadTournament(playerStates.GetTicketOptions(player));
    return isSameTournament && !Sides::ShareCreatures(*guests.at(other).side, *guests.at(player).side);
}

/// Returns the opponent whom the player has challenged or must meet; empty if anybody will do.
std::string Lobby::GetRequiredOpponent(const std::string& player) const {
    const json::object options = playerStates.GetTicketOptions(player);
    const json::value* named =
        playerStates.GetMode(player) == "bracket" ? options.if_contains("opponentID") : nullptr;
    return named ? std::string(named->as_string()) : playerStates.GetFriend(player);
}

/// Returns false for disconnected players, since they couldn't play.
bool Lobby::IsWaiting(const std::string& player) const {
    return guests.at(player).side && playerStates.GetState(player) == "queued" && post.isConnected(player);
}

/// If the battle can't start, for instance because of an unknown card, its players leave the queue.
void Lobby::TryBegin(const std::vector<std::string>& players, double now) {
    try {
        Begin(players, now);
    } catch (const std::exception&) {
        for (const std::string& player : players) {
            CancelTicket(player);
            post.sendText(player, terminated);
        }
    }
}

/// Returns the computer's strength against a player, from 0 for newcomers to 100. It grows with each battle
/// that the player wins, as far as the player's rating allows. In stages, only the stage's number matters.
int Lobby::GetComputerStrength(const BattleRecord& record) const {
    constexpr std::int64_t best = 100;
    const json::object& steps = world["battles"].at("strength").as_object();
    const auto get = [&](const char* step) { return steps.at(step).as_int64(); };
    std::int64_t strength = 0;
    if (record.stage) {
        strength = (*record.stage - 1) * get("stage");
    } else {
        const json::object& player = world.Player(record.sides[0].player);
        const std::int64_t wins = Diary::Get(player.at("counts").as_object(), "wins");
        const std::int64_t rating = player.at("stats").at("ranking").at("score").as_int64();
        const std::int64_t fromRating = get("fromRating");
        const std::int64_t ratingRange = std::max<std::int64_t>(get("toRating") - fromRating, 1);
        const std::int64_t allowedByRating = best * (rating - fromRating) / ratingRange;
        strength = std::min(wins * get("win"), allowedByRating);
    }
    return static_cast<int>(std::clamp<std::int64_t>(strength, 0, best));
}

/// If there is only one player, the computer is the opponent. It always has the second side.
void Lobby::Begin(const std::vector<std::string>& players, double now) {
    BattleRecord record = MakeRecord(world["battles"].at("rules").as_object());
    record.mode = playerStates.GetMode(players[0]);
    record.ticketOptions = json::serialize(playerStates.GetTicketOptions(players[0]));
    const Guest& first = guests[players[0]];
    record.sides[0] = *first.side;
    if (!first.scenes.empty()) {
        record.stage = ReadStage(playerStates.GetTicketOptions(players[0]));
        record.scenes = first.scenes;
        record.sides[1] = record.scenes.at(0);
    } else {
        record.sides[1] =
            players.size() > 1 ? *guests[players[1]].side : MakeComputerSide(players[0], record.dice);
    }

    record.strength = GetComputerStrength(record);
    Begin(std::move(record), now);
}

Match& Lobby::Begin(BattleRecord record, double now) {
    const std::string_view state = record.stage ? "in_game_pve" : "in_game_pvp";
    const auto match =
        matches.emplace_back(std::make_shared<Match>(world, playerStates, post, std::move(record)));
    for (const Side& side : match->Record().sides) {
        if (!match->HasPlayer(side.player)) continue;
        guests[side.player] = {.match = match};
        playerStates.Set(side.player, state, {{"mode", match->Record().mode}});
    }
    match->Begin(now);
    return *match;
}

Side Lobby::MakeComputerSide(const std::string& player, Dice& dice) const {
    std::string opponent = GetRequiredOpponent(player);
    if (opponent.empty()) opponent = ChooseComputerPlayer(player, dice);
    Side side = Sides::OfComputer(world, opponent, dice, *guests.at(player).side);
    Tickets::ApplyRules(world, side, playerStates.GetMode(player), playerStates.GetTicketOptions(player));
    return side;
}

std::string Lobby::ChooseComputerPlayer(const std::string& player, Dice& dice) const {
    // In a tournament, the computer plays for other participants.
    const bool isTournament = playerStates.GetMode(player) == "tournaments";
    const std::vector<std::string> computers =
        isTournament
            ? Tournaments::FindRivals(world, player, ReadTournament(playerStates.GetTicketOptions(player)))
            : FindComputerPlayers();
    if (computers.empty()) throw std::runtime_error("there are no computer players");
    return computers[static_cast<size_t>(dice.Roll(std::ssize(computers)))];
}

std::vector<std::string> Lobby::FindComputerPlayers() const {
    std::vector<std::string> computers;
    for (const auto& [id, player] : world["players"]) {
        if (player.at("isComputer").as_bool()) computers.emplace_back(id);
    }
    return computers;
}

Match& Lobby::StartDuel(double now, const std::string& named) {
    std::vector<std::string> players = FindComputerPlayers();
    if (!named.empty()) {
        // The computer players take turns. The practice data has several.
        const auto opponent = players.begin() + std::ssize(matches) % std::ssize(players);
        players = {named, *opponent};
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
        const bool isPvP = !match->Record().stage; // only these battles can be watched
        return IsOn(match) && isPvP && match->HasPlayer(player);
    });
    if (found == latest.end()) return "There is nothing to watch";
    if (IsOn(guests[watcher].match)) return "You are in a battle";
    StopWatching(watcher);
    guests[watcher].watchedMatch = *found;
    (*found)->Record().watchers.insert(watcher);
    playerStates.Set(watcher, "viewing", {{"friendID", player}});
    return {};
}

void Lobby::StopWatching(const std::string& watcher) {
    const std::shared_ptr<Match> match = std::exchange(guests[watcher].watchedMatch, nullptr);
    if (!match) return;
    match->Record().watchers.erase(watcher);
    if (playerStates.GetState(watcher) == "viewing") playerStates.Set(watcher, "idle");
}

double Lobby::Advance(double now) {
    double next = DueTimes::never;
    for (auto& [player, guest] : guests) {
        if (guest.computerJoinsAt <= now) {
            guest.computerJoinsAt = DueTimes::never;
            if (IsWaiting(player)) TryBegin({player}, now);
        }
        if (guest.resendAt <= now) {
            guest.resendAt = DueTimes::never;
            if (guest.watchedMatch) guest.watchedMatch->ResendStatus(player);
        }
        next = std::min({next, guest.computerJoinsAt, guest.resendAt});
    }
    for (const auto& match : matches) {
        if (match->GetDueTime() <= now) match->Advance(now);
        next = std::min(next, match->GetDueTime());
    }
    SaveBattles();
    return next;
}

void Lobby::SaveBattles() {
    std::size_t messages = 0;
    for (const auto& match : matches) messages += match->Record().log.Size();
    const bool hasNews = messages != savedMessages; // every change of a battle is logged as a message
    if (!world.IsKept() || !hasNews) return;
    savedMessages = messages;
    json::array& battles = world["running"].at("battles").emplace_array();
    for (const auto& match : matches) {
        if (!match->IsOver()) battles.push_back(KeptBattle::Write(match->Record()));
    }
    world.Keep("running");
}

/// Whether a battle had already ended when the server stopped. At the end of a battle, its players
/// are saved as idle first, and then it's removed from the saved running battles. The server may have
/// been killed in between.
bool Lobby::HasEnded(const BattleRecord& record) const {
    return std::ranges::any_of(record.sides, [&](const Side& side) {
        return !side.isComputer && !playerStates.GetState(side.player).starts_with("in_game");
    });
}

void Lobby::Resume(double now) {
    for (const json::value& battle : world["running"].at("battles").as_array()) {
        try {
            const auto match = std::make_shared<Match>(world, playerStates, post, KeptBattle::Read(battle));
            if (HasEnded(match->Record())) continue; // the server was killed before it removed the battle
            match->Resume(now);
            matches.push_back(match);
            for (const Side& side : match->Record().sides) {
                if (match->HasPlayer(side.player)) guests[side.player].match = match;
            }
        } catch (const std::exception& error) { // for instance, an older server saved it
            fmt::print(stderr, "Can't resume a battle: {}\n", error.what());
        }
    }
    // Players become idle if they were waiting for, watching or playing something that no longer exists.
    for (const auto& [id, record] : world["players"]) {
        const std::string player(id), state(playerStates.GetState(player));
        bool continues = false;
        if (state == "queued") {
            continues = playerStates.GetFriend(player).empty(); // challenges aren't saved
        } else if (state == "viewing") {
            const std::string_view error = Watch(player, playerStates.GetFriend(player));
            continues = error.empty();
        } else {
            continues = IsOn(guests[player].match);
        }
        if (!continues) playerStates.Set(player, "idle");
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
