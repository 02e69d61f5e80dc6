/*
 * Runs delayed actions, repeated checks and web requests as routines. Each function wraps its work
 * in a small routine and gives it to StartCoroutine, which chooses the component that runs it: the
 * target, or a shared runner that outlives scene changes. Requests are polled once per frame, and
 * results arrive through callbacks. CallOnMainThread is the exception, as it posts directly to the
 * main thread.
 */
#include "app/Runner.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/MainThread.h"
#include "engine/core/Scenes.h"
#include "engine/data/Date.h"
#include "engine/data/Json.h"
#include "engine/graphics/Texture.h"
#include "engine/net/WebRequest.h"

#include <array>
#include <stdexcept>

namespace Runner {

namespace {

class CoroutineRunner : public Component {};

CoroutineRunner* GetRunner() {
    static Ref<CoroutineRunner> runner;
    // True on the first call, and again if the runner has been destroyed.
    if (!runner) {
        SceneObject* object = SceneObject::Create("_Runner");
        Scenes::Keep(object);
        runner = object->AddComponent<CoroutineRunner>();
    }
    return runner;
}

Routine AfterSeconds(double seconds, Callback<> action) {
    // With zero or less there is no wait, and the action is called as soon as the routine runs.
    if (seconds > 0) co_await Seconds(seconds);
    action();
}

Routine AfterFrames(int frames, Callback<> action) {
    if (frames > 0) co_await Frames(frames);
    action();
}

Routine AfterCheck(std::function<bool()> condition, Callback<> then, double timeout, Callback<> onTimeout) {
    const double start = Clock::RealTime();
    // The condition is checked before the timeout. If it holds at the start, `then` is called
    // without waiting, and if it becomes true in the frame in which the time runs out, it still
    // wins. Only one of the two callbacks is called.
    while (!condition()) {
        if (Clock::RealTime() - start > timeout) {
            onTimeout();
            co_return;
        }
        co_await NextFrame();
    }
    then();
}

Routine SendRequest(std::shared_ptr<WebRequest> request, std::string address, ResponseCallback done) {
    request->Send();
    while (!request->IsDone()) co_await NextFrame();
    // Also called after a failure, so the receiver has to check the request. It gets the address
    // as the caller wrote it, without the addition by NoCache.
    done(address, *request);
}

using Headers = OrderedMap<std::string, std::string>;
/// Called with the response, or with null if all attempts failed.
using DownloadCallback = std::function<void(const WebAnswer*)>;

// Tries up to `attempts` times, with growing pauses. If three attempts fail, the pauses of 2, 3
// and 5 s add 10 s before `done` gets null. From the seventh failure on, each pause is 34 s. With
// no attempts allowed, `done` gets null without any request.
Routine Download(std::string address, Headers headers, int attempts, DownloadCallback done) {
    constexpr std::array waits = {2, 3, 5, 8, 13, 21, 34};
    for (int i = 0; i < attempts; ++i) {
        // Each attempt needs a new request, and NoCache gives it the current time.
        const auto request = std::make_shared<WebRequest>("GET", NoCache(address));
        for (const auto& [name, value] : headers) request->headers.Set(name, value);
        request->Send();
        while (!request->IsDone()) co_await NextFrame();
        if (request->HasSucceeded()) {
            // The answer belongs to the request, which this routine releases when it ends. The
            // receiver must copy what it wants to keep.
            done(&request->Answer());
            co_return;
        }
        // Also waits after the last attempt, which only delays the report of the failure.
        co_await Seconds(waits[std::min<std::size_t>(i, waits.size() - 1)]);
    }
    done(nullptr);
}

/// Runs the routine until the component is destroyed. The parameter needs no name: a coroutine ends together
/// with an object that is its first parameter.
Routine EndWith(const Component&, Routine routine) {
    co_await std::move(routine);
}

} // namespace

RoutineHandle StartCoroutine(Routine routine, Component* target) {
    if (!target) return GetRunner()->StartRoutine(std::move(routine));
    // The target can run the routine itself only while its object is active in the tree. Otherwise
    // the shared runner does so, and EndWith makes sure that the routine still ends with the
    // target.
    if (target->GetObject()->IsActiveInTree()) return target->StartRoutine(std::move(routine));
    return GetRunner()->StartRoutine(EndWith(*target, std::move(routine)));
}

void CallOnMainThread(std::function<void()> action) {
    // Fails here, where the caller can be found, and not later when the main thread would call an
    // empty function.
    if (!action) throw std::invalid_argument("Function can not be null");
    MainThread::Post(std::move(action));
}

RoutineHandle RunAction(double seconds, Callback<> action, Component* target) {
    return StartCoroutine(AfterSeconds(seconds, std::move(action)), target);
}

RoutineHandle RunAfterFrames(int frames, Callback<> action, Component* target) {
    return StartCoroutine(AfterFrames(frames, std::move(action)), target);
}

void RunInterval(double interval, int times, Callback<int> action, Component* target) {
    // Starts a separate routine for each call. An interval of 0.5 and three times give index 0
    // without a wait, index 1 after 0.5 s and index 2 after 1 s.
    for (int i = 0; i < times; ++i) {
        // Captures copies, as the routines run on after this loop has ended.
        const auto callWithIndex = [action, i] { action(i); };
        RunAction(i * interval, callWithIndex, target);
    }
}

RoutineHandle RunAfterCheck(std::function<bool()> condition, Callback<> then, Component* target,
                            double timeout, Callback<> onTimeout) {
    return StartCoroutine(AfterCheck(std::move(condition), std::move(then), timeout, std::move(onTimeout)),
                          target);
}

std::string NoCache(const std::string& address) {
    // At a file time of 5, "list" becomes "list?z=5", and "list?p=1" becomes "list?p=1&z=5". The
    // changing value keeps caches from answering with an old response.
    const char sign = address.find('?') == std::string::npos ? '?' : '&';
    return fmt::format("{}{}z={}", address, sign, Date::Now().FileTime());
}

void GetRequest(const std::string& address, ResponseCallback done, Component* target) {
    const auto request = std::make_shared<WebRequest>("GET", NoCache(address));
    StartCoroutine(SendRequest(request, address, std::move(done)), target);
}

void PostRequest(const std::string& address, const Json& data, ResponseCallback done, Component* target) {
    const auto request = std::make_shared<WebRequest>("POST", address);
    request->headers.Set("Content-Type", "application/json");
    // Absent data leaves the body unset, though the content type is sent all the same.
    if (!data.IsAbsent()) request->body = data.ToText();
    StartCoroutine(SendRequest(request, address, std::move(done)), target);
}

void DownloadTexture(const std::string& address, Callback<const std::string&, std::shared_ptr<Texture>> done,
                     int attempts, Component* target) {
    const auto decode = [address, done = std::move(done)](const WebAnswer* answer) {
        // Decodes only after a successful download. Once all attempts have failed, the receiver
        // gets the address with a null texture.
        done(address, answer ? Texture::Decode(answer->bytes, address, {}) : nullptr);
    };
    StartCoroutine(Download(address, {}, attempts, decode), target);
}

void DownloadText(const std::string& address, Callback<const std::optional<std::string>&> done,
                  const Headers& headers, int attempts, Component* target) {
    Log::Warning("Download text: {}", address);
    const auto readText = [done = std::move(done)](const WebAnswer* answer) {
        // An empty optional means that the download failed, while an empty text is a valid answer.
        done(answer ? std::optional(std::string(answer->Text())) : std::nullopt);
    };
    StartCoroutine(Download(address, headers, attempts, readText), target);
}

void DownloadFile(const std::string& address, Callback<const std::optional<std::string>&> done, int attempts,
                  Component* target) {
    Log::Warning("Download file: {}", address);
    const auto readBytes = [done = std::move(done)](const WebAnswer* answer) {
        // Passes on the bytes as they were received, where DownloadText goes through Text().
        done(answer ? std::optional(answer->bytes) : std::nullopt);
    };
    StartCoroutine(Download(address, {}, attempts, readBytes), target);
}

} // namespace Runner
