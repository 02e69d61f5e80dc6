/*
 * Fetches the configuration, writes its values over the built-in settings, and then lets the
 * player through, holds him back during maintenance or points him to an update. The steps form a
 * chain of dispatched actions and their callbacks: configuration, version data, maintenance
 * window, version comparison, Complete. The configuration is applied before the version request
 * goes out, so that later requests can use its addresses. Errors lead to a popup whose retry
 * starts the chain from the beginning, except while maintenance is being polled, when the next
 * poll is the retry.
 */
#include "startup/RemoteConfigController.h"

#include "app/Main.h"
#include "app/Runner.h"
#include "app/constants/GameConstants.h"
#include "app/util/JsonUtil.h"
#include "config/AppFlags.h"
#include "config/ClientVersion.h"
#include "config/EnvironmentConfig.h"
#include "config/TextKeys.h"
#include "config/TrustedAddresses.h"
#include "engine/core/Frame.h"
#include "engine/core/Reflect.h"
#include "engine/core/Routine.h"
#include "engine/data/Date.h"
#include "engine/platform/Browser.h"
#include "engine/platform/Preferences.h"
#include "localization/LocText.h"
#include "startup/SplashController.h"
#include "startup/TroublePopup.h"
#include "store/GameServerAPI.h"
#include "store/actions/AccountActions.h"
#include "store/config/MaintenanceWindow.h"
#include "store/config/RemoteConfigState.h"
#include "ui/framework/UIHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/texts/MaintenancePopup.h"

REFLECT(RemoteConfigController, Component) {}

std::string RemoteConfigController::OverrideRemoteConfigKey() {
    // For the profile "staging" this is "overrideRemoteConfigUrl_staging".
    return "overrideRemoteConfigUrl_" + EnvironmentConfig::Profile;
}

namespace {

std::string GetRemoteConfigUrl() {
    const std::string other = Preferences::GetText(RemoteConfigController::OverrideRemoteConfigKey());
    if (TrustedAddresses::IsSafe(other)) return other; // earlier versions also saved unsafe ones
    const bool isProduction = EnvironmentConfig::Profile == "production";
    std::string edition;
    // Only production has an edition in its file name: "vexo-app-config-base-production-tak.json"
    // or "-tik.json", but "vexo-app-config-base-staging.json".
    if (isProduction) edition = GameConstants::IsTakBuild ? "-tak" : "-tik";
    return EnvironmentConfig::RemoteConfigUrl + "/vexo-app-config-base-" + EnvironmentConfig::Profile +
           edition + ".json";
}

/// Replaces the built-in addresses and keys with those that the configuration contains.
void ApplyEndpoints(const RemoteConfigState& config) {
    using namespace EnvironmentConfig;
    using State = RemoteConfigState;
    // Each row pairs a reference to a global setting with the getter for its new value, so
    // assigning to `setting` in the loop changes the global itself. A new address needs only a new
    // row.
    static const struct {
        const char* key;
        std::string& setting;
        const std::string& (State::*get)() const;
    } endpoints[] = {
        {"appVersionUri", AppVersionUri, &State::AppVersionUri},
        {"matchMakerPrefix", MatchMakerPrefix, &State::MatchMakerPrefix},
        {"teamPrefix", TeamPrefix, &State::TeamPrefix},
        {"rewardPrefix", RewardPrefix, &State::RewardPrefix},
        {"seasonPrefix", SeasonPrefix, &State::SeasonPrefix},
        {"statePrefix", StatePrefix, &State::StatePrefix},
        {"statsPrefix", StatsPrefix, &State::StatsPrefix},
        {"tiravoPrefix", TiravoPrefix, &State::TiravoPrefix},
        {"localizePrefix", LocalizeAdhocPrefix, &State::LocalizePrefix},
        {"graphQLPrefix", GraphQLPrefix, &State::GraphQLPrefix},
        {"dataTrackingPrefix", DataTrackingPrefix, &State::DataTrackingPrefix},
        {"dataTrackingAPIKey", DataTrackingAPIKey, &State::DataTrackingAPIKey},
        {"storePageUrl", StorePageUrl, &State::StorePageUrl},
        {"battleReplayPrefix", BattleReplayPrefix, &State::BattleReplayPrefix},
        {"vexoAvatarPrefix", VexoAvatarPrefix, &State::VexoAvatarPrefix},
    };
    SandboxUrl = config.SandboxUrl(); // never empty, since it has a default
    for (const auto& [key, setting, get] : endpoints) {
        const std::string& value = (config.*get)();
        // An address that the configuration leaves out keeps its present value.
        if (value.empty()) continue;
        setting = value;
        // The log gets an ellipsis in place of this key, while the addresses are logged in full.
        const bool isSecret = std::string_view(key) == "dataTrackingAPIKey";
        Main::Log(LogChannel::API, "{} from remote config: [{}]", key, isSecret ? "…" : value);
    }
}

void ApplyLimits(const RemoteConfigState& config) {
    using namespace GameConstants;
    using State = RemoteConfigState;
    static const struct {
        const char* key;
        int& setting;
        int (State::*get)() const;
    } limits[] = {
        {"comboCardLimit", ComboCardLimit, &State::ComboCardLimit},
        {"handCardMax", HandCardMax, &State::HandCardMax},
        {"pvpSurrenderRound", PvpSurrenderRound, &State::PvpSurrenderRound},
        {"maxTeams", MaxTeams, &State::MaxTeams},
        {"maxGxpCap", MaxGxpCap, &State::MaxGxpCap},
        {"maxFavoriteFriends", MaxFavoriteFriends, &State::MaxFavoriteFriends},
        {"MaxColiseumSessionPerDay", MaxColiseumSessionPerDay, &State::MaxColiseumSessionPerDay},
    };
    for (const auto& [key, setting, get] : limits) {
        const int value = (config.*get)();
        // Zero and negative numbers count as not given, so the configuration can change a limit
        // but can't set it to 0.
        if (value <= 0) continue;
        setting = value;
        Main::Log(LogChannel::API, "{} from remote config: [{}]", key, value);
    }
}

} // namespace

