/*
 * Loads the wheel and stores it with the player and the midnight it is valid for. GetWheelData
 * checks both on each call, so an outdated wheel disappears without a timer or a reset.
 */
#include "economy/wheel/WheelService.h"

#include "engine/core/Reflect.h"
#include "engine/data/JsonRecord.h"
#include "localization/LocText.h"
#include "models/LoginData.h"
#include "store/ErrorText.h"
#include "store/GameServerAPI.h"
#include "store/actions/RewardActions.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/texts/TimeLeft.h"

REFLECT(WheelService, Component) {}

const UserWheelData* WheelService::GetWheelData() const {
    // A wheel loaded on Monday has Tuesday 0:00 as its midnight. On Tuesday NextMidnight returns
    // Wednesday 0:00, so the two differ and the result is null.
    const bool isCurrent = wheelData && midnight == TimeLeft::NextMidnight() &&
                           owner == GameServerAPI::Store()->GetLoginData()->userId;
    return isCurrent ? &*wheelData : nullptr;
}

Task<bool> WheelService::LoadData(LoadOptions options) {
    static constexpr const char* loadingTag = "load_wheel";
    if (options.showsLoading) UIManager::Instance()->ShowLoading(loadingTag);
    constexpr double noTimeout = -1;
    const auto asking = GameServerAPI::DispatchReducedAsync(StoreActions::GetUserTodayWheel(), noTimeout);
    const ActionPtr answer = co_await asking;
    if (options.showsLoading) UIManager::Instance()->HideLoading(loadingTag);
    // Must come before the data is stored, or the earlier player's wheel would be saved under the
    // current player's ID.
    if (answer->isOfEarlierPlayer) co_return false;

    const auto read = answer->error ? std::nullopt : JsonRecord::Read<UserWheelData>(answer->answer);
    if (read) {
        // The wheel is only valid for this player, and until midnight.
        wheelData = *read;
        owner = GameServerAPI::Store()->GetLoginData()->userId;
        midnight = TimeLeft::NextMidnight();
    } else if (options.reportsErrors) {
        // If the response has no error but can't be read, a default ApiError supplies the text.
        UIManager::Instance()->ShowMessagePopup(LocText::Error(),
                                                ErrorText(answer->error.value_or(ApiError())));
    }
    onLoaded();
    co_return GetWheelData() != nullptr;
}
