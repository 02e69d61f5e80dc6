/*
 * Shows the towers as tabs, the open tower's floors as a list and one floor in detail, and starts
 * the fights. Read requests what is missing or out of date, while Fill draws everything from the
 * store and can run at any time. The members towerID and touchedFloor hold the player's choices,
 * and isReading and hasFailed decide between floors, loading and failure. Each Read takes a new
 * number from latestRequest, so that the answer to an older one can't change the view.
 */
#include "modes/tower/TowerHubView.h"

#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "app/util/CommonExtensions.h"
#include "app/util/FormatUtil.h"
#include "battle/net/CardBattleStage.h"
#include "engine/core/Inside.h"
#include "engine/core/RectTransform.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/ui/RecyclingList.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "localization/LocText.h"
#include "matchmaking/views/FightButton.h"
#include "models/LocalPlayerProfile.h"
#include "models/PlayerStatData.h"
#include "models/StateModel.h"
#include "modes/EventTime.h"
#include "modes/tower/FloorDetailView.h"
#include "modes/tower/MockTowers.h"
#include "store/GameServerAPI.h"
#include "store/actions/AccountActions.h"
#include "store/actions/ModeActions.h"
#include "ui/framework/Follow.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/loading/EntryList.h"
#include "ui/widgets/texts/TimeLeft.h"

#include <algorithm>

REFLECT(TowerHubView, BaseUIView) {
    FIELDS(tabs, towerToggles, list, scroller, floorDetail, buttonFight, timeLeft);
    METHODS(OnFight, OnRetry);
}

/// Returns the id of the tower in which the player has just fought; empty if the last battle was elsewhere.
static std::string FindLastTower() {
    // The cast gives null for a missing stage and for other kinds of stage. The empty ID then
    // makes GetTower fall back to the first tower.
    const auto* battle = dynamic_cast<const CardBattleStage*>(LocalPlayerProfile::Instance()->GetLastStage());
    return battle && battle->request ? battle->request->towerID : "";
}

/// Returns the player's progress. Until the server has sent it, it's empty and no floors can be shown.
static std::optional<UserTower> FindProgress(const std::string& tower) {
    if (tower == MockTowers::id) return MockTowers::GetProgress();
    const UserTower* known = GameServerAPI::Store()->GetUserTowers()->Find(tower);
    return known ? std::optional(*known) : std::nullopt;
}

/// Whether the list of towers is up to date. If a tower has ended, there may be a new one.
static bool AreTowersKnown() {
    const auto towers = GameServerAPI::Store()->GetTowers();
    // One ended tower is enough to request the list again, and so is an empty list.
    const auto isOpen = [](const auto& tower) { return TimeLeft::SecondsUntil(tower->endTime) > 0; };
    return !towers->items.empty() && std::ranges::all_of(towers->items, isOpen);
}

std::vector<TowerHubView::TowerPtr> TowerHubView::GetTowers() {
    std::vector<TowerPtr> towers = GameServerAPI::Store()->GetTowers()->items;
    // Added last, so the mock tower opens by default only if there is no other.
    if (const TowerPtr sandbox = MockTowers::Get()) towers.push_back(sandbox);
    return towers;
}

TowerHubView::TowerPtr TowerHubView::GetTower() const {
    const std::vector<TowerPtr> towers = GetTowers();
    const auto found = std::ranges::find(towers, towerID, [](const TowerPtr& tower) { return tower->id; });
    if (found != towers.end()) return *found;
    // Reached if no tower was chosen yet or the chosen one is no longer listed.
    return towers.empty() ? nullptr : towers.front();
}

void TowerHubView::OnFirstFrame() {
    Follow<TowersData, UserTowersData>(this, &TowerHubView::Fill);
    timeLeft->onEnded.Add(this, [this] { OpenTower(towerID); }); // there may be a new tower
    SignalHub::Bind<PlayerChangedSignal>(this, [this] {
        // Floors contain the previous player's wins. They are dropped, and so are answers still on
        // their way.
        ++latestRequest;
        floors.clear();
    });
}

void TowerHubView::OnBeforeShow(const Any&) {
    OpenTower(FindLastTower());
}

void TowerHubView::OnHided() {
    ++latestRequest; // ignores pending responses, since showing the view loads everything again
}

void TowerHubView::OnRefresh() {
    hasScrolledToChosen = false;
    Read(true);
}

void TowerHubView::OnRetry() {
    // Not forced, so only what is still missing or out of date is requested again.
    Read(false);
}

void TowerHubView::OpenTower(const std::string& id) {
    // The ID is copied first because it may belong to a tab's callback, which is replaced when
    // Read fills the tabs.
    towerID = id;
    // Floor indexes repeat from tower to tower, so floor 3 touched in one would otherwise be
    // selected in the next.
    touchedFloor.reset();
    hasScrolledToChosen = false;
    Read(false);
}

