#pragma once

#include "app/kit/SingletonComponent.h"
#include "engine/core/Scenes.h"

#include <array>
#include <cstdint>
#include <string>

/// Topics of debug messages, which can be switched on separately.
enum class LogChannel { All, Audio, Figure, FigureAttack, Socket, API, BattleState, SkeletonFetcher, Count };

/// The root of the client: knows the current scene and loads others, keeps the server's time, and has the log
/// channels. It exists from the first scene until the client quits.
class Main : public SingletonComponent<Main> {
public:
    // Debug messages. All channels are off by default. Errors are logged directly, with Log::Error.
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

    /// Marks a step of the session, such as "LoadScene.Home". Does nothing, as these aren't recorded.
    template <class... T>
    static void TrackingLog(fmt::format_string<T...>, T&&...) {}
    /// Raise this to show a message only in the developer console, with a stack trace and its level.
    static inline Event<const std::string&, const std::string&, ::Log::Level> logMessageReceived;

    /// Replaces the current scene. This takes several frames.
    static void LoadScene(const std::string& name);
    /// The same, but the new scene only becomes active once the caller sets SceneLoad::allowActivation. Null
    /// if there's no such scene.
    static std::shared_ptr<SceneLoad> PreloadScene(const std::string& name);

    // Which scene is active, ignoring scenes that are still loading. All are false while the client quits.
    static bool IsInHome();
    static bool IsInCardBattle();
    static bool IsInLoading();
    static bool IsInPlayground();

    /// Whether the client is quitting. Don't start long work then.
    static bool IsApplicationQuitting();

    /// Records the current time as reported by a server, in Unix seconds.
    static void RecordServerTime(std::int64_t serverUnixTimeS);
    /// The last recorded time plus the time since then by the device's clock, but at most 8 seconds, so that
    /// players gain nothing by changing that clock.
    static std::int64_t TrustedServerUnixTimeS();
    /// The seconds since the last recorded time by the device's clock, clamped to 0 to 8.
    static std::int64_t TrustedServerDeltaS();
    /// The server's time for countdowns on screen. It keeps advancing without new reports from a server, by a
    /// clock that users can't change.
    static std::int64_t ServerUnixTimeS();
    static bool KnowsServerTime();

    /// For tools that play automatically: the current scene, and the last tag set with AutomationTag.
    struct AutomationStats {
        std::string scene; ///< the scene that was loaded last or is being loaded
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

    // The last recorded time: by the server's clock, the device's clock and the steady clock.
    std::int64_t serverCheckPointUnixTimeS = 0;
    std::int64_t clientCheckPointUnixTimeS = 0;
    double checkPointRealTime = 0;
};
