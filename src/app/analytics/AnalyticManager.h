#pragma once

#include "app/analytics/AnalyticListData.h"
#include "app/kit/SingletonComponent.h"

#include <cstdint>
#include <limits>
#include <string>

class Json;
struct RequestFailedSignal;

/// Tells the makers of the game how it is played. Events go to the tracking service in batches and are kept
/// until it has them. AnalyticsEvents makes their payloads:
///
///     AnalyticManager::AddTrackEvent(AnalyticsEvents::LocalBan("failed-number-captcha"));
///
/// Until it is started, events are dropped, and until the player is known, they wait.
class AnalyticManager : public SingletonComponent<AnalyticManager> {
public:
    /// Starts it with the service's key; without one it stays off. Called again, it only takes another key.
    static void InitManager(const std::string& apiKey);
    /// Tells who plays, as AnalyticsEvents::IdentifyProperties. Another player than the last begins a new
    /// session.
    static void IdentifyCustomUser(const Json& userProperties);

    static void AddScreenEvent(const Json& payload);
    static void AddTrackEvent(const Json& payload);

protected:
    void InitManager() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDestroyed() override;

private:
    void StartNewSession();
    /// Completes an event and lets it wait. Its name is also put at `nameKey`, where services look for it.
    void AddEvent(const char* type, const char* nameKey, Json data);
    /// A sign of life, for when there is nothing else to tell.
    void AddHeartbeat();
    void OnRequestFailed(const RequestFailedSignal& failure);

    void CheckSendAnalyticRequest();
    /// Posts the events until the service has them or three attempts have failed.
    Routine Submit(AnalyticRequest events);

    std::string apiKey;
    std::string userId;
    std::string sessionId;
    std::int64_t sessionOffset = 1; ///< the number of the session's next event
    struct HeartbeatStats {
        std::int64_t lastBeatTimestamp = 0;
        int totalPressed = 0; ///< touches since then
    } heartbeat;
    std::string currentScene;
    AnalyticListData waiting;
    double lastRequestTime = std::numeric_limits<double>::lowest();
};
