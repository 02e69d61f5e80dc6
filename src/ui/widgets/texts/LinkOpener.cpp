#include "ui/widgets/texts/LinkOpener.h"

#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/platform/Browser.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/ViewDoor.h"

#include <ranges>
#include <stdexcept>

REFLECT(LinkOpener, TextLinks) {}

/// "a, , b" without blanks and what is empty.
static std::vector<std::string> ReadArguments(std::string_view text) {
    std::vector<std::string> arguments;
    for (const auto part : std::views::split(text, ',')) {
        const std::string_view argument = Letters::Trim({part.begin(), part.end()});
        if (!argument.empty()) arguments.emplace_back(argument);
    }
    return arguments;
}

/// "Home/Shop(gems, 2)".
static void ShowView(std::string_view call) {
    const std::size_t bracket = call.find('(');
    if (bracket == std::string_view::npos)
        throw std::out_of_range("A link names a screen without brackets: " + std::string(call));
    std::string_view arguments = call.substr(bracket);
    arguments.remove_prefix(std::min(arguments.find_first_not_of("()"), arguments.size()));
    arguments = arguments.substr(0, arguments.find_last_not_of("()") + 1);
    ViewDoor::Open(std::string(Letters::Trim(call.substr(0, bracket))),
                   {.initData = ReadArguments(arguments), .background = bgData()});
}

void LinkOpener::GotoPath(const std::string& path) {
    if (path.empty()) return;
    const std::string& ownPrefix = RemoteConfigRoot::Current().common.ByEnvironment();
    if (path.starts_with(ownPrefix)) return SignalHub::Emit(DeeplinkFollowed{path});
    if (path.starts_with("http") || path.starts_with("file://")) {
        Browser::Open(path);
        return;
    }
    for (const auto call : std::views::split(path, ';')) ShowView(Letters::Trim({call.begin(), call.end()}));
}

std::vector<std::string> LinkOpener::FindViews(std::string_view path) {
    std::vector<std::string> names;
    for (const auto part : std::views::split(path, ';')) {
        const std::string_view call(part.begin(), part.end());
        names.emplace_back(Letters::Trim(call.substr(0, call.find('('))));
    }
    return names;
}

void LinkOpener::OnCreated() {
    TextLinks::OnCreated();
    onLink.Set(this, [](const std::string& path) { GotoPath(path); });
}
