/*
 * Asks the state client to watch the player's battle and checks its state straight afterwards: an
 * error is shown as a toast and then popped, anything else counts as connecting.
 */
#include "ui/people/LiveBattle.h"

#include "app/kit/Locator.h"
#include "localization/LocText.h"
#include "models/battle/IPlayerStateClient.h"
#include "ui/framework/ToastHelper.h"

void LiveBattle::Watch(const std::string& player) {
    IPlayerStateClient& client = *Locator<IPlayerStateClient>::Instance();
    client.RequestWatchFriendPvP(player);
    if (client.GetStateType() == MatchMakingStateType::Error) {
        ToastHelper::Show(client.GetLastError());
        client.PopError();
    } else {
        ToastHelper::Show(LocText::Get("locid.mm.connecting")); // later errors are shown by the home screen
    }
}
