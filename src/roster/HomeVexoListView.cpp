/*
 * Shows Vexos from the source that is chosen in the dropdown: the caller's, the guild's, or those
 * of the player's account or wallets. Choosing a source leads to ShowFirstPage and SyncContent,
 * which either requests a page from the server or takes the Vexos from memory. Pages arrive in
 * OnPageLoaded, which adds the local Vexos. Both ways end in Fill, which removes the ignored ones,
 * updates the buttons for the pages and passes the rest to the scroller.
 */
#include "roster/HomeVexoListView.h"

#include "app/HomeEvents.h"
#include "config/ViewNames.h"
#include "content/creatures/DelegatedVexosLoader.h"
#include "content/creatures/GuildDelegatedVexosLoader.h"
#include "content/creatures/GuildVexosLoader.h"
#include "engine/core/Reflect.h"
#include "engine/data/JsonRecord.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "models/LocalPlayerProfile.h"
#include "models/LoginData.h"
#include "models/PlayerStatData.h"
#include "models/creatures/MyVexosData.h"
#include "models/creatures/TeamData.h"
#include "models/social/AllUserGuildData.h"
#include "models/social/GuildDelegatedVexosData.h"
#include "roster/HomeMyVexoScroller.h"
#include "roster/MyVexosLoader.h"
#include "roster/VexoFilterQuery.h"
#include "roster/VexoFilterView.h"
#include "store/ErrorText.h"
#include "store/GameServerAPI.h"
#include "store/actions/CreatureActions.h"
#include "ui/creatures/HomeVexoGxpBar.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/choices/CustomDropdown.h"
#include "ui/widgets/choices/CustomDropdownItem.h"

#include <algorithm>
#include <set>

REFLECT(HomeVexoListView, Component) {
    FIELDS(sourceDropdown, list, objectFiltered, panelPagination, textPage, buttonPrevious, buttonNext);
    METHODS(OnClickSync, OnClickFilter, OnClickPrevious, OnClickNext, SyncContent);
}

void HomeVexoListView::OnCreated() {
    sourceDropdown->onSelect.Add(this, &HomeVexoListView::OnSourceSelected);
    pages.onAnswer = {this, &HomeVexoListView::OnPageLoaded};
    HomeEvents::AddListener<int>(HomeEventId::OnMyVexosSwitchVexo, this, &HomeVexoListView::OnSwitchVexo);
}

void HomeVexoListView::Show(std::vector<VexoData> own, std::vector<std::string> ignored, bool withUnusable) {
    vexos = std::move(own);
    ignoreIds = std::move(ignored);
    includeUnusable = withUnusable;
    // Vexos from the caller are shown as a source of their own. Without them, the list starts with
    // everything the player can use.
    const auto source = vexos.empty() ? VexoListSource::All : VexoListSource::Custom;
    // The dropdown's items are found by the value of VexoListSource, so both have to be in the
    // same order.
    sourceDropdown->items[static_cast<std::size_t>(VexoListSource::Custom)]->GetObject()->SetActive(
        !vexos.empty());
    // The fields above have to be set before this, because loading reads them.
    sourceDropdown->OnClassItemSelected(static_cast<int>(source)); // also loads the list
}

void HomeVexoListView::OnSourceSelected(int index) {
    sourceMode = static_cast<VexoListSource>(index);
    ShowFirstPage();
}

void HomeVexoListView::ShowFirstPage() {
    pages.Forget();
    // Removes the previous source's Vexos while the new ones load. It also lets OnPageLoaded see
    // an empty list if the request fails, so that it shows the local Vexos. If Fill displays the
    // hint for an empty list, SyncContent replaces it with the loading state.
    if (HasServerPages()) Fill({});
    SyncContent();
}

void HomeVexoListView::SyncContent() {
    objectFiltered->SetActive(!VexoFilterQuery::Instance().IsDefault());
    if (HasServerPages()) {
        list->SetMode(LoadingScrollerMode::Loading);
        return pages.Refresh();
    }
    // These sources come as one list without pages. Fill reads the state of `pages`, so it's reset
    // first.
    pages.Forget();
    // The caller's Vexos are shown as they are, without the player's filter.
    Fill(sourceMode == VexoListSource::Custom ? vexos : FindLocalVexos());
}

