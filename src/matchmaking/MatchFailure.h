#pragma once

#include <string>

struct ApiError;

/// Why the matchmaking failed: a cause for the log, and a localized message for the player.
struct MatchFailure {
    struct Kind {
        const char* textKey;
        const char* cause;
    };

    MatchFailure() = default;
    MatchFailure(const Kind& kind);
    /// If the server has refused the request, `message` is its explanation.
    MatchFailure(const ApiError& error);
    /// Uses a localized text for both the message and the log.
    MatchFailure(const std::string& text)
        : cause(text)
        , message(text) {}

    static constexpr Kind NoConnection{"locid.mm.connectfailed", "No Connection."};
    static constexpr Kind ConnectFailed{"locid.mm.connectfailed", "Unable to connect to server"};
    static constexpr Kind Terminated{"locid.mm.connectfailed", "Connection terminated"};
    static constexpr Kind InvalidAction{"locid.mm.notnow", "Invalid action."};
    static constexpr Kind ServerBusy{"locid.mm.serverbusy",
                                     "Our server is busy right now. Please try again later."};
    static constexpr Kind ChallengeTimeout{"locid.mm.unanswered", "Request Timeout"};
    static constexpr Kind BattleTimeout{"locid.mm.nostart", "Request battle timeout"};
    static constexpr Kind PvEQueuing{"locid.mm.nostart", "Something wrong when queuing PvE battle"};
    static constexpr Kind InvalidConnection{"locid.mm.nostart", "Invalid connectionIp"};
    static constexpr Kind InvalidPlayerState{"locid.mm.nostart", "Invalid PlayerState"};
    static constexpr Kind NoGameInfo{"locid.mm.nostart", "Request game info failed"};
    static constexpr Kind InvalidData{"locid.mm.nostart", "Invalid Data"};

    std::string cause;
    std::string message;
};
