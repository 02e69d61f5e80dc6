/*
 * Measures the gaps between repeated requests of the home scene while chosen ones fail. A function
 * in the store stands between the actions and the reducers: it fails the types in `broken` and
 * notes the time in `asked`, and gives other API requests an empty list. FailAndGetTimes fills
 * `broken`, empties `asked` and moves test time on in frames of 0.1 seconds, so minutes pass
 * without real waiting.
 */
#include "../store/StoreTest.h"

#include "app/Installation.h"
#include "config/AppFlags.h"
#include "config/SceneNames.h"
#include "engine/core/Clock.h"
#include "engine/core/Layout.h"
#include "engine/core/Scenes.h"
#include "localization/LocalizationManager.h"
#include "store/actions/StoreActionType.h"
#include "store/actions/StoreActions.h"
#include "store/slices/LoginStateReducer.h"
#include "store/slices/Reducers.h"

#include <gmock/gmock.h>

#include <cmath>

using testing::ElementsAre;

namespace {

/// Uses a fake server, which answers at once, and test time.
class HomeRetryTest : public StoreTest {
protected:
    HomeRetryTest() {
        Clock::UseTestTime();
        AppFlags::FetchedMyTeams = false;
        Installation::Open();
        LocalizationManager::Init(&LocalizationManager::GetPackagedTables, "en");
        // Other tests may have replaced the scene with an empty one.
        Scenes::Add(SceneNames::Home, [] { Layout::Get("scenes/Home")->CreateScene(); });
        GameServerAPI::TouchInstance();
        // `next` is called last, so whatever follows receives the action with its error or
        // response already set.
        const auto answer = [this](const auto&, const ActionPtr& action, const DataStore::Next& next) {
            if (std::ranges::any_of(broken, [&](auto type) { return action->Is(type); })) {
                asked.push_back(Clock::Time());
                action->error = ApiError::Create(500, "Tea time");
            } else if (action->apiUrl) {
                action->TakeResponse(R"({"items": []})");
            }
            next(action);
        };
        DataStore::Instance()->Initialize({answer}, MakeReducers());
        // The scene makes its requests for a signed-in player, so the login data has to be there
        // before it starts.
        GameServerAPI::DispatchNoWait(
            StoreActions::RestoreData(LoginStateReducer::Name(), R"({"userId": "me"})"));
    }
    ~HomeRetryTest() override {
        Frame::Shutdown();
        Layout::ClearCache();
        Clock::UseDeviceTime();
    }

    /// Makes these requests fail for `seconds`, and returns when they were sent, in seconds since the first.
    std::vector<long> FailAndGetTimes(std::vector<StoreActionType> requests, int seconds) {
        broken = std::move(requests);
        // At least one of the requests has to be sent again after this, since the loop below waits
        // for it without a limit.
        asked.clear();
        while (asked.empty()) Frame::Run(0.1);
        for (int i = 0; i < 10 * seconds; ++i) Frame::Run(0.1);
        std::vector<long> times;
        // Rounding hides the delay of up to a frame: 6.1 seconds counts as 6.
        for (const double time : asked) times.push_back(std::lround(time - asked[0]));
        return times;
    }

    std::vector<StoreActionType> broken;
    std::vector<double> asked;
};

TEST_F(HomeRetryTest, WaitsLongerAfterEachFailure) {
    Scenes::Start(SceneNames::Home);
    // The gaps are 6, 12, 24, 48, 96 and 96 seconds, so they double until they reach 96. The next
    // request would come at 378, after the 300 seconds.
    EXPECT_THAT(FailAndGetTimes({StoreActionType::GetPlayerTeams}, 300),
                ElementsAre(0, 6, 18, 42, 90, 186, 282));
    // GetPlayerTeams is answered from here on. The gaps of the other request start at 6 again
    // instead of going on at 96.
    EXPECT_THAT(FailAndGetTimes({StoreActionType::GetPlayerStats}, 50), ElementsAre(0, 6, 18, 42));
}

TEST_F(HomeRetryTest, RetriesEachRequestOnItsOwnUntilTheSignOut) {
    Scenes::Start(SceneNames::Home);
    using enum StoreActionType;
    // Three requests with four attempts each. With a shared count of failures, the first gap would
    // already be longer than 6 seconds.
    EXPECT_THAT(FailAndGetTimes({GetCurrencies, GetChests, Artifact_GetList}, 50),
                ElementsAre(0, 0, 0, 6, 6, 6, 18, 18, 18, 42, 42, 42));

    // After the player has signed out, nothing is requested any more.
    GameServerAPI::DispatchNoWait(StoreActions::RemoveData(LoginStateReducer::Name()));
    // These 100 seconds go well past the next attempts, which were due 90 seconds after the first.
    for (int i = 0; i < 1000; ++i) Frame::Run(0.1);
    EXPECT_EQ(asked.size(), 12U);
}

} // namespace
