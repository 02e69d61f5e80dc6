#pragma once

#include "store/StoreAction.h"

#include <functional>
#include <memory>

class WebRequest;

/// A server didn't do what it was asked. For the statistics.
struct RequestFailedSignal {
    std::string api; ///< The address.
    std::string method;
    double seconds = 0; ///< Since the action was made.
    std::int64_t status = 0;
};

/// The web request of an action, and what comes of it.
namespace ActionRequest {

/// With the headers and tokens that the action asks for. Tokens and keys travel only to configured addresses,
/// and only over TLS or within this device.
std::shared_ptr<WebRequest> CreateWebRequest(const StoreAction& action);

/// Sends it, and puts the answer or the error into the action.
void FetchAction(const ActionPtr& action, std::function<void()> done);

} // namespace ActionRequest
