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

    // Return what the store has now. The name is the id if the player has none, or if the
    // profile isn't loaded.
    static Profile GetProfileSync(const std::string& id);
    static std::string GetProfileNameSync(const std::string& id);

    // Call back at once if the store has the profile, even an outdated one, which is then reloaded. If it
    // doesn't, they wait for the profile for up to 15 seconds. If it never arrives, the profile is null and
    // the name is the id. The name is empty if `id` isn't a player's id.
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
