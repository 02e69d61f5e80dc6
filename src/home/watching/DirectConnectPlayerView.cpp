/*
 * Keeps a watch list in the device's preferences, searches it together with the loaded profiles,
 * and regularly requests the battle state of its players. Every change to the list is saved and
 * followed by a new search, which decides the shown rows and whether one player is polled alone.
 * An address that the search doesn't find is looked up at the server and added if the request
 * succeeds. Rows don't change the list themselves: they send events that this view handles.
 */
#include "home/watching/DirectConnectPlayerView.h"

#include "app/HomeEvents.h"
#include "app/kit/Locator.h"
#include "app/util/FormatUtil.h"
#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/data/Json.h"
#include "engine/data/Letters.h"
#include "engine/platform/Preferences.h"
#include "engine/ui/InputField.h"
#include "home/watching/HomeDirectPlayerEntry.h"
#include "models/GameProfilesData.h"
#include "models/LoginData.h"
#include "models/battle/IPlayerStateClient.h"
#include "store/ErrorText.h"
#include "store/GameProfileStateCache.h"
#include "store/GameServerAPI.h"
#include "store/actions/AccountActions.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/loading/EntryList.h"
#include "ui/people/LiveBattle.h"

#include <algorithm>

REFLECT(DirectConnectPlayerView, BaseUIView) {
    FIELDS(searchKeyInput, directPlayerScroller);
    METHODS(OnSearchFriendTextChanged);
}

static constexpr const char* loadingTag = "track-player";

/// The preference key of the watch list. Each player on this device has a separate list.
static std::string TaggedPlayersKey() {
    return "TaggedPlayersKey-" + GameServerAPI::Store()->GetLoginData()->userId;
}

static IPlayerStateClient& Client() {
    return *Locator<IPlayerStateClient>::Instance();
}

void DirectConnectPlayerView::OnFirstFrame() {
    using enum HomeEventId;
    // Inside this function, using enum makes the bare name mean the event. The method of the same
    // name therefore has to be written with its class.
    HomeEvents::AddListener<std::string>(OnStartListenAddress, this,
                                         &DirectConnectPlayerView::OnStartListenAddress);
    HomeEvents::AddListener<std::string>(OnAddDirectAddress, this,
                                         &DirectConnectPlayerView::OnAddDirectAddress);
    HomeEvents::AddListener<std::string>(OnRemoveDirectAddress, this,
                                         &DirectConnectPlayerView::OnRemoveDirectAddress);
    // Only the rows are rebuilt, with fresh battle states. The search isn't repeated, so this
    // event can't start another lookup.
    HomeEvents::AddListener(OnOnlineUsersChanged, this, &DirectConnectPlayerView::ShowEntries);
}

void DirectConnectPlayerView::OnBeforeShow(const Any&) {
    // The view can be shown more than once, and without this the saved players would be appended
    // to those from the last time.
    toWatchList.clear();
    const Json saved = Json::Parse(Preferences::GetText(TaggedPlayersKey()));
    for (const Json& player : saved.Items()) toWatchList.push_back(player.Text());
    lastCheckOffset = -1; // so that the first player is checked next
    // The first request goes out half a second after opening instead of after the full five
    // seconds.
    delayRequest = 0.5;
    searchKeyInput->SetTextSilently("");
    // The field was cleared silently, so the search is run here, once, to show the whole watch
    // list.
    OnSearchFriendTextChanged();
}

void DirectConnectPlayerView::OnFrame() {
    delayRequest -= Clock::Delta();
    // With an empty list the delay isn't reset and keeps falling below zero, so the first player
    // who is added gets checked in the next frame.
    if (toWatchList.empty() || delayRequest > 0) return;
    constexpr float secondsBetweenRequests = 5;
    delayRequest = secondsBetweenRequests;
    // lastCheckOffset stays as it is, so the round continues where it stopped when the focus ends.
    if (!focusingAccountId.empty()) return Client().CheckClientState(focusingAccountId);
    // Checks one player at a time, in turn.
    lastCheckOffset = (lastCheckOffset + 1) % static_cast<int>(toWatchList.size());
    // The remainder keeps the index in range even after removals: with offset 4 and two players
    // left, (4 + 1) % 2 gives 1. The list can't be empty here because of the return above.
    Client().CheckClientState(toWatchList[static_cast<std::size_t>(lastCheckOffset)]);
}

std::string DirectConnectPlayerView::GetSearchText() const {
    return Letters::Lower(std::string(Letters::Trim(searchKeyInput->GetText())));
}

