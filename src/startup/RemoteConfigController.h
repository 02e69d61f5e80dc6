#pragma once

#include "engine/core/Component.h"
#include "store/StoreAction.h"

class MaintenancePopup;
struct MaintenanceWindow;

/// Loads the remote configuration before the player signs in, and applies its addresses and limits. Keeps the
/// player from continuing during maintenance, or if the client is too old for the servers. It is a part of
/// the splash scene.
class RemoteConfigController : public Component {
public:
    /// Calls back when the player may continue. Until then, a popup says what to do.
    void StartCheck(Callback<> onCompleted);

    /// Key of the preference that can contain another address to load the configuration from. Each
    /// environment has its own.
    static std::string OverrideRemoteConfigKey();

private:
    // Each of these steps starts the next one.
    void FetchRemoteConfig();
    void OnRemoteConfigFetched(const ActionPtr& action);
    void ApplyConfig();
    void OnVersionConfigFetched(const ActionPtr& action);
    void CheckMaintenance(const StoreAction& action);
    void CheckVersion();
    void Complete();

    void WaitForMaintenance(const MaintenanceWindow& window, std::int64_t now);
    /// Waits, and then checks again whether the maintenance is over.
    Routine PollMaintenance(double seconds);
    void OnMaintenancePolled(const ActionPtr& action);

    void ShowNewVersionPopup(bool isForced);
    void OnUpdateChoice(bool isAccepted);
    void GoToStore();

    void ShowError(const std::string& message);
    void OnErrorPopupClosed(bool isRetry);

    static constexpr std::int64_t maxPollInterval = 30; ///< seconds

    Callback<> onComplete;
    /// Null unless there is maintenance
    Ref<MaintenancePopup> maintenancePopup;
};
