#pragma once

#include "app/kit/SingletonComponent.h"

#include <memory>
#include <string>
#include <vector>

struct GameProfile;

/// Finds players' profiles and names by their ids. Profiles that the store doesn't have are loaded, many
/// in one request:
///
///     GameProfileStateCache::Instance()->GetProfileNameAsync(address, {this, &BattlePvPInfo::OnName});
///
/// Players choose their names themselves, so show them as plain text.
class GameProfileStateCache : public SingletonComponent<GameProfileStateCache> {
public:
    using Profile = std::shared_ptr<const GameProfile>;

    // Return what the store has now. If a player has no name, or the profile isn't loaded, the id
    // replaces the name.
    static Profile GetProfileSync(const std::string& id);
    static std::string GetProfileNameSync(const std::string& id);

    // Call back at once with what the store has, even if it's outdated and being reloaded. Otherwise they
    // call back when the profile has arrived, or after 15 seconds with null, or the id as the name. The name
    // is empty if `id` isn't a player's id.
    void GetProfileAsync(const std::string& id, Callback<const Profile&> callback = {});
    void GetProfileNameAsync(const std::string& id, Callback<const std::string&> callback = {});

    /// All known players who could become friends, those of the leaderboard first.
    static std::vector<std::string> QuerySuggestFriends();

private:
    static constexpr std::size_t maxIdsPerRequest = 20;

    /// Loads the profile unless the store has a recent one.
    void FetchIfOutdated(const std::string& id);
    void RunProfileQuery();
    void OnProfileQueryDone();

    std::vector<std::string> waitingIds;
    std::vector<std::string> requestedIds;
};
