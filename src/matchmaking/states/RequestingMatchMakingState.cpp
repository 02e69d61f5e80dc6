/*
 * Enqueues the ticket request of the chosen MatchMode in OnEnter, and waits in Tick for its
 * answer. A good ticket leads through GoToBattleServer to the mode's next state, an error to Fail.
 * Both methods need sharedData->requestingMatch, so it has to stay set as long as this state is
 * current.
 */
#include "matchmaking/states/RequestingMatchMakingState.h"

#include "config/AppFlags.h"
#include "config/Services.h"
#include "config/TrustedAddresses.h"
#include "matchmaking/MatchModes.h"

void RequestingMatchMakingState::OnEnter() {
    const MMRequest& request = *sharedData->requestingMatch;
    const MatchMode& mode = MatchMode::Get(request.matchMode);
    Track(mode.HasQueue() ? "pvp" : mode.name, "queue:start");
    // Otherwise later states could take the info of an earlier battle for the new one.
    sharedData->battleGameInfo.reset();
    const ActionPtr ticket = mode.createTicketRequest(request);
    // The action type depends on the mode, so it is kept for Tick to pick the matching answer.
    ticketActionType = static_cast<StoreActionType>(ticket->actionType);
    sharedData->EnqueueAction(ticket);
}

MatchMakingStateType RequestingMatchMakingState::Tick() {
    const MatchMode& mode = MatchMode::Get(sharedData->requestingMatch->matchMode);
    const bool isSandbox = mode.playerState == RemotePlayerState::BattleingSandbox;
    const bool needsContent = !isSandbox; // the address of the battle server
    const ActionPtr ticket = sharedData->PopActionResult(ticketActionType, needsContent);
    if (!ticket) return stateType;
    Track(mode.name, ticket->error ? "queue:error" : "queue:ok");
    if (ticket->error) {
        // A creature of the team may have been banned meanwhile, so the home scene has to check the team.
        if (ticket->error->IsRefusal()) AppFlags::RequestSyncCurrentTeam = true;
        return Fail(*ticket->error);
    }
    // With a queue, the ticket only lets the player wait for an opponent, so joining doesn't start
    // here.
    if (!mode.HasQueue()) Track(mode.name, "join:start");

    const std::string sandbox = isSandbox ? Services::Get("sandboxBattleServer") : "";
    // A configured sandbox address takes precedence over the one in the ticket. If none is
    // configured, the ticket's address is used as in other modes.
    if (!sandbox.empty()) return GoToBattleServer(mode, sandbox);
    const std::string connection = ticket->answer["connection"].Text();
    TrustedAddresses::AddBattleServer(connection, *ticket->apiUrl);
    return GoToBattleServer(mode, connection);
}