/// Returns the player's filter with the owner for this source. If the player has no such wallet, the query
/// has no owner, and mustn't be sent; see HasServerPages.
static VexoFilterQuery MakeQuery(VexoListSource source) {
    const auto login = GameServerAPI::Store()->GetLoginData();
    // A copy, so that the owner set below doesn't end up in the player's own filter.
    VexoFilterQuery query = VexoFilterQuery::Instance();
    const std::string& address =
        source == VexoListSource::Vantu ? login->secondaryAddress : login->identityAddress;
    // This source is looked up by the account, so it works without a wallet. The others need an
    // address.
    if (source == VexoListSource::All) {
        query.clientID = login->userId;
    } else if (!address.empty()) {
        query.ownerAddress = address;
    }
    // Vexos that are lent to a guild's owner are meant for the guild, so leave them out.
    query.includeDelegate =
        GameServerAPI::Store()->GetAllUserGuild()->Get(login->userId).role != GuildRole::owner;
    return query;
}

bool HomeVexoListView::HasServerPages() const {
    // These two never need the server: the Vexos come from the caller or from the store.
    if (sourceMode == VexoListSource::Custom || sourceMode == VexoListSource::Guild) return false;
    const VexoFilterQuery query = MakeQuery(sourceMode);
    return query.clientID || query.ownerAddress;
}

// Builds the query anew for each request, so that every page uses the current source and filter.
ActionPtr HomeVexoListView::CreatePageRequest(int offset, int limit) const {
    return StoreActions::FindMyVexos(MakeQuery(sourceMode).ToJson(), offset, limit);
}

void HomeVexoListView::OnPageLoaded(const ActionPtr& action) {
    // Empty if the request failed, but also if the answer can't be read as MyVexosData.
    const auto page = action->error ? std::nullopt : JsonRecord::Read<MyVexosData>(action->answer);
    if (!page) {
        // Keep the previous page. If there is none, show the Vexos that need no request.
        if (list->GetVexos().empty()) Fill(FindLocalVexos());
        // Only a refusal passes on its own text. The state is set after Fill, which can set
        // another one itself.
        const bool isRefused = action->error && action->error->IsRefusal();
        return list->SetMode(LoadingScrollerMode::Failed, isRefused ? ErrorText(*action->error) : "");
    }
    // The local Vexos are put in front of every page. If the server returns one of them too,
    // RemoveIgnored keeps the first, which is the local one.
    std::vector<VexoData> found = FindLocalVexos();
    for (const VexoRecord& vexo : page->items) found.push_back(VexoData::FromGenes(vexo.genes512, vexo.id));
    Fill(std::move(found));
}

static void AddFreeTeamsVexos(std::vector<VexoData>& found) {
    const auto teams = GameServerAPI::Store()->GetTeams();
    for (const std::string& id : LocalPlayerProfile::Instance()->GetCommonData().myTeams) {
        const auto team = teams->GetTeamState(id);
        // Skips teams that the store doesn't have, and those that aren't free.
        if (!team || !team->freeTeam) continue;
        for (const TeamMemberData& member : team->fighters)
            found.push_back(member.GetVexoDataWithChosenParts());
    }
}

// Collects Vexos that other members lend to the player, and those that the guild has assigned to
// them. Entries whose Vexo data is missing are skipped.
static void AddGuildVexos(std::vector<VexoData>& found) {
    const auto store = GameServerAPI::Store();
    const auto login = store->GetLoginData();
    const auto lentVexos = store->GetGuildVexos();
    for (const GuildVexo& lent : lentVexos->items) {
        if (lent.vexo && lent.IsBorrowedByMe(*login)) found.push_back(*lent.vexo);
    }
    const auto assignedVexos = store->GetGuildDelegatedVexos();
    for (const GuildDelegatedVexo& assigned : assignedVexos->items) {
        if (assigned.vexo && assigned.IsAssignedToMe(*login)) found.push_back(*assigned.vexo);
    }
}

std::vector<VexoData> HomeVexoListView::FindLocalVexos() const {
    std::vector<VexoData> found;
    if (GameServerAPI::Store()->GetPlayerStat()->isWeb2Mode) AddFreeTeamsVexos(found);
    const bool includesGuild = sourceMode == VexoListSource::All || sourceMode == VexoListSource::Guild;
    if (includesGuild) AddGuildVexos(found);
    // The server receives the filter with the query. Vexos from the store haven't been filtered
    // yet, so it's applied here.
    std::erase_if(found, [](const VexoData& vexo) { return !VexoFilterQuery::Instance().Matches(vexo); });
    return found;
}

// Vexos that the caller excludes are always ignored. Those that the player has lent to the guild
// are ignored unless the caller wants unusable ones as well.
bool HomeVexoListView::IsIgnored(int vexoId) const {
    if (std::ranges::count(ignoreIds, std::to_string(vexoId)) > 0) return true;
    if (includeUnusable) return false;
    const auto store = GameServerAPI::Store();
    const GuildVexo* lent = store->GetGuildVexos()->Get(vexoId);
    return lent && lent->IsLendingByMe(*store->GetLoginData());
}

