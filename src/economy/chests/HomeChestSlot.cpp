/*
 * Turns a chest's end time and duration into one of four states and shows the layer for it.
 * Refresh copies the times whenever the chest list changes, and OnFrame compares them with the
 * clock, so a countdown starts and ends without new data. Both go through SetState, which also
 * asks for new chests when the clock is ahead of the store.
 */
#include "economy/chests/HomeChestSlot.h"

#include "app/Main.h"
#include "app/util/CommonExtensions.h"
#include "app/util/CommonUtil.h"
#include "app/util/FormatUtil.h"
#include "config/ViewNames.h"
#include "content/sprites/SpriteTagMap.h"
#include "economy/chests/HomeChestInfoView.h"
#include "engine/core/Later.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "store/GameServerAPI.h"
#include "store/actions/RewardActions.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/Follow.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/motion/Hop.h"
#include "ui/widgets/texts/TimeLeft.h"

REFLECT(HomeChestSlot, Component) {
    FIELDS(chestIndex, chestType, icon, lockedLayer, pendingLayer, timeLayer, unlockedLayer);
    METHODS(OnTap);
}

void HomeChestSlot::OnFirstFrame() {
    Follow<ChestListData>(this, &HomeChestSlot::Refresh);
}

void HomeChestSlot::OnFrame() {
    const State next = FindState();
    if (next == state) return;
    SetState(next);
    // Only a change noticed here makes the icon hop. A chest that is already ready when Refresh
    // reads it doesn't.
    if (next == State::Ready) Hop(icon);
}

// The order matters: a chest that can be opened is Ready whatever its times say. For a chest that
// takes 3 hours and ends at 10:00, the start is 07:00, so it is Queued at 06:00, Counting at 08:00
// and Ready from 10:00.
HomeChestSlot::State HomeChestSlot::FindState() const {
    if (!unlockEnd.IsSet()) return State::Empty;
    if (canOpen || TimeLeft::SecondsUntil(unlockEnd) == 0) return State::Ready;
    return TimeLeft::SecondsUntil(unlockStart) > 0 ? State::Queued : State::Counting;
}

void HomeChestSlot::Refresh() {
    const auto chests = GameServerAPI::Store()->GetChests();
    const ChestData* chest = chests->Get(chestIndex, chestType);
    icon->GetObject()->SetActive(chest);
    unlockEnd = chest ? chest->lockedUntil : Date();
    canOpen = chest && chest->canOpen;
    if (chest) {
        const std::int64_t duration = CommonUtil::ParseDurationMs(chest->lockTime);
        unlockStart = {unlockEnd.milliseconds - duration};
        pendingLayer->SetText(FormatUtil::FormatDuration(duration / 1000));
        CommonExtensions::SetSprite(icon, UIHelper::Assets().chestIcons->Find(NameOf(chest->chestId)));
    }
    // Called even if the state is the same, since a running countdown needs the new end time.
    SetState(FindState());
}

void HomeChestSlot::SetState(State next) {
    state = next;
    lockedLayer->SetActive(state == State::Empty);
    pendingLayer->GetObject()->SetActive(state == State::Queued);
    timeLayer->GetObject()->SetActive(state == State::Counting);
    unlockedLayer->SetActive(state == State::Ready);
    if (state == State::Counting) timeLayer->Show(unlockEnd);
    const bool isStoreOutdated = state == State::Ready && !canOpen; // read before the countdown ended
    if (isStoreOutdated) RefetchChests(unlockEnd);
}

void HomeChestSlot::RefetchChests(const Date& chestEnd) {
    static Date lastFetch;
    // Shared by all slots. If a chest ends at second 1000 and a slot fetches at 1001, other slots
    // with that end do nothing, while one ending at 1500 fetches again. It also prevents a loop if
    // the new data still says that the chest can't be opened.
    if (lastFetch >= chestEnd) return;
    lastFetch = Date::FromSeconds(Main::ServerUnixTimeS());
    // Wait a little, since the server's clock may be slightly behind.
    Later::Call(2, [] { GameServerAPI::Dispatch(StoreActions::GetChests()); });
}

void HomeChestSlot::OnTap() {
    if (state == State::Empty) return ToastHelper::ShowTop(LocText::Get("locid.popup.chest.tip.msg"));
    const HomeChestInfoView::ViewData chest{.chestIndex = chestIndex, .chestType = chestType};
    UIManager::Instance()->Show(ViewNames::ChestInfo, {.initData = chest});
}
