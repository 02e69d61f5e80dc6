#pragma once

#include "app/kit/SingletonComponent.h"
#include "engine/core/Scenes.h"

#include <array>
#include <cstdint>
#include <string>

/// Topics of the client's chatter. It is written only while somebody looks for a fault there.
enum class LogChannel { All, Audio, Figure, FigureAttack, Socket, API, BattleState, SkeletonFetcher, Count };

/// The root of the client: it knows which scene the player is in and changes it, tells the server's time, and
/// has the log channels. It exists from the first scene to the end.
class Main : public SingletonComponent<Main> {
public:
    // The chatter of the client's parts. Every channel is off at first; errors go to the log itself.
    static void SetLogging(LogChannel channel, bool isOn) {
        FlagLogFilters[static_cast<std::size_t>(channel)] = isOn;
    }
    template <class... T>
    static void Log(LogChannel channel, fmt::format_string<T...> format, T&&... values) {
        if (IsLogged(channel)) ::Log::Info(format, std::forward<T>(values)...);
    }
    template <class... T>
    static void Log(fmt::format_string<T...> format, T&&... values) {
        Log(LogChannel::All, format, std::forward<T>(values)...);
    }
    template <class... T>
    static void LogWarning(LogChannel channel, fmt::format_string<T...> format, T&&... values) {
        if (IsLogged(channel)) ::Log::Warning(format, std::forward<T>(values)...);
    }
    template <class... T>
    static void LogWarning(fmt::format_string<T...> format, T&&... values) {
        LogWarning(LogChannel::All, format, std::forward<T>(values)...);
    }

    /// Notes a step on the player's way, such as "LoadScene.Home". Nobody listens: nothing is written.
    template <class... T>
    static void TrackingLog(fmt::format_string<T...>, T&&...) {}
    /// What the developer console shows beside the log: message, stack trace and level.
    static inline Event<const std::string&, const std::string&, ::Log::Level> logMessageReceived;

    /// Replaces the scene within the next frames.
    static void LoadScene(const std::string& name);
    /// The same, but the new scene waits until the caller allows its activation. None when there is no such
    /// scene.
    static std::shared_ptr<SceneLoad> PreloadScene(const std::string& name);

    // Where the player is: a scene that still loads doesn't count. None of them is true while the client
    // ends.
    static bool IsInHome();
    static bool IsInCardBattle();
    static bool IsInLoading();
    static bool IsInPlayground();

    /// From here on long work is not worth beginning.
    static bool IsApplicationQuitting();

    /// Notes the time that a server told, in Unix seconds.
    static void RecordServerTime(std::int64_t serverUnixTimeS);
    /// The last recorded time and what has passed since by the device's clock, but no more than 8 seconds: so
    /// nobody gains by changing that clock.
    static std::int64_t TrustedServerUnixTimeS();
    /// What has passed since, from 0 to 8.
    static std::int64_t TrustedServerDeltaS();
    /// For what counts down on screen: it goes on however long the server is silent, by a clock that nobody
    /// can set.
    static std::int64_t ServerUnixTimeS();
    static bool KnowsServerTime();

    /// For tools that play by themselves: where the client is, and the last mark that they set.
    struct AutomationStats {
        std::string scene; ///< the one that was loaded last or is being loaded
        std::string pendingAutomationTag;
    };
    static const AutomationStats& GetAutomationStats() { return Instance()->automationStats; }
    static void AutomationTag(const std::string& tag);

protected:
    void InitManager() override;
    void OnFirstFrame() override;

private:
    static bool IsLogged(LogChannel channel) { return FlagLogFilters[static_cast<std::size_t>(channel)]; }
    static bool IsIn(std::string_view scene);

    static inline std::array<bool, static_cast<std::size_t>(LogChannel::Count)> FlagLogFilters{};

    AutomationStats automationStats;

    // The same moment by both clocks.
    std::int64_t serverCheckPointUnixTimeS = 0;
    std::int64_t clientCheckPointUnixTimeS = 0;
    double checkPointRealTime = 0;
};
