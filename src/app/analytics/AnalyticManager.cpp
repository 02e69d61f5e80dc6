/*
 * Collects events and sends them in the background. The static calls lead to AddEvent, which
 * stamps an event with the session, user and time and puts it into the waiting list. While a key
 * and a user are set, OnFrame draws a batch from that list at intervals and starts Submit, which
 * retries it and finally removes it. The list is saved once per frame at most, apart from the save
 * on destruction. InitManager with a key has to come first, since the static calls do nothing
 * without an instance.
 */
#include "app/analytics/AnalyticManager.h"

#include "app/analytics/AnalyticsEvents.h"
#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "app/util/CommonUtil.h"
#include "app/util/Guid.h"
#include "config/EnvironmentConfig.h"
#include "config/TrustedAddresses.h"
#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/core/Scenes.h"
#include "engine/data/Base64.h"
#include "engine/data/Date.h"
#include "engine/data/Json.h"
#include "engine/data/Letters.h"
#include "engine/net/WebRequest.h"
#include "engine/platform/Connectivity.h"
#include "engine/platform/Preferences.h"

REFLECT(AnalyticManager, Component) {}

namespace {

constexpr double requestInterval = 10;
constexpr double requestTimeout = 20;
constexpr int maxAttempts = 3;
constexpr const char* userIdKey = "userId";

std::string Endpoint() {
    return EnvironmentConfig::DataTrackingPrefix + "/track";
}

/// The current time in UTC, such as "2023-05-01 08:30:00".
std::string CurrentTime() {
    // The first 19 characters end with the seconds, and index 10 is the separator between date and
    // time.
    std::string time = Date::Now().ToText().substr(0, 19);
    time[10] = ' ';
    return time;
}

const char* InternetType() {
    switch (Connectivity::Current()) {
    case Connectivity::Network::Local:
        return "wifi_or_cable";
    case Connectivity::Network::Mobile:
        return "data_network";
    default:
        return "unknown";
    }
}

std::shared_ptr<WebRequest> MakeWebRequest(const AnalyticRequest& events, const std::string& apiKey) {
    auto request = std::make_shared<WebRequest>("POST", Endpoint());
    request->headers.Set("Content-Type", "application/json");
    // Basic authentication encodes "user:password". The key is the user name and the password is
    // empty, hence the colon at the end.
    request->headers.Set("Authorization", "Basic " + Base64::Encode(apiKey + ":"));
    request->body = R"({"events":)" + AnalyticListData::ToText(events) + "}";
    request->timeout = requestTimeout;
    // Submit looks only at the answer's status and error.
    request->wantsBody = false;
    return request;
}

} // namespace

void AnalyticManager::InitManager(const std::string& apiKey) {
    const bool isFirstCall = !InstanceExists(); // later calls only change the key
    if (isFirstCall) {
        // Returning here leaves no instance, which is what turns the static event calls into
        // no-ops. A later call with a valid key can still start the manager.
        if (apiKey.empty() || !TrustedAddresses::MayReceiveTokens(Endpoint()))
            return Log::Error("AnalyticManager invalid endpoint");
        Log::Info("AnalyticManager StartSession");
    }
    // If a later call passes an empty key, OnFrame stops sending, while events go on collecting in
    // the list.
    Instance()->apiKey = apiKey;
}

void AnalyticManager::InitManager() {
    // Loading appends to the list, so it has to come before the first new event to keep the oldest
    // ones in front.
    waiting.LoadFromDevice();
    StartNewSession();
    SignalHub::Bind<RequestFailedSignal>(this, &AnalyticManager::OnRequestFailed);
}

void AnalyticManager::StartNewSession() {
    sessionId = NewGuid();
    sessionOffset = 1;
    heartbeat = {.lastBeatTimestamp = Clock::UtcMilliseconds()};
}

void AnalyticManager::IdentifyCustomUser(const Json& userProperties) {
    if (!InstanceExists()) return;
    AnalyticManager& manager = *Instance();
    const std::string& id = userProperties["user_id"].Text();
    // Without an ID in the properties, the current user stays.
    if (!id.empty()) manager.userId = id;
    const bool isOtherUser = manager.userId != Preferences::GetText(userIdKey);
    // The stored ID outlives the client, so a returning player keeps the session begun at startup.
    // The switch comes before AddEvent, so that the Identify event of another player is already
    // number 1 of the new session.
    if (isOtherUser) {
        Preferences::SetText(userIdKey, manager.userId);
        manager.StartNewSession();
    }

    Json payload;
    // The address is lifted to the top level of the payload, and also remains inside
    // user_properties.
    const Json& address = userProperties["vantu_address"];
    if (!address.Text().empty()) payload.Set("vantu_address", address);
    payload.Set("user_properties", userProperties);
    manager.AddEvent("Identify", "event", std::move(payload));
}

void AnalyticManager::AddScreenEvent(const Json& payload) {
    if (InstanceExists()) Instance()->AddEvent("Screen", "screen", payload);
}

