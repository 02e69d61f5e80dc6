/*
 * Runs one battle by turning requests and elapsed time into calls on the rules engine in `battle`,
 * then sending out what changed. Requests enter through HandleRequest and time enters through
 * Advance; both end in PlayRoundIfReady, which plays a round once it is ready and then begins the
 * next one or calls Finish. The engine writes to the log in `battle.record`, and SendNewFrames
 * passes on the part after `sentMessages`. The same record holds the due times and `isResultSent`,
 * so a battle can go on from a stored record. Begin or Resume has to come first, because they set
 * the due times that the caller polls with GetDueTime.
 */
#include "Match.h"

#include "BattleJson.h"
#include "History.h"
#include "Http.h"
#include "Midnight.h"
#include "PlayerStates.h"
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

constexpr double warningTime = 12; // seconds before the end of a round's input
constexpr const char* gameEnded = R"({"message":"game_ended"})";

std::string Text(std::string_view name, const json::value& data) {
    return json::serialize(json::object{{"message", name}, {"data", data}});
}

std::vector<int> ReadCards(const json::object& request) {
    return json::value_to<std::vector<int>>(request.at("card_ids"));
}

} // namespace

// The order of the members in the class matters here: `battle` is built with `cards`, and
// `sentMessages` reads the log of `battle`. Starting at the size of the log means that the
// messages already in a resumed record aren't sent again.
Match::Match(World& world, PlayerStates& playerStates, const Post& post, BattleRecord start)
    : world(world)
    , playerStates(playerStates)
    , post(post)
    , cards(world["card-abilities"], world["card-abilities-slime"])
    , battle(std::move(start), cards)
    , sentMessages(battle.record.log.Size()) {}

// The result is the index into `record.sides`, so 0 or 1, and also the team number that the engine
// expects. A side played by the computer is skipped if its player can sign in, so such a player
// gets -1 and is treated like someone outside the battle.
int Match::GetTeam(const std::string& player) const {
    const auto side = std::ranges::find_if(battle.record.sides, [&](const Side& each) {
        return each.player == player && !(each.isComputer && Midnight::CanSignIn(world, player));
    });
    return side == battle.record.sides.end() ? -1 : static_cast<int>(side - battle.record.sides.begin());
}

void Match::Begin(double now) {
    battle.record.began = std::time(nullptr);
    SendToPlayers(R"({"message":"game_started"})");
    // This sets the due times before AnnounceRound, which tells players how many seconds are left
    // until `due.end`.
    BeginRound(now);
    AnnounceRound(now);
}

void Match::Resume(double now) {
    // Clients can't show the same creature on both sides. Older servers started such battles in towers.
    if (Sides::ShareCreatures(battle.record.sides[0], battle.record.sides[1]))
        throw std::runtime_error("the same creature is on both sides");
    // `now` is a new reading of the clock, so the limits start afresh from it. With a winner there
    // is no input to wait for: the battle is over or waits for GoToNextScene.
    if (!battle.state.winner) SetDueTimes(now);
}

// Works out when the computer plays, when players are warned and when input ends. For example,
// with 2 seconds per card, 6 cards shown and 30 seconds for input, showTime is 12 and inputTime is
// 42, so the round ends at now + 42 and the warning comes at now + 30. In PvE the function returns
// early, and the warning and the end keep the defaults from the reset.
void Match::SetDueTimes(double now) {
    const json::object& seconds = world["battles"].at("seconds").as_object();
    const auto get = [&](const char* name) { return seconds.at(name).to_number<double>(); };
    const auto& lastCards = battle.state.round.cardOrder; // clients show these cards first
    const double showTime = lastCards ? get("card") * static_cast<double>(lastCards->size()) : 0;
    BattleRecord& record = battle.record;
    record.due = {};
    if (record.sides[1].isComputer) record.due.computer = now + get("computer");
    // The computer has side 0 only if it plays both sides, for watchers. These need time to see the cards.
    const bool isForWatchers = record.sides[0].isComputer;
    if (isForWatchers) record.due.computer += showTime;
    // Battles in PvE have no time limit.
    if (record.stage) return;
    const double timeBeforeInput = lastCards ? showTime : get("loading"); // clients load the battle first
    const double inputTime = timeBeforeInput + get("input");
    record.due.end = now + inputTime;
    // A shorter round gets no warning, since it would be due in the past: with 10 seconds in
    // total, it would fall 2 seconds before `now`.
    if (inputTime > warningTime) record.due.warning = record.due.end - warningTime;
}

