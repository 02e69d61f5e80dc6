#include "Lobby.h"

#include "Http.h"
#include "Sides.h"
#include "World.h"

#include <boost/json.hpp>
#include <boost/uuid/random_generator.hpp>
#include <boost/uuid/uuid_io.hpp>

#include <ctime>
#include <random>

namespace {

/// Clients write team ids as numbers, teams have them as texts.
std::string ReadId(const json::value& id) {
    return id.is_string() ? std::string(id.get_string()) : json::serialize(id);
}

bool IsOn(const std::shared_ptr<Match>& match) {
    return match && !match->IsOver();
}

} // namespace

Lobby::Lobby(World& world, Post post)
    : world(world)
    , post(std::move(post)) {}

void Lobby::GiveTicket(const std::string& player, const json::object& wish, std::optional<int> stage) {
    if (IsOn(guests[player].match)) throw GameError(409, 409001, "You are in a battle");
    const Side side = Sides::OfPlayer(world, player, ReadId(wish.at("teamID")), wish.at("artifactID"));
    StopWatching(player);
    guests[player] = {.ticket = Ticket{side, stage}};
}

void Lobby::TakeTicketBack(const std::string& player) {
    guests[player].ticket.reset();
    guests[player].waitsUntil = Clock::never;
}

void Lobby::MarkOnline(const std::string& player) {
    lastOnline[player] = std::time(nullptr);
}

json::object Lobby::GetState(const std::string& player) const {
    const auto seen = lastOnline.find(player);
    json::object state{{"playerID", player},
                       {"lastTimeOnline", seen == lastOnline.end() ? 0 : seen->second},
                       {"state", "idle"}};
    const auto found = guests.find(player);
    if (found == guests.end()) return state;
    const Guest& guest = found->second;
    json::object data{{"connection", world["battles"].at("connection")}};
    if (IsOn(guest.match)) {
        data["mode"] = guest.match->Record().stage ? "pve" : "pvp";
        state["state"] = guest.match->Record().stage ? "in_game_pve" : "in_game_pvp";
    } else if (IsOn(guest.watched)) {
        data["friendID"] = guest.watched->Record().sides[0].player;
        state["state"] = "viewing";
    } else if (guest.ticket) {
        data["mode"] = guest.ticket->stage ? "pve" : "pvp";
        state["state"] = "queued";
    } else {
        return state;
    }
    state["data"] = data;
    return state;
}

void Lobby::Greet(const std::string& player, double now) {
    // The client first throws away what it hears on a new line.
    if (guests[player].watched) guests[player].remindAt = now + 1;
}

void Lobby::Hear(const std::string& player, BattleRequest request, const json::object& data, double now,
                 const Reply& reply) {
    Guest& guest = guests[player];
    switch (request) {
    case BattleRequest::Start:
        if (IsOn(guest.match)) return reply({}, {}); // asked again
        if (!guest.ticket) return reply("Take a ticket first", {});
        reply({}, {});
        return Start(player, now);
    case BattleRequest::LeaveQueue:
        if (IsOn(guest.match)) return reply("The battle has begun", {});
        TakeTicketBack(player);
        reply({}, {});
        return post.say(player, R"({"message":"connection_terminated"})");
    case BattleRequest::Watch:
        return reply(Watch(player, std::string(data.at("client_id").as_string())), {});
    case BattleRequest::StopWatching:
        StopWatching(player);
        return reply({}, {});
    default:
        const std::shared_ptr<Match> match = guest.watched ? guest.watched : guest.match;
        if (!match) return reply("No battle", {});
        match->Hear(player, request, data, now, reply);
    }
}

void Lobby::Start(const std::string& player, double now) {
    Guest& guest = guests[player];
    if (guest.ticket->stage) return Begin({player}, now);
    for (const auto& [other, waiting] : guests) {
        if (other != player && waiting.waitsUntil != Clock::never) return Begin({other, player}, now);
    }
    guest.waitsUntil = now + world["battles"].at("seconds").at("opponent").to_number<double>();
}

/// Who finds no second player plays against the computer, which is always the second side.
void Lobby::Begin(const std::vector<std::string>& players, double now) {
    const json::object& battles = world["battles"];
    const json::object& rules = battles.at("rules").as_object();
    BattleRecord record;
    record.uuid = to_string(boost::uuids::random_generator()());
    record.dice.seed = rules.at("seed").to_number<std::uint64_t>();
    if (!record.dice.seed) record.dice.seed = std::random_device()();
    record.critChance = rules.at("critChance").to_number<int>();
    record.missChance = rules.at("missChance").to_number<int>();
    record.rushFrom = rules.at("rushFrom").to_number<int>();

    const Ticket& first = *guests[players[0]].ticket;
    record.sides[0] = first.side;
    record.stage = first.stage;
    if (first.stage) {
        for (const json::value& scene : battles.at("scenes").as_array()) {
            record.scenes.push_back(Sides::OfChimeras(world, scene.as_array()));
        }
        record.sides[1] = record.scenes.at(0);
    } else {
        record.sides[1] =
            players.size() > 1 ? guests[players[1]].ticket->side : Sides::OfComputer(world, record.dice);
    }

    const auto match = matches.emplace_back(std::make_shared<Match>(world, post, std::move(record)));
    for (const std::string& player : players) guests[player] = {.match = match};
    match->Begin(now);
}

std::string_view Lobby::Watch(const std::string& watcher, const std::string& player) {
    const auto found = guests.find(player);
    const std::shared_ptr<Match> match = found == guests.end() ? nullptr : found->second.match;
    if (!IsOn(match) || match->Record().stage) return "There is nothing to watch";
    if (IsOn(guests[watcher].match)) return "You are in a battle";
    StopWatching(watcher);
    guests[watcher].watched = match;
    match->Record().watchers.insert(watcher);
    return {};
}

void Lobby::StopWatching(const std::string& watcher) {
    const std::shared_ptr<Match> match = std::exchange(guests[watcher].watched, nullptr);
    if (match) match->Record().watchers.erase(watcher);
}

double Lobby::Advance(double now) {
    double next = Clock::never;
    for (auto& [player, guest] : guests) {
        if (guest.waitsUntil <= now) Begin({player}, now);
        if (guest.remindAt <= now) {
            guest.remindAt = Clock::never;
            if (guest.watched) guest.watched->Remind(player);
        }
        next = std::min({next, guest.waitsUntil, guest.remindAt});
    }
    for (const auto& match : matches) {
        if (match->Due() <= now) match->Advance(now);
        next = std::min(next, match->Due());
    }
    return next;
}
