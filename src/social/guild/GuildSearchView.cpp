/*
 * Pages through guilds and draws them from the store. Searches, page turns and refreshes go to
 * `pages`, which builds its requests with CreateRequest and reports to OnPageLoaded. That keeps
 * just the ids of the page, and UpdateList looks the guilds up, so a change in the store can
 * redraw the list without a new request. When the player changes, the page and the typed name are
 * dropped.
 */
#include "social/guild/GuildSearchView.h"

#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "app/util/CommonExtensions.h"
#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "engine/data/JsonRecord.h"
#include "engine/data/Letters.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "social/guild/GuildRow.h"
#include "social/guild/GuildService.h"
#include "store/ErrorText.h"
#include "store/actions/GuildActions.h"
#include "store/config/AccountMode.h"
#include "ui/framework/Follow.h"
#include "ui/framework/ViewDoor.h"
#include "ui/loading/EntryList.h"

REFLECT(GuildSearchView, BaseUIView) {
    FIELDS(list, buttonPrev, buttonNext, inputName, guestObjects);
    METHODS(OnClickSearch, OnClickNext, OnClickPrev, OnClickCreate, OnClickLeaderboard, OnRefresh);
}

static constexpr int pageSize = 20;

GuildSearchView::GuildSearchView()
    : pages([this](int offset, int limit) { return CreateRequest(offset, limit); }, pageSize) {
    pages.onAnswer = {this, &GuildSearchView::OnPageLoaded};
}

// The input field is read for each request, and a name of nothing but spaces counts as none, which
// leads to recommendations.
ActionPtr GuildSearchView::CreateRequest(int offset, int limit) const {
    const std::string name = GetKeyword();
    return name.empty() ? StoreActions::Guild_GetRecommends(offset, limit)
                        : StoreActions::Guild_Search(name, offset, limit);
}

std::string GuildSearchView::GetKeyword() const {
    return std::string(Letters::Trim(inputName->GetText()));
}

void GuildSearchView::OnCreated() {
    Follow<AllUserGuildData>(this, &GuildSearchView::UpdateGuestObjects);
    Follow<AllGuildData>(this, [this] {
        if (foundIds.empty()) return;
        UpdateList();
        // Comes after UpdateList, since it puts the list back into loading mode if a page is still
        // being read.
        UpdatePageButtons();
    });
    SignalHub::Bind<PlayerChangedSignal>(this, [this] {
        Clear();
        // Makes the next OnBeforeShow search again, for the new player.
        hasLoaded = false;
        inputName->SetTextSilently("");
    });
}

void GuildSearchView::Clear() {
    pages.Forget();
    foundIds.clear();
    UpdateList();
}

void GuildSearchView::OnBeforeShow(const Any&) {
    if (!AccountMode::IsWeb3Mode()) return Hide();
    // A loaded page is kept between showings. A failed search leaves hasLoaded as it was, so if
    // none has succeeded yet, the next showing tries again.
    if (!hasLoaded) OnClickSearch();
}

void GuildSearchView::UpdateGuestObjects() {
    const bool isGuest = !GuildService::MyGuild().HasGuild();
    for (const Ref<SceneObject>& object : guestObjects) CommonExtensions::SetActive(object, isGuest);
}

void GuildSearchView::OnClickSearch() {
    pages.Read();
    UpdatePageButtons();
}

void GuildSearchView::OnRefresh() {
    pages.Refresh();
    UpdatePageButtons();
}

void GuildSearchView::Turn(int step) {
    pages.Turn(step);
    UpdatePageButtons();
}

void GuildSearchView::UpdatePageButtons() {
    buttonPrev->SetInteractable(!pages.IsReading() && pages.HasPrevious());
    buttonNext->SetInteractable(!pages.IsReading() && pages.HasNext());
    if (pages.IsReading()) list->SetMode(LoadingScrollerMode::Loading);
}

void GuildSearchView::OnPageLoaded(const ActionPtr& action) {
    // If a search fails, don't leave the results of the previous search on the screen.
    if (action->error && !GetKeyword().empty()) Clear();
    // Precedes the failure below, because this call may set the list's mode too.
    UpdatePageButtons();
    if (action->error) return list->SetMode(LoadingScrollerMode::Failed, ErrorText(*action->error));
    hasLoaded = true;
    // An answer that can't be read counts as a page without guilds.
    const auto page = JsonRecord::Read<GuildListPage>(action->answer).value_or(GuildListPage());
    foundIds.clear();
    for (const GuildData& guild : page.items) foundIds.push_back(guild.id);
    list->emptyText = GetKeyword().empty() ? "locid.guild.none_recommended" : "locid.guild.none_found";
    UpdateList();
    // Done here rather than in UpdateList, so that a redraw after a change in the store doesn't
    // send the player back to the top.
    if (!foundIds.empty()) list->JumpTo(0);
}

/// Shows the found guilds as they are in the store now: the player may have joined or disbanded one.
void GuildSearchView::UpdateList() {
    std::vector<GuildData> guilds;
    for (const std::string& id : foundIds) {
        // FetchMode::Get never sends a request. A guild that is no longer in the store gives null
        // and gets no row: 20 ids with one such guild make 19 rows.
        if (const auto guild = GuildService::GetGuild(id, {}, FetchMode::Get)) guilds.push_back(*guild);
    }
    list->Show<GuildRow>(std::move(guilds));
}

void GuildSearchView::OnClickCreate() {
    UIManager::Instance()->Show(ViewNames::GuildCreate);
    Hide();
}
void GuildSearchView::OnClickLeaderboard() {
    ViewDoor::OpenPage(ViewNames::GuildLeaderboard);
}
