/*
 * Plays a good recording first, then cut and altered copies of it, which may throw exceptions but
 * mustn't crash or hang. The second test shows that the environment's profile decides whether a
 * log in the working directory is read.
 */
#include "OnlineTest.h"

#include "battle/net/ReplayBattleDataProcessor.h"
#include "engine/core/Random.h"

namespace {

/// Plays a battle as far as it can be read.
void PlayDamaged(const std::string& messages) {
    ReplayBattleDataProcessor replay(messages);
    Player player(replay);
    // An exception doesn't end the loop, so a recording that fails at every step is given up after
    // 300 steps.
    for (int i = 0; i < 300 && !player.IsOver(); i++) {
        try {
            player.course.Step();
        } catch (const std::exception&) {
        }
    }
}

using ReplayTest = OnlineTest;

TEST_F(ReplayTest, DamagedRecordingsDoNoHarm) {
    const std::string battle = Resources::Read("battles/test_rust").value();
    ASSERT_FALSE(Replay(battle).empty());
    PlayDamaged("");
    for (int i = 0; i < 150; i++) {
        const auto place = static_cast<std::size_t>(Random::Int(0, static_cast<int>(battle.size())));
        PlayDamaged(battle.substr(0, place));
        std::string changed = battle;
        changed[place] = static_cast<char>(Random::Int(0, 256));
        PlayDamaged(changed);
    }
}

TEST_F(ReplayTest, OnlyDevelopersCanReplayALocalLog) {
    const std::string folder = std::filesystem::current_path();
    std::filesystem::current_path(root);
    // 256 doesn't fit into a byte, so the invalid_argument below proves that this log was read.
    Place("log.txt", "[256]");

    EnvironmentConfig::Profile = "staging";
    EXPECT_THROW(ReplayBattleDataProcessor(), std::invalid_argument);
    EnvironmentConfig::Profile = "production";
    EXPECT_TRUE(ReplayBattleDataProcessor().IsFullStateNext())
        << "players see the recording that comes with the client";
    std::filesystem::current_path(folder);
}

} // namespace
