/*
 * Turns ban and team data into one notice, or hides its object. Refresh asks GetCaptchaBanEnd
 * first and then, if the team matters, the last verified team status; the Show methods all end in
 * ShowMessage, which owns the text and remembers what it last displayed. GetCaptchaBanEnd is
 * static, so buttons without a notice can ask it too.
 */
#include "matchmaking/views/BannedComponent.h"

#include "app/kit/Locator.h"
#include "app/util/FormatUtil.h"
#include "config/AppFlags.h"
#include "config/TextKeys.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/data/Date.h"
#include "localization/LocalizedText.h"
#include "models/LocalPlayerProfile.h"
#include "models/TrackingTokenData.h"
#include "models/battle/IPlayerStateClient.h"
#include "store/GameServerAPI.h"

REFLECT(BannedComponent, Component) {
    FIELDS(messageText);
}

void BannedComponent::Refresh(bool isAboutTeam) {
    // A captcha ban takes priority over team problems, and shows even if isAboutTeam is false.
    if (const auto end = GetCaptchaBanEnd()) return ShowBannedByCaptcha(*end);
    if (!isAboutTeam) return GetObject()->SetActive(false);
    switch (LocalPlayerProfile::Instance()->lastVerifiedTeamStatus) {
    case VerifiedTeamStatus::ValidationFailed:
        return ShowTeamValidationFailed();
    case VerifiedTeamStatus::BannedOne:
        return ShowBannedOne();
    case VerifiedTeamStatus::BannedMultiple:
        return ShowBannedMultiple();
    default:
        GetObject()->SetActive(false);
    }
}

void BannedComponent::ShowBannedByCaptcha(std::int64_t expireUnixTimeS) {
    // With an end of 1000 and a current time of 940, the text gets 60 seconds.
    ShowMessage(TextKeys::Captcha::Banned, expireUnixTimeS - Date::Now().Seconds());
}

void BannedComponent::ShowBannedDuration(std::int64_t expireUnixTimeS) {
    ShowMessage("locid.message.banned.expired", expireUnixTimeS - Date::Now().Seconds());
}

void BannedComponent::ShowMessage(const char* key, std::int64_t secondsLeft) {
    GetObject()->SetActive(true);
    // Refresh runs in each frame, so the text is only rebuilt when the key or the whole second
    // changes. Activating the object comes before this check, or a hidden notice with an unchanged
    // message would stay hidden.
    if (currentMessageKey == key && shownSecondsLeft == secondsLeft) return;
    currentMessageKey = key;
    shownSecondsLeft = secondsLeft;
    messageText->SetLocalization(currentMessageKey, {FormatUtil::FormatDuration(secondsLeft)});
}

std::optional<std::int64_t> BannedComponent::GetCaptchaBanEnd() {
    const std::int64_t now = Date::Now().Seconds();
    const auto* client = Locator<IPlayerStateClient>::Instance();
    const bool isBanned = client && client->GetStateType() == MatchMakingStateType::Banned;
    // An end that has passed doesn't count, so the remaining time is above zero at this point. The
    // client's ban applies even with captchas switched off; the tracking token's ban doesn't.
    if (isBanned && client->GetBannedExpireUnixTimeS() > now) return client->GetBannedExpireUnixTimeS();
    if (!AppFlags::EnableCaptcha) return std::nullopt;
    const auto tracking = GameServerAPI::Store()->GetTrackingToken();
    if (tracking->state == TrackingTokenState::Banned && tracking->banUntil > now) return tracking->banUntil;
    return std::nullopt;
}
