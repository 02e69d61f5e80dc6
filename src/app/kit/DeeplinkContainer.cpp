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

/// A list of views has no colon; every address of a page, a file or another program has.
bool LeadsOutside(const Json& link) {
    return link["f"].Text() == "ui" && link["q"].Text().find(':') != std::string::npos;
}

} // namespace

void DeeplinkContainer::OnDeepLinkActivated(const std::string& url) {
    Json link = Deeplinks::ParseQuery(url);
    if (link["f"].Text().empty()) return; // the hub's answers come this way too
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
