/*
 * Answers lookups of profiles and names from the store's state, and fetches absent or outdated
 * profiles in batches. An id waits in waitingIds, moves to requestedIds when its batch is
 * dispatched, and may be requested anew once an answer has been reduced, even a failed one.
 * Callers aren't tied to a batch: they watch the store until the profile turns up or their time
 * runs out.
 */
#include "store/GameProfileStateCache.h"

#include "app/Runner.h"
#include "app/util/CommonExtensions.h"
#include "engine/core/Reflect.h"
#include "models/GameProfilesData.h"
#include "models/LoginData.h"
#include "models/battle/LeaderboardData.h"
#include "models/social/FriendData.h"
#include "store/GameServerAPI.h"
#include "store/actions/AccountActions.h"
#include "store/config/RemoteConfigRoot.h"

#include <algorithm>

REFLECT(GameProfileStateCache, Component) {}

/// Maximum time to wait for a profile, in seconds
static constexpr double maxWait = 15;

GameProfileStateCache::Profile GameProfileStateCache::GetProfileSync(const std::string& id) {
    return GameServerAPI::Store()->GetGameProfiles()->Get(id);
}

std::string GameProfileStateCache::GetProfileNameSync(const std::string& id) {
    const Profile profile = GetProfileSync(id);
    return profile && !profile->name.empty() ? profile->name : id;
}

void GameProfileStateCache::GetProfileAsync(const std::string& id, Callback<const Profile&> callback) {
    if (id.empty()) return callback(nullptr);
    // Comes before the check of the callback, so that a call without one still preloads the
    // profile.
    FetchIfOutdated(id);
    if (!callback) return;
    const auto isKnown = [id] { return GetProfileSync(id) != nullptr; };
    // Reads the store only when it runs, so the same callback serves both arrival and timeout.
    const Callback<> report([id, callback] { callback(GetProfileSync(id)); });
    // If the profile doesn't arrive within `maxWait` seconds, the callback gets null.
    Runner::RunAfterCheck(isKnown, report, nullptr, maxWait, report);
}

void GameProfileStateCache::GetProfileNameAsync(const std::string& id,
                                                Callback<const std::string&> callback) {
    constexpr std::size_t minIdLength = 20;
    if (id.size() < minIdLength) return callback("");
    // Ignores the profile it gets, since GetProfileNameSync also covers a null profile and an
    // empty name by returning the id.
    const auto onProfile = [id, callback](const Profile&) { callback(GetProfileNameSync(id)); };
    GetProfileAsync(id, onProfile);
}

std::vector<std::string> GameProfileStateCache::QuerySuggestFriends() {
    const auto store = GameServerAPI::Store();
    std::vector<std::string> ids;
    for (const auto& entry : store->GetLeaderboard()->entries) ids.push_back(entry.clientId);
    for (const auto& [id, profile] : store->GetGameProfiles()->entries) ids.push_back(id);
    const auto friends = store->GetFriends();
    const auto login = store->GetLoginData();
    std::erase_if(ids, [&](const std::string& id) { return friends->Get(id) || login->IsMe(id); });
    // Up to here, a player on the leaderboard whose profile is loaded is in the list twice.
    return CommonExtensions::ToHashSet(ids);
}

void GameProfileStateCache::FetchIfOutdated(const std::string& id) {
    const Profile known = GetProfileSync(id);
    if (known && !known->IsOutdated(RemoteConfigRoot::Current().common.profileTimeout)) return;
    const auto contains = [&](const std::vector<std::string>& ids) {
        return std::ranges::count(ids, id) > 0;
    };
    if (contains(waitingIds) || contains(requestedIds)) return;
    waitingIds.push_back(id);
    constexpr double secondsToCollectIds = 0.5;
    // Only the first id starts the timer. If three ids come within half a second, one call of
    // RunProfileQuery takes them all.
    const bool isFirst = waitingIds.size() == 1; // the others join its request
    if (isFirst) Runner::RunAction(secondsToCollectIds, {this, &GameProfileStateCache::RunProfileQuery});
}

void GameProfileStateCache::RunProfileQuery() {
    // Ends the chain of batches. The timer can also find the list empty, if OnProfileQueryDone has
    // taken the ids before it.
    if (waitingIds.empty()) return;
    // OnProfileQueryDone requests the rest.
    const std::size_t count = std::min(waitingIds.size(), maxIdsPerRequest);
    // With 45 ids waiting, this batch takes 20, and the next ones take 20 and 5.
    const auto end = waitingIds.begin() + static_cast<std::ptrdiff_t>(count);
    requestedIds.assign(waitingIds.begin(), end);
    waitingIds.erase(waitingIds.begin(), end);
    GameServerAPI::Dispatch(StoreActions::GetGameProfiles(requestedIds),
                            ActionCallback(this, &GameProfileStateCache::OnProfileQueryDone));
}

void GameProfileStateCache::OnProfileQueryDone() {
    requestedIds.clear(); // missing profiles can be requested again
    RunProfileQuery();
}
