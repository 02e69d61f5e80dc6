/*
 * Checks that the client doesn't call `new` while it idles in the home scene. The test loads that
 * scene, waits for the idle state and then counts allocations over batches of 100 frames.
 */
#include "../store/PracticeStoreTest.h"

#include "Allocations.h"
#include "config/SceneNames.h"
#include "engine/core/Scenes.h"
#include "matchmaking/MatchMakingListener.h"

namespace {

class IdleTickTest : public PracticeStoreTest {};

TEST_F(IdleTickTest, AllocatesNothing) {
    Scenes::Add(SceneNames::Home, [] {});
    Scenes::Load(SceneNames::Home);
    Frame::Run();
    const auto client = MatchMakingListener::Instance();
    ASSERT_TRUE(RunUntil([&] { return client->GetStateType() == MatchMakingStateType::Idle; }));
    EXPECT_TRUE(RunUntil([] { // the last requests may still be running
        // Each try counts from 0 again, so a single batch without allocations is enough.
        allocations = 0;
        for (int i = 0; i < 100; i++) Frame::Run(0.001);
        return allocations == 0;
    }));
}

} // namespace
