/*
 * Registers the check's result and its states for reflection, and carries texts from an earlier
 * result into a newer one that lacks them.
 */
#include "models/TrackingTokenData.h"

#include "engine/core/Reflect.h"

REFLECT(TrackingTokenState) {
    VALUES(Empty, Ok, Banned, CaptchaRequired, Error5xx);
}
REFLECT(TrackingTokenData) {
    FIELDS(state, serverErrorCode, trackingToken, lastestCheckinCode, lastestPuzzle, remain, banUntil,
           lastestIngameCode);
}

void TrackingTokenData::MergeOld(const TrackingTokenData& old) {
    // The state, the error code, `remain` and `banUntil` aren't merged, so an old ban can't
    // override the new verdict.
    for (const auto field : {&TrackingTokenData::trackingToken, &TrackingTokenData::lastestCheckinCode,
                             &TrackingTokenData::lastestPuzzle, &TrackingTokenData::lastestIngameCode}) {
        if ((this->*field).empty()) this->*field = old.*field;
    }
}
