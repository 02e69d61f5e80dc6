/*
 * Pairs a raw cause for the log with localized text, from a fixed kind or a server error.
 */
#include "matchmaking/MatchFailure.h"

#include "localization/LocText.h"
#include "store/ApiError.h"
#include "store/ErrorText.h"

MatchFailure::MatchFailure(const Kind& kind)
    : cause(kind.cause)
    , message(LocText::Get(kind.textKey)) {}

MatchFailure::MatchFailure(const ApiError& error)
    : cause(error.errorMessage)
    , message(ErrorText(error)) {}
