#include "matchmaking/MatchFailure.h"

#include "localization/LocText.h"
#include "store/ApiError.h"
#include "store/ErrorText.h"

MatchFailure::MatchFailure(const Known& known)
    : cause(known.cause)
    , message(LocText::Get(known.textKey)) {}

MatchFailure::MatchFailure(const ApiError& error)
    : cause(error.errorMessage)
    , message(ErrorText(error)) {}
