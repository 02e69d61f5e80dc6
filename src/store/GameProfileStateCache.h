#pragma once

#include "app/kit/SingletonComponent.h"

#include <memory>
#include <string>
#include <vector>

struct GameProfile;

/// Turns players' ids into their public profiles and names. What the store doesn't know yet is fetched, many
/// at once:
///
///     GameProfileStateCache::Instance()->GetProfileNameAsync(address, {this, &BattlePvPInfo::OnName});
///
/// Names are what players call themselves: show them as plain text.
class GameProfileStateCache : public SingletonComponent<GameProfileStateCache> {
public:
    using Profile = std::shared_ptr<const GameProfile>;

    // What the store has now. Who has no name, or no profile yet, is called by his id.
    static Profile GetProfileSync(const std::string& id);
    static std::string GetProfileNameSync(const std::string& id);

    // Tell at once what the store has, also while it fetches a newer one; else when it has come, or after 15
    // seconds none, or the id for a name. Who has no proper id has no name.
    void GetProfileAsync(const std::string& id, Callback<const Profile&> callback = {});
    void GetProfileNameAsync(const std::string& id, Callback<const std::string&> callback = {});

    /// All players met so far who might become friends: those of the leaderboard first.
    static std::vector<std::string> QuerySuggestFriends();

private:
    static constexpr std::size_t maxIdsPerRequest = 20;

    /// Fetches the profile unless there is one of today.
    void FetchIfOutdated(const std::string& id);
    void RunProfileQuery();
    void OnProfileQueryDone();

    std::vector<std::string> waitingIds;
    std::vector<std::string> requestedIds;
};
