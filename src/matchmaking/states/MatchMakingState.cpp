#include "matchmaking/states/MatchMakingState.h"

#include "app/analytics/AnalyticManager.h"
#include "app/analytics/AnalyticsEvents.h"
#include "battle/net/BattleRequestFactory.h"
#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "matchmaking/MatchModes.h"
#include "matchmaking/states/ChallengingMatchMakingState.h"
#include "matchmaking/states/ConnectedMatchMakingState.h"
#include "matchmaking/states/IdleMatchMakingState.h"
#include "matchmaking/states/JoinGameMatchMakingState.h"
#include "matchmaking/states/NoneMatchMakingState.h"
#include "matchmaking/states/PvPExitingMatchMakingState.h"
#include "matchmaking/states/PvPLobbyMatchMakingState.h"
#include "matchmaking/states/ReadyMatchMakingState.h"
#include "matchmaking/states/RequestedMatchMakingState.h"
#include "matchmaking/states/RequestingMatchMakingState.h"
#include "matchmaking/states/ResponseChallengeMatchMakingState.h"
#include "matchmaking/states/WaitingMatchMakingState.h"
#include "matchmaking/states/WatchFriendPvPMatchMakingState.h"

// The log shows these names.
REFLECT(MatchMakingStateType) {
    using enum MatchMakingStateType;
    VALUES(None, Connected, Idle, Banned, ResponseChallenge, Challenging, RequestingCampain, RequestingTower,
           RequestingBracket, Requesting, PvPLobby, PvPExiting, Requested, RequestingWatchFriendPvP, JoinGame,
           Ready, Waiting, Error);
}

namespace {

/// Lasts until a screen has shown the error to the player. If none does, the state ends by itself after some
/// seconds, since the player may have a battle to return to, or a challenge to answer.
class ErrorMatchMakingState final : public MatchMakingState {
public:
    void OnEnter() override { begin = Clock::RealTime(); }
    MatchMakingStateType Tick() override {
        constexpr double patience = 10;
        return Clock::RealTime() - begin > patience ? MatchMakingStateType::None : stateType;
    }

private:
    double begin = 0;
};

template <class State = MatchMakingState>
std::unique_ptr<MatchMakingState> Make() {
    return std::make_unique<State>();
}

/// Creates the states, in the order of MatchMakingStateType.
constexpr std::unique_ptr<MatchMakingState> (*makers[])() = {
    &Make<NoneMatchMakingState>,              // the first state, and the next one after each failure
    &Make<ConnectedMatchMakingState>,         // resumes what the player is doing on the server
    &Make<IdleMatchMakingState>,              // from here, the player can request battles
    &Make<>,                                  // Banned: lasts until PopError
    &Make<ResponseChallengeMatchMakingState>, // a friend has challenged the player
    &Make<ChallengingMatchMakingState>,       // the player has challenged a friend
    &Make<RequestingMatchMakingState>,        // requests a ticket for the campaign,
    &Make<RequestingMatchMakingState>,        // a tower,
    &Make<RequestingMatchMakingState>,        // a bracket,
    &Make<RequestingMatchMakingState>,        // or a queue
    &Make<PvPLobbyMatchMakingState>,          // waits in that queue
    &Make<PvPExitingMatchMakingState>,        // leaves a queue from an earlier run
    &Make<RequestedMatchMakingState>,
    &Make<WatchFriendPvPMatchMakingState>,
    &Make<JoinGameMatchMakingState>,
    &Make<ReadyMatchMakingState>, // loads the battle's scenes
    &Make<WaitingMatchMakingState>,
    &Make<ErrorMatchMakingState>,
};
static_assert(std::size(makers) == static_cast<std::size_t>(MatchMakingStateType::Count));

} // namespace

std::unique_ptr<MatchMakingState> MatchMakingState::Create(MatchMakingStateType stateType,
                                                           MatchMakingSharedData& sharedData) {
    std::unique_ptr<MatchMakingState> state = makers[static_cast<std::size_t>(stateType)]();
    state->stateType = stateType;
    state->sharedData = &sharedData;
    return state;
}

MatchMakingStateType MatchMakingState::Fail(MatchFailure why) {
    failure = std::move(why);
    return MatchMakingStateType::Error;
}

MatchMakingStateType MatchMakingState::GoToBattleServer(const MatchMode& mode,
                                                        const std::string& connection) {
    sharedData->connectionIp = connection;
    sharedData->jStartGameData = BattleRequestFactory::StartGame(mode.startCommand);
    sharedData->myRemotePlayerState = mode.playerState;
    return mode.nextState;
}

void MatchMakingState::Track(const std::string& mode, const std::string& status) {
    AnalyticManager::AddTrackEvent(AnalyticsEvents::MatchMaking(mode, status));
}
