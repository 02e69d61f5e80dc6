#pragma once

#include <string>

struct ApiError;

/// Why the matchmaking gave up: a cause for the log, and what the player is told in his language.
struct MatchFailure {
    struct Known {
        const char* textKey;
        const char* cause;
    };

    MatchFailure() = default;
    /// One of those below.
    MatchFailure(const Known& known);
    /// A server's refusal is told in its own words.
    MatchFailure(const ApiError& error);
    /// What is made for the player goes to the log, too.
    MatchFailure(const std::string& text)
        : cause(text)
        , message(text) {}

    static constexpr Known NoConnection{"locid.mm.connectfailed", "No Connection."};
    static constexpr Known ConnectFailed{"locid.mm.connectfailed", "Unable to connect to server"};
    static constexpr Known Terminated{"locid.mm.connectfailed", "Connection terminated"};
    static constexpr Known InvalidAction{"locid.mm.notnow", "Invalid action."};
    static constexpr Known ServerBusy{"locid.mm.serverbusy",
                                      "Our server is busy right now. Please try again later."};
    static constexpr Known ChallengeTimeout{"locid.mm.unanswered", "Request Timeout"};
    static constexpr Known BattleTimeout{"locid.mm.nostart", "Request battle timeout"};
    static constexpr Known PvEQueuing{"locid.mm.nostart", "Something wrong when queuing PvE battle"};
    static constexpr Known InvalidConnection{"locid.mm.nostart", "Invalid connectionIp"};
    static constexpr Known InvalidPlayerState{"locid.mm.nostart", "Invalid PlayerState"};
    static constexpr Known NoGameInfo{"locid.mm.nostart", "Request game info failed"};
    static constexpr Known InvalidData{"locid.mm.nostart", "Invalid Data"};

    std::string cause;
    std::string message;
};
