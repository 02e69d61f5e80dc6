/*
 * Shows the search for an opponent and sends the request that starts it. OnBeforeShow copies the
 * data that the later steps use, and OnShown sets a deadline. From then on, OnShown and OnFrame
 * call RequestWhenReady until it sets isQueuing, so one opening of the view sends at most one
 * request. ShowProgress then switches the texts and icons.
 */
#include "matchmaking/views/HomeMatchMakingView.h"

#include "app/HomeEvents.h"
#include "app/analytics/AnalyticManager.h"
#include "app/analytics/AnalyticsEvents.h"
#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/data/NumberText.h"
#include "engine/ui/Label.h"
#include "matchmaking/MatchModes.h"
#include "models/LocalPlayerProfile.h"
#include "models/creatures/TeamData.h"
#include "models/modes/ColiseumData.h"
#include "store/GameServerAPI.h"
#include "ui/creatures/TeamAvatarView.h"
#include "ui/widgets/motion/Hop.h"

#include <fmt/format.h>

REFLECT(HomeMatchMakingView, BaseQueuingView) {
    FIELDS(title, arenaTip, myTeamAvatar, currentProgressMessage, searching, found, hideHint);
}

using State = MatchMakingStateType;

static constexpr double patience = 10; // in seconds

static const std::string& GetDefaultTeam() {
    return LocalPlayerProfile::Instance()->GetCommonData().activeTeam;
}

// If there is neither a chosen team nor a loaded default team, the avatar is left as it was.
void HomeMatchMakingView::OnBeforeShow(const MatchMakingData& opened) {
    data = opened;
    title->SetText(MatchMode::Get(data.request.matchMode).title);
    arenaTip->SetActive(IsForArena());
    constexpr float scale = 1.5f;
    const auto defaultTeam = GameServerAPI::Store()->GetTeams()->GetTeamState(GetDefaultTeam());
    if (data.team) {
        myTeamAvatar->Set(*data.team, scale);
    } else if (defaultTeam) {
        myTeamAvatar->Set(*defaultTeam, scale);
    }
}

// Only an arena search may outlive the view, so in other modes going back takes the same path as
// cancelling.
bool HomeMatchMakingView::OnBack() {
    if (IsForArena()) return BaseQueuingView::OnBack();
    OnCancel();
    return true;
}

void HomeMatchMakingView::OnShown() {
    BaseQueuingView::OnShown();
    ShowProgress(Connecting);
    requestDeadline = Clock::RealTime() + patience;
    if (!isQueuing) RequestWhenReady();
}

void HomeMatchMakingView::OnFrame() {
    if (!isQueuing) RequestWhenReady();
    BaseQueuingView::OnFrame();
}

void HomeMatchMakingView::RequestWhenReady() {
    const State state = MatchMakingService().GetStateType();
    // If the view is shown at 100 s, an unready matchmaking delays the request until 110 s at the
    // latest.
    const bool isReady = !IsConnecting() && state != State::PvPExiting;
    // After the deadline, the request is made all the same. It fails, and the player sees why.
    if (!isReady && Clock::RealTime() < requestDeadline) return;
    isQueuing = true; // from now on, the view follows the matchmaking's state
    // Shows an earlier error instead. Matchmaking then becomes idle, which closes the view.
    if (state == State::Error) return;
    // An ID of 0 stands for the default team, whose ID is stored as text: "42" becomes 42, and
    // text that isn't a number leaves 0.
    if (data.request.teamID == 0) data.request.teamID = NumberText::Parse<int>(GetDefaultTeam()).value_or(0);
    MatchMakingService().RequesteMatch(data.request);
}

void HomeMatchMakingView::OnHided() {
    BaseQueuingView::OnHided();
    HomeEvents::Emit(HomeEventId::OnPopPage);
}

void HomeMatchMakingView::ShowProgress(std::string_view textKey) {
    const bool isFound = textKey == OpponentFound;
    currentProgressMessage->SetText(std::string(textKey));
    searching->SetActive(!isFound);
    found->SetActive(isFound);
    // The hint is limited to the arena, since closing the view in another mode would end the
    // search.
    hideHint->SetActive(textKey == Queuing && IsForArena());
    if (!isFound) return;
    Hop(currentProgressMessage);
    using Mode = MMRequest::MatchMode;
    const Mode mode = data.request.matchMode;
    // In statistics, tournament battles are named after the number of wins in the coliseum.
    if (mode == Mode::UserTournament || mode == Mode::MiniTournament)
        AnalyticManager::AddScreenEvent(AnalyticsEvents::Screen(
            fmt::format("cp:coliseum-battle-{}", GameServerAPI::Store()->GetColiseum()->win)));
}
