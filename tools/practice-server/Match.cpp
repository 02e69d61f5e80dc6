#include "Match.h"

#include "BattleTexts.h"
#include "Doings.h"
#include "History.h"
#include "Http.h"
#include "Midnight.h"
#include "Purse.h"
#include "Rewards.h"
#include "Sides.h"
#include "World.h"
#include "battle/Computer.h"

#include <boost/json.hpp>

#include <algorithm>
#include <cmath>
#include <ctime>
#include <map>

namespace {

constexpr double lastSeconds = 12; // of a round's input, at which players are told again
constexpr const char* gameEnded = R"({"message":"game_ended"})";

std::string Text(std::string_view name, const json::value& data) {
    return json::serialize(json::object{{"message", name}, {"data", data}});
}

std::vector<int> ReadCards(const json::object& request) {
    return json::value_to<std::vector<int>>(request.at("card_ids"));
}

} // namespace

Match::Match(World& world, Doings& doings, const Post& post, BattleRecord start)
    : world(world)
    , doings(doings)
    , post(post)
    , cards(world["card-abilities"], world["card-abilities-slime"])
    , battle(std::move(start), cards)
    , told(battle.record.log.Size()) {}

int Match::GetTeam(const std::string& player) const {
    const auto side = std::ranges::find_if(battle.record.sides, [&](const Side& each) {
        return each.player == player && !(each.isComputer && Midnight::IsPerson(world, player));
    });
    return side == battle.record.sides.end() ? -1 : static_cast<int>(side - battle.record.sides.begin());
}

void Match::Begin(double now) {
    battle.record.began = std::time(nullptr);
    SayToPlayers(R"({"message":"game_started"})");
    BeginRound(now);
    AnnounceRound(now);
}

void Match::Resume(double now) {
    // No client shows twins. Such battles were begun when towers still had the creatures of free teams.
    if (Sides::ShareCreatures(battle.record.sides[0], battle.record.sides[1]))
        throw std::runtime_error("The same creature is on both sides");
    if (!battle.state.winner) SetClock(now);
}

void Match::SetClock(double now) {
    const json::object& seconds = world["battles"].at("seconds").as_object();
    const auto get = [&](const char* name) { return seconds.at(name).to_number<double>(); };
    const auto& played = battle.state.round.cardOrder; // clients show these cards first
    BattleRecord& record = battle.record;
    record.due = {};
    if (record.sides[1].isComputer) record.due.computer = now + get("computer");
    if (record.sides[0].isComputer && played) // who watches a duel wants to see it
        record.due.computer += get("card") * static_cast<double>(played->size());
    if (!record.stage) {
        const double time =
            get("input") + (played ? get("card") * static_cast<double>(played->size()) : get("loading"));
        record.due.end = now + time;
        if (time > lastSeconds) record.due.warning = record.due.end - lastSeconds;
    }
}

void Match::BeginRound(double now) {
    SetClock(now);
    BattleRecord& record = battle.record;
    battle.BeginRound();
    record.isTold = false;
    record.hands = {battle.HandSize(0), battle.HandSize(1)};
}

void Match::AnnounceRound(double now) {
    SendNewFrames();
    SayToAll(RoundStarted());
    if (!battle.record.stage) SayToPlayers(SecondsLeft(now));
}

