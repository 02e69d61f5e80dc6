/*
 * Connects the list of Vexos with the panel of details, and runs searches by number and for
 * similar Vexos. The list reports its selection as an event, and OnVexoSelected then updates the
 * buttons and the details. A search is a coroutine that replaces the list's content through
 * ShowVexos. Whatever makes a pending search obsolete increments `latestSearch`, and the coroutine
 * compares it with its own number after waiting.
 */
#include "roster/HomeMyVexoView.h"

#include "app/HomeEvents.h"
#include "app/util/StringUtil.h"
#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "engine/data/NumberText.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "localization/LocText.h"
#include "models/LoginData.h"
#include "models/creatures/GenesData.h"
#include "models/creatures/ItemListState.h"
#include "models/creatures/MyVexosData.h"
#include "models/creatures/PartsData.h"
#include "models/social/GuildDelegatedVexosData.h"
#include "roster/HomeVexoDetailView.h"
#include "roster/HomeVexoListView.h"
#include "store/ErrorText.h"
#include "store/GameServerAPI.h"
#include "store/actions/CreatureActions.h"
#include "store/actions/GatewayConfig.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIManager.h"

#include <fmt/ranges.h>

#include <algorithm>

REFLECT(HomeMyVexoView, BaseUIView) {
    FIELDS(vexoDetail, vexoList, buttonSelect, buttonFindSimilar, arrowLeft, arrowRight, inputSearch);
    METHODS(OnClickSelectVexo, OnClickPrevious, OnClickNext, OnSearch, OnSearchChanged, OnFindSimilar,
            OnClickCardCollection);
}

namespace {
// The texts with {N} are called with the Vexo's number: notFound({"12"}) gives "There is no Vexo
// #12."
constexpr LocText::Text noId{"locid.vexo.search.noid", "Type the number of a Vexo."};
constexpr LocText::Text notFound{"locid.vexo.search.notfound", "There is no Vexo #{N}."};
constexpr LocText::Text notYours{"locid.vexo.search.notyours", "#{N} isn't yours to play with."};
constexpr LocText::Text isTaken{"locid.vexo.search.taken", "#{N} is chosen already."};
constexpr LocText::Text isLent{"locid.vexo.search.lent", "#{N} is lent to your guild."};
constexpr LocText::Text nothingFound{"locid.vexo.search.nothing", "Nothing found."};
} // namespace

void HomeMyVexoView::OnCreated() {
    HomeEvents::AddListener<int>(HomeEventId::OnMyVexosSelectVexo, this, &HomeMyVexoView::OnVexoSelected);
}

void HomeMyVexoView::OnBeforeShow(const MyVexosArgs& data) {
    viewData = data;
    // A search from the last time the view was open mustn't replace the new list.
    ++latestSearch;
    // Without a callback from the caller, the view is only for looking at Vexos.
    buttonSelect->GetObject()->SetActive(bool(viewData.onSelect));
    // Silently, since OnSearchChanged answers an empty field by showing the list, which happens
    // below anyway.
    inputSearch->SetTextSilently("");
    ShowVexos(viewData.vexos);
}

void HomeMyVexoView::OnHided() {
    // A response that arrives after closing is dropped.
    ++latestSearch;
    viewData.onHidden();
}

void HomeMyVexoView::ShowVexos(std::vector<VexoData> shown) {
    // Kept for FindVexo too, since a Vexo from a search may be unknown to the store.
    vexos = std::move(shown);
    // Clear the selection, so that a Vexo from the previous list can't be picked.
    OnVexoSelected(0);
    // If `vexos` is empty, the list loads the player's own instead.
    vexoList->Show(vexos, viewData.ignoreIds, viewData.includeUnusable);
}

// Looks in the shown Vexos first, then among the genes in the store, then in the records of the
// player's Vexos. Returns nothing if none of them has the ID, and the panel of details is then
// empty.
std::optional<VexoData> HomeMyVexoView::FindVexo(int id) const {
    const auto own = std::ranges::find(vexos, id, &VexoData::id);
    if (own != vexos.end()) return *own;
    const auto store = GameServerAPI::Store();
    if (auto known = store->GetGenes()->GetVexoData(id)) return known;
    const VexoRecord* record = store->GetMyVexos()->FindById(id);
    return record ? std::optional(VexoData::FromGenes(record->genes512, id)) : std::nullopt;
}

