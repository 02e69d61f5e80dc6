/*
 * Checks how names of players are looked up, against a practice server whose log shows the
 * requests that arrived. Callbacks append to one list, so its size tells whether an answer came at
 * once or only after some frames. The second test checks which known profiles are suggested as
 * friends.
 */
#include "store/GameProfileStateCache.h"

#include "PracticeStoreTest.h"
#include "engine/core/Clock.h"
#include "models/GameProfile.h"
#include "store/actions/FriendActions.h"

namespace {

struct GameProfileStateCacheTest : PracticeStoreTest {
    int CountRequests() const {
        const std::string log = server.Ask("/practice/log").body;
        int count = 0;
        for (auto at = log.find("/players/profile"); at != std::string::npos;
             at = log.find("/players/profile", at + 1))
            ++count;
        return count;
    }
};

TEST_F(GameProfileStateCacheTest, FetchesAllProfilesInOneRequest) {
    Clock::UseTestTime();
    const Ref<GameProfileStateCache> cache = GameProfileStateCache::Instance();
    const std::string stranger = "0x00000000000000000000000000000000000000ff";
    std::vector<std::string> names;
    const auto note = [&](const std::string& name) { names.push_back(name); };

    cache->GetProfileNameAsync("slime-s3", note); // not a player's id
    EXPECT_EQ(names, std::vector<std::string>{""});
    // Two different ids, one asked twice: no callback may run yet, and later all three share one
    // request.
    for (const std::string& id : {otto, stranger, otto}) cache->GetProfileNameAsync(id, note);
    EXPECT_EQ(names.size(), 1u);
    ASSERT_TRUE(RunUntil([&] {
        Frame::Run(0.001);
        return names.size() == 3;
    }));
    EXPECT_EQ(names.back(), GameProfileStateCache::GetProfileSync(otto)->name);
    EXPECT_EQ(CountRequests(), 1);

    cache->GetProfileNameAsync(otto, note); // known already
    EXPECT_EQ(names.size(), 4u);
    // Up to 160 steps of 0.1 make 16 seconds, just past the 15 after which the stranger's callback
    // is due.
    for (int i = 0; i < 160 && names.size() < 5; ++i) Frame::Run(0.1);
    EXPECT_EQ(names.back(), stranger) << "after 15 seconds, the id replaces the name of an unknown player";
    Clock::UseDeviceTime();
}

TEST_F(GameProfileStateCacheTest, SuggestsKnownPlayersWhoArentFriendsYet) {
    const std::string clara = "0x0000000000000000000000000000000000000d44";
    const std::string waiting = "0x0000000000000000000000000000000000001002";
    Finish(StoreActions::GetFriends(0, 20));
    Finish(StoreActions::GetGameProfiles({mila, otto, clara, waiting}));
    EXPECT_EQ(GameProfileStateCache::QuerySuggestFriends(), std::vector{clara});
}

} // namespace
