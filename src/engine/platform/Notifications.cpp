/*
 * Keeps messages in a map by id until Update finds them due and hands them to notify-send. The map
 * is only in memory, so messages that are still waiting are lost when the program ends. It has no
 * lock either, so all calls must come from the same thread.
 */
#include "engine/platform/Notifications.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Resources.h"
#include "engine/platform/Programs.h"

#include <map>

namespace Notifications {

namespace {

struct Notification {
    std::string title;
    std::string body;
    std::int64_t time;
};

std::map<int, Notification> waiting;

/// Desktops treat the body as markup.
std::string Escape(const std::string& text) {
    std::string result;
    for (const char c : text) {
        if (c == '&')
            result += "&amp;";
        else if (c == '<')
            result += "&lt;";
        else if (c == '>')
            result += "&gt;";
        else
            result += c;
    }
    return result;
}

void Show(const Notification& notification) {
    if (!Programs::FindFirst({"notify-send"}).empty()) {
        const std::string icon = "--icon=" + Resources::Locate("art/window/icon.svg");
        // The "--" ends the options, so a title that begins with a dash is still taken as text.
        Programs::Start({"notify-send", icon, "--", notification.title, Escape(notification.body)});
        return;
    }
    static bool isLogged = false;
    if (isLogged) return;
    isLogged = true;
    Log::Info("Notifications aren't shown: notify-send isn't installed");
}

} // namespace

void Schedule(int id, std::string title, std::string body, std::int64_t utcMilliseconds) {
    waiting[id] = {.title = std::move(title), .body = std::move(body), .time = utcMilliseconds};
}

void Cancel(int id) {
    waiting.erase(id);
}

void Update() {
    if (waiting.empty()) return;
    const std::int64_t now = Clock::UtcMilliseconds();
    for (const auto& [id, notification] : waiting) {
        if (notification.time <= now) Show(notification);
    }
    // Uses the same `now` as the loop, so a message that falls due in between isn't erased
    // unshown.
    std::erase_if(waiting, [now](const auto& entry) { return entry.second.time <= now; });
}

} // namespace Notifications