void HomeMyVexoView::OnVexoSelected(int id) {
    // The event isn't addressed to a certain view, so it can also arrive while this one is closed.
    if (!IsOpen()) return;
    selectedId = id;
    buttonSelect->SetInteractable(id != 0);
    // HasNeighbour compares with the list's own selection, which the list sets before it emits the
    // event.
    arrowLeft->SetInteractable(vexoList->HasNeighbour(-1));
    arrowRight->SetInteractable(vexoList->HasNeighbour(1));
    const auto store = GameServerAPI::Store();
    const VexoRecord* record = store->GetMyVexos()->FindById(id);
    const bool isMine = record && store->GetLoginData()->IsMyAddress(record->ownerAddress);
    // Similar Vexos can be searched for any Vexo of someone else. For the player's own, the remote
    // config decides.
    const bool maySearch = !isMine || RemoteConfigRoot::Current().common.findSimilarMyVexos;
    // Hidden while picking, because the results are market offers, and FindSimilar doesn't check
    // whether the player may use them.
    buttonFindSimilar->SetActive(id != 0 && !viewData.onSelect && maySearch);
    vexoDetail->Show(id == 0 ? std::nullopt : FindVexo(id));
}

void HomeMyVexoView::OnClickSelectVexo() {
    if (selectedId == 0) return;
    // Copied before hiding: the callback may open this view again, and OnBeforeShow would then
    // overwrite `viewData` while its function is still running.
    const auto onSelect = viewData.onSelect;
    const std::string id = std::to_string(selectedId);
    Hide();
    onSelect(id);
}

// The arrows don't select anything themselves. The list handles this event in OnSwitchVexo, and
// its new selection comes back to OnVexoSelected.
void HomeMyVexoView::OnClickPrevious() {
    HomeEvents::Emit(HomeEventId::OnMyVexosSwitchVexo, -1);
}
void HomeMyVexoView::OnClickNext() {
    HomeEvents::Emit(HomeEventId::OnMyVexosSwitchVexo, 1);
}

void HomeMyVexoView::OnClickCardCollection() {
    UIManager::Instance()->Show(ViewNames::CardCollectionView);
}

void HomeMyVexoView::OnSearchChanged() {
    if (inputSearch->GetText().empty()) OnSearch();
}

void HomeMyVexoView::OnSearch() {
    // Comes before the checks, so an empty or invalid entry also cancels a search that is still
    // waiting.
    ++latestSearch;
    const std::string keyword = inputSearch->GetText();
    std::string_view id = Letters::Trim(keyword);
    // An empty field brings back the list that the view was opened with, which also removes the
    // results of a search.
    if (id.empty()) return ShowVexos(viewData.vexos);
    if (id.starts_with('#')) id.remove_prefix(1); // the game writes Vexo numbers as #123
    if (!NumberText::Parse<int>(id)) return ToastHelper::Show(noId());
    // Search continues after this method has returned, so it gets its own copy of the text.
    Search(std::string(id));
}

// The order of the checks matters. A Vexo that the player has lent out still belongs to them, so
// the check of ownership would accept it; it has to be refused before that.
std::string HomeMyVexoView::FindRefusalReason(int id, const Json& found) const {
    const std::string number = std::to_string(id);
    // The ignored IDs are stored as text, so compare them with the number's text.
    if (std::ranges::count(viewData.ignoreIds, number) > 0) return isTaken({number});
    const auto store = GameServerAPI::Store();
    const auto login = store->GetLoginData();
    const GuildVexo* guildVexo = store->GetGuildVexos()->Get(id);
    if (!viewData.includeUnusable && guildVexo && guildVexo->IsLendingByMe(*login)) return isLent({number});

    const VexoRecord* record = store->GetMyVexos()->FindById(id);
    // GetMyVexos also contains Vexos that other players lend to this one, and may keep them after the loan
    // has ended. So check the owner.
    const bool isOwn =
        (record && login->IsMyAddress(record->ownerAddress)) || login->IsMyIdOrAddress(found["owner"].Text());
    // A loan counts if either the server's answer or the store knows of it.
    const bool isLentByPlayer = login->IsMyIdOrAddress(found["delegationState"]["delegatee"].Text()) ||
                                store->GetDelegatedVexos()->Get(id);
    // The guild has Vexos that its members lend to each other, and others that it assigns to members.
    const GuildDelegatedVexo* assigned = store->GetGuildDelegatedVexos()->Get(id);
    const bool isLentByGuild =
        (guildVexo && guildVexo->IsBorrowedByMe(*login)) || (assigned && assigned->IsAssignedToMe(*login));
    const bool isUsable = isOwn || isLentByPlayer || isLentByGuild;
    return isUsable ? "" : notYours({number});
}

