/*
 * Reads the maintenance file in either of its two forms and returns the same kind of window for
 * both. If the file has "sm", ReadWindow takes the times from it, whatever the profile is.
 * Otherwise ReadStatus looks for the profile's environment in the list of servers.
 */
#include "store/config/MaintenanceWindow.h"

#include "app/util/JsonUtil.h"
#include "engine/data/Date.h"
#include "engine/data/Json.h"
#include "engine/data/NumberText.h"
#include "localization/LocText.h"

#include <algorithm>

static constexpr LocText::Text defaultMessage{
    "locid.maintenance.message", "Server is under maintenance. Please come back later. Thank you!"};

/// Reads a file that contains the start and end times.
static std::optional<MaintenanceWindow> ReadWindow(const Json& window) {
    const auto from = NumberText::Parse<std::int64_t>(JsonUtil::GetString(window, "from"));
    const auto to = NumberText::Parse<std::int64_t>(JsonUtil::GetString(window, "to"));
    // Both times are required in this form. If one isn't a number, there is no window.
    if (!from || !to) return {};
    const std::string& message = window["message"].Text();
    return MaintenanceWindow{
        .from = *from, .to = *to, .message = message.empty() ? defaultMessage() : message};
}

/// Reads a file that contains the status of each environment.
static std::optional<MaintenanceWindow> ReadStatus(const std::vector<Json>& servers,
                                                   const std::string& profileName) {
    // The file has a longer name for "dev". Other profiles are looked up under their own names.
    const std::string environment = profileName == "dev" ? "development" : profileName;
    const auto server = std::ranges::find_if(
        servers, [&](const Json& one) { return one["environment"].Text() == environment; });
    // An environment that isn't listed counts as open, but a listed one counts as closed with any
    // status other than "up".
    if (server == servers.end() || (*server)["status"].Text() == "up") return {};
    const auto until = Date::Parse((*server)["maintenanceUntil"].Text());
    MaintenanceWindow window{.message = defaultMessage()}; // without `from`, it has begun
    // If the time can't be read, `to` stays empty and the window has no end.
    if (until) window.to = until->Seconds();
    return window;
}

std::optional<MaintenanceWindow> MaintenanceWindow::Parse(std::string_view text,
                                                          const std::string& profileName) {
    const Json file = Json::Parse(text);
    return file["sm"].IsNone() ? ReadStatus(file["servers"].Items(), profileName) : ReadWindow(file["sm"]);
}
