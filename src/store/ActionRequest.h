#pragma once

#include "app/WebRequestQueue.h"
#include "store/StoreAction.h"

#include <functional>
#include <memory>

class WebRequest;

/// Creates and sends the web request of an action, and stores its result in the action.
namespace ActionRequest {

/// Adds the headers and tokens that the action requires. Tokens and keys are only sent to configured
/// addresses, and only over TLS or within this device.
std::shared_ptr<WebRequest> CreateWebRequest(const StoreAction& action);

struct Limits {
    double timeout = 20; ///< Seconds
    WebRequestQueue::Lane lane = WebRequestQueue::Lane::Common;
};

/// Sends the request, stores the answer or error in the action, and then calls `done`.
void FetchAction(const ActionPtr& action, std::function<void()> done, const Limits& limits = {});

} // namespace ActionRequest
