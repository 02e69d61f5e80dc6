#pragma once

#include "battle/net/BattleMessages.h"
#include "models/battle/BattleGameInfo.h"
#include "models/battle/CaptchaInfo.h"
#include "models/battle/IPlayerStateClient.h"
#include "store/StoreAction.h"

#include <cstdint>
#include <deque>
#include <memory>
#include <optional>
#include <string>
#include <vector>

enum class StoreActionType;

/// A request on its way.
struct PendingMatchAction {
    ActionPtr action; ///< Done once there is an answer, or an error that no further try follows.
    int retry = 0;
};

/// What the states of the matchmaking share: what one of them learns for the next, and the requests that they
/// send through MatchMakingListener.
struct MatchMakingSharedData {
    /// What the player asked for, as long as he wants it.
    std::optional<MMRequest> requestingMatch;
    RemotePlayerState myRemotePlayerState = RemotePlayerState::Unknown;
    std::int64_t bannedExpireUnixTimeS = 0;
    /// What stands between the player and his match.
    std::optional<CaptchaInfo> captchaInfo;

    // The battle
    std::string connectionIp;
    /// Starts it once the battle server knows the player. None for one that goes on already.
    std::optional<BattleRequestMessage> jStartGameData;
    /// Its header, once the battle server has told it.
    std::optional<BattleGameInfo> battleGameInfo;
    /// Whose battle the player wants to watch. Empty when the server knows it already.
    std::string watchedFriend;

    // A friend's challenge that waits for the player's answer
    std::string challengeTarget; ///< The friend.
    int artifactLevel = 4;
    bool evolutionPartEnabled = true;

    void SetChallenge(std::string target, int maxArtifactLevel, bool hasEvolutionParts);
    void ClearChallenge();
    /// Forgets the match, but not where it is.
    void ResetMatchData();

    // Requests. The listener sends one a frame.
    void EnqueueAction(ActionPtr action);
    /// Takes out the oldest of this type that is done; none while there is none. What went wrong has an error
    /// with a text, also an answer without content where there has to be some.
    ActionPtr PopActionResult(StoreActionType type, bool needsContent = false);
    /// Nobody wants the answers any more.
    void DropActions(StoreActionType type);

    std::deque<std::shared_ptr<PendingMatchAction>> pendingActions;
    /// Sent, and not yet taken out.
    std::vector<std::shared_ptr<PendingMatchAction>> activeActions;

    /// The player's state couldn't be settled: the next attempt waits, each time longer.
    void TickRetryCheckMyStates();
    /// The same, but the first such round is free.
    void CountResumption();
    void ResetRetryCheckMyStates();

    int resumptions = 0; ///< Since the player was idle.
    int retryCheckMyStates = 0;
    double delayCheckMyStates = 0; ///< Seconds.
};

/// Creates the action that declines a friend's challenge.
ActionPtr RejectChallenge();