std::vector<VexoData> HomeVexoListView::RemoveIgnored(const std::vector<VexoData>& found) const {
    std::set<int> seenIds; // a Vexo lent by the guild may also be in the server's list
    std::vector<VexoData> kept;
    for (const VexoData& vexo : found) {
        // `second` is false if the ID was in the set already. From the IDs 7, 9, 7, the first 7
        // and the 9 are kept, in this order.
        const bool isNew = seenIds.insert(vexo.id).second;
        if (isNew && !IsIgnored(vexo.id)) kept.push_back(vexo);
    }
    return kept;
}

void HomeVexoListView::Fill(std::vector<VexoData> found) {
    // The caller's list isn't reduced, so the result of a search is shown even if its ID is
    // ignored.
    if (sourceMode != VexoListSource::Custom) found = RemoveIgnored(found);
    panelPagination->SetActive(pages.HasPrevious() || pages.HasNext());
    // Pages are counted from 0, but shown from 1.
    textPage->SetText(std::to_string(pages.GetPage() + 1));
    buttonPrevious->SetInteractable(pages.HasPrevious());
    buttonNext->SetInteractable(pages.HasNext());
    // Collected before `found` is moved into the list. The check for an empty result below uses
    // them too, since `found` can't be relied on by then.
    std::vector<int> ids;
    for (const VexoData& vexo : found) ids.push_back(vexo.id);
    HomeVexoGxpBar::FetchUnknown(ids);
    list->SetData(std::move(found));
    // A list can also be empty because of the source, the filter or the ignored IDs. The hint is
    // only right if none of these is the reason.
    const bool hasNone = ids.empty() && sourceMode == VexoListSource::All && ignoreIds.empty() &&
                         VexoFilterQuery::Instance().IsDefault();
    static constexpr LocText::Text howToGetSome{
        "locid.vexo.none.yet",
        "Your own Vexos live here. Buy your first one on the market, or borrow one from your guild."};
    if (hasNone) list->SetMode(LoadingScrollerMode::Empty, howToGetSome());
}

// Unlike VexoStep, this doesn't wrap around. With the IDs 4, 8, 15 and 15 selected, there is a
// previous Vexo but no next one. With a single Vexo, there is neither.
bool HomeVexoListView::HasNeighbour(int step) const {
    const std::vector<VexoData>& shown = list->GetVexos();
    if (shown.empty()) return false;
    const VexoData& last = step < 0 ? shown.front() : shown.back();
    return last.id != list->GetSelectedId();
}

void HomeVexoListView::OnSwitchVexo(int step) {
    const bool isVisible = GetObject()->IsActiveInTree(); // otherwise the event is meant for another list
    // VexoStep would jump to the other end after the last Vexo, so it's only called if there is a
    // neighbour.
    if (isVisible && HasNeighbour(step)) list->VexoStep(step);
}

void HomeVexoListView::OnClickFilter() {
    const auto onFinish = [this](bool isAccepted) {
        // Another filter gives other pages, so the current page number is meaningless. If the
        // player cancels, the list stays as it is.
        if (isAccepted) ShowFirstPage();
    };
    const VexoFilterArgs args{.onFinish = {this, onFinish}};
    UIManager::Instance()->Show(ViewNames::VexoFilter, {.initData = args});
}

void HomeVexoListView::OnClickSync() {
    const auto store = GameServerAPI::Store();
    // Nothing here waits for these two: the list gets the player's own Vexos from the server's
    // pages instead.
    MyVexosLoader::Instance()->Fetch();
    DelegatedVexosLoader::Instance()->Fetch();
    if (!store->GetAllUserGuild()->Get(store->GetLoginData()->userId).HasGuild()) return SyncContent();
    // SyncContent takes the guild's Vexos from the store, so wait for them. The player's own come from the
    // server, page by page.
    constexpr const char* loadingTag = "sync";
    UIManager::Instance()->ShowLoading(loadingTag);
    // Shared, because both callbacks have a copy of the lambda but must count together. The first
    // one to finish lowers it to 1 and returns, the second to 0 and loads the list. The number has
    // to match the fetches below that receive `onFetched`, or the loading screen would stay or
    // disappear too early.
    const auto pendingFetches = std::make_shared<int>(2);
    const auto onFetched = [this, pendingFetches] {
        --*pendingFetches;
        if (*pendingFetches > 0) return;
        UIManager::Instance()->HideLoading(loadingTag);
        SyncContent();
    };
    GuildVexosLoader::Instance()->Fetch({this, onFetched});
    GuildDelegatedVexosLoader::Instance()->Fetch({this, onFetched});
}
