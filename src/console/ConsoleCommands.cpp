/*
 * Defines the developer commands and builds the list that the console shows. CommandRow writes the
 * inputs into a command's reflected fields and then calls Run, which it skips if a value is
 * invalid. So a member becomes an input only if it is listed in FIELDS, and Run can rely on parsed
 * values. The command objects live as long as the list, so their fields keep their values between
 * runs.
 */
#include "app/Main.h"
#include "app/kit/DeeplinkContainer.h"
#include "app/util/CommonUtil.h"
#include "battle/hud/playground/BattleDebugLayer.h"
#include "config/AppFlags.h"
#include "config/EnvironmentProfiles.h"
#include "config/PrefKeys.h"
#include "config/TrustedAddresses.h"
#include "console/ConsoleCommand.h"
#include "engine/core/Reflect.h"
#include "engine/core/Scenes.h"
#include "engine/data/Date.h"
#include "engine/data/JsonRecord.h"
#include "engine/platform/Notifications.h"
#include "engine/platform/Preferences.h"
#include "models/LoginData.h"
#include "models/PlayerStatData.h"
#include "startup/RemoteConfigController.h"
#include "store/GameServerAPI.h"
#include "ui/framework/ToastHelper.h"

/// The remote configuration decides which servers get the player's tokens, so it must come over TLS or
/// from this device.
struct OverrideRemoteConfigCommand : ConsoleCommand {
    void Run() override {
        // The check comes before the setting is stored, so a rejected address leaves the previous
        // one in place. An empty address skips the check and replaces the stored one.
        if (!url.empty() && !TrustedAddresses::IsSafe(url))
            return ToastHelper::Show("A configuration is only read over TLS or from this device");
        Preferences::SetText(RemoteConfigController::OverrideRemoteConfigKey(), url);
        // Uses the controller that is already in a scene, if there is one, so that running the
        // command again doesn't add a second.
        auto* controller = Scenes::FindComponent<RemoteConfigController>();
        if (!controller)
            controller =
                SceneObject::Create("RemoteConfigController")->AddComponent<RemoteConfigController>();
        controller->StartCheck({}); // nothing waits for the result
    }
    // Returns true even if the stored text is empty, so that the row replaces whatever was typed
    // before with the stored value.
    bool LoadStoredValues() override {
        url = Preferences::GetText(RemoteConfigController::OverrideRemoteConfigKey());
        return true;
    }
    std::string url;
};
// The field's name is also the placeholder that the developer sees in the empty input.
REFLECT(OverrideRemoteConfigCommand) {
    FIELDS(url);
}

struct RestoreStateCommand : ConsoleCommand {
    void Run() override { GameServerAPI::RestoreState(state); }
    std::string state;
};
REFLECT(RestoreStateCommand) {
    FIELDS(state);
}

struct UnequipArtifactCommand : ConsoleCommand {
    void Run() override {}
};

struct ActivateDeeplinkCommand : ConsoleCommand {
    void Run() override { DeeplinkContainer::OnDeepLinkActivated(link); }
    std::string link;
};
REFLECT(ActivateDeeplinkCommand) {
    FIELDS(link);
}

// The state is a template argument, not a field, so each variant gets a row with only a button and
// needs no REFLECT.
template <bool isOn>
struct DebugBattleCommand : ConsoleCommand {
    void Run() override {
        BattleDebugLayer::SetDebugPanelEnabled(isOn);
        Log::Info("DebugBattle {}", isOn ? "ON" : "OFF");
    }
};
using DebugBattleOnCommand = DebugBattleCommand<true>;
using DebugBattleOffCommand = DebugBattleCommand<false>;

template <bool isOn>
struct PlaygroundCommand : ConsoleCommand {
    void Run() override {
        AppFlags::SetTestPlayground(isOn);
        Log::Info("Playground {}", isOn ? "ON" : "OFF");
    }
};
using PlaygroundOnCommand = PlaygroundCommand<true>;
using PlaygroundOffCommand = PlaygroundCommand<false>;

struct InjectMyAddressCommand : ConsoleCommand {
    void Run() override {
        Preferences::SetText(PrefKeys::MyAddress, address);
        Log::Info("Inject: {}", address);
    }
    // Reads the same key that Run writes, so the input shows the address that is in effect when
    // the console opens.
    bool LoadStoredValues() override {
        address = Preferences::GetText(PrefKeys::MyAddress);
        return true;
    }
    std::string address;
};
REFLECT(InjectMyAddressCommand) {
    FIELDS(address);
}

