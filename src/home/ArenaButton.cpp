#include "home/ArenaButton.h"

#include "app/analytics/AnalyticManager.h"
#include "app/analytics/AnalyticsEvents.h"
#include "app/constants/GameColors.h"
#include "app/kit/Locator.h"
#include "app/util/CommonExtensions.h"
#include "app/util/FormatUtil.h"
#include "config/AppFlags.h"
#include "config/TextKeys.h"
#include "config/ViewNames.h"
#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/data/NumberText.h"
#include "engine/graphics/SpriteSheet.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "localization/LocalizedText.h"
#include "matchmaking/captcha/FetchCheckIngameJob.h"
#include "matchmaking/views/BannedComponent.h"
#include "matchmaking/views/BaseQueuingView.h"
#include "models/LocalPlayerProfile.h"
#include "models/PlayerStatData.h"
#include "models/TrackingTokenData.h"
#include "models/battle/IPlayerStateClient.h"
#include "store/GameServerAPI.h"
#include "store/actions/AccountActions.h"
#include "ui/framework/Follow.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/ViewDoor.h"

REFLECT(ArenaButton, Component) {
    FIELDS(standing, searching, panelDecay, decayBubble, textArenaScore, textArenaDecayScore,
           textArenaDecayTimer);
    METHODS(GotoArena);
}

static constexpr float patience = 6;
static constexpr const char* checking = "check-ingame";

void ArenaButton::OnFirstFrame() {
    Follow<PlayerStatData>(this, &ArenaButton::Refresh);
}

void ArenaButton::OnEnabled() {
    Refresh();
    if (GameServerAPI::Store()->GetPlayerStat()->IsOutdated())
        GameServerAPI::Dispatch(StoreActions::GetPlayerStats());
}

void ArenaButton::Refresh() {
    const auto stat = GameServerAPI::Store()->GetPlayerStat();
    const auto& ranking = stat->ranking;
    const bool isKnown = stat->updatedAt.milliseconds > 0;
    textArenaScore->SetText(isKnown ? NumberText::Group(ranking.score) : "");
    textArenaDecayScore->SetText(isKnown ? NumberText::Group(ranking.decayScore) : "");
    const Date now = Date::Now();
    textArenaDecayTimer->SetTokens(
        {FormatUtil::FormatDuration(FormatUtil::NextMidnight(now).Seconds() - now.Seconds())});
    panelDecay->SetActive(ranking.maxDecayScore > 0);
    decayBubble->SetColor(GameColors::FromHex(ranking.decayScore > 0 ? "#FCDB40" : "#8CFF88"));
}

static void Refuse(const char* reason, const std::string& message) {
    AnalyticManager::AddScreenEvent(AnalyticsEvents::Screen(std::string("pop:home-go-arena-err-") + reason));
    ToastHelper::Show(message);
}

void ArenaButton::GotoArena() {
    if (pendingQueueDelay > 0) return;
    auto* client = Locator<IPlayerStateClient>::Instance();
    const auto state = client ? client->GetStateType() : MatchMakingStateType::None;
    switch (state) {
    case MatchMakingStateType::JoinGame:
    case MatchMakingStateType::RequestingWatchFriendPvP:
        return Refuse("resuming", LocText::Get(TextKeys::Message::MessageResuming));
    case MatchMakingStateType::Error:
        Refuse("mm", client->GetLastError());
        return client->PopError();
    case MatchMakingStateType::None:
    case MatchMakingStateType::Connected:
    case MatchMakingStateType::Waiting:
        return WaitForClient();
    default:
        break;
    }
    // The notice over this button says why.
    if (BannedComponent::FindCaptchaBan()) return;
    if (state == MatchMakingStateType::Banned) {
        client->PopError(); // the ban is over, which only the server can confirm
        return WaitForClient();
    }
    if (LocalPlayerProfile::Instance()->GetCommonData().activeTeam.empty())
        return Refuse("team", LocText::Get("locid.message.team.validation.failed"));
    const auto tracking = GameServerAPI::Store()->GetTrackingToken();
    if (!AppFlags::EnableCaptcha || tracking->state == TrackingTokenState::Error5xx) return OpenMatchMaking();
    if (tracking->trackingToken.empty() && tracking->serverErrorCode < 500)
        return ToastHelper::Show(LocText::Get("locid.tracking.connecting", "Connecting to data service..."));
    CheckInGame(tracking->trackingToken);
}

void ArenaButton::WaitForClient() {
    pendingQueueDelay = patience;
    Refuse("connecting", LocText::Get(TextKeys::Battle::Connecting));
}

/// Closed, it is grey, which no tint can make of its own colour.
void ArenaButton::ShowMayBattle(bool mayBattle) {
    auto* button = GetComponent<Button>();
    if (button->IsInteractable() == mayBattle) return;
    button->SetInteractable(mayBattle);
    GetComponent<Image>()->SetSprite(
        SpriteCatalogue::Get(mayBattle ? "ui/button/primary" : "ui/button/secondary"));
}

void ArenaButton::OnFrame() {
    ShowMayBattle(!BannedComponent::FindCaptchaBan());
    const bool isSearching = BaseQueuingView::IsSearching();
    searching->SetActive(isSearching);
    standing->SetActive(!isSearching);
    if (pendingQueueDelay <= 0) return;
    pendingQueueDelay -= static_cast<float>(Clock::UnscaledDelta());
    // Who has opened another screen meanwhile isn't torn out of it.
    if (UIManager::Instance()->GetTopView(LayerType::Panel) != ViewNames::HomeCentre) pendingQueueDelay = -1;
    const auto* client = Locator<IPlayerStateClient>::Instance();
    if (pendingQueueDelay <= 0 || !client || client->GetStateType() != MatchMakingStateType::Idle) return;
    pendingQueueDelay = -1;
    GotoArena();
}

void ArenaButton::CheckInGame(const std::string& trackingToken) {
    UIManager::Instance()->ShowLoading(checking);
    std::make_shared<FetchCheckIngameJob>(trackingToken, Callback<bool>(this, &ArenaButton::OnChecked))
        ->Start();
}

void ArenaButton::OnChecked(bool mayBattle) {
    UIManager::Instance()->HideLoading(checking);
    if (mayBattle) OpenMatchMaking();
}

void ArenaButton::OpenMatchMaking() {
    AnalyticManager::AddScreenEvent(AnalyticsEvents::Screen("pop:home-matchmaking"));
    ViewDoor::Open(ViewNames::HomeMatchMaking,
                   {.queueType = LayerQueueType::FreezeAllOthers, .background = bgData()});
}