// Runs the search and updates shownPlayers and focusingAccountId before the rows are built. The
// order matters, since ShowEntries reads shownPlayers.
void DirectConnectPlayerView::OnSearchFriendTextChanged() {
    const std::string search = GetSearchText();
    shownPlayers = FindPlayers(search);
    const bool showsOneWatched = shownPlayers.size() == 1 && IsWatched(shownPlayers.front());
    focusingAccountId = showsOneWatched ? shownPlayers.front() : "";
    ShowEntries();
    // Only a complete address that matched nothing is worth a request. After a successful lookup
    // the player is on the watch list, so the search that follows finds the id and this doesn't
    // repeat.
    if (shownPlayers.empty() && FormatUtil::IsAddress(search)) LookUp(search);
}

// Expects the search text in lower case, as GetSearchText returns it, because names are lowered
// before the comparison. An empty text gives the whole watch list and a watched id gives just that
// player; otherwise "an" finds both "Anna" and "Dan".
DirectConnectPlayerView::Ids DirectConnectPlayerView::FindPlayers(const std::string& search) const {
    if (search.empty()) return toWatchList;
    if (IsWatched(search)) return {search};
    const auto matches = [&](const std::string& name) {
        return Letters::Lower(name).find(search) != std::string::npos;
    };
    Ids found;
    std::ranges::copy_if(toWatchList, std::back_inserter(found), [&](const std::string& player) {
        return matches(GameProfileStateCache::GetProfileNameSync(player));
    });
    // Loaded profiles come after the watched players. The check against the players found so far
    // keeps a watched player with a loaded profile from appearing twice.
    for (const auto& [player, profile] : GameServerAPI::Store()->GetGameProfiles()->entries) {
        if (matches(profile->name) && std::ranges::find(found, player) == found.end())
            found.push_back(player);
    }
    return found;
}

void DirectConnectPlayerView::LookUp(const std::string& player) {
    UIManager::Instance()->ShowLoading(loadingTag, 6);
    // The id is captured by copy, so that the answer can be compared with the text that is in the
    // field by then.
    const auto onLoaded = [this, player](const ActionPtr& action) { OnAddressLookupResult(player, action); };
    GameServerAPI::Dispatch(StoreActions::GetGameProfiles({player}), {this, onLoaded});
}

void DirectConnectPlayerView::OnAddressLookupResult(const std::string& player, const ActionPtr& action) {
    UIManager::Instance()->HideLoading(loadingTag);
    // If the player typed A and then B, the answer for A ends here: it neither adds A nor shows an
    // error about it. The loading sign is hidden before this return, so it goes away in this case
    // too.
    if (GetSearchText() != player) return; // the search text has changed
    if (action->error) return ToastHelper::Show(ErrorText(*action->error));
    OnAddDirectAddress(player);
}

std::vector<SuggestedPlayer> DirectConnectPlayerView::BuildEntries(const Ids& ids) const {
    std::vector<SuggestedPlayer> entries;
    for (const std::string& player : ids)
        entries.push_back({.address = player,
                           .wasAdded = IsWatched(player),
                           .isBattling = Client().IsPlayerInPvPBattle(player)});
    // Stable, so both groups keep their order: with b and d in a battle, a, b, c, d becomes b, d,
    // a, c.
    std::ranges::stable_partition(entries, &SuggestedPlayer::isBattling);
    return entries;
}

void DirectConnectPlayerView::ShowEntries() {
    directPlayerScroller->emptyText =
        GetSearchText().empty() ? "locid.watching.none" : "locid.watching.notfound";
    directPlayerScroller->Show<HomeDirectPlayerEntry>(BuildEntries(shownPlayers));
}

// If there is no battle to watch, the player's id becomes the search text. A watched player is
// then shown alone and is the only one whose state is requested.
void DirectConnectPlayerView::OnStartListenAddress(const std::string& player) {
    if (Client().IsPlayerInPvPBattle(player)) return LiveBattle::Watch(player);
    searchKeyInput->SetText(player);
}

void DirectConnectPlayerView::OnAddDirectAddress(const std::string& player) {
    // Keeps the ids in the list unique, so that no player is shown or polled twice in a round.
    if (IsWatched(player)) return;
    toWatchList.push_back(player);
    OnWatchListChanged();
}

void DirectConnectPlayerView::OnRemoveDirectAddress(const std::string& player) {
    const std::size_t removed = std::erase(toWatchList, player);
    // A player who isn't on the list causes neither a write nor a new search.
    if (removed == 0) return;
    if (GetSearchText() == player)
        searchKeyInput->SetTextSilently(""); // or the search would add the player again
    OnWatchListChanged();
}

// Must follow each change to toWatchList made while the view is shown: the list is read again from
// the preferences at the next opening, so a change that isn't written here would be lost.
void DirectConnectPlayerView::OnWatchListChanged() {
    Json list = Json::List();
    for (const std::string& player : toWatchList) list.Add(player);
    Preferences::SetText(TaggedPlayersKey(), list.ToText());
    OnSearchFriendTextChanged();
}

bool DirectConnectPlayerView::IsWatched(const std::string& player) const {
    return std::ranges::find(toWatchList, player) != toWatchList.end();
}
