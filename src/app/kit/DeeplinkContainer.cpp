#include "app/kit/DeeplinkContainer.h"

#include "app/kit/Deeplinks.h"
#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "engine/core/Log.h"
#include "engine/core/Reflect.h"

#include <utility>

REFLECT(DeeplinkContainer, Component) {}

namespace {

const Callback<const std::string&> listener(&DeeplinkContainer::OnDeepLinkActivated);

const SignalHub::Handler<DeeplinkFollowed> follower([](const DeeplinkFollowed& link) {
    DeeplinkContainer::OnDeepLinkActivated(link.url);
});

/// Addresses of pages, files and other programs contain a colon; lists of views don't.
bool LeadsOutside(const Json& link) {
    return link["f"].Text() == "ui" && link["q"].Text().find(':') != std::string::npos;
}

} // namespace

void DeeplinkContainer::OnDeepLinkActivated(const std::string& url) {
    Json link = Deeplinks::ParseQuery(url);
    if (link["f"].Text().empty()) return; // such as the hub's responses, which also arrive as links
    if (LeadsOutside(link)) return Log::Warning("Ignored a deep link that leads out of the client");
    links.push_back(std::move(link));
}

void DeeplinkContainer::OnCreated() {
    const std::string launch = std::exchange(Deeplinks::launchAddress, {});
    if (!launch.empty()) OnDeepLinkActivated(launch);
    Deeplinks::onActivated.Set(listener);
    SignalHub::UnBind(follower);
    SignalHub::Bind(follower);
}
