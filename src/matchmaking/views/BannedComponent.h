#pragma once

#include "engine/core/Component.h"

#include <cstdint>
#include <optional>
#include <string>

class LocalizedText;

/// A notice that tells the player why they can't battle. Each FightButton may have one above it, and the home
/// screen has one for all its buttons. Its owner calls Refresh in each frame to show or hide the notice.
class BannedComponent : public Component {
public:
    /// Shows why the player can't battle now, or hides the notice if they can. Problems with the default team
    /// are only shown if `isAboutTeam` is set.
    void Refresh(bool isAboutTeam = true);

    // Each of these shows the notice. Repeating the same message costs nothing.
    void ShowBannedOne() { ShowMessage("locid.message.banned.one"); }
    void ShowBannedMultiple() { ShowMessage("locid.message.banned.multi"); }
    void ShowTeamValidationFailed() { ShowMessage("locid.message.team.refused"); }
    // These add the remaining time.
    void ShowBannedByCaptcha(std::int64_t expireUnixTimeS);
    void ShowBannedDuration(std::int64_t expireUnixTimeS);

    /// Returns when a ban after failed captchas ends, in Unix seconds; empty if there's no such ban.
    static std::optional<std::int64_t> GetCaptchaBanEnd();

private:
    friend Reflection;

    void ShowMessage(const char* key, std::int64_t secondsLeft = 0);

    Ref<LocalizedText> messageText;

    // The message that is shown
    std::string currentMessageKey;
    std::int64_t shownSecondsLeft = 0;
};