void Match::BeginRound(double now) {
    // This comes before `battle.BeginRound`, because the time for showing cards depends on the
    // card order that the last round left in the state.
    SetDueTimes(now);
    BattleRecord& record = battle.record;
    battle.BeginRound();
    // Lets PlayRoundIfReady call Finish again when this round or a later one brings a winner, as
    // happens in each scene.
    record.isResultSent = false;
    // Taken after the engine has begun the round, so these are the sizes at its start, whatever is
    // played later.
    record.handSizes = {battle.HandSize(0), battle.HandSize(1)};
}

// The frames go out before "round_started". Watchers get that text too, but not the frames or the
// seconds left. PvE rounds have no end time, so there are no seconds to tell.
void Match::AnnounceRound(double now) {
    SendNewFrames();
    SendToAll(RoundStartedText());
    if (!battle.record.stage) SendToPlayers(SecondsLeftText(now));
}

// Requests that read the log are answered for watchers as well as players. Whatever isn't listed
// here goes to HandleInput, which demands a side in the battle.
void Match::HandleRequest(const std::string& player, BattleRequest request, const json::object& data,
                          double now, const Reply& reply) {
    const StateLog& log = battle.record.log;
    // The log goes out as a separate frame after an empty reply, and to this player alone.
    const auto answerWith = [&](StateLog::Range part) {
        reply(noError, {});
        post.sendFrame(player, log.Frame(part));
    };
    switch (request) {
    case BattleRequest::GetInfo:
        reply(noError, Header());
        break;
    case BattleRequest::GetFirstMessage:
        answerWith({.first = 0, .end = 1});
        break;
    case BattleRequest::GetMessages: {
        const auto from = data.at("from").to_number<std::size_t>();
        // A start beyond the end of the log gives an empty range instead of a reversed one. With 5
        // messages, from = 3 gives 3 to 5, and from = 9 gives 9 to 9.
        answerWith({.first = from, .end = std::max(from, log.Size())});
        break;
    }
    case BattleRequest::GetRound: {
        const StateLog::Range round = log.FindRound(data.at("round_index").to_number<int>());
        // An end of 0 marks a round that isn't in the log.
        if (round.end) {
            answerWith(round);
        } else {
            reply("This round hasn't begun", {});
        }
        break;
    }
    case BattleRequest::GetCurrentRound:
        SendCurrentRound(player, now, reply);
        break;
    case BattleRequest::GoToNextScene:
        GoToNextScene(player, now, reply);
        break;
    default:
        HandleInput(player, request, data, now, reply);
    }
}

void Match::SendCurrentRound(const std::string& player, double now, const Reply& reply) const {
    const StateLog& log = battle.record.log;
    reply(noError, {});
    post.sendFrame(player, log.Frame(log.CurrentRound()));
    ResendMissed(player, now);
}

void Match::GoToNextScene(const std::string& player, double now, const Reply& reply) {
    if (battle.state.winner == Battle::NextScene) {
        battle.EnterNextScene();
        BeginRound(now);
        reply(noError, {});
        // The new header goes out after BeginRound, so that it describes the new scene, and before
        // AnnounceRound sends the frames and texts of its first round.
        post.sendText(player, Text("game_info", Header()));
        AnnounceRound(now);
        return;
    }
    // In a later scene, the request may be a repeated one, because the response was lost.
    const bool mayBeRepeated = battle.record.scene > 0;
    if (mayBeRepeated && !IsTerse()) { // terse servers repeat nothing
        SendCurrentRound(player, now, reply);
    } else {
        reply("This scene isn't over", {});
    }
}

// An input's frames go out before its reply, and a round that it completes is played after the
// reply. PlayRoundIfReady is also what finishes the battle after a surrender.
void Match::HandleInput(const std::string& player, BattleRequest request, const json::object& data,
                        double now, const Reply& reply) {
    const int team = GetTeam(player);
    if (team < 0) return reply("You only watch", {});
    const std::string_view error = ApplyInput(team, request, data);
    SendNewFrames();
    reply(error, {});
    PlayRoundIfReady(now);
}

