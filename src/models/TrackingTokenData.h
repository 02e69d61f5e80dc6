#pragma once

#include "models/ResponseData.h"

#include <cstdint>
#include <string>

/// How far the server trusts that a person is playing.
enum class TrackingTokenState { Empty, Ok, Banned, CaptchaRequired, Error5xx };

/// What came of the last check of the player: a token, a captcha to solve, or a ban.
class TrackingTokenData : public ResponseData {
public:
    std::string_view GetName() const override { return "TrackingTokenData"; }

    TrackingTokenState state = TrackingTokenState::Empty;
    /// The HTTP status that made the state Error5xx.
    std::int64_t serverErrorCode = 0;
    /// The reward of a solved captcha.
    std::string trackingToken;
    std::string lastestCheckinCode;
    /// The captcha's picture as the server sent it.
    std::string lastestPuzzle;
    /// How often the player may still try; -1 when not known.
    int remain = -1;
    /// As the server gives it; -1 without a ban.
    std::int64_t banUntil = -1;
    /// What the last check during play came to: "yes" or "no".
    std::string lastestIngameCode;

    /// Fills texts that are empty here from an older value.
    void MergeOld(const TrackingTokenData& old);
};
