/*
 * Maps each match mode to the states, commands and request that lead into its battle. The listener
 * looks up a mode to learn which state requests the ticket, and createTicketRequest turns the
 * player's request into the action to send. Two reverse searches find a mode from what is known
 * about a running battle, its name or the player's state. The table is constant, so the returned
 * pointers and references stay valid.
 */
#include "matchmaking/MatchModes.h"

#include "config/ViewNames.h"
#include "store/actions/MatchActions.h"

#include <algorithm>

namespace {

using enum RemotePlayerState;
using State = MatchMakingStateType;
using Request = MMRequest;

// The functions down to CreateBracketRequest share one signature, so that the table can store them
// as pointers. Each passes on just the fields that its mode needs.
ActionPtr CreatePvERequest(const Request& request) {
    return StoreActions::QueuePvE(request.teamID, request.stageID);
}
ActionPtr CreatePvPRequest(const Request& request) {
    return StoreActions::QueuePvP(request.teamID);
}
ActionPtr CreateChallengeRequest(const Request& request) {
    // The challenger sets the rules here, the artifact level and evolution parts, along with the
    // friend to challenge.
    return StoreActions::CreateChallenge(request.teamID, request.challengee, request.artifactLevel,
                                         request.evolutionPartEnabled);
}
// The parameter is unnamed because this queue takes nothing from the request, not even the team.
ActionPtr CreateColiseumRequest(const Request&) {
    return StoreActions::ColiseumQueue();
}
ActionPtr CreateTournamentRequest(const Request& request) {
    return StoreActions::TournamentQueue(request.teamID, request.tournamentID);
}
ActionPtr CreateMiniTournamentRequest(const Request& request) {
    // The mode shares its start and dequeue commands with the tournament, but sends no tournament
    // ID.
    return StoreActions::MiniTournamentQueue(request.teamID);
}
ActionPtr CreateSandboxRequest(const Request& request) {
    return StoreActions::SandboxQueue(request.sandboxHost, request.sandboxPayload);
}
ActionPtr CreateTowerRequest(const Request& request) {
    return StoreActions::QueueTower(request.teamID, request.towerID, request.floorIndex,
                                    request.towerDifficulty);
}
ActionPtr CreateBracketRequest(const Request& request) {
    return StoreActions::QueueBracket(request.teamID, request.bracketID, request.matchID, request.opponentID);
}

// clang-format off
/// All modes, in the order of MMRequest::MatchMode.
constexpr MatchMode modes[] = {
    // title                            name               startCommand  playerState       requestState              nextState        createTicketRequest           dequeueCommand       page
    {"locid.home.adventure",            "pve",             "pve",        BattleingPvE,     State::RequestingCampain, State::JoinGame, &CreatePvERequest,            nullptr,             ViewNames::HomePvELobby},
    {"locid.mm.arena",                  "pvp",             "pvp",        BattleingPvP,     State::Requesting,        State::PvPLobby, &CreatePvPRequest,            "dequeue"},
    {"locid.challenge.title",           "challenge",       "challenge",  BattleingPvP,     State::Challenging,       State::JoinGame, &CreateChallengeRequest},
    {"locid.battlelog.mode.colosseum",  "coliseum",        "colosseum",  BattleingPvP,     State::Requesting,        State::PvPLobby, &CreateColiseumRequest,       "dequeue_colosseum"},
    {"locid.battlelog.mode.tournament", "tournament",      "tournament", BattleingPvP,     State::Requesting,        State::PvPLobby, &CreateTournamentRequest,     "dequeue_tournament"},
    {"locid.mm.minitournament",         "mini-tournament", "tournament", BattleingPvP,     State::Requesting,        State::PvPLobby, &CreateMiniTournamentRequest, "dequeue_tournament"},
    {"locid.mm.arena",                  "pvp",             "pvp",        BattleingSandbox, State::Requesting,        State::PvPLobby, &CreateSandboxRequest,        "dequeue"},
    {"locid.battlelog.mode.tower",      "tower",           "tower",      BattleingTower,   State::RequestingTower,   State::JoinGame, &CreateTowerRequest,          nullptr,             ViewNames::TowerHub},
    {"locid.mm.bracket",                "bracket",         "bracket",    BattleingBracket, State::RequestingBracket, State::JoinGame, &CreateBracketRequest},
};
// clang-format on
static_assert(std::size(modes) == static_cast<std::size_t>(Request::MatchMode::Bracket) + 1);

} // namespace

const MatchMode& MatchMode::Get(MMRequest::MatchMode mode) {
    // The enum's value is the row number, without a range check. The static_assert above compares
    // only the count, so two swapped rows would compile and give each mode the other's data.
    return modes[static_cast<std::size_t>(mode)];
}

const MatchMode* MatchMode::FindWithoutQueue(std::string_view name) {
    // Names of modes with a queue aren't unique: "pvp" stands in two rows. Skipping those modes
    // makes "pvp" return null, while "tower" finds its row.
    const auto* found = std::ranges::find_if(
        modes, [=](const MatchMode& mode) { return !mode.HasQueue() && mode.name == name; });
    return found == std::end(modes) ? nullptr : found;
}

std::optional<MMRequest::MatchMode> MatchMode::FindByPlayerState(RemotePlayerState playerState) {
    // Several rows share BattleingPvP, so that state yields the "pvp" row even if the battle was a
    // challenge or a tournament. A state without a row, such as Unknown, yields nullopt.
    const auto* found = std::ranges::find(modes, playerState, &MatchMode::playerState);
    if (found == std::end(modes)) return std::nullopt;
    // The distance from the start is the enum's value again: BattleingTower is found at index 7,
    // which is cast back to its mode.
    return static_cast<Request::MatchMode>(found - std::begin(modes));
}
