#pragma once

#include "engine/core/Component.h"
#include "store/StoreAction.h"

class MaintenancePopup;
struct MaintenanceWindow;

/// Fetches the remote configuration before anybody signs in and puts its addresses and limits into effect. It
/// holds the player back while the servers are in maintenance, and when the client is too old for them. The
/// splash scene has one.
class RemoteConfigController : public Component {
public:
    /// Calls back when the player may go on. Until then he is on a popup that says what he can do.
    void StartCheck(Callback<> onCompleted);

    /// Under which the address of another configuration is kept for the next start of this environment.
    static std::string OverrideRemoteConfigKey();

private:
    // Each step begins the next.
    void FetchRemoteConfig();
    void OnRemoteConfigFetched(const ActionPtr& action);
    void ApplyConfig();
    void OnVersionConfigFetched(const ActionPtr& action);
    void CheckMaintenance(const StoreAction& action);
    void CheckVersion();
    void Complete();

    void WaitForMaintenance(const MaintenanceWindow& window, std::int64_t now);
    /// Looks again later, until the servers are open.
    Routine PollMaintenance(double seconds);
    void OnMaintenancePolled(const ActionPtr& action);

    void ShowNewVersionPopup(bool isForced);
    void OnUpdateChoice(bool isAccepted);
    void GoToStore();

    void ShowError(const std::string& message);
    void OnErrorPopupClosed(bool isRetry);

    static constexpr std::int64_t maxPollInterval = 30; ///< seconds

    Callback<> onComplete;
    /// While the servers are closed.
    Ref<MaintenancePopup> maintenancePopup;
};
