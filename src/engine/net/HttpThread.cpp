/*
 * Runs HTTP transfers on one background thread with curl's multi interface. Other threads queue
 * orders, which the thread takes in batches. Each round then begins the transfers that are due,
 * lets curl move data, hands finished transfers their result and sleeps until there is more to do.
 * A transfer moves from the waiting map to the active one, and has left both by the time it is
 * told how it ended.
 */
#include "engine/net/HttpThread.h"

#include "engine/net/HttpTransfer.h"

#include <curl/curl.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <map>
#include <mutex>
#include <thread>
#include <unordered_map>
#include <utility>
#include <vector>

namespace HttpThread {

namespace {

using Steady = std::chrono::steady_clock;
using std::chrono::milliseconds;

/// How often silent transfers are checked, to notice those that have stalled.
constexpr milliseconds maxSleep(1000);

thread_local bool isOnThread = false;

class Loop {
public:
    void Post(std::function<void()> order) {
        const std::lock_guard lock(mutex);
        orders.push_back(std::move(order));
        if (!thread.joinable()) {
            isEnding = false;
            thread = std::thread([this] { Run(); });
        }
        // Ends the poll early, so the order doesn't wait for the sleep to run out. While the new
        // thread hasn't set `multi` yet, no wakeup is needed: its first round takes the order
        // anyway.
        if (multi) curl_multi_wakeup(multi);
    }

    void Shutdown() {
        {
            const std::lock_guard lock(mutex);
            if (!thread.joinable()) return;
            isEnding = true;
            if (multi) curl_multi_wakeup(multi);
        }
        // The mutex must be free here, since the thread locks it several times before it ends.
        thread.join();
    }

    // The functions below are only called on the thread itself.

    void Add(std::shared_ptr<HttpTransfer> transfer, Steady::time_point when) {
        waiting.emplace(when, std::move(transfer));
    }

    void Cancel(const std::shared_ptr<HttpTransfer>& transfer) {
        const auto isIt = [&](const auto& entry) { return entry.second == transfer; };
        if (const auto found = std::ranges::find_if(active, isIt); found != active.end()) {
            // Curl has to let go of the handle before Abort frees it.
            curl_multi_remove_handle(multi, found->first);
            active.erase(found);
        } else if (const auto later = std::ranges::find_if(waiting, isIt); later != waiting.end()) {
            waiting.erase(later);
        } else {
            // The transfer has already ended, so it mustn't be told a second time.
            return;
        }
        transfer->Abort();
    }

private:
    void Run() {
        isOnThread = true;
        {
            const std::lock_guard lock(mutex);
            multi = curl_multi_init();
        }
        while (RunOrders()) {
            BeginDue();
            int running = 0;
            curl_multi_perform(multi, &running);
            FinishDone();
            curl_multi_poll(multi, nullptr, 0, static_cast<int>(SleepTime().count()), nullptr);
        }
        CancelAll();
        const std::lock_guard lock(mutex);
        curl_multi_cleanup(multi);
        multi = nullptr;
    }

    /// Returns false if the thread has to end.
    bool RunOrders() {
        std::vector<std::function<void()>> taken;
        bool shouldContinue;
        {
            const std::lock_guard lock(mutex);
            taken.swap(orders);
            shouldContinue = !isEnding;
        }
        // Runs without the lock, because an order that posts another one would otherwise block
        // itself. Orders queued before Shutdown still run in the last round.
        for (const auto& order : taken) order();
        return shouldContinue;
    }

    void BeginDue() {
        while (!waiting.empty() && waiting.begin()->first <= Steady::now()) {
            const auto due = waiting.extract(waiting.begin());
            Begin(due.mapped());
        }
    }

    void Begin(std::shared_ptr<HttpTransfer> transfer) {
        CURL* handle = transfer->Begin();
        // Without a handle, the transfer has already reported its error and is finished.
        if (!handle) return;
        active.emplace(handle, std::move(transfer));
        curl_multi_add_handle(multi, handle);
    }

    void FinishDone() {
        int left = 0;
        while (const CURLMsg* message = curl_multi_info_read(multi, &left)) {
            if (message->msg != CURLMSG_DONE) continue;
            const CURLcode result = message->data.result; // removing the handle frees the message
            const auto transfer = active.extract(message->easy_handle).mapped();
            // Must come before Continue, which may free the handle. After a redirect, Begin
            // replaces it with a new one.
            curl_multi_remove_handle(multi, message->easy_handle);
            const bool isRedirected = transfer->Continue(result);
            if (isRedirected) Begin(transfer);
        }
    }

    // With a transfer due in 2500 ms, this gives 2500 if none is active, but 1000 if one is; an
    // overdue one gives 0. Rounding up keeps the poll from waking just before the time and
    // spinning.
    milliseconds SleepTime() const {
        const milliseconds sleep = active.empty() ? std::chrono::hours(1) : maxSleep;
        if (waiting.empty()) return sleep;
        const auto left = std::chrono::ceil<milliseconds>(waiting.begin()->first - Steady::now());
        return std::clamp(left, milliseconds(0), sleep);
    }

    // Copies each pointer first, since Cancel erases the map entry that holds it and still uses
    // the transfer afterwards.
    void CancelAll() {
        while (!active.empty()) Cancel(std::shared_ptr(active.begin()->second));
        while (!waiting.empty()) Cancel(std::shared_ptr(waiting.begin()->second));
    }

    // Guards the four members below. The two maps need no lock, as only the thread itself touches
    // them.
    std::mutex mutex;
    std::vector<std::function<void()>> orders;
    std::thread thread;
    CURLM* multi = nullptr;
    bool isEnding = false;

    std::unordered_map<CURL*, std::shared_ptr<HttpTransfer>> active;
    // Sorted by start time, so the first entry is the next one due; several may share a time.
    std::multimap<Steady::time_point, std::shared_ptr<HttpTransfer>> waiting;
};

Loop& GetLoop() {
    // Never destroyed, since other objects may still use it while the program exits. The thread itself has to
    // end before curl and its TLS library are cleaned up. Exit handlers run in reverse order, so these
    // libraries have to register theirs first.
    static Loop& loop = []() -> Loop& {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        std::atexit(&Shutdown);
        return *new Loop;
    }();
    return loop;
}

} // namespace

void Start(std::shared_ptr<HttpTransfer> transfer, double afterSeconds) {
    const auto wait =
        std::chrono::duration_cast<Steady::duration>(std::chrono::duration<double>(afterSeconds));
    // The delay counts from this call, not from when the thread gets to the order.
    Run([transfer = std::move(transfer), when = Steady::now() + wait] { GetLoop().Add(transfer, when); });
}

void Cancel(std::shared_ptr<HttpTransfer> transfer) {
    Run([transfer = std::move(transfer)] { GetLoop().Cancel(transfer); });
}

void Run(std::function<void()> order) {
    GetLoop().Post(std::move(order));
}

void Shutdown() {
    GetLoop().Shutdown();
}

} // namespace HttpThread
