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

/// A request of the matchmaking, queued or sent.
struct PendingMatchAction {
    ActionPtr action; ///< done once it's answered, or has failed and won't be retried
    int retry = 0;
};

/// The data that the states of the matchmaking share, and the requests that they let the listener send.
struct MatchMakingSharedData {
    /// The player's request, until it's cancelled.
    std::optional<MMRequest> requestingMatch;
    RemotePlayerState myRemotePlayerState = RemotePlayerState::Unknown;
    std::int64_t bannedExpireUnixTimeS = 0;
    /// The captcha that the player has to solve before the match.
    std::optional<CaptchaInfo> captchaInfo;

    // The battle
    std::string connectionIp;
    /// The request that starts the battle, sent once the battle server has accepted the player. Empty for a
    /// battle that is already running.
    std::optional<BattleRequestMessage> jStartGameData;
    /// Set once the battle server has sent it.
    std::optional<BattleGameInfo> battleGameInfo;
    /// The friend whose battle the player wants to watch. Empty when the client resumes watching after a
    /// restart, since the server remembers the friend.
    std::string watchedFriend;

    // The challenge that the player has to answer
    std::string challengeTarget; ///< the friend who sent it
    int artifactLevel = 4;
    bool evolutionPartEnabled = true;

    void SetChallenge(std::string target, int maxArtifactLevel, bool hasEvolutionParts);
    void ClearChallenge();
    /// Clears the data of the last match, except `connectionIp`, `jStartGameData` and the rules
    /// of a challenge.
    void ResetMatchData();

    /// Queues a request. The listener sends one per frame.
    void EnqueueAction(ActionPtr action);
    /// Removes and returns the oldest finished action of this type; null if there is none. The error of a
    /// failed action always has a message. With `needsContent`, an answer without content is an error, too.
    ActionPtr PopActionResult(StoreActionType type, bool needsContent = false);
    /// Removes all actions of this type. Their answers will be ignored.
    void DropActions(StoreActionType type);

    std::deque<std::shared_ptr<PendingMatchAction>> pendingActions;
    /// Actions that have been sent but not yet returned by PopActionResult.
    std::vector<std::shared_ptr<PendingMatchAction>> activeActions;

    /// Delays the next check of the player's state, longer each time.
    void TickRetryCheckMyStates();
    /// Counts how often the player was found busy since they were last idle. From the second time on, the
    /// next check is delayed.
    void CountResumption();
    void ResetRetryCheckMyStates();

    int resumptions = 0; ///< counted since the player was last idle
    int retryCheckMyStates = 0;
    double delayCheckMyStates = 0; ///< in seconds
};

/// Creates the action that declines a friend's challenge.
ActionPtr RejectChallenge();
