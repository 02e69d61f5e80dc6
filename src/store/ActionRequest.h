#pragma once

#include "app/WebRequestQueue.h"
#include "store/StoreAction.h"

#include <functional>
#include <memory>

class WebRequest;

/// The web request of an action, and what comes of it.
namespace ActionRequest {

/// With the headers and tokens that the action asks for. Tokens and keys travel only to configured addresses,
/// and only over TLS or within this device.
std::shared_ptr<WebRequest> CreateWebRequest(const StoreAction& action);

struct Limits {
    double timeout = 20; ///< Seconds.
    WebRequestQueue::Lane lane = WebRequestQueue::Lane::Common;
};

/// Sends it, and puts the answer or the error into the action.
void FetchAction(const ActionPtr& action, std::function<void()> done, const Limits& limits = {});

} // namespace ActionRequest