void Match::Hear(const std::string& player, BattleRequest request, const json::object& data, double now,
                 const Reply& reply) {
    const StateLog& log = battle.record.log;
    const auto send = [&](StateLog::Part part) {
        reply({}, {});
        post.send(player, log.Frame(part));
    };
    const int team = GetTeam(player);
    switch (request) {
    case BattleRequest::GetInfo:
        return reply({}, Header());
    case BattleRequest::GetFirstMessage:
        return send({0, 1});
    case BattleRequest::GetMessages: {
        const auto from = data.at("from").to_number<std::size_t>();
        return send({from, std::max(from, log.Size())});
    }
    case BattleRequest::GetRound: {
        const StateLog::Part part = log.FindRound(data.at("round_index").to_number<int>());
        return part.end ? send(part) : reply("This round hasn't begun", {});
    }
    case BattleRequest::GetCurrentRound:
        send(log.CurrentRound());
        return CatchUp(player, now);
    case BattleRequest::GoToNextScene:
        if (battle.state.winner == Battle::NextScene) {
            battle.EnterNextScene();
            BeginRound(now);
            reply({}, {});
            post.say(player, Text("game_info", Header()));
            return AnnounceRound(now);
        }
        if (!battle.record.scene || IsTerse()) return reply("This scene isn't over", {});
        send(log.CurrentRound()); // the answer was lost
        return CatchUp(player, now);
    default:
        if (team < 0) return reply("You only watch", {});
        const std::string_view error = Play(team, request, data);
        SendNewFrames();
        reply(error, {});
        Proceed(now);
    }
}

std::string_view Match::Play(int team, BattleRequest request, const json::object& data) {
    if (request == BattleRequest::Surrender) battle.Surrender(team);
    if (request == BattleRequest::Surrender) return {};

    const bool isLate = data.at("round") != json::value(battle.state.rounds);
    constexpr std::string_view late = "This round is over";
    switch (request) {
    // Clients repeat these two until they succeed.
    case BattleRequest::Ready:
        if (!isLate) battle.SetReady(team);
        return {};
    case BattleRequest::Discard:
        if (!isLate) battle.Discard(team, ReadCards(data));
        return {};
    case BattleRequest::Pick:
        return isLate ? late : battle.Pick(team, data.at("card_data").at("unique_id").to_number<int>());
    case BattleRequest::UndoOrCast:
        if (isLate) return late;
        if (data.at("input") == "undo_cards") return battle.Undo(team, ReadCards(data));
        return battle.CastArtifact(team, data.at("target_fighter_id").to_number<int>());
    default:
        return "Nobody knows this request";
    }
}

void Match::Proceed(double now) {
    BattleRecord& record = battle.record;
    if (!battle.state.winner && battle.IsRoundReady()) {
        battle.PlayRound();
        SendNewFrames();
        if (!battle.state.winner) {
            BeginRound(now);
            return AnnounceRound(now);
        }
    }
    if (battle.state.winner && !record.isTold) Finish();
}

/// Clients count the cards that weren't played by the next "round_started", so there has to be one more.
void Match::Finish() {
    BattleRecord& record = battle.record;
    record.due = {};
    record.isTold = true;
    SayToAll(RoundStarted());
    if (!battle.IsOver()) return;
    CountArtifacts();
    record.reward = Text(record.stage ? "pve_reward_item" : "pvp_reward_item",
                         {{"reward_item", GiveRewards(world, record)}});
    for (const Side& side : record.sides) {
        if (HasPlayer(side.player)) doings.Set(side.player, "idle");
    }
    for (const std::string& watcher : record.watchers) doings.Set(watcher, "idle");
    SayToPlayers(record.reward);
    SayToAll(gameEnded);
    History::Add(world, record);
}

/// Those that players used. The computer's never tire.
void Match::CountArtifacts() {
    for (const Artifact& artifact : battle.state.artifacts) {
        const Side& side = battle.record.sides[artifact.team];
        if (!artifact.used || side.isComputer) continue;
        const std::string_view kind = Battle::classes.at(static_cast<std::size_t>(artifact.kind));
        Purse::UseArtifact(world.Player(side.player), json::value(kind));
    }
}

double Match::Due() const {
    const Clock& due = battle.record.due;
    return std::min({due.computer, due.warning, due.end});
}

void Match::Advance(double now) {
    Clock& due = battle.record.due;
    if (due.computer <= now) {
        due.computer = Clock::never;
        for (const int team : {0, 1}) {
            if (battle.record.sides[team].isComputer) PlayByComputer(battle, team);
        }
    }
    if (due.warning <= now) {
        due.warning = Clock::never;
        SayToPlayers(SecondsLeft(now));
    }
    if (due.end <= now) {
        due.end = Clock::never;
        for (const int team : {0, 1}) battle.SetReady(team);
    }
    SendNewFrames();
    Proceed(now);
}

