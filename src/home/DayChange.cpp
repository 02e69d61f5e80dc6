/*
 * Notices midnight by comparing the next midnight, computed in each frame, with the one stored in
 * the shared player profile, and reloads the daily data when it has moved.
 */
#include "home/DayChange.h"

#include "engine/core/Reflect.h"
#include "home/HomeScene.h"
#include "models/LocalPlayerProfile.h"
#include "store/GameServerAPI.h"
#include "store/actions/AccountActions.h"
#include "store/actions/ModeActions.h"
#include "store/actions/RewardActions.h"
#include "ui/widgets/texts/TimeLeft.h"

#include <utility>

REFLECT(DayChange, Component) {
    FIELDS(home);
}

void DayChange::OnFrame() {
    const Date end = TimeLeft::NextMidnight();
    const Date lastEnd = std::exchange(LocalPlayerProfile::Instance()->dayEnd, end);
    // An unset date means that nothing was stored before, so the first frame only records the end
    // of the day.
    if (lastEnd.IsSet() && lastEnd != end) BeginDay();
}

void DayChange::BeginDay() {
    home->FetchHomeData();
    GameServerAPI::DispatchNoWait(StoreActions::GetPlayerStats());
    GameServerAPI::DispatchNoWait(StoreActions::GetMiniTournament());
    // Sent from the check-in's callback, so the list isn't requested before the check-in has come
    // back.
    const auto fetchQuests = [] { GameServerAPI::DispatchNoWait(StoreActions::Quest_GetList()); };
    GameServerAPI::DispatchNoWait(StoreActions::Quest_CheckIn(), {this, fetchQuests});
}