Task<> HomeMyVexoView::Search(std::string id) {
    // Remembers which search this is. If the player starts another one or closes the view while
    // this one waits, the numbers differ and the answer is ignored.
    const int search = latestSearch;
    constexpr const char* loading = "find_vexo";
    UIManager::Instance()->ShowLoading(loading);
    const auto asking = GameServerAPI::DispatchReducedAsync(StoreActions::GetGraphQLVexo(id));
    const ActionPtr action = co_await asking;
    // Comes before the check below, so that the loading screen also disappears if the answer is
    // outdated.
    UIManager::Instance()->HideLoading(loading);
    if (search != latestSearch) co_return;
    const Json& found = action->answer["data"]["vexo"];
    const std::string& genes = found["newGenes"].Text();
    // Without a response, it's unknown whether the Vexo exists.
    if (action->error && !action->error->IsRefusal()) co_return ToastHelper::Show(ErrorText(*action->error));
    // A refusal by the server passes the check above. If it has no genes, it's reported like a
    // number that doesn't exist.
    if (genes.empty()) co_return ToastHelper::Show(notFound({id}));
    const int number = *NumberText::Parse<int>(id); // OnSearch has checked that it is one
    // Players can look at every Vexo, but only choose those that they may use.
    const std::string refusal = viewData.onSelect ? FindRefusalReason(number, found) : "";
    if (!refusal.empty()) co_return ToastHelper::Show(refusal);
    // The result becomes a list with a single Vexo, which the list then selects and shows in the
    // details.
    ShowVexos({VexoData::FromGenes(genes, number)});
}

void HomeMyVexoView::OnFindSimilar() {
    // Also cancels a search by number that is still waiting.
    ++latestSearch;
    if (auto vexo = FindVexo(selectedId)) FindSimilar(std::move(*vexo));
}

/// Creates the market's filter for Vexos of the same class with the same cards.
static std::string MakeSimilarityFilter(const VexoData& vexo) {
    std::vector<std::string> parts;
    for (const PartData& part : vexo.GetLooks().parts) {
        // Parts without an ability, or with one that PartsData doesn't know, are left out, so the
        // filter can have fewer parts than the Vexo.
        const PartData* known = part.IsAbility() ? PartsData::GetByAbilityId(part.GetAbilityId()) : nullptr;
        if (known) parts.push_back(Json(known->partId).ToText()); // in quotation marks
    }
    // Doubled braces print a single one. Two parts a and b become parts: ["a", "b"], while the
    // class is written without quotation marks.
    return fmt::format("{{\nparts: [{}], classes: [{}]\n}}", fmt::join(parts, ", "),
                       StringUtil::ToTitleCase(NameOf(vexo.characterClass)));
}

// Takes the Vexo by value, since the selection and the list can change while it waits. Outdated
// answers are dropped in the same way as in Search.
Task<> HomeMyVexoView::FindSimilar(VexoData vexo) {
    const int search = latestSearch;
    constexpr const char* loading = "find_similar";
    UIManager::Instance()->ShowLoading(loading);
    constexpr int firstResult = 0;
    constexpr int maxResults = 20;
    const ActionPtr query =
        GatewayConfig::QueryMarketplace(MakeSimilarityFilter(vexo), firstResult, maxResults);
    const auto asking = GameServerAPI::DispatchReducedAsync(query);
    const ActionPtr action = co_await asking;
    UIManager::Instance()->HideLoading(loading);
    if (search != latestSearch) co_return;
    // Unlike in Search, a refusal is shown as an error too, because it doesn't mean that nothing
    // was found.
    if (action->error) co_return ToastHelper::Show(ErrorText(*action->error));
    std::vector<VexoData> similar;
    for (const Json& offer : action->answer["data"]["vexos"]["results"].Items()) {
        // An offer is skipped if its number can't be read or its genes are missing, since VexoData
        // is built from both.
        const auto id = NumberText::Parse<int>(offer["id"].Text());
        if (id && !offer["newGenes"].Text().empty())
            similar.push_back(VexoData::FromGenes(offer["newGenes"].Text(), *id));
    }
    if (similar.empty()) co_return ToastHelper::Show(nothingFound());
    ShowVexos(std::move(similar));
}
