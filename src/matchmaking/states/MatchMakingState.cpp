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

// Their names go to the log.
REFLECT(MatchMakingStateType) {
    using enum MatchMakingStateType;
    VALUES(None, Connected, Idle, Banned, ResponseChallenge, Challenging, RequestingCampain, RequestingTower,
           RequestingBracket, Requesting, PvPLobby, PvPExiting, Requested, RequestingWatchFriendPvP, JoinGame,
           Ready, Waiting, Error);
}

namespace {

/// Lasts until a screen has told the player. Where none does, it ends by itself: he may have a battle to
/// return to, or be challenged by a friend.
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

/// In the order of MatchMakingStateType.
constexpr std::unique_ptr<MatchMakingState> (*makers[])() = {
    &Make<NoneMatchMakingState>,              // the start, and after every failure
    &Make<ConnectedMatchMakingState>,         // goes on with what the server knows of the player
    &Make<IdleMatchMakingState>,              // free; from here the player asks for battles
    &Make<>,                                  // Banned, until somebody presses again
    &Make<ResponseChallengeMatchMakingState>, // a friend challenges the player
    &Make<ChallengingMatchMakingState>,       // the player challenges a friend
    &Make<RequestingMatchMakingState>,        // a ticket for the campaign,
    &Make<RequestingMatchMakingState>,        // a tower,
    &Make<RequestingMatchMakingState>,        // a bracket,
    &Make<RequestingMatchMakingState>,        // or a queue
    &Make<PvPLobbyMatchMakingState>,          // in that queue
    &Make<PvPExitingMatchMakingState>,        // leaves a queue from before the start
    &Make<RequestedMatchMakingState>,
    &Make<WatchFriendPvPMatchMakingState>,
    &Make<JoinGameMatchMakingState>,
    &Make<ReadyMatchMakingState>, // leaves for the battle's scenes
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
