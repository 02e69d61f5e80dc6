/*
 * Shows the player's arena score and its decay on a button that opens the matchmaking view. The
 * figures come from the stored PlayerStatData: Refresh draws them when the button is enabled and
 * whenever Follow reports a change. Whether a search is running is asked on each frame instead.
 */
#include "home/ArenaButton.h"

#include "app/analytics/AnalyticManager.h"
#include "app/analytics/AnalyticsEvents.h"
#include "app/constants/GameColors.h"
#include "app/util/CommonExtensions.h"
#include "app/util/FormatUtil.h"
#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/data/NumberText.h"
#include "engine/ui/Label.h"
#include "localization/LocalizedText.h"
#include "matchmaking/views/BaseQueuingView.h"
#include "models/PlayerStatData.h"
#include "store/GameServerAPI.h"
#include "store/actions/AccountActions.h"
#include "ui/framework/Follow.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/texts/TimeLeft.h"

REFLECT(ArenaButton, Component) {
    FIELDS(standing, searching, panelDecay, decayBubble, textArenaScore, textArenaDecayScore,
           textArenaDecayTimer);
    METHODS(OpenMatchMaking);
}

void ArenaButton::OnFirstFrame() {
    Follow<PlayerStatData>(this, &ArenaButton::Refresh);
}

void ArenaButton::OnEnabled() {
    Refresh();
    // The stored figures are already on show at this point. Newer ones reach the button through
    // the Follow set up in OnFirstFrame.
    if (GameServerAPI::Store()->GetPlayerStat()->IsOutdated())
        GameServerAPI::Dispatch(StoreActions::GetPlayerStats());
}

void ArenaButton::Refresh() {
    const auto stat = GameServerAPI::Store()->GetPlayerStat();
    const auto& ranking = stat->ranking;
    // Without an update time nothing has been loaded yet, so the scores stay blank rather than
    // showing a false 0.
    const bool isKnown = stat->updatedAt.milliseconds > 0;
    textArenaScore->SetText(isKnown ? NumberText::Group(ranking.score) : "");
    textArenaDecayScore->SetText(isKnown ? NumberText::Group(ranking.decayScore) : "");
    textArenaDecayTimer->SetTokens(
        {FormatUtil::FormatDuration(TimeLeft::SecondsUntil(TimeLeft::NextMidnight()))});
    // Players whose ranking has no decay limit above 0 don't see the panel at all.
    panelDecay->SetActive(ranking.maxDecayScore > 0);
    decayBubble->SetColor(GameColors::FromHex(ranking.decayScore > 0 ? "#FCDB40" : "#8CFF88"));
}

void ArenaButton::OnFrame() {
    const bool isSearching = BaseQueuingView::IsSearching();
    // Exactly one of the two objects is active at a time.
    searching->SetActive(isSearching);
    standing->SetActive(!isSearching);
}

void ArenaButton::OpenMatchMaking() {
    AnalyticManager::AddScreenEvent(AnalyticsEvents::Screen("pop:home-matchmaking"));
    UIManager::Instance()->Show(ViewNames::HomeMatchMaking,
                                {.queueType = LayerQueueType::FreezeAllOthers, .background = bgData()});
}
