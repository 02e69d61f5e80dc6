#pragma once

#include <memory>

class WebRequest;

/// Sends web requests, at most ten at a time, so that phones keep up; the others wait in the order in which
/// they came. What a caller wants to hear of it tells the request itself, with WebRequest::WhenDone. Time
/// limits count from the moment it is sent.
namespace WebRequestQueue {

/// Each lane has ten places of its own.
enum class Lane {
    Common,
    Matchmaking, ///< Must not wait behind a burst of others.
    Downloads    ///< Content, which may be slow.
};

void QueueRequest(std::shared_ptr<WebRequest> request, Lane lane = Lane::Common);

} // namespace WebRequestQueue
