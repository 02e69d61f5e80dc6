#pragma once

#include "models/ResponseData.h"

#include <cstdint>
#include <string>

/// The server's verdict on whether a human is playing.
enum class TrackingTokenState { Empty, Ok, Banned, CaptchaRequired, Error5xx };

/// The result of the last check whether a human is playing: a token, a captcha to solve, or a ban.
class TrackingTokenData : public ResponseData {
public:
    std::string_view GetName() const override { return "TrackingTokenData"; }

    TrackingTokenState state = TrackingTokenState::Empty;
    /// The HTTP status, if `state` is Error5xx.
    std::int64_t serverErrorCode = 0;
    /// The token that the server gives for a solved captcha.
    std::string trackingToken;
    std::string lastestCheckinCode;
    /// The captcha's picture as the server sent it.
    std::string lastestPuzzle;
    /// The number of attempts left; -1 if it isn't known.
    int remain = -1;
    /// When the ban ends, in the server's format; -1 without a ban.
    std::int64_t banUntil = -1;
    /// The result of the last check during a battle: "yes" or "no".
    std::string lastestIngameCode;

    /// Copies strings that are empty here from `old`.
    void MergeOld(const TrackingTokenData& old);
};
