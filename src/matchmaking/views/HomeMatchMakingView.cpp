#include "matchmaking/views/HomeMatchMakingView.h"

#include "app/HomeEvents.h"
#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/data/NumberText.h"
#include "engine/ui/Label.h"
#include "models/LocalPlayerProfile.h"
#include "models/creatures/TeamData.h"
#include "store/GameServerAPI.h"
#include "ui/creatures/TeamAvatarView.h"
#include "ui/widgets/motion/Hop.h"

REFLECT(HomeMatchMakingView, BaseQueuingView) {
    FIELDS(myTeamAvatar, currentProgressMessage, searching, found, hideHint);
}

using State = MatchMakingStateType;

static constexpr double patience = 10; // in seconds

static const std::string& GetDefaultTeam() {
    return LocalPlayerProfile::Instance()->GetCommonData().activeTeam;
}

void HomeMatchMakingView::SetupMyTeam() {
    if (const auto team = GameServerAPI::Store()->GetTeams()->GetTeamState(GetDefaultTeam()))
        myTeamAvatar->Set(*team, 1.5f);
}

void HomeMatchMakingView::OnShown() {
    BaseQueuingView::OnShown();
    ShowProgress(Connecting);
    requestUntil = Clock::RealTime() + patience;
    if (!isQueuing) RequestWhenReady();
}

void HomeMatchMakingView::OnFrame() {
    if (!isQueuing) RequestWhenReady();
    BaseQueuingView::OnFrame();
}

void HomeMatchMakingView::RequestWhenReady() {
    const State state = MatchMakingService().GetStateType();
    if ((IsConnecting() || state == State::PvPExiting) && Clock::RealTime() < requestUntil) return;
    isQueuing = true;
    if (state == State::Error) return; // which the player hears first
    MatchMakingService().RequesteMatch({.matchMode = MMRequest::MatchMode::PvP,
                                        .teamID = NumberText::Parse<int>(GetDefaultTeam()).value_or(0)});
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
    hideHint->SetActive(textKey == Queuing);
    if (isFound) Hop(currentProgressMessage);
}
