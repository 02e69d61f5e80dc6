#include "BattleDoor.h"
#include "FrameCost.h"
#include "PracticeServer.h"
#include "SignIn.h"
#include "app/Installation.h"
#include "app/constants/GameConstants.h"
#include "battle/flow/BattleEventBus.h"
#include "battle/flow/PlayerPhase.h"
#include "battle/net/BattleConnectorV2.h"
#include "config/Services.h"
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/MainThread.h"
#include "engine/core/Resources.h"
#include "engine/data/Json.h"
#include "engine/graphics/Window.h"
#include "engine/stage/Stage.h"
#include "models/LoginData.h"
#include "store/GameServerAPI.h"

#include <benchmark/benchmark.h>

// The cost of a frame in a crowded battle that a moderator watches live: two hands of twelve cards, and six
// creatures with eight buffs each. They play all their cards, four in a row.

namespace {

/// A battle on the practice server that is filled with cards and buffs in every round.
class CrowdedBattle : public Object {
public:
    CrowdedBattle() {
        Services::SetServer(server.Address());
        // The computer takes 150 seconds to play, which are 15 at this server's speed.
        server.Command("config",
                       R"({"battles": {"rules": {"seed": 1}, "seconds": {"computer": 150, "card": 0}}})");
        SignIn("en");
        GameConstants::ModeratorIds.push_back(GameServerAPI::Store()->GetLoginData()->userId);
        BattleDoor::Open("watch");
        while (!BattleDoor::IsBattleVisible()) Rest();
        BattleEventBus::AddListener(BattleEventId::OnPlayerPhaseChanged, this,
                                    [this](PlayerPhase now) { phase = now; });
    }

    void Rest() {
        const double step = MeasureCpuTime([] { Frame::Run(1.0 / 60); });
        if (phase != PlayerPhase::None) slowest = std::max(slowest, step);
        MainThread::WaitForPost(0.002);
        Crowd();
    }

    /// Fills the battle once per round.
    void Crowd() {
        if (Clock::UnscaledTime() < nextLook) return;
        nextLook = Clock::UnscaledTime() + 0.2;
        const int now =
            static_cast<int>(Json::Parse(server.Ask("/practice/battle").body)["rounds"].Integer());
        if (now <= 0 || now == round) return;
        round = now;
        server.Ask("/practice/battle", R"({"do": "crowd"})");
    }

    PlayerPhase GetPhase() const { return phase; }
    /// Whether the server has sent anything in the last half second.
    static bool HasNews() {
        return Clock::RealTime() - BattleConnectorV2::Instance()->GetLastMessageTime() < 0.5;
    }

    double slowest = 0; ///< slowest frame since the first round, in seconds

private:
    TemporaryDataFolder folder;
    PracticeServer server{{"--speed", "10"}};
    PlayerPhase phase = PlayerPhase::None;
    int round = 0;
    double nextLook = 0;
};

void WatchedBattle(benchmark::State& state) {
    Installation::Open();
    Clock::UseTestTime();
    {
        const auto window =
            Window::Open({.title = "benchmark", .width = 960, .height = 540, .offScreen = true});
        if (!window) return state.SkipWithError("Can't open a window");
        Stage::SetSize(window->GetSize());
        Renderer renderer(*window);
        CrowdedBattle battle;
        const auto wait = [&](PlayerPhase phase, int frames) {
            for (int calm = 0; calm < frames;) {
                battle.Rest();
                calm = battle.GetPhase() == phase ? calm + 1 : 0;
            }
        };
        wait(PlayerPhase::Syncing, 400); // until all cards are in place
        for (int i = 0; i < 10; ++i) FrameCost::Measure(renderer);
        constexpr int restingFrames = 200;
        FrameCost resting;
        for (int i = 0; i < restingFrames;) {
            const FrameCost frame = FrameCost::Measure(renderer);
            // Skips frames that handle messages or begin a round, since these always allocate memory.
            if (battle.HasNews()) continue;
            resting.own += frame.own / restingFrames;
            if (frame.allocations > 0) ++resting.allocations; // watchers poll the server now and then
            ++i;
        }

        wait(PlayerPhase::Casting, 1);
        for (auto _ : state) {
            const FrameCost frame = FrameCost::Measure(renderer);
            battle.slowest = std::max(battle.slowest, frame.own);
            state.SetIterationTime(frame.own);
        }
        state.counters["slowest ms"] = battle.slowest * 1e3;
        state.counters["waiting ms"] = resting.own * 1e3;
        state.counters["share of waiting frames that allocate"] =
            static_cast<double>(resting.allocations) / restingFrames;
        Frame::Shutdown();
    }
    Clock::UseDeviceTime();
    Resources::ClearFolders();
}
BENCHMARK(WatchedBattle)->UseManualTime()->Iterations(600)->Unit(benchmark::kMicrosecond);

} // namespace
