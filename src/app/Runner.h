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

/// Does something later or over several frames. With a target that is switched on it runs on that component
/// and so ends with it; otherwise it runs on an object of its own that outlives every scene, but not longer
/// than the target lives.
namespace Runner {

RoutineHandle StartCoroutine(Routine routine, Component* target = nullptr);
inline void StopCoroutine(RoutineHandle routine) {
    routine.Stop();
}

/// May be called from any thread. The action runs at the start of a frame. Throws std::invalid_argument when
/// there is none.
void CallOnMainThread(std::function<void()> action);

/// After so many seconds of the game; with none before this call returns.
RoutineHandle RunAction(double seconds, Callback<> action, Component* target = nullptr);
RoutineHandle RunAfterFrames(int frames, Callback<> action, Component* target = nullptr);
/// Calls the action so many times with 0, 1, 2 and so on: first right now, then after each interval.
void RunInterval(double interval, int times, Callback<int> action, Component* target = nullptr);
/// Waits until the condition holds, which is tested right now and then once a frame. After `timeout` seconds
/// as the player feels them it gives up.
RoutineHandle RunAfterCheck(std::function<bool()> condition, Callback<> then, Component* target,
                            double timeout, Callback<> onTimeout = {});

/// The address with the time in its query, so that no cache on the way knows the answer.
std::string NoCache(const std::string& address);

/// Told the address and the request when it is done, whatever came of it.
using ResponseCallback = Callback<const std::string&, WebRequest&>;
void GetRequest(const std::string& address, ResponseCallback done, Component* target = nullptr);
/// Sends JSON, or with an absent one nothing.
void PostRequest(const std::string& address, const Json& data, ResponseCallback done,
                 Component* target = nullptr);

// Downloads that try again after 2, 3, 5, 8, 13, 21 and 34 seconds. When the attempts are used up, the result
// is none.
void DownloadTexture(const std::string& address, Callback<const std::string&, std::shared_ptr<Texture>> done,
                     int attempts, Component* target = nullptr);
void DownloadText(const std::string& address, Callback<const std::optional<std::string>&> done,
                  const OrderedMap<std::string, std::string>& headers, int attempts,
                  Component* target = nullptr);
void DownloadFile(const std::string& address, Callback<const std::optional<std::string>&> done, int attempts,
                  Component* target = nullptr);

} // namespace Runner