void Match::SendNewFrames() {
    const StateLog& log = battle.record.log;
    for (const std::string& frame : log.FramesSince(told)) {
        if (std::exchange(losesFrame, false)) continue;
        for (const Side& side : battle.record.sides) {
            if (HasPlayer(side.player)) post.send(side.player, frame);
        }
    }
    told = log.Size();
}

void Match::SayToPlayers(const std::string& text) const {
    for (const Side& side : battle.record.sides) {
        if (HasPlayer(side.player)) post.say(side.player, text);
    }
}

void Match::SayToAll(const std::string& text) const {
    SayToPlayers(text);
    for (const std::string& watcher : battle.record.watchers) post.say(watcher, text);
}

/// Says again what a break may have swallowed.
void Match::CatchUp(const std::string& player, double now) const {
    if (IsTerse()) return;
    const BattleRecord& record = battle.record;
    post.say(player, RoundStarted());
    if (record.stage) post.say(player, Text("game_info", Header()));
    if (!record.stage && !battle.IsOver()) post.say(player, SecondsLeft(now));
    if (!battle.IsOver()) return;
    post.say(player, record.reward);
    post.say(player, gameEnded);
}

bool Match::IsTerse() const {
    return world["battles"].at("terse").as_bool();
}

/// What the rounds' own news tell, or a wave's place in its stage, isn't in every server's.
json::object Match::Header() const {
    json::object header = BattleTexts::Header(battle.record);
    if (!IsTerse()) return header;
    for (const char* extra : {"round_starting", "pve_info"}) header.erase(extra);
    return header;
}

void Match::Remind(const std::string& watcher) const {
    if (IsTerse()) return;
    post.say(watcher, RoundStarted());
    if (battle.IsOver()) post.say(watcher, gameEnded);
}

std::string Match::RoundStarted() const {
    return Text("round_started", BattleTexts::RoundInfo(battle.record));
}

std::string Match::SecondsLeft(double now) const {
    return Text("round_start_soon", {{"seconds", std::lround(battle.record.due.end - now)}});
}

void Match::AskForCaptcha(const std::string& player) const {
    post.say(player, Text("in_game_captcha", {{"server_token", GetPuzzle(player)}}));
}

void Match::Force(const json::object& command) {
    if (battle.IsOver()) throw GameError(409, 409002, "This battle is over");
    BattleRecord& record = battle.record;
    const auto read = [&](const char* name, int otherwise) {
        const json::value* value = command.if_contains(name);
        return !value ? otherwise : value->is_bool() ? value->get_bool() : value->to_number<int>();
    };
    const std::map<std::string_view, std::function<void()>> commands{
        {"next",
         [&] {
             record.next = {read("crit", 0) > 0, read("miss", 0) > 0, read("buff", -1)};
         }},
        {"energy",
         [&] {
             for (const int team : {0, 1}) battle.GainEnergy(team, 10);
         }},
        {"rush", [&] { battle.BeginRush(); }},
        {"crowd", [&] { battle.Crowd(); }},
        {"end",
         [&] {
             battle.End(static_cast<Battle::Result>(read("winner", Battle::Draw)));
             record.isTold = false; // between two scenes only the last one's end has been told
         }},
        {"captcha",
         [&] {
             for (const Side& side : record.sides) {
                 if (HasPlayer(side.player)) AskForCaptcha(side.player);
             }
         }},
        {"skip", [&] { losesFrame = true; }},
    };
    const auto found = commands.find(std::string_view(command.at("do").as_string()));
    if (found == commands.end()) throw GameError(400, 400901, "No such command for battles");
    found->second();
    SendNewFrames();
    if (battle.state.winner && !record.isTold) Finish();
}
