#pragma once

#include "engine/core/Callback.h"
#include "engine/core/OrderedMap.h"
#include "engine/core/Routine.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>

class Json;
class Texture;
class WebRequest;

/// Runs actions later or over several frames. If `target` is active, they run as its routines and stop when
/// it is deactivated. Otherwise they run on an object that outlives all scenes, and stop when `target`, if
/// any, is destroyed.
namespace Runner {

RoutineHandle StartCoroutine(Routine routine, Component* target = nullptr);
inline void StopCoroutine(RoutineHandle routine) {
    routine.Stop();
}

/// Runs `action` on the main thread at the start of a frame. Can be called from any thread. Throws
/// std::invalid_argument if `action` is empty.
void CallOnMainThread(std::function<void()> action);

/// Runs `action` after `seconds` of game time, or before this call returns if `seconds` is 0.
RoutineHandle RunAction(double seconds, Callback<> action, Component* target = nullptr);
RoutineHandle RunAfterFrames(int frames, Callback<> action, Component* target = nullptr);
/// Calls `action` with 0, 1, 2 and so on, `times` times: first at once, then every `interval` seconds.
void RunInterval(double interval, int times, Callback<int> action, Component* target = nullptr);
/// Calls `then` once `condition` returns true, which is checked at once and then every frame. Gives up after
/// `timeout` seconds of real time and calls `onTimeout` instead.
RoutineHandle RunAfterCheck(std::function<bool()> condition, Callback<> then, Component* target,
                            double timeout, Callback<> onTimeout = {});

/// Returns the address with the current time in its query, so that no cache can answer the request.
std::string NoCache(const std::string& address);

/// Called with the address and the finished request, whether it succeeded or not.
using ResponseCallback = Callback<const std::string&, WebRequest&>;
void GetRequest(const std::string& address, ResponseCallback done, Component* target = nullptr);
/// Posts `data` as JSON, or an empty body if `data` is absent.
void PostRequest(const std::string& address, const Json& data, ResponseCallback done,
                 Component* target = nullptr);

// Downloads, retried after 2, 3, 5, 8, 13, 21 and 34 seconds. If all attempts fail, the result is empty.
void DownloadTexture(const std::string& address, Callback<const std::string&, std::shared_ptr<Texture>> done,
                     int attempts, Component* target = nullptr);
void DownloadText(const std::string& address, Callback<const std::optional<std::string>&> done,
                  const OrderedMap<std::string, std::string>& headers, int attempts,
                  Component* target = nullptr);
void DownloadFile(const std::string& address, Callback<const std::optional<std::string>&> done, int attempts,
                  Component* target = nullptr);

} // namespace Runner
