#pragma once

#include <memory>

class WebRequest;

/// Sends web requests, but only a few at a time, so that phones can keep up; the others wait in order.
/// Callers get the result through WebRequest::WhenDone. A timeout starts when the request leaves the queue.
namespace WebRequestQueue {

/// Separate queues, each of which sends up to ten requests at a time.
enum class Lane {
    Common,
    Matchmaking, ///< mustn't wait behind a burst of other requests
    Downloads    ///< content, which may be slow
};

void QueueRequest(std::shared_ptr<WebRequest> request, Lane lane = Lane::Common);

} // namespace WebRequestQueue