Task<> TowerHubView::Read(bool isForced) {
    // If the player changes tabs during read 4, the next read makes latestRequest 5. Read 4 then
    // sees the difference after its await and stops.
    const int request = ++latestRequest;
    isReading = true;
    hasFailed = false;
    // Shows the new tab and the loading state before the first answer arrives, so the flags have
    // to be set by now.
    Fill();
    if (isForced || !AreTowersKnown()) {
        const Task<bool> readingTowers = ReadTowers(request);
        const bool areTowersRead = co_await readingTowers;
        // Leaves isReading as it is, since the newer read may still be running.
        if (request != latestRequest) co_return;
        if (!areTowersRead) co_return FinishReading(false);
    }
    const TowerPtr tower = GetTower();
    if (!tower) co_return ShowNoTowers();
    // The tower can differ from the requested one if GetTower fell back to the first.
    // ScrollToChosen needs the actual ID to find the tab.
    towerID = tower->id;
    const Task<bool> readingFloors = ReadFloors(tower, isForced);
    const bool areFloorsRead = co_await readingFloors;
    if (request == latestRequest) FinishReading(areFloorsRead);
}

Task<bool> TowerHubView::ReadTowers(int request) {
    // Ordinary accounts have fewer towers. After the first sign-in, the account's type may not be known yet.
    if (!GameServerAPI::Store()->GetPlayerStat()->updatedAt.IsSet()) {
        const auto readingStats = GameServerAPI::DispatchReducedAsync(StoreActions::GetPlayerStats());
        const ActionPtr stats = co_await readingStats;
        // Without the account's type the right towers can't be requested. For an outdated request
        // the result doesn't matter, since Read checks the number before using it.
        if (stats->error || request != latestRequest) co_return false;
    }
    const bool isWeb2 = GameServerAPI::Store()->GetPlayerStat()->isWeb2Mode;
    const auto readingTowers = GameServerAPI::DispatchReducedAsync(StoreActions::GetTowers(isWeb2));
    const ActionPtr towers = co_await readingTowers;
    co_return !towers->error;
}

Task<bool> TowerHubView::ReadFloors(TowerPtr tower, bool isForced) {
    if (tower->id == MockTowers::id) co_return true;
    const std::optional<UserTower> progress = FindProgress(tower->id);
    // The requests are collected before the first is awaited, so neither has to wait for the
    // other's answer. If nothing is needed, the result is true at once.
    std::vector<Task<ActionPtr>> requests;
    if (isForced || tower->floors.empty())
        requests.push_back(GameServerAPI::DispatchReducedAsync(StoreActions::GetTowerDetail(tower->id)));
    if (isForced || !progress || progress->IsOutOfDate())
        requests.push_back(GameServerAPI::DispatchReducedAsync(StoreActions::GetUserTowers({tower->id})));
    bool isRead = true;
    for (const Task<ActionPtr>& request : requests) {
        const ActionPtr answer = co_await request;
        // A failure doesn't end the loop, so no request is left pending when the result is
        // returned.
        isRead = isRead && !answer->error;
    }
    co_return isRead;
}

void TowerHubView::FinishReading(bool isRead) {
    isReading = false;
    hasFailed = !isRead;
    // Fill reads both flags, so they are set before it.
    Fill();
    // The old floors stay, and a message says that they may be out of date.
    if (hasFailed && !floors.empty()) list->SetMode(LoadingScrollerMode::Failed);
}

void TowerHubView::ShowNoTowers() {
    // Having no towers isn't a failure, so the list doesn't show the failed state.
    FinishReading(true);
    if (!IsActive()) return;
    static constexpr LocText::Text none{"locid.tower.none", "No towers have been found."};
    UIManager::Instance()->ShowMessagePopup(LocText::Warning(), none());
    Hide(ViewTransitionType::Active, 1);
}

void TowerHubView::Fill() {
    FillTabs();
    const TowerPtr tower = GetTower();
    const std::optional<UserTower> progress = tower ? FindProgress(tower->id) : std::nullopt;
    // Empty as long as either the progress or the tower's own floors are unknown.
    auto known = progress ? FloorEntry::List(tower, *progress) : std::vector<FloorEntry>();
    // Floors that are shown stay until they have been loaded again, even if that fails.
    const bool isShown = tower && !floors.empty() && floors.front().towerID == tower->id;
    // If tower A's floors are missing during a reload, its old rows stay. After a switch to tower
    // B they go at once, because the IDs differ.
    const bool keepsFloors = known.empty() && isShown && (isReading || hasFailed);
    if (!keepsFloors) floors = std::move(known);
    const auto fillRow = [this](FloorView& row, const FloorEntry& floor) {
        row.Setup(floor);
        const int chosen = FindChosenFloor();
        // Compares positions in the list, not floor indexes.
        row.SetSelected(chosen >= 0 && row.dataIndex == chosen);
        // Rows are filled repeatedly, so the handler is set instead of adding another one each
        // time.
        row.onClick.Set(this, &TowerHubView::OnClickFloor);
    };
    list->Show<FloorView>(floors, fillRow);
    if (isReading) list->SetMode(LoadingScrollerMode::Loading);
    if (hasFailed && floors.empty()) list->SetMode(LoadingScrollerMode::Failed);
    UpdateFloorDetail();
    ScrollToChosen();
}

