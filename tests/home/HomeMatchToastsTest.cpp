/*
 * Leads HomeMatchToasts through sequences of matchmaking states and compares the toast that is
 * left with the expected text. Each state is set on the client for one frame. The cases share one
 * component and one client, so each begins with a run of Idle.
 */
#include "home/HomeMatchToasts.h"

#include "HomeTest.h"
#include "engine/core/SceneObject.h"

namespace {

using enum MatchMakingStateType;

TEST_F(HomeTest, ToastsReportLostSearchesAndFailedBattles) {
    constexpr const char* lost = "You lost your place in the queue. Please search again.";
    constexpr const char* failed = "Nobody is there."; // the client's last error
    const struct {
        std::vector<MatchMakingStateType> states;
        const char* toast;
        // The first two cases differ in this alone: a search that the player has cancelled isn't
        // reported as lost.
        bool hasCancelledRequest = false;
    } cases[] = {
        {{Requesting, PvPLobby, None, Connected, Idle}, lost},
        {.states = {Requesting, PvPLobby, None, Connected, Idle}, .toast = "", .hasCancelledRequest = true},
        {{Requesting, PvPLobby, None, Connected, PvPExiting, None, Connected, Idle}, lost},
        {{Requesting, Error}, failed},
        {{Connected, JoinGame, Error}, failed},
        {{ResponseChallenge, Error}, failed},
        {{ResponseChallenge, None, Connected, Idle}, ""},
        {{RequestingWatchFriendPvP, Waiting, Connected, Idle}, "That battle is over already."},
        {{Connected, PvPExiting, None, Connected, Idle}, ""},
        {{Error}, ""},
    };
    Open();
    SceneObject::Create("matches")->AddComponent<HomeMatchToasts>();
    // The toasts are emptied first, so the text returned comes from these states and not from an
    // earlier run.
    const auto follow = [&](const std::vector<MatchMakingStateType>& states) {
        UIManager::Instance()->HideAll(LayerType::Toast, true);
        for (const MatchMakingStateType state : states) {
            client->state = state;
            Frame::Run(0.01);
        }
        return Toast();
    };
    for (std::size_t i = 0; i < std::size(cases); ++i) {
        follow({Idle});
        client->hasCancelledRequest = cases[i].hasCancelledRequest;
        EXPECT_EQ(follow(cases[i].states), cases[i].toast) << i;
        client->hasCancelledRequest = false;
    }
    EXPECT_EQ(client->state, Error) << "nothing has shown this error yet";

    follow({Idle});
    // No Idle comes between these two runs, unlike between the cases above, where the same message
    // is shown again each time.
    EXPECT_EQ(follow({Requesting, Error}), failed);
    EXPECT_EQ(client->state, None);
    EXPECT_EQ(follow({Connected, JoinGame, Error}), "") << "the same failure is reported only once";
}

} // namespace