// An empty result means success; other results are error texts for the client. Surrender is
// handled before the round is read, so it works without a "round" and can't be late. The other
// requests must have one, since `at` throws if it is absent.
std::string_view Match::ApplyInput(int team, BattleRequest request, const json::object& data) {
    if (request == BattleRequest::Surrender) {
        battle.Surrender(team);
        return {};
    }

    // Any round other than the current one counts as late, even a higher number.
    const bool isLate = data.at("round") != json::value(battle.state.rounds);
    constexpr std::string_view late = "This round is over";
    switch (request) {
    // Clients repeat these two until they succeed, so late ones are ignored without an error.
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
        // Any "input" other than "undo_cards" ends up here and needs a target.
        return battle.CastArtifact(team, data.at("target_fighter_id").to_number<int>());
    default:
        return "Nobody knows this request";
    }
}

void Match::PlayRoundIfReady(double now) {
    // Stored before the round is played, because the branch below must know whether this call
    // played one. Otherwise a call that finds the round still open would begin another.
    const bool isReady = !battle.state.winner && battle.IsRoundReady();
    if (isReady) {
        battle.PlayRound();
        SendNewFrames();
    }
    if (battle.state.winner) {
        // Requests and due times can still arrive after the result was sent. The flag keeps them
        // from giving the rewards twice.
        if (!battle.record.isResultSent) Finish();
    } else if (isReady) {
        BeginRound(now);
        AnnounceRound(now);
    }
}

/// Clients need the next "round_started" to count the cards that weren't played, so there has to be one more.
void Match::Finish() {
    BattleRecord& record = battle.record;
    // Clears the old limits, so that GetDueTime doesn't report a round that has ended.
    record.due = {};
    record.isResultSent = true;
    SendToAll(RoundStartedText());
    if (!battle.IsOver()) return; // another scene follows, and BeginRound resets `isResultSent`
    CountArtifactUses();
    // The text is kept in the record, so that ResendMissed can repeat it without giving the
    // rewards again.
    record.reward = Text(record.stage ? "pve_reward_item" : "pvp_reward_item",
                         {{"reward_item", GiveRewards(world, record)}});
    for (const Side& side : record.sides) {
        // HasPlayer leaves out a player whose side the computer played, so that player's state
        // stays as it is.
        if (HasPlayer(side.player)) playerStates.Set(side.player, "idle");
    }
    for (const std::string& watcher : record.watchers) playerStates.Set(watcher, "idle");
    SendToPlayers(record.reward);
    SendToAll(gameEnded);
    // Comes last, when the record already holds the reward.
    History::Add(world, record);
}

/// Counts only the artifacts of players: those of the computer have no daily limit.
void Match::CountArtifactUses() {
    for (const Artifact& artifact : battle.state.artifacts) {
        const Side& side = battle.record.sides[artifact.team];
        if (!artifact.used || side.isComputer) continue;
        // The kind serves as an index into the list of class names, and the purse counts uses by
        // name.
        const std::string_view kind = Battle::classes.at(static_cast<std::size_t>(artifact.kind));
        Purse::UseArtifact(world.Player(side.player), json::value(kind));
    }
}

double Match::GetDueTime() const {
    const DueTimes& due = battle.record.due;
    return std::min({due.computer, due.warning, due.end});
}

// Each due time is set to `never` before its action, so it fires once. A late call catches up: if
// the warning was due at 30 and the end at 42, a call at 45 handles both.
void Match::Advance(double now) {
    DueTimes& due = battle.record.due;
    if (due.computer <= now) {
        // The computer plays before the end of input is handled below, so its cards still count if
        // both are due in the same call.
        due.computer = DueTimes::never;
        for (const int team : {0, 1}) {
            if (battle.record.sides[team].isComputer) PlayByComputer(battle, team);
        }
    }
    if (due.warning <= now) {
        due.warning = DueTimes::never;
        SendToPlayers(SecondsLeftText(now));
    }
    if (due.end <= now) {
        due.end = DueTimes::never;
        // Marks both sides as ready when time is up, so the round doesn't wait for a player who
        // never confirmed.
        for (const int team : {0, 1}) battle.SetReady(team);
    }
    SendNewFrames();
    // Has to stay last: it may begin a round and set new due times, which the checks above would
    // otherwise act on or overwrite.
    PlayRoundIfReady(now);
}

void Match::SendNewFrames() {
    const StateLog& log = battle.record.log;
    for (const std::string& frame : log.FramesSince(sentMessages)) {
        // A dropped frame still counts as sent, because `sentMessages` moves to the end of the log
        // below. The client sees a gap and can fill it with GetMessages.
        if (losesNextFrame) {
            losesNextFrame = false;
            continue;
        }
        for (const Side& side : battle.record.sides) {
            if (HasPlayer(side.player)) post.sendFrame(side.player, frame);
        }
    }
    sentMessages = log.Size();
}

