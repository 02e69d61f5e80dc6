/*
 * Takes a guild's members from the store, sorts and searches them, and shows them in rows that
 * other views complete. Setup picks the guild and LoadMembers requests its members. Store changes
 * and a new sort order lead to Fill, which rebuilds `all` and `shown`. Setup may be called before
 * the first frame, because isStarted holds back loading and filling until OnFirstFrame has found
 * the sorter.
 */
#include "social/guild/members/GuildMemberList.h"

#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/ui/InputField.h"
#include "models/GameProfilesData.h"
#include "models/LoginData.h"
#include "models/social/GuildDelegatedVexosData.h"
#include "social/guild/members/GuildMemberSorter.h"
#include "social/guild/members/GuildMemberView.h"
#include "store/GameProfileStateCache.h"
#include "store/GameServerAPI.h"
#include "ui/framework/Follow.h"
#include "ui/loading/EntryList.h"

#include <algorithm>

REFLECT(GuildMemberList, Component) {
    FIELDS(inputSearch, list, beginsWithMe);
    METHODS(Fill, Refresh);
}

void GuildMemberList::OnFirstFrame() {
    // Set before LoadMembers, which may deliver a copy at once. OnMembersLoaded would ignore that
    // copy while this is false.
    isStarted = true;
    sorter = GetComponent<GuildMemberSorter>();
    sorter->onChanged.Add(this, &GuildMemberList::Fill);
    Follow<AllGuildMembersData, GuildDelegatedVexosData>(this, &GuildMemberList::OnMembersChanged);
    Follow<GameProfilesData>(this, &GuildMemberList::OnNamesChanged);
    LoadMembers(FetchMode::Auto);
}

void GuildMemberList::Setup(const std::string& ofGuild) {
    guildId = ofGuild.empty() ? GuildService::MyGuild().guildID : ofGuild;
    inputSearch->SetTextSilently("");
    if (isStarted) LoadMembers(FetchMode::Auto);
}

void GuildMemberList::Refresh() {
    GuildService::GetUserGuild(GameServerAPI::Store()->GetLoginData()->userId, {}, FetchMode::Fetch);
    LoadMembers(FetchMode::Fetch);
}

// Tells a copy that is delivered at once from a request to the server. In the first case
// OnMembersLoaded clears isReading before GetMembers returns, and nothing is left to do. Otherwise
// the old members are shown while the list is loading.
void GuildMemberList::LoadMembers(FetchMode mode) {
    if (guildId.empty()) return FindMyGuild();
    isReading = true;
    previousUpdate = Date(); // no date yet, so that OnMembersLoaded doesn't take a recent copy for a failure
    // Remembers which guild was asked for, since Setup may choose another one before the answer
    // comes. OnMembersLoaded drops answers for a guild that is no longer shown.
    const auto onRead = [this, asked = guildId](const GuildService::Members& members) {
        OnMembersLoaded(asked, members);
    };
    const auto copy = GuildService::GetMembers(guildId, {this, onRead}, mode);
    const bool wasRecentEnough = !isReading; // onRead was called at once, with the copy
    if (wasRecentEnough) return;
    // The server was asked. If the members still have this date afterwards, the request has failed.
    previousUpdate = copy->updatedAt;
    OnMembersChanged();
}

void GuildMemberList::FindMyGuild() {
    list->SetMode(LoadingScrollerMode::Loading);
    const auto onFound = [this](const UserGuild& mine) {
        // Setup stores the id that was found and starts loading again. Without a guild, the list
        // shows a failure instead of loading forever.
        if (mine.HasGuild()) return Setup(mine.guildID);
        list->SetMode(LoadingScrollerMode::Failed);
    };
    GuildService::GetUserGuild(GameServerAPI::Store()->GetLoginData()->userId, {this, onFound},
                               FetchMode::Fetch);
}

void GuildMemberList::OnMembersLoaded(const std::string& ofGuild, const GuildService::Members& members) {
    if (ofGuild != guildId || !isStarted) return; // OnFirstFrame loads the members
    // Cleared before OnMembersChanged, whose Fill would otherwise set the list to Loading again.
    isReading = false;
    OnMembersChanged();
    // If the old copy is from 10:00 and the members still have that date, nothing new has arrived.
    // With a date of 10:05 the request has worked.
    const bool hasFailed = members->updatedAt == previousUpdate; // still the same copy as before
    if (hasFailed) list->SetMode(LoadingScrollerMode::Failed);
}

