#pragma once

#include "engine/core/Component.h"

#include <cstdint>
#include <optional>
#include <string>

class LocalizedText;

/// Tells the player why there are no battles for him. Each FightButton has one above it and the home has one
/// for all of its own. They decide in every frame what it says, and switch it off.
class BannedComponent : public Component {
public:
    /// Says what keeps the player, or his default team if that is to fight, out of battles now, or hides.
    void Refresh(bool isAboutTeam = true);

    // Each shows the panel. Saying the same again costs nothing.
    void ShowBannedOne() { ShowMessage("locid.message.banned.one"); }
    void ShowBannedMultiple() { ShowMessage("locid.message.banned.multi"); }
    void ShowTeamValidationFailed() { ShowMessage("locid.message.team.refused"); }
    // With the time left until then, in Unix seconds
    void ShowBannedByCaptcha(std::int64_t expireUnixTimeS);
    void ShowBannedDuration(std::int64_t expireUnixTimeS);

    /// When a ban after failed captchas ends, in Unix seconds; nothing for a player who may battle.
    static std::optional<std::int64_t> GetCaptchaBanEnd();

private:
    friend Reflection;

    void ShowMessage(const char* key, std::int64_t secondsLeft = 0);

    Ref<LocalizedText> messageText;

    // What it says
    std::string currentMessageKey;
    std::int64_t shownSecondsLeft = 0;
};