void Match::SendToPlayers(const std::string& text) const {
    for (const Side& side : battle.record.sides) {
        if (HasPlayer(side.player)) post.sendText(side.player, text);
    }
}

void Match::SendToAll(const std::string& text) const {
    SendToPlayers(text);
    for (const std::string& watcher : battle.record.watchers) post.sendText(watcher, text);
}

/// Repeats the messages that a disconnected player may have missed.
void Match::ResendMissed(const std::string& player, double now) const {
    if (IsTerse()) return;
    const BattleRecord& record = battle.record;
    // The texts follow the order in which they were first sent: the round, then the seconds left
    // or, after the battle, the reward and the end.
    post.sendText(player, RoundStartedText());
    if (record.stage) post.sendText(player, Text("game_info", Header()));
    if (!record.stage && !battle.IsOver()) post.sendText(player, SecondsLeftText(now));
    if (!battle.IsOver()) return;
    post.sendText(player, record.reward);
    post.sendText(player, gameEnded);
}

bool Match::IsTerse() const {
    // Read from the world at each call, so a changed setting applies to running battles at once.
    return world["battles"].at("terse").as_bool();
}

/// Terse servers leave out the round and the scene.
json::object Match::Header() const {
    json::object header = BattleJson::Header(battle.record);
    if (!IsTerse()) return header;
    for (const char* extra : {"round_starting", "pve_info"}) header.erase(extra);
    return header;
}

void Match::ResendStatus(const std::string& watcher) const {
    if (IsTerse()) return;
    post.sendText(watcher, RoundStartedText());
    if (battle.IsOver()) post.sendText(watcher, gameEnded);
}

std::string Match::RoundStartedText() const {
    return Text("round_started", BattleJson::RoundInfo(battle.record));
}

// Rounds to the nearest second, so 41.6 becomes 42. It needs `due.end`, which PvE battles don't
// set, so AnnounceRound and ResendMissed check the stage first.
std::string Match::SecondsLeftText(double now) const {
    return Text("round_start_soon", {{"seconds", std::lround(battle.record.due.end - now)}});
}

void Match::AskForCaptcha(const std::string& player) const {
    post.sendText(player, Text("in_game_captcha", {{"server_token", GetPuzzleName(player)}}));
}

void Match::Force(const json::object& command) {
    if (battle.IsOver()) throw GameError(409, 409002, "This battle is over");
    BattleRecord& record = battle.record;
    // Accepts both booleans and numbers: true reads as 1, and a missing name gives `otherwise`.
    const auto read = [&](const char* name, int otherwise) {
        const json::value* value = command.if_contains(name);
        if (!value) return otherwise;
        return value->is_bool() ? static_cast<int>(value->get_bool()) : value->to_number<int>();
    };
    // The functions refer to local variables of this call, so they mustn't be kept after it.
    // Building the map runs none of them; the one found by name runs below.
    const std::map<std::string_view, std::function<void()>> commands{
        {"next",
         [&] {
             constexpr int noBuff = -1;
             // Replaces the whole forced attack. A command with just "crit" therefore also sets
             // `miss` to false and takes back an earlier `buff`.
             record.nextAttack = {
                 .crit = read("crit", 0) > 0, .miss = read("miss", 0) > 0, .buff = read("buff", noBuff)};
         }},
        {"energy",
         [&] {
             for (const int team : {0, 1}) battle.GainEnergy(team, 10);
         }},
        {"rush", [&] { battle.BeginRush(); }},
        {"crowd", [&] { battle.FillHandsAndBuffs(); }},
        {"end",
         [&] {
             battle.End(static_cast<Battle::Result>(read("winner", Battle::Draw)));
             record.isResultSent = false; // between two scenes, only the end of the scene was sent
         }},
        {"captcha",
         [&] {
             for (const Side& side : record.sides) {
                 if (HasPlayer(side.player)) AskForCaptcha(side.player);
             }
         }},
        {"skip", [&] { losesNextFrame = true; }},
    };
    const auto found = commands.find(std::string_view(command.at("do").as_string()));
    if (found == commands.end()) throw GameError(400, 400901, "No such command for battles");
    found->second();
    // After "skip" there may be no new frame yet; the flag then stays set until the next one.
    SendNewFrames();
    // Commands such as "end" can bring a winner without a round being played, so the result is
    // sent from here. The flag keeps other commands between two scenes from sending it again.
    if (battle.state.winner && !record.isResultSent) Finish();
}
