/*
 * Decides what a clicked link does. OnCreated routes the label's links to GotoPath, which tries
 * the client's own prefix first, then web and file addresses, and takes whatever remains as a list
 * of screens separated by semicolons. FindViewNames splits the same kind of list, but only returns
 * the names.
 */
#include "ui/widgets/texts/LinkOpener.h"

#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/platform/Browser.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/ViewDoor.h"

#include <stdexcept>

REFLECT(LinkOpener, TextLinks) {}

/// Splits a text such as "a, , b" at its commas, without spaces and empty parts.
static std::vector<std::string> ReadArguments(std::string_view text) {
    std::vector<std::string> arguments;
    for (const std::string_view part : Letters::Split(text, ',')) {
        const std::string_view argument = Letters::Trim(part);
        if (!argument.empty()) arguments.emplace_back(argument);
    }
    return arguments;
}

/// Removes the brackets at both ends.
static std::string_view TrimBrackets(std::string_view text) {
    const std::size_t first = text.find_first_not_of("()");
    // Without arguments, as in "()", nothing is left, and substr would throw if it started at
    // npos.
    if (first == std::string_view::npos) return {};
    const std::size_t last = text.find_last_not_of("()");
    return text.substr(first, last - first + 1);
}

/// Opens a screen, such as "NewUI/Shop(gems, 2)".
static void ShowView(std::string_view call) {
    const std::size_t bracket = call.find('(');
    if (bracket == std::string_view::npos)
        throw std::out_of_range("a link lacks () after the screen: " + std::string(call));
    const std::string name(Letters::Trim(call.substr(0, bracket)));
    // For "Shop(gems, 2)", the part from the bracket on is "(gems, 2)", which becomes the
    // arguments "gems" and "2".
    ViewDoor::OpenPage(name, ReadArguments(TrimBrackets(call.substr(bracket))));
}

void LinkOpener::GotoPath(const std::string& path) {
    if (path.empty()) return;
    const std::string& ownPrefix = RemoteConfigRoot::Current().common.ByEnvironment();
    // Has to come before the check for "http", or a prefix that is itself a web address would open
    // in the browser.
    if (path.starts_with(ownPrefix)) return SignalHub::Emit(DeeplinkFollowed{path});
    if (path.starts_with("http") || path.starts_with("file://")) {
        Browser::Open(path);
        return;
    }
    for (const std::string_view call : Letters::Split(path, ';')) ShowView(Letters::Trim(call));
}

std::vector<std::string> LinkOpener::FindViewNames(std::string_view path) {
    std::vector<std::string> names;
    for (const std::string_view call : Letters::Split(path, ';')) {
        // Without a bracket, find returns npos and the whole part is taken as the name, whereas
        // ShowView would throw.
        const std::string_view name = call.substr(0, call.find('('));
        names.emplace_back(Letters::Trim(name));
    }
    return names;
}

void LinkOpener::OnCreated() {
    TextLinks::OnCreated();
    onLink.Set(this, [](const std::string& path) { GotoPath(path); });
}