void GuildMemberList::OnMembersChanged() {
    Fill();
    // Find searches `all`, so this works only after Fill has rebuilt it.
    if (question && !Find(questionedMember)) question->Hide();
    onChanged();
}

void GuildMemberList::OnNamesChanged() {
    if (DependsOnNames()) Fill();
}

bool GuildMemberList::DependsOnNames() const {
    return sorter->GetMode() == GuildMemberSortMode::Name || !GetKeyword().empty();
}

std::string GuildMemberList::GetKeyword() const {
    return Letters::Lower(Letters::Trim(inputSearch->GetText()));
}

std::vector<GuildMember> GuildMemberList::GetSortedMembers() const {
    std::vector<GuildMember> members = GameServerAPI::Store()->GetAllGuildMembers()->Get(guildId)->items;
    sorter->Sort(members);
    const auto me = GameServerAPI::Store()->GetLoginData();
    const auto isMe = [&](const GuildMember& one) { return me->IsMe(one.clientID); };
    // Keeps the order of the others: A, B, me, C becomes me, A, B, C.
    if (beginsWithMe) std::ranges::stable_partition(members, isMe);
    return members;
}

/// Whether the search for `keyword` finds the member.
static bool IsFound(const GuildMember& member, const std::string& keyword) {
    const std::string name = GameProfileStateCache::GetProfileNameSync(member.clientID);
    const bool isNameUnknown = name.starts_with("0x"); // the real name may match
    // An empty keyword is found in any name, so everybody is shown without a search. A member let
    // through for an unknown name is checked again when OnNamesChanged fills the list.
    return isNameUnknown || Letters::Lower(name).find(keyword) != std::string::npos;
}

void GuildMemberList::Fill() {
    if (!isStarted || guildId.empty()) return;
    all = GetSortedMembers();
    // Visible rows request their own names, but sorting and searching need those of all members.
    if (DependsOnNames()) {
        for (const GuildMember& one : all) GameProfileStateCache::Instance()->GetProfileAsync(one.clientID);
    }
    shown = all;
    std::erase_if(shown, [keyword = GetKeyword()](const GuildMember& one) { return !IsFound(one, keyword); });
    list->Show<GuildMemberView>(
        shown, [this](GuildMemberView& row, const GuildMember& member) { ShowRow(row, member); });

    if (isReading) {
        list->SetMode(LoadingScrollerMode::Loading);
    } else if (all.empty()) {
        list->SetMode(LoadingScrollerMode::Failed); // a guild always has at least its owner
    }
    onSorted();
}

void GuildMemberList::ShowRow(GuildMemberView& row, const GuildMember& member) {
    // Comes before onRowFilled, because listeners ask the row for its member's id.
    row.Setup(member, GetRank(member.clientID));
    row.onClick.Set(this, [this](GuildMemberView* clicked) { onClick(clicked); });
    onRowFilled(&row);
}

// The result points into `all`, which Fill replaces. Don't keep it beyond the next Fill.
const GuildMember* GuildMemberList::Find(const std::string& clientID) const {
    const auto found = std::ranges::find(all, clientID, &GuildMember::clientID);
    return found == all.end() ? nullptr : &*found;
}

// Counts from 1 in `all`, not in `shown`, so the third member keeps rank 3 even as the only match
// of a search. With beginsWithMe, the player has rank 1. An unknown id gets the number of members
// plus 1.
int GuildMemberList::GetRank(const std::string& clientID) const {
    return static_cast<int>(std::ranges::find(all, clientID, &GuildMember::clientID) - all.begin()) + 1;
}

void GuildMemberList::Ask(const std::string& clientID, const std::string& title, const std::string& text,
                          const PopupOptions& options, Callback<> onConfirmed) {
    questionedMember = clientID;
    const auto onAnswer = [this, clientID, onConfirmed = std::move(onConfirmed)](bool isSure) {
        // Forgotten before the callback runs, so that a change of members can't hide a question
        // that has been answered.
        question = nullptr;
        if (isSure && Find(clientID)) onConfirmed(); // the member may have left meanwhile
    };
    question = UIManager::Instance()->ShowConfirmPopup(title, text, {this, onAnswer}, options);
}
