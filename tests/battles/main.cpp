/// Plays battles automatically and fast in the real scenes, with good and silly moves: PvP, PvE, and now and
/// then a replay or a watched one. Meanwhile, connections drop and requests fail. It stops at the first
/// visible bug and saves a screenshot, battles.png:
///
///     battles --count 300 --seed 1 --speed 30
///
/// --mishaps 0 disables faults, --kind 1 to 4 plays only PvP, PvE, replays or watched battles, and --log 1
/// logs each phase. --vexos 3000 shows 3000 different creatures after the first battle.

#include "app/Main.h"
#include "BattleChecker.h"
#include "BattleDoor.h"
#include "FaultInjector.h"
#include "LeakCheck.h"
#include "PracticeServer.h"
#include "RandomPlayer.h"
#include "SignIn.h"
#include "VexoGallery.h"
#include "app/Installation.h"
#include "config/SceneNames.h"
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/Random.h"
#include "engine/core/Scenes.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Texture.h"
#include "engine/stage/Stage.h"

#include <chrono>
#include <cstdlib>
#include <fstream>
#include <iostream>
#include <map>
#include <thread>

namespace {

std::map<std::string, double> options = {{"--count", 10}, {"--seed", 1}, {"--speed", 10}, {"--mishaps", 1},
                                         {"--kind", 0},   {"--log", 0},  {"--vexos", 0}};

bool ReadOptions(int count, char** arguments) {
    for (int i = 1; i < count; i += 2) {
        const auto option = options.find(arguments[i]);
        if (option == options.end() || i + 1 == count) return false;
        option->second = std::atof(arguments[i + 1]);
    }
    return true;
}

unsigned GetSeed() {
    return static_cast<unsigned>(options["--seed"]);
}

/// Whether content is being loaded. This takes as much real time as for players, so game time mustn't run
/// faster meanwhile: loading would time out.
bool IsLoading() {
    const std::string& scene = Scenes::GetActiveName();
    return scene != SceneNames::Home && scene != SceneNames::CardBattle;
}

/// Waits until the server's clock, which runs at `--speed`, has caught up with the game's.
void WaitForServer(const PracticeServer& server) {
    using namespace std::chrono;
    static auto due = steady_clock::now();
    const duration<double> passed(Clock::UnscaledDelta() / (IsLoading() ? 1 : options["--speed"]));
    due += duration_cast<steady_clock::duration>(passed);
    std::this_thread::sleep_until(due);
    // If frames are later than this, the rest of the delay isn't made up for.
    constexpr auto most = milliseconds(50);
    due = std::max(due, steady_clock::now() - most);

    // If the CPU is busy, the server may lag behind. The request waits for it.
    static double nextCall = 0;
    if (Clock::UnscaledTime() < nextCall) return;
    nextCall = Clock::UnscaledTime() + 0.5;
    server.Ask("/practice");
}

/// Draws only a few frames, since nobody is watching.
void LimitDrawing() {
    Frame::Add(Frame::Step::Layout, [] {
        static double next = 0;
        if (Clock::UnscaledTime() < next) {
            Frame::TakeDrawingRequest();
        } else {
            next = Clock::UnscaledTime() + 3;
        }
    });
}

/// Starts one battle after another from home.
class BattleSeries {
public:
    explicit BattleSeries(const BattleChecker& checker)
        : checker(checker) {}

    /// Called once per frame. Returns false when all battles have been played.
    bool Step() {
        if (!RandomPlayer::IsFree()) freeSince = Clock::UnscaledTime();
        constexpr double settling = 5;
        if (Clock::UnscaledTime() - freeSince < settling) return true;
        const int battleCount = checker.GetBattleCount();
        const bool isNewBattle = battleCount > battlesChecked;
        battlesChecked = battleCount;
        if (isNewBattle) leakCheck.Check();
        const bool isShowingVexos = battleCount == 1 && gallery.Step();
        if (isShowingVexos) return true;
        std::cout << "  compared " << checker.GetComparisonCount() << " times" << std::endl;
        if (battleCount >= static_cast<int>(options["--count"])) return false;
        StartBattle(battleCount);
        return true;
    }

private:
    void StartBattle(int number) {
        // Try again after this time, because the request for a battle may fail.
        constexpr double longestWay = 20;
        freeSince = Clock::UnscaledTime() + longestWay;
        constexpr const char* kinds[] = {"pvp", "pve", "replay", "watch", "pvp", "pve", "pvp"};
        const auto wantedKind = static_cast<std::size_t>(options["--kind"]);
        const std::size_t index =
            wantedKind == 0 ? static_cast<std::size_t>(number) % std::size(kinds) : wantedKind - 1;
        std::cout << "battle " << number + 1 << ", " << kinds[index] << std::endl;
        BattleDoor::Open(kinds[index]);
    }

    const BattleChecker& checker;
    LeakCheck leakCheck;
    VexoGallery gallery{static_cast<int>(options["--vexos"])};
    int battlesChecked = 0;
    double freeSince = 0;
};

void Play(const PracticeServer& server) {
    FaultInjector faults(server, GetSeed());
    if (options["--mishaps"] > 0) faults.BreakContentRequests();
    SignIn("en");
    RandomPlayer player(GetSeed());
    BattleChecker checker(server, faults);
    BattleSeries battles(checker);
    try {
        while (battles.Step()) {
            player.Play();
            constexpr double shortest = 0.008;
            constexpr double longest = 0.1;
            const double share = player.Draw() * player.Draw(); // mostly small
            Frame::Run(shortest + (longest - shortest) * share);
            WaitForServer(server);
            if (options["--mishaps"] > 0) faults.Step();
            checker.Check();
            if (Frame::IsQuitting()) throw std::runtime_error("the game was quit");
        }
    } catch (const std::exception& error) {
        throw std::runtime_error(fmt::format("seed {}, {}: {}", GetSeed(), checker.Describe(), error.what()));
    }
}

} // namespace

int main(int count, char** arguments) {
    if (!ReadOptions(count, arguments)) {
        std::cerr << R"(Options with their defaults:
  --count 10    number of battles
  --seed 1      seed of all random decisions
  --speed 10    speed of the server's clock
  --mishaps 1   0 disables network faults and rare events
  --kind 0      0 mixes all kinds; 1 is PvP, 2 PvE, 3 replays, 4 watched battles
  --log 0       1 logs more, such as each phase
  --vexos 0     number of creatures to show after the first battle, all different
)";
        return EXIT_FAILURE;
    }
    int result = EXIT_SUCCESS;
    const TemporaryDataFolder folder;
    const PracticeServer server({"--speed", std::to_string(options["--speed"])});
    // The first round waits for the client to load, which --speed doesn't accelerate.
    server.Command("config",
                   fmt::format(R"({{"battles": {{"rules": {{"seed": {}}}, "seconds": {{"loading": {}}}}}}})",
                               GetSeed(), 20 * options["--speed"]));
    setenv("CLIENT_SERVER", server.Address().c_str(), 1);
    // As in the client. Otherwise, loading a sheet on its first use would look like a memory leak.
    Texture::readsAhead = true;
    Installation::Open();
    Clock::UseTestTime();
    Random::Seed(GetSeed());
    LimitDrawing();
    Main::SetLogging(LogChannel::All, options["--log"] > 0);
    try {
        if (!Stage::Open("battles", {960, 540}, true)) return EXIT_FAILURE;
        Play(server);
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        std::ofstream("battles.png", std::ios::binary) << Stage::TakePicture().EncodePng();
        result = EXIT_FAILURE;
    }
    Frame::Shutdown();
    Stage::Close();
    return result;
}
