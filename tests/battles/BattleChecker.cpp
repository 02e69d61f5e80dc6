#include "BattleChecker.h"

#include "Comparison.h"
#include "app/Main.h"
#include "app/kit/Locator.h"
#include "battle/flow/BattleEventBus.h"
#include "battle/net/BattleConnectorV2.h"
#include "battle/net/IBattleDataProcessor.h"
#include "config/SceneNames.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Reflect.h"
#include "engine/core/Scenes.h"

#include <algorithm>
#include <stdexcept>

BattleChecker::BattleChecker(const PracticeServer& server, const FaultInjector& faults)
    : server(server)
    , faults(faults) {
    logSink = Log::AddSink([this](Log::Level level, std::string_view message) {
        if (level == Log::Level::Error && error.empty()) error = message;
    });
    Scenes::onLoaded.Add(this, &BattleChecker::OnSceneLoaded);
}

BattleChecker::~BattleChecker() {
    Log::RemoveSink(logSink);
}

/// The BattleEventBus only works in the battle's scene, so the listeners are added whenever it opens.
void BattleChecker::OnSceneLoaded(const std::string& name) {
    phase = PlayerPhase::None;
    if (isOver && differenceCount > 1) error = "the battle ended with differences: " + differences;
    isOver = false;
    if (name != SceneNames::CardBattle) return;
    ++battleCount;
    BattleEventBus::AddListener(BattleEventId::OnPlayerPhaseChanged, this, [this](PlayerPhase now) {
        phase = now;
        attacks = 0;
    });
    BattleEventBus::AddListener(BattleEventId::OnHasBattleResult, this, [this](int winner) {
        isOver = winner >= 0; // otherwise the player has surrendered, and the server hasn't answered
    });
    BattleEventBus::AddListener(BattleEventId::OnStartCastingCards, this, [this](const TurnList& turns) {
        attacks = turns.size();
        ++played;
    });
}

std::string BattleChecker::Describe() const {
    const auto* processor = Locator<IBattleDataProcessor>::Instance();
    return fmt::format("battle {}, {}, round {}, {}, turn {}, connection {}", battleCount,
                       Scenes::GetActiveName(), processor ? processor->LastRoundIndex() : 0,
                       TypeOf<PlayerPhase>().ToText(&phase), played,
                       BattleConnectorV2::Instance()->GetConnectionID());
}

void BattleChecker::Check() {
    if (!error.empty()) throw std::runtime_error("error in the log: " + error);
    CheckWait();
    CompareWithServer();
}

double BattleChecker::GetTimeout() const {
    // The server may be silent for this long before the client drops the connection.
    constexpr double server = 20;
    constexpr double player = 40; // The player may need this long to press the right one of many buttons.
    constexpr double reconnecting = 2 * server + player;
    constexpr double input = 30 + 5 * 12; // including the time to show the last round
    const auto* processor = Locator<IBattleDataProcessor>::Instance();
    // On the way from home, the first attempts may fail.
    if (Scenes::GetActiveName() != SceneNames::CardBattle || !processor) return 2 * (server + player);
    switch (phase) {
    case PlayerPhase::Inputing:
        return input + reconnecting;
    case PlayerPhase::WaitingOpponent:
    case PlayerPhase::Syncing: // Watchers stay in this phase while the players think.
        return std::max(input, 180.0) + reconnecting;
    case PlayerPhase::Casting: {
        constexpr double attack = 15;
        constexpr double between = 5;
        return attack * static_cast<double>(attacks) + between;
    }
    default:
        return reconnecting;
    }
}

/// A paused replay isn't reported as stuck, since game time stops, too.
void BattleChecker::CheckWait() {
    const std::string now = Describe();
    if (now != situation) situationSince = Clock::Time();
    situation = now;
    const double seconds = Clock::Time() - situationSince;
    if (seconds > GetTimeout())
        throw std::runtime_error(fmt::format("nothing has changed for {:.0f} s", seconds));
}

void BattleChecker::CompareWithServer() {
    if ((phase != PlayerPhase::Inputing && !isOver) || Clock::UnscaledTime() < nextComparison) return;
    nextComparison = Clock::UnscaledTime() + 0.5;
    const auto* processor = Locator<IBattleDataProcessor>::Instance();
    if (faults.MayBeDisconnected() || !processor || processor->OwesAnswer() ||
        !BattleConnectorV2::Instance()->IsAuthorized())
        return;
    ++comparisons;
    const std::string found = Comparison::FindDifferences(server, isOver);
    Main::Log("{}", found);
    const auto now = std::chrono::steady_clock::now();
    if (found.empty() || found != differences) {
        differenceCount = 0;
        differencesSince = now;
    }
    if (found.empty()) return;
    differences = found;
    ++differenceCount;
    constexpr int most = 5;
    constexpr auto longest = std::chrono::milliseconds(300);
    if (differenceCount > most && now - differencesSince > longest) throw std::runtime_error(found);
}
