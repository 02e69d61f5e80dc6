/*
 * Lists the tournaments in the store after filtering, searching and sorting them. Fill does all of
 * this anew on opening, when followed data changes, after a read and when the search or filter
 * changes. Reading from the server is separate: opening the page does it only once the last
 * successful read is too old.
 */
#include "modes/tournaments/TournamentHubView.h"

#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "localization/LocText.h"
#include "models/social/AllUserGuildData.h"
#include "modes/tournaments/TournamentGroupView.h"
#include "modes/tournaments/TournamentService.h"
#include "store/GameServerAPI.h"
#include "store/actions/ModeActions.h"
#include "store/config/TournamentConfig.h"
#include "ui/framework/Follow.h"
#include "ui/framework/UIManager.h"
#include "ui/loading/EntryList.h"
#include "ui/widgets/texts/TimeLeft.h"

#include <algorithm>
#include <tuple>

REFLECT(TournamentHubView, BaseUIView) {
    FIELDS(group, inputSearch, dropdownFilter, iconFilter, iconSearch);
    METHODS(OnSearchFilterChanged, OnClickCreate, OnRefresh);
}

void TournamentHubView::OnFirstFrame() {
    Follow<AllUserGuildData, TournamentsData>(this, &TournamentHubView::Fill);
    // Forgetting the time makes the next opening read again, as joined tournaments differ between
    // players.
    SignalHub::Bind<PlayerChangedSignal>(this, [this] { lastReadAt = {}; });
}

void TournamentHubView::OnBeforeShow(const Any&) {
    // The options come first because Fill reads the dropdown's value. Fill then shows what the
    // store has before any read starts.
    dropdownFilter->SetOptions(TournamentService::GetFilters());
    Fill();
    const std::int64_t age = Date::Now().milliseconds - lastReadAt.milliseconds;
    // The timeout is in seconds and the age in milliseconds: 60 becomes 60000.
    if (age > TournamentService::GetConfig().cacheTourTimeout * 1000LL) OnRefresh();
}

void TournamentHubView::OnRefresh() {
    const auto onRead = [this](bool isRead) {
        // A failed read keeps the old time, so the next opening tries again.
        if (isRead) lastReadAt = Date::Now();
        Fill();
    };
    group->list->Read({StoreActions::Tour_GetList(), StoreActions::Tour_GetListByPlayer()}, {this, onRead});
}

void TournamentHubView::OnSearchFilterChanged() {
    // Has to come before Fill, because the group otherwise stays on its current page.
    group->ShowFirstPage();
    Fill();
}

using Tours = TournamentGroupView::Tours;

static Tours FindTournaments(const std::string& words, int filter) {
    // A copy of the list, so erasing and sorting leave the store's own order alone.
    Tours found = GameServerAPI::Store()->GetTournaments()->tournaments;
    std::erase_if(found, [&](const TournamentsData::Tour& one) {
        if (!TournamentService::PassesFilter(*one, filter)) return true;
        // Expects words in lower case. Empty words are found in any text, so without a search only
        // the filter counts.
        return Letters::Lower(one->name).find(words) == std::string::npos &&
               Letters::Lower(one->description).find(words) == std::string::npos;
    });
    return found;
}

/// Lists the tournaments that the player has joined first, and then all others. Within both groups, cancelled
/// and finished ones come last, and the rest is sorted by start time.
static void SortTournaments(Tours& tours) {
    const auto getOrder = [](const TournamentsData::Tour& one) {
        const bool hasEnded = TimeLeft::SecondsUntil(one->endAt) == 0;
        // False sorts before true, hence the negated IsJoined. A joined but cancelled tournament
        // still comes before a running one that the player hasn't joined, since the first element
        // decides.
        return std::tuple(!TournamentService::IsJoined(one->id), one->isCancelled, hasEnded, one->startAt);
    };
    std::ranges::stable_sort(tours, {}, getOrder);
}

void TournamentHubView::Fill() {
    const std::string words = Letters::Lower(Letters::Trim(inputSearch->GetText()));
    const int filter = dropdownFilter->GetValue();
    iconFilter->SetActive(filter > 0);
    iconSearch->SetActive(!words.empty());
    Tours found = FindTournaments(words, filter);
    SortTournaments(found);
    const bool isNarrowed = filter > 0 || !words.empty();
    // Must be set before Setup, which shows the list.
    group->list->emptyText = isNarrowed ? "locid.tour.none_found" : "locid.tour.none";
    group->Setup(std::move(found));
}

void TournamentHubView::OnClickCreate() {
    UIManager::Instance()->Show(ViewNames::TournamentCreate);
}
