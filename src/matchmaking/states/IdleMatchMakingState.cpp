/*
 * Polls the player's own state every 15 seconds and collects friend states in friendStates, which
 * FindFriend reads. Tick takes in friend answers first, then Poll may call OnMyStates to choose
 * the next state. OnEnter restarts the polling and clears the old challenge but leaves
 * friendStates alone, so the map outlasts visits to other states. Both ways of changing the map
 * emit OnOnlineUsersChanged.
 */
#include "matchmaking/states/IdleMatchMakingState.h"

#include "app/HomeEvents.h"
#include "config/TrustedAddresses.h"
#include "models/LocalPlayerProfile.h"
#include "models/social/FriendData.h"
#include "store/GameServerAPI.h"
#include "store/actions/MatchActions.h"
#include "store/actions/StoreActionType.h"

IdleMatchMakingState::IdleMatchMakingState() {
    GameServerAPI::RegisterStateChangeEvent<FriendData>(this, &IdleMatchMakingState::OnFriendsChanged);
}

void IdleMatchMakingState::OnEnter() {
    StartPolling();
    sharedData->ClearChallenge();
}

MatchMakingStateType IdleMatchMakingState::Tick() {
    UpdateFriendStates();
    return Poll(15'000);
}

MatchMakingStateType IdleMatchMakingState::OnMyStates(const MyStatesData& mine) {
    if (mine.state == MMState::Idle) return stateType;
    if (mine.state != MMState::Challenged) return MatchMakingStateType::Connected;
    // Accepting a challenge sends the active team, so without one the challenge is declined
    // without asking the player. Going to None lets the rejection leave the queue before the
    // server is polled again.
    if (LocalPlayerProfile::Instance()->GetCommonData().activeTeam.empty()) {
        Track("challenge", "reject:auto");
        sharedData->EnqueueAction(RejectChallenge());
        return MatchMakingStateType::None;
    }
    sharedData->SetChallenge(mine.friendID, mine.artifactLevel, mine.evolutionPartEnabled);
    sharedData->myRemotePlayerState = RemotePlayerState::Challenged;
    return MatchMakingStateType::ResponseChallenge;
}

void IdleMatchMakingState::UpdateFriendStates() {
    ActionPtr answer = sharedData->PopActionResult(StoreActionType::FriendsStates);
    const bool hasAllFriends = answer != nullptr;
    // A partial answer is looked for only if there is no full one, so it updates the map in a
    // later frame.
    if (!hasAllFriends) answer = sharedData->PopActionResult(StoreActionType::FriendStates);
    if (!answer || answer->error) return;
    const auto received = FriendsStatesData::FromJson(answer->answer);
    if (!received) return;
    // Only a full answer that was parsed gets here, so a failed request keeps the old states.
    if (hasAllFriends) friendStates.Clear();
    for (const auto& [player, state] : received->friends) {
        TrustedAddresses::AddBattleServer(state.serverIp, *answer->apiUrl);
        friendStates[player] = state;
    }
    HomeEvents::Emit(HomeEventId::OnOnlineUsersChanged);
}

void IdleMatchMakingState::OnFriendsChanged(const std::shared_ptr<const FriendData>& old,
                                            const std::shared_ptr<const FriendData>& now) {
    bool isChanged = false;
    for (const FriendEntry& entry : old->entries) {
        if (now->Contains(entry.clientId)) continue;
        // A removed friend whose state was never received doesn't cause an event.
        const bool wasKnown = friendStates.Remove(entry.clientId);
        isChanged = isChanged || wasKnown;
    }
    if (isChanged) HomeEvents::Emit(HomeEventId::OnOnlineUsersChanged);
}
