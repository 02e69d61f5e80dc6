#include "store/slices/RemoteConfigStateReducer.h"

#include "app/util/CommonExtensions.h"

#include <algorithm>
#include <iterator>

SLICE(RemoteConfigStateReducer, GetRemoteConfigState);

RemoteConfigStateReducer::Value RemoteConfigStateReducer::Next(const Value& old, StoreAction& action) {
    if (!action.Is(StoreActionType::GetRemoteConfig)) return old;
    const Value next = RemoteConfigState::Read(action.answer);
    if (!next) {
        action.error = ApiError::Create(ApiErrorKind::RequestNotJson, "Invalid format");
        return old;
    }
    // The server's formats are added to the built-in ones, and replace those of an earlier configuration.
    auto& formats = CommonExtensions::numberAbbreviations.formats;
    formats = NumberAbbreviationTable().formats;
    std::ranges::copy(next->config.extension.formats, std::back_inserter(formats));
    return next;
}