void RemoteConfigController::StartCheck(Callback<> onCompleted) {
    // Kept in a member because the answer takes several requests, and perhaps a long maintenance.
    // Complete hands it back.
    onComplete = std::move(onCompleted);
    FetchRemoteConfig();
}

void RemoteConfigController::FetchRemoteConfig() {
    // The address is worked out anew for each fetch. That lets a retry go to the default address
    // after OnErrorPopupClosed has deleted the saved one.
    GameServerAPI::Dispatch(StoreActions::GetRemoteConfig(Runner::NoCache(GetRemoteConfigUrl())),
                            ActionCallback(this, &RemoteConfigController::OnRemoteConfigFetched));
}

void RemoteConfigController::OnRemoteConfigFetched(const ActionPtr& action) {
    if (!action->error) return ApplyConfig();
    TroublePopup::Show(*action->error, {this, &RemoteConfigController::OnErrorPopupClosed});
}

void RemoteConfigController::ApplyConfig() {
    const auto config = GameServerAPI::Store()->GetRemoteConfigState();
    // The other address is saved only if the configuration names the profile that is running. It
    // isn't loaded now: the present configuration is still applied below, and the saved address
    // counts from the next fetch on.
    if (config->ProfileName() == EnvironmentConfig::Profile && !config->OverrideRemoteConfigUrl().empty()) {
        Preferences::SetText(OverrideRemoteConfigKey(), config->OverrideRemoteConfigUrl());
    } else {
        // A configuration without another address also withdraws one that was saved earlier.
        Preferences::Delete(OverrideRemoteConfigKey());
    }
    ApplyEndpoints(*config);
    ApplyLimits(*config);
    // This can only switch the backgrounds off. A configuration that doesn't disable them leaves
    // the flag as it is.
    if (config->DisableCustomBG()) AppFlags::EnableEventBG = false;
    GameServerAPI::Dispatch(StoreActions::GetGameVersion(),
                            ActionCallback(this, &RemoteConfigController::OnVersionConfigFetched));
}

void RemoteConfigController::OnVersionConfigFetched(const ActionPtr& action) {
    if (!action->error) return CheckMaintenance(*action);
    TroublePopup::Show(*action->error, {this, &RemoteConfigController::OnErrorPopupClosed});
}

void RemoteConfigController::CheckMaintenance(const StoreAction& action) {
    Main::Log("[FetchMaintenance]: {}", *action.response);
    const std::string& profile = GameServerAPI::Store()->GetRemoteConfigState()->ProfileName();
    // The window is looked up under the name that the configuration gives itself, or under the
    // built-in profile if it gives none.
    const auto window =
        MaintenanceWindow::Parse(*action.response, profile.empty() ? EnvironmentConfig::Profile : profile);
    // The server's time, since the device's clock may be wrong or changed by the player.
    const std::int64_t now = (action.answeredAt.IsSet() ? action.answeredAt : Date::Now()).Seconds();
    // Returning here interrupts the chain. The poll picks it up again by calling this method with
    // a newer answer.
    if (window && window->Includes(now)) return WaitForMaintenance(*window, now);
    // A popup is left over if an earlier round found maintenance. It has to go before the version
    // check, which may show a popup of its own.
    if (maintenancePopup) maintenancePopup->GetObject()->Destroy();
    CheckVersion();
}

void RemoteConfigController::WaitForMaintenance(const MaintenanceWindow& window, std::int64_t now) {
    // Each poll during maintenance comes through here, so the popup is created once and afterwards
    // only gets the new remaining time and message.
    if (!maintenancePopup) {
        Main::Log("Server is Maintenancing");
        maintenancePopup = UIHelper::New<MaintenancePopup>("MaintenancePopup", nullptr);
    }
    const std::int64_t secondsLeft = window.to ? *window.to - now : 0; // 0 if the end isn't known
    maintenancePopup->Show(static_cast<double>(secondsLeft), window.message);
    // With 12 seconds left, the next poll comes after 13, just past the end. With 300 seconds
    // left, or an unknown end, it comes after 30, so an end that is moved forward is noticed soon.
    const bool endsSoon = window.to && secondsLeft < maxPollInterval;
    StartRoutine(PollMaintenance(static_cast<double>(endsSoon ? secondsLeft + 1 : maxPollInterval)));
}

