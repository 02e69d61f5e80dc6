#include "Referee.h"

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

Referee::Referee(const PracticeServer& server, const Mishaps& mishaps)
    : server(server)
    , mishaps(mishaps) {
    outlet = Log::AddSink([this](Log::Level level, std::string_view message) {
        if (level == Log::Level::Error && error.empty()) error = message;
    });
    Scenes::onLoaded.Add(this, &Referee::OnSceneLoaded);
}

Referee::~Referee() {
    Log::RemoveSink(outlet);
}

/// What a battle tells is heard only in its own scene.
void Referee::OnSceneLoaded(const std::string& name) {
    phase = PlayerPhase::None;
    if (std::exchange(isOver, false) && looks > 1)
        error = "the battle ended with differences: " + differences;
    if (name != SceneNames::CardBattle) return;
    ++battle;
    BattleEventBus::AddListener(BattleEventId::OnPlayerPhaseChanged, this, [this](PlayerPhase now) {
        phase = now;
        attacks = 0;
    });
    BattleEventBus::AddListener(BattleEventId::OnHasBattleResult, this, [this](int winner) {
        isOver = winner >= 0; // otherwise the player has given up, and nobody answered
    });
    BattleEventBus::AddListener(BattleEventId::OnStartCastingCards, this, [this](const TurnList& turns) {
        attacks = turns.size();
        ++played;
    });
}

std::string Referee::Describe() const {
    const auto* processor = Locator<IBattleDataProcessor>::Instance();
    return fmt::format("battle {}, {}, round {}, {}, turn {}, line {}", battle, Scenes::GetActiveName(),
                       processor ? processor->LastRoundIndex() : 0, TypeOf<PlayerPhase>().ToText(&phase),
                       played, BattleConnectorV2::Instance()->GetConnectionID());
}

void Referee::Watch() {
    if (!error.empty()) throw std::runtime_error("an error in the log: " + error);
    CheckWait();
    CompareWithServer();
}

double Referee::GetPatience() const {
    constexpr double server = 20; // may be silent for so long, and then the player needs another line
    constexpr double player = 40; // has to press one of many buttons
    constexpr double reconnecting = 2 * server + player;
    constexpr double input = 30 + 5 * 12; // and the time to see the last round
    const auto* processor = Locator<IBattleDataProcessor>::Instance();
    // From home, the first ways may lead nowhere.
    if (Scenes::GetActiveName() != SceneNames::CardBattle || !processor) return 2 * (server + player);
    switch (phase) {
    case PlayerPhase::Inputing:
        return input + reconnecting;
    case PlayerPhase::WaitingOpponent:
    case PlayerPhase::Syncing: // who watches sees no other phase while players think
        return std::max(input, 180.0) + reconnecting;
    case PlayerPhase::Casting: {
        constexpr double attack = 15, between = 5;
        return attack * static_cast<double>(attacks) + between;
    }
    default:
        return reconnecting;
    }
}

/// A replay that stands still is no hang, as long as its player wants it so.
void Referee::CheckWait() {
    if (const std::string now = Describe(); std::exchange(state, now) != now) since = Clock::Time();
    if (Clock::Time() - since > GetPatience())
        throw std::runtime_error(fmt::format("nothing goes on for {:.0f} s", Clock::Time() - since));
}

void Referee::CompareWithServer() {
    if ((phase != PlayerPhase::Inputing && !isOver) || Clock::UnscaledTime() < nextLook) return;
    nextLook = Clock::UnscaledTime() + 0.5;
    const auto* processor = Locator<IBattleDataProcessor>::Instance();
    if (mishaps.IsLineInDoubt() || !processor || processor->OwesAnswer() ||
        !BattleConnectorV2::Instance()->IsAuthorized())
        return;
    ++allLooks;
    const std::string found = Comparison::FindDifferences(server, isOver);
    Main::Log("{}", found);
    const auto now = std::chrono::steady_clock::now();
    if (found.empty() || std::exchange(differences, found) != found) {
        looks = 0;
        lookSince = now;
    }
    constexpr int most = 5;
    constexpr auto longest = std::chrono::milliseconds(300);
    if (!found.empty() && ++looks > most && now - lookSince > longest) throw std::runtime_error(found);
}
