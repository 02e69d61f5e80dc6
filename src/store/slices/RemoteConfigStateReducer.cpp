#include "store/slices/RemoteConfigStateReducer.h"

#include "app/util/CommonExtensions.h"

SLICE(RemoteConfigStateReducer, GetRemoteConfigState);

RemoteConfigStateReducer::Value RemoteConfigStateReducer::Next(const Value& old, StoreAction& action) {
    if (!action.Is(StoreActionType::GetRemoteConfig)) return old;
    const Value next = RemoteConfigState::Read(action.answer);
    if (!next) {
        action.error = ApiError::Create(ApiErrorKind::RequestNotJson, "Invalid format");
        return old;
    }
    CommonExtensions::numberAbbreviations = next->config.extension;
    return next;
}
