#include "matchmaking/MatchFailure.h"

#include "app/text/RichText.h"
#include "localization/LocText.h"
#include "store/ApiError.h"

MatchFailure::MatchFailure(const Known& known)
    : cause(known.cause)
    , message(LocText::Get(known.textKey)) {}

MatchFailure::MatchFailure(const ApiError& error)
    : cause(error.errorMessage) {
    if (error.IsRefusal()) {
        message = RichText::StripTags(error.errorMessage);
    } else {
        message = LocText::Get(error.IsSilence() ? "locid.trouble.noanswer" : "locid.trouble.badanswer");
    }
}
