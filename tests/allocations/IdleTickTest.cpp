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
    const auto end = std::chrono::steady_clock::now() + std::chrono::milliseconds(200);
    RunUntil([&] { return std::chrono::steady_clock::now() > end; }); // the first answer has come
    allocations = 0;
    for (int i = 0; i < 100; i++) Frame::Run(0.001);
    EXPECT_EQ(allocations, 0u);
}

} // namespace