Routine RemoteConfigController::PollMaintenance(double seconds) {
    // Unscaled, so that the wait doesn't depend on the speed of game time.
    co_await UnscaledSeconds(seconds);
    GameServerAPI::Dispatch(StoreActions::GetGameVersion(),
                            ActionCallback(this, &RemoteConfigController::OnMaintenancePolled));
}

void RemoteConfigController::OnMaintenancePolled(const ActionPtr& action) {
    if (!action->error) return CheckMaintenance(*action);
    // A failed poll shows no error, unlike a failed first request. The maintenance popup stays,
    // and the next attempt follows after the longest interval.
    StartRoutine(PollMaintenance(static_cast<double>(maxPollInterval)));
}

void RemoteConfigController::CheckVersion() {
    const Json& versions = GameServerAPI::Store()->GetRemoteConfigState()->appVersion;
    if (!versions.IsObject()) return ShowError("Invalid config");
    const Json& platform = versions[SplashController::GetPlatformName()];
    // A platform without an entry stops the player with an error, since there is nothing to
    // compare his version with.
    if (!platform.IsObject()) return ShowError("Couldn't fetch remote config for this patform");

    const ClientVersion current(EnvironmentConfig::VersionCode);
    const ClientVersion latest(platform["latestVersion"].Text());
    const ClientVersion compatible(platform["compatibleVersion"].Text());
    Main::Log("currentClientVersion: {}", current.ToString());
    Main::Log("latestVersion: {}", latest.ToString());
    Main::Log("compatibleVersion: {}", compatible.ToString());

    // The protocol number must be equal. A higher one is as unusable as a lower one.
    const bool isSameProtocol =
        JsonUtil::GetInt(platform, "sver") == GameConstants::ServerCompatibilityVersion;
    if (isSameProtocol && current.IsAtLeast(latest)) return Complete();
    Main::LogWarning("New version available.");
    // Suppose the latest version is 1.4 and the compatible one 1.2. With the same protocol, 1.4
    // passes above, 1.3 gets an offer that can be declined, and 1.1 must update. With another
    // protocol, even 1.4 must update.
    const bool canKeepPlaying = isSameProtocol && current.IsAtLeast(compatible);
    ShowNewVersionPopup(!canKeepPlaying);
}

void RemoteConfigController::ShowNewVersionPopup(bool isForced) {
    const std::string title = LocText::Get("locid.update.msg", "A new version is here!");
    const std::string updateNow = LocText::Get(TextKeys::UpdateNow, "Update now");
    if (isForced) {
        // There is no second choice here, and Back doesn't close the popup, so the only way on is
        // GoToStore.
        UIManager::Instance()->ShowMessagePopup(
            title, LocText::Get("locid.update.needed", "Update to keep playing."),
            {this, &RemoteConfigController::GoToStore},
            {.confirmText = updateNow, .stackPopup = false, .closesOnBack = false});
    } else {
        UIManager::Instance()->ShowConfirmPopup(title, LocText::Get("locid.update.offer", "Update now?"),
                                                {this, &RemoteConfigController::OnUpdateChoice},
                                                {.confirmText = updateNow,
                                                 .cancelText = LocText::Get(TextKeys::Later, "Later"),
                                                 .stackPopup = false});
    }
}

void RemoteConfigController::OnUpdateChoice(bool isAccepted) {
    if (isAccepted) {
        GoToStore();
    } else {
        // Declining continues the start as if the client were up to date. This is reached only
        // from the popup that isn't forced.
        Complete();
    }
}

void RemoteConfigController::GoToStore() {
    Main::LogWarning("ForceUpdate: Need go to store");
    // ApplyEndpoints may have replaced this page with the configuration's.
    const std::string& page = EnvironmentConfig::StorePageUrl;
    const bool isOpen = Browser::Open(page);
    // The game ends even after an optional update was accepted, so `onComplete` isn't called on
    // this path.
    if (isOpen) return Frame::Quit();
    // No browser opened, so the popup shows the address.
    UIManager::Instance()->ShowMessagePopup(
        "", page, &Frame::Quit, {.confirmText = LocText::Get(TextKeys::Exit, "Exit"), .closesOnBack = false});
}

void RemoteConfigController::ShowError(const std::string& message) {
    TroublePopup::Show(message, {this, &RemoteConfigController::OnErrorPopupClosed});
}

void RemoteConfigController::OnErrorPopupClosed(bool isRetry) {
    if (!isRetry) return Frame::Quit();
    // A saved address may be the cause of the error. Without this, each retry would load from it
    // again.
    Preferences::Delete(OverrideRemoteConfigKey());
    FetchRemoteConfig();
}

void RemoteConfigController::Complete() {
    // The member is emptied before the call, so a callback that starts another check doesn't have
    // its new callback wiped out afterwards.
    const Callback<> completed = std::exchange(onComplete, {});
    completed();
}
