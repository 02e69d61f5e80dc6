/*
 * Queues 25 requests to a port where nobody listens and checks, as they end, how many have been
 * sent. Their callbacks add to `ended` while the main thread runs posted work.
 */
#include "app/WebRequestQueue.h"

#include "engine/core/MainThread.h"
#include "engine/net/WebRequest.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <vector>

namespace {

TEST(WebRequestQueueTest, SendsTenAtATimeInOrder) {
    std::vector<std::shared_ptr<WebRequest>> requests;
    std::vector<int> ended;
    for (int i = 0; i < 25; ++i) {
        // No server is listening there, so the requests end with an error.
        requests.push_back(std::make_shared<WebRequest>("GET", "http://127.0.0.1:1/"));
        requests[i]->WhenDone([&ended, i](WebRequest&) { ended.push_back(i); });
        WebRequestQueue::QueueRequest(requests[i]);
    }
    const auto isSent = [](const auto& request) { return request->IsSent(); };
    const auto other = std::make_shared<WebRequest>("GET", "http://127.0.0.1:1/");
    WebRequestQueue::QueueRequest(other, WebRequestQueue::Lane::Matchmaking);
    // The other lane has its own places: this request is sent although ten of the default lane are
    // still under way.
    EXPECT_TRUE(other->IsSent());

    while (ended.size() < requests.size()) {
        const auto sent = std::ranges::count_if(requests, isSent);
        // With 3 ended, 13 must be sent; from 15 on, all 25.
        EXPECT_EQ(sent, std::min<std::size_t>(ended.size() + 10, requests.size()));
        EXPECT_TRUE(std::ranges::is_partitioned(requests, isSent)) << "first come, first served";
        MainThread::WaitForPost(1);
        MainThread::RunPosted();
    }
}

} // namespace