void AnalyticManager::AddTrackEvent(const Json& payload) {
    if (InstanceExists()) Instance()->AddEvent("Track", "action", payload);
}

void AnalyticManager::AddEvent(const char* type, const char* nameKey, Json data) {
    // An Identify payload has no "event" and gets "identify" here. A heartbeat brings its own
    // name, which the next line copies to "action". The order matters, since that line relies on
    // "event" being set.
    if (data["event"].IsAbsent()) data.Set("event", Letters::Lower(type));
    if (data[nameKey].IsAbsent()) data.Set(nameKey, data["event"]);

    data.Set("uuid", NewGuid());
    data.Set("timestamp", CurrentTime());
    data.Set("session_id", sessionId);
    // Numbers are given when events are added, not when they are sent, so they keep the order
    // within a session even if batches overlap.
    data.Set("offset", sessionOffset);
    ++sessionOffset;
    data.Set("user_id", userId);
    data.Set("build_version", EnvironmentConfig::Profile + ":" + EnvironmentConfig::VersionCode);
    data.Set("internet_type", InternetType());
    // Converted to text now, so an event keeps the session, user and network of this moment even
    // if a later run sends it.
    waiting.Add(Json{{"type", type}, {"data", std::move(data)}}.ToText());
}

void AnalyticManager::OnRequestFailed(const RequestFailedSignal& failure) {
    AddTrackEvent(AnalyticsEvents::ApiError(failure.api, failure.method, static_cast<float>(failure.seconds),
                                            static_cast<int>(failure.status)));
}

void AnalyticManager::OnFrame() {
    // Until both are set, events only wait, and touches aren't counted either.
    if (userId.empty() || apiKey.empty()) return;
    // The address is checked every time, since the remote config may change it.
    if (Clock::RealTime() - lastRequestTime > requestInterval &&
        TrustedAddresses::MayReceiveTokens(Endpoint())) {
        // Counted from the start of a batch, not its end. Submit can take about 66 seconds (three
        // timeouts of 20 plus waits of 2 and 4), so several batches may be under way at once; the
        // isSending flags keep them from sharing events.
        lastRequestTime = Clock::RealTime();
        CheckSendAnalyticRequest();
    }
    if (CommonUtil::IsTouchBegan()) ++heartbeat.totalPressed;
}

void AnalyticManager::OnLateFrame() {
    waiting.SaveToDevice();
}

void AnalyticManager::OnDestroyed() {
    waiting.SaveToDevice();
}

void AnalyticManager::CheckSendAnalyticRequest() {
    // Events that are being sent still count as waiting, so there is no heartbeat while a batch is
    // under way.
    if (waiting.IsEmpty()) AddHeartbeat();
    const std::string& scene = Scenes::GetActiveName();
    // Scenes are compared only when a batch is due, so one that is entered and left in between
    // isn't reported.
    if (scene != currentScene) {
        currentScene = scene;
        AddScreenEvent(AnalyticsEvents::Screen("s_" + scene));
    }
    AnalyticRequest request = waiting.NewRequest();
    // The batch is empty if all waiting events already belong to other batches.
    if (!request.empty()) StartRoutine(Submit(std::move(request)));
}

void AnalyticManager::AddHeartbeat() {
    // The last two properties are constant: the service expects them, but this client computes no checksums.
    AddTrackEvent({{"event", "heartbeat"},
                   {"action_properties", Json{{"lastBeatTimestamp", heartbeat.lastBeatTimestamp},
                                              {"totalPressed", heartbeat.totalPressed},
                                              {"lastChecksumTimestamp", 0},
                                              {"summaryHash", ""}}}});
    heartbeat = {.lastBeatTimestamp = Clock::UtcMilliseconds()};
}

Routine AnalyticManager::Submit(AnalyticRequest events) {
    for (int attempt = 1; attempt <= maxAttempts; ++attempt) {
        // Built anew for each attempt, so a retry uses the key and address that are valid by then.
        const std::shared_ptr<WebRequest> request = MakeWebRequest(events, apiKey);
        request->Send(); // not queued, so that a slow service never holds up the game's own requests
        const Wait answer = Until([request] { return request->IsDone(); });
        co_await answer;
        // Only 200 counts as accepted; another success status, such as 204, leads to a retry.
        if (request->HasSucceeded() && request->Answer().status == 200) break;

        const int failedRetry = attempt - 1; // 0 for the first attempt, whose failure isn't logged
        if (failedRetry > 0) {
            Log::Info("analytic retry {}. Error: {} - responseCode: {}", failedRetry, request->Answer().error,
                      request->Answer().status);
        }
        // Waits 2 seconds after the first failure and 4 after the second. After the third there is
        // nothing left to wait for.
        if (attempt < maxAttempts) co_await Seconds(1 << attempt); // twice as long each time
    }
    waiting.Finish(events); // even if all attempts have failed
}
