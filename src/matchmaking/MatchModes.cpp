#include "matchmaking/MatchModes.h"

#include "config/ViewNames.h"
#include "store/actions/MatchActions.h"

#include <algorithm>

namespace {

using enum RemotePlayerState;
using State = MatchMakingStateType;
using Request = MMRequest;

ActionPtr AskPvE(const Request& request) {
    return StoreActions::QueuePvE(request.teamID, request.stageID);
}
ActionPtr AskPvP(const Request& request) {
    return StoreActions::QueuePvP(request.teamID);
}
ActionPtr AskFriend(const Request& request) {
    return StoreActions::CreateChallenge(request.teamID, request.challengee, request.artifactLevel,
                                         request.evolutionPartEnabled);
}
ActionPtr AskColiseum(const Request&) {
    return StoreActions::ColiseumQueue();
}
ActionPtr AskTournament(const Request& request) {
    return StoreActions::TournamentQueue(request.teamID, request.tournamentID);
}
ActionPtr AskMiniTournament(const Request& request) {
    return StoreActions::MiniTournamentQueue(request.teamID);
}
ActionPtr AskSandbox(const Request& request) {
    return StoreActions::SandboxQueue(request.sandboxHost, request.sandboxPayload);
}
ActionPtr AskTower(const Request& request) {
    return StoreActions::QueueTower(request.teamID, request.towerID, request.floorIndex,
                                    request.towerDifficulty);
}
ActionPtr AskBracket(const Request& request) {
    return StoreActions::QueueBracket(request.teamID, request.bracketID, request.matchID, request.opponentID);
}

// clang-format off
/// In the order of MMRequest::MatchMode.
constexpr MatchMode modes[] = {
    {"locid.home.adventure",            "pve",             "pve",        BattleingPvE,     State::RequestingCampain, State::JoinGame, &AskPvE,            nullptr, ViewNames::HomePvELobby},
    {"locid.mm.arena",                  "pvp",             "pvp",        BattleingPvP,     State::Requesting,        State::PvPLobby, &AskPvP,            "dequeue"},
    {"locid.challenge.title",           "challenge",       "challenge",  BattleingPvP,     State::Challenging,       State::JoinGame, &AskFriend},
    {"locid.battlelog.mode.colosseum",  "coliseum",        "colosseum",  BattleingPvP,     State::Requesting,        State::PvPLobby, &AskColiseum,       "dequeue_colosseum"},
    {"locid.battlelog.mode.tournament", "tournament",      "tournament", BattleingPvP,     State::Requesting,        State::PvPLobby, &AskTournament,     "dequeue_tournament"},
    {"locid.mm.minitournament",         "mini-tournament", "tournament", BattleingPvP,     State::Requesting,        State::PvPLobby, &AskMiniTournament, "dequeue_tournament"},
    {"locid.mm.arena",                  "pvp",             "pvp",        BattleingSandbox, State::Requesting,        State::PvPLobby, &AskSandbox,        "dequeue"},
    {"locid.battlelog.mode.tower",      "tower",           "tower",      BattleingTower,   State::RequestingTower,   State::JoinGame, &AskTower,          nullptr, ViewNames::TowerHub},
    {"locid.mm.bracket",                "bracket",         "bracket",    BattleingBracket, State::RequestingBracket, State::JoinGame, &AskBracket},
};
// clang-format on
static_assert(std::size(modes) == static_cast<std::size_t>(Request::MatchMode::Bracket) + 1);

} // namespace

const MatchMode& MatchMode::Get(MMRequest::MatchMode mode) {
    return modes[static_cast<std::size_t>(mode)];
}

const MatchMode* MatchMode::FindDirect(std::string_view name) {
    const auto* found = std::ranges::find_if(
        modes, [=](const MatchMode& mode) { return !mode.HasQueue() && mode.name == name; });
    return found == std::end(modes) ? nullptr : found;
}

std::optional<MMRequest::MatchMode> MatchMode::FindPlayed(RemotePlayerState playing) {
    const auto* found = std::ranges::find(modes, playing, &MatchMode::playing);
    if (found == std::end(modes)) return std::nullopt;
    return static_cast<Request::MatchMode>(found - std::begin(modes));
}
