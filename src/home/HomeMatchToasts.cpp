#include "home/HomeMatchToasts.h"

#include "app/kit/Locator.h"
#include "app/util/ValueChangeUtil.h"
#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "localization/LocText.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIManager.h"

REFLECT(HomeMatchToasts, Component) {}

using State = MatchMakingStateType;

static bool IsSearch(State state) {
    return (state >= State::RequestingCampain && state <= State::PvPLobby) || state == State::Requested;
}
/// Into one that the server has begun.
static bool IsReturn(State state) {
    return state == State::JoinGame || state == State::RequestingWatchFriendPvP;
}
static bool IsChallenge(State state) {
    return state == State::Challenging || state == State::ResponseChallenge;
}

void HomeMatchToasts::OnFrame() {
    auto* client = Locator<IPlayerStateClient>::Instance();
    if (!client || !ValueChangeUtil::SetIfChanged(state, client->GetStateType())) return;
    if (state == State::Idle) return OnFree(*client);
    if (state == State::Error) return OnError(*client);
    if (IsSearch(state)) hasToldFailure = false; // the player wants to know again
    if (IsSearch(state) || IsReturn(state) || IsChallenge(state)) awaited = state;
}

void HomeMatchToasts::OnFree(const IPlayerStateClient& client) {
    hasToldFailure = false;
    const State ended = std::exchange(awaited, State::None);
    if (client.HasCancelledRequest()) return;
    if (IsSearch(ended)) ToastHelper::Show(LocText::Get("locid.mm.queuelost"));
    if (IsReturn(ended)) ToastHelper::Show(LocText::Get("locid.mm.battleover"));
}

void HomeMatchToasts::OnError(IPlayerStateClient& client) {
    // Else it is a check of which nobody knows.
    const bool isAsked = std::exchange(awaited, State::None) != State::None ||
                         UIManager::Instance()->GetTopView(LayerType::Panel) == ViewNames::HomeMatchMaking;
    if (!isAsked || std::exchange(hasToldFailure, true)) return;
    ToastHelper::Show(client.GetLastError());
    client.PopError();
}
