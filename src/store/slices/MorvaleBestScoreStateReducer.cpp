/*
 * Replaces the best scores with the answer to a request by world, or keeps the old ones and
 * reports an error if that answer can't be read.
 */
#include "store/slices/MorvaleBestScoreStateReducer.h"

SLICE(MorvaleBestScoreStateReducer, GetMorvaleBestScore);

MorvaleBestScoreStateReducer::Value MorvaleBestScoreStateReducer::Next(const Value& old,
                                                                       StoreAction& action) {
    if (!action.Is(StoreActionType::GetMorvaleBestScoreByWorld)) return old;
    const Value next = MorvaleBestScoreData::FromJson(action.answer);
    if (next) return next;
    action.error = ApiError::Create(ApiErrorKind::RequestNotJson, "Invalid format");
    return old;
}