struct LogUserProfileCommand : ConsoleCommand {
    void Run() override {
        const auto store = GameServerAPI::Store();
        Json login = JsonRecord::ToJson(*store->GetLoginData());
        // Has to happen before the text is built, because that text goes to both the log and the
        // clipboard. It changes only the JSON made here, not the stored login data. A field is
        // left out only if it is named in this list.
        for (const char* secret : {"accountToken", "zemboToken", "gameToken"}) login.Remove(secret);
        const std::string text =
            "login: \n" + login.ToText() + "\nstats: \n" + JsonRecord::ToText(*store->GetPlayerStat()) + "\n";
        Log::Info("{}", text);
        CommonUtil::CopyToClipboard(text);
        ToastHelper::Show("Address copied!"); // `login` contains the player's wallet addresses
    }
};

struct ChangeProfileCommand : ConsoleCommand {
    static std::vector<std::string> GetProfiles() {
        return {EnvironmentProfiles::Names.begin(), EnvironmentProfiles::Names.end()};
    }
    // The field's name can be ignored because there is just one field. CommandRow asks for the
    // options of the first field and writes the selected one into every field, so a command with
    // options should have a single field.
    std::vector<std::string> GetOptions(std::string_view) const override { return GetProfiles(); }
    void Run() override { EnvironmentProfiles::Save(profile); }
    // Starts with the first name, which is also the option that CommandRow selects at first. The
    // list of names must not be empty.
    std::string profile = GetProfiles().front();
};
REFLECT(ChangeProfileCommand) {
    FIELDS(profile);
}

struct DeleteProfileCommand : ConsoleCommand {
    void Run() override { EnvironmentProfiles::Clear(); }
};

struct ShowProfileCommand : ConsoleCommand {
    void Run() override { Main::Log("{}", EnvironmentProfiles::Load("")); }
};

struct ScheduleLocalNotificationCommand : ConsoleCommand {
    void Run() override {
        // Multiplies before converting, so fractions of a minute count: 1.5 becomes 90,000
        // milliseconds. An input left empty is read as 0, which schedules the notification for the
        // current time.
        const auto delay = static_cast<std::int64_t>(minute * 60'000);
        Notifications::Schedule(0, title, content, Date::Now().milliseconds + delay);
    }
    std::string title;
    std::string content;
    float minute = 0;
};
REFLECT(ScheduleLocalNotificationCommand) {
    FIELDS(title, content, minute);
}

// Called once, when the console is created. The order of the calls below is the order of the rows.
std::vector<ListedCommand> MakeConsoleCommands() {
    std::vector<ListedCommand> list;
    // Leaves `closesConsole` at its default of true, so the window closes after the command has
    // run.
    const auto add = [&](const char* name, std::unique_ptr<ConsoleCommand> command) {
        list.push_back({.name = name, .command = std::move(command)});
    };
    // Keeps the window open after the run, so the log and the other profile commands stay within
    // reach.
    const auto addProfileCommand = [&](const char* name, std::unique_ptr<ConsoleCommand> command) {
        list.push_back({.name = name, .command = std::move(command), .closesConsole = false});
    };
    add("Override Remote Config", std::make_unique<OverrideRemoteConfigCommand>());
    add("Restore State", std::make_unique<RestoreStateCommand>());
    add("Unequip Artifact", std::make_unique<UnequipArtifactCommand>());
    add("Activate Deeplink", std::make_unique<ActivateDeeplinkCommand>());
    add("DebugBattle ON", std::make_unique<DebugBattleOnCommand>());
    add("DebugBattle OFF", std::make_unique<DebugBattleOffCommand>());
    add("Playground ON", std::make_unique<PlaygroundOnCommand>());
    add("Playground OFF", std::make_unique<PlaygroundOffCommand>());
    add("Inject My Address", std::make_unique<InjectMyAddressCommand>());
    add("Log User Profile", std::make_unique<LogUserProfileCommand>());
    add("Schedule Notification", std::make_unique<ScheduleLocalNotificationCommand>());
    // The category is plain text in the name: CommandRow shows the whole name, and nothing here
    // groups by it. What keeps the console open is the helper, not the "Profile/" prefix.
    addProfileCommand("Profile/Change Profile", std::make_unique<ChangeProfileCommand>());
    addProfileCommand("Profile/Delete Profile", std::make_unique<DeleteProfileCommand>());
    addProfileCommand("Profile/Show Profile", std::make_unique<ShowProfileCommand>());
    return list;
}