void TowerHubView::FillTabs() {
    const std::vector<TowerPtr> towers = GetTowers();
    const TowerPtr open = GetTower(); // null only if there are no towers
    const std::size_t count = UIHelper::HasEntries(towerToggles) ? towers.size() : 0;
    UIHelper::ResizeListEntries(towerToggles, static_cast<int>(count));
    for (std::size_t i = 0; i < count; ++i) {
        Toggle& tab = *towerToggles[i];
        // ScrollToChosen finds the tab by this name.
        tab.GetObject()->name = towers[i]->id;
        Inside<Label>(tab).SetText(LocText::Get(towers[i]->name));
        // The tab that is switched off reports a change too, which must not open its tower.
        tab.onValueChanged.Set(this, [this, id = towers[i]->id](bool isOn) {
            if (isOn) OpenTower(id);
        });
        // An ordinary change of value would call OpenTower, which reads and fills the tabs again.
        tab.SetValueSilently(towers[i]->id == open->id);
    }
    const bool ends = open && open->endTime != StateModel::Never();
    CommonExtensions::SetActive(timeLeft, ends);
    if (ends) ShowEventTime(*timeLeft, open->endTime);
}

int TowerHubView::FindChosenFloor() const {
    // Until a floor is touched, the optional is empty and equals no index.
    const auto isTouched = [&](const FloorEntry& one) { return one.floor->index == touchedFloor; };
    const auto touched = std::ranges::find_if(floors, isTouched);
    if (touched != floors.end()) return static_cast<int>(touched - floors.begin());
    // Unlocked floors come first, so their number less one is the position of the highest: 4
    // unlocked floors give 3. An empty list gives -1.
    return static_cast<int>(std::ranges::count_if(floors, &FloorEntry::isUnlocked)) - 1;
}

void TowerHubView::OnClickFloor(int index) {
    touchedFloor = index;
    // Marks the existing rows instead of calling Fill, since nothing but the selection has
    // changed.
    for (FloorView* row : list->GetRows<FloorView>()) row->SetSelected(row->GetIndex() == index);
    UpdateFloorDetail();
}

void TowerHubView::UpdateFloorDetail() {
    const int chosen = FindChosenFloor();
    CommonExtensions::SetActive(floorDetail, chosen >= 0);
    if (chosen >= 0) floorDetail->Setup(floors[static_cast<std::size_t>(chosen)]);
}

void TowerHubView::ScrollToChosen() {
    // Jumps once per opening or refresh, so later fills don't move a list that the player has
    // scrolled. It waits for the end of reading, when the floors are complete.
    if (hasScrolledToChosen || isReading || floors.empty()) return;
    hasScrolledToChosen = true;
    for (const Ref<Toggle>& tab : towerToggles) {
        if (tab->GetObject()->name == towerID) tabs->Reveal(*tab->GetRectTransform());
    }
    constexpr float middle = 0.5f; // of the window
    scroller->JumpTo(FindChosenFloor(), middle);
}

void TowerHubView::OnFight() {
    // The fight is for the floor shown in detail, at the difficulty selected there.
    const FloorEntry* floor = floorDetail->GetEntry();
    if (!floor) return;
    const double difficulty = floorDetail->GetDifficulty();
    if (floor->towerID == MockTowers::id) {
        FightInSandbox(*floor, difficulty);
        return;
    }
    const std::string& team = LocalPlayerProfile::Instance()->GetCommonData().activeTeam;
    buttonFight->Request({.matchMode = MMRequest::MatchMode::Tower,
                          .teamID = FormatUtil::ParseInt(team),
                          .towerID = floor->towerID,
                          .floorIndex = floor->floor->index,
                          .towerDifficulty = difficulty});
}

// Takes a copy of the floor, since the detail view can switch to another entry while the request
// is being made.
Task<> TowerHubView::FightInSandbox(FloorEntry floor, double difficulty) {
    const std::string team = LocalPlayerProfile::Instance()->GetCommonData().activeTeam;
    const auto making = MockTowers::MakeRequest(team, floor.floor->index, difficulty);
    try {
        const MMRequest request = co_await making;
        // If the player has left the view in the meantime, no battle starts.
        if (IsActive()) buttonFight->Request(request);
    } catch (const std::exception& error) {
        ToastHelper::Show(error.what());
    }
}
