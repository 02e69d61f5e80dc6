/*
 * Each lane counts its unfinished requests and holds the others in a deque; a request that
 * finishes frees its slot and starts the next one, so that a lane empties itself without polling.
 */
#include "app/WebRequestQueue.h"

#include "engine/net/WebRequest.h"

#include <array>
#include <deque>

namespace WebRequestQueue {

namespace {

constexpr int maxRequest = 10;

struct Queue {
    int active = 0;
    std::deque<std::shared_ptr<WebRequest>> waiting;

    void SendNext() {
        if (active == maxRequest || waiting.empty()) return;
        const std::shared_ptr<WebRequest> request = std::move(waiting.front());
        waiting.pop_front();
        ++active;
        // Registered before Send, so that even a request that finishes at once gives its slot
        // back.
        request->WhenDone([this](WebRequest&) { // queues live as long as the client
            --active;
            SendNext();
        });
        request->Send();
    }
};

} // namespace

void QueueRequest(std::shared_ptr<WebRequest> request, Lane lane) {
    static std::array<Queue, 3> queues;
    Queue& queue = queues[static_cast<std::size_t>(lane)];
    queue.waiting.push_back(std::move(request));
    queue.SendNext();
}

} // namespace WebRequestQueue
