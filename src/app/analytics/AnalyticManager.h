#pragma once

#include "app/analytics/AnalyticListData.h"
#include "app/kit/SingletonComponent.h"

#include <cstdint>
#include <limits>
#include <string>

class Json;
struct RequestFailedSignal;

/// Reports to the tracking service how the game is played. Events are sent in batches, with up to three
/// attempts each. Those that are left when the client quits are sent by the next run. AnalyticsEvents builds
/// the payloads of events:
///
///     AnalyticManager::AddTrackEvent(AnalyticsEvents::LocalBan("failed-number-captcha"));
///
/// Events are dropped until InitManager is called, and then wait until the player is known.
class AnalyticManager : public SingletonComponent<AnalyticManager> {
public:
    /// Starts the manager with the service's API key. It stays off if the key is empty or the service's
    /// address isn't trusted. Further calls only change the key.
    static void InitManager(const std::string& apiKey);
    /// Sets the current player, described by AnalyticsEvents::IdentifyProperties. If it isn't the same player
    /// as last time, a new session starts.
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
    /// Adds the fields that all events have, and queues the event. Its name is also stored under `nameKey`,
    /// where the service looks for it.
    void AddEvent(const char* type, const char* nameKey, Json data);
    /// Adds a heartbeat event, for when there is nothing else to send.
    void AddHeartbeat();
    void OnRequestFailed(const RequestFailedSignal& failure);

    void CheckSendAnalyticRequest();
    /// Posts the events until the service accepts them or three attempts have failed.
    Routine Submit(AnalyticRequest events);

    std::string apiKey;
    std::string userId;
    std::string sessionId;
    std::int64_t sessionOffset = 1; ///< the number of the session's next event
    struct HeartbeatStats {
        std::int64_t lastBeatTimestamp = 0;
        int totalPressed = 0; ///< touches since the last heartbeat
    } heartbeat;
    std::string currentScene;
    AnalyticListData waiting;
    double lastRequestTime = std::numeric_limits<double>::lowest();
};
