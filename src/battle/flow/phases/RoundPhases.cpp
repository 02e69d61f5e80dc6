#include "app/Main.h"
#include "app/audio/IAudioService.h"
#include "app/kit/Locator.h"
#include "battle/flow/BattleEventBus.h"
#include "battle/flow/BattleEventInfo.h"
#include "battle/flow/phases/BattlePhase.h"
#include "battle/hud/BattleHUD.h"
#include "battle/hud/cards/CardLayerController.h"
#include "battle/net/RustBattleState.h"
#include "battle/net/state/BattleState.h"
#include "config/SoundNames.h"
#include "content/cards/BattleBuff.h"
#include "engine/core/Clock.h"
#include "ui/widgets/texts/BalloonTextController.h"

#include <algorithm>
#include <array>

using enum PlayerPhase;

namespace {

/// Shows the state of a new round, and then its changes until the players can pick cards.
class SyncingPhase final : public BattlePhase {
public:
    explicit SyncingPhase(BattleContext& context)
        : BattlePhase(context) {
        BattleEvents& events = battle.events;
        events.onDrawCard = {this, &SyncingPhase::OnDrawCard};
        events.onDropCard = {this, &SyncingPhase::OnDropCard};
        events.onDisableCard = {this, &SyncingPhase::OnDisableCard};
        events.onPickCard = {this, &SyncingPhase::OnPickCard};
        events.onSyncEnergy = {this, &SyncingPhase::OnSyncEnergy};
        events.onUpdateArmor = {this, &SyncingPhase::OnUpdateArmor};
        events.onPlayerReady = {this, &SyncingPhase::OnPlayerReady};
        events.onUpdateRound = {this, &SyncingPhase::OnUpdateRound};
        events.onBeginOverdueGameRush = {this, &SyncingPhase::OnBeginOverdueGameRush};
        events.onSetUpdateSpeedOrder = {this, &SyncingPhase::ShowSpeedOrder};
        events.onTeamArtifactUsed = {this, &SyncingPhase::ShowArtifacts};
        Callback<>& onCurseUpdated = config.isReplay ? events.onReplayCurseUpdated : events.onCurseUpdated;
        onCurseUpdated = {this, &SyncingPhase::ShowCurses};
    }

    void OnEnter() override;
    PlayerPhase OnUpdate() override;
    std::optional<double> GetServerTimeout() const override { return GetDefaultTimeout(); }

private:
    void Enqueue(SyncActionInfo action) { context.syncActions.push_back(std::move(action)); }
    void OnDrawCard(int card, int place) { Enqueue(SyncAction::DrawCard{std::to_string(card), place}); }
    void OnDropCard(int card, int place) { Enqueue(SyncAction::DropCard{std::to_string(card), place}); }
    void OnPickCard(int card, int place) { Enqueue(SyncAction::PickCard{std::to_string(card), place}); }
    void OnDisableCard(int card, bool isDisabled) {
        Enqueue(SyncAction::DisableCard{std::to_string(card), isDisabled});
    }
    void OnSyncEnergy(int team, int energy) { Enqueue(SyncAction::SyncEnergy{team, energy}); }
    void OnUpdateArmor(const std::string& fighter, int armor) {
        Enqueue(SyncAction::UpdateArmor{fighter, armor});
    }

    void OnPlayerReady(int team) { BattleEventBus::Dispatch(BattleEventId::OnPlayerReady, team); }
    void OnUpdateRound(int round) { BattleEventBus::Dispatch(BattleEventId::OnUpdateRoundIndex, round - 1); }
    void OnBeginOverdueGameRush() { BattleEventBus::Dispatch(BattleEventId::OnBeginOverdueGameRush); }
    void ShowArtifacts() { context.hud.SyncState(*battle.CurrentBattleData()); }
    void ShowCurses() {
        BattleEventBus::Dispatch(BattleEventId::OnUpdateAllCursed,
                                 battle.CurrentBattleData()->GetAllCursedStatus());
    }
    void ShowSpeedOrder(const std::vector<std::string>& fighters);

    /// Unlike LastRoundIndex, this doesn't count a round that is sent again after a reconnect.
    int GetRoundsBefore() const { return battle.CurrentBattleData()->state->RoundIndex; }
    std::vector<FighterInfo> ListFighters() const;
    void ShowFighters() const;
    void ShowBuffs() const;
    void ShowTeam(int team) const;
    void ShowMissedChanges();
    std::vector<std::string> ListSpeedOrder() const;

    std::shared_ptr<RustBattleState> shownState; ///< Null at the beginning of a scene
    int shownScene = -1;
};

void SyncingPhase::OnEnter() {
    context.hasFinishedInput = false;
    context.syncActions.clear();
    config.beginRoundFighters = ListFighters();
    ShowArtifacts();
    ShowFighters();
    ShowBuffs();
    ShowCurses();
    context.cards.NewRound(battle.GetCards().GetHandCardStates(BattleCards::BothTeams));
    context.SyncPlayableCards();
    ShowTeam(0);
    ShowTeam(1);
    BattleEventBus::Dispatch(BattleEventId::OnUpdateRoundIndex, GetRoundsBefore());
    ShowMissedChanges();
    Locator<IAudioService>::Instance()->PlaySfxSound(SoundNames::BattleRound);
}

std::vector<FighterInfo> SyncingPhase::ListFighters() const {
    const RustBattleState& state = *battle.CurrentBattleData();
    std::vector<FighterInfo> fighters;
    for (int i = 0; i < state.TotalFighters(); ++i) fighters.push_back(*state.GetFighterIndex(i));
    return fighters;
}

void SyncingPhase::ShowFighters() const {
    for (const FighterInfo& fighter : config.beginRoundFighters) {
        const FighterValueInfo none{.fighterId = fighter.id, .val = 0, .isSync = true};
        BattleEventBus::Dispatch(BattleEventId::OnSetCharacterArmor, FighterArmorInfo{none});
        BattleEventBus::Dispatch(BattleEventId::OnSetCharacterTemporaryDamage,
                                 FighterTemporaryDamageInfo{none});
        BattleEventBus::Dispatch(
            BattleEventId::OnSetVexoHP,
            FighterHpInfo{.vexoId = fighter.id, .hp = fighter.hp, .lastStandTurns = fighter.lastStandTurns});
    }
}

/// Shows all buffs again, since some of the changes during turns may have been lost.
void SyncingPhase::ShowBuffs() const {
    const auto buffs = battle.CurrentBattleData()->GetBuffStacks();
    constexpr int kinds = BattleBuffs.size();
    for (const FighterInfo& fighter : config.beginRoundFighters) {
        std::array<int, kinds> shown;
        for (int kind = 0; kind < kinds; ++kind) shown[kind] = RustBattleState::PackBuff(kind, 0); // hidden
        for (const auto& [bearer, buff] : buffs) {
            const int kind = RustBattleState::UnpackBuff(buff).first;
            if (std::to_string(bearer) == fighter.id && kind >= 0 && kind < kinds) shown[kind] = buff;
        }
        for (const int buff : shown) {
            BattleEventBus::Dispatch(BattleEventId::OnSetCharacterBuff,
                                     FighterBuffInfo{{.fighterId = fighter.id, .val = buff, .isSync = true}});
        }
    }
}

void SyncingPhase::ShowTeam(int team) const {
    // Adds the energy that teams gain in each round, because the server sends it only with the
    // round's first change.
    constexpr int most = 10;
    const int gain = GetRoundsBefore() == 0 ? 3 : 2;
    const int kept = std::clamp(battle.CurrentBattleData()->GetTeamEnergy(team), 0, most);
    const int energy = std::min(kept + gain, most);
    const auto dispatch = [team](BattleEvent<TeamValueInfo> event, int value) {
        BattleEventBus::Dispatch(event, TeamValueInfo{.teamNo = team, .value = value});
    };
    dispatch(BattleEventId::OnUpdateEnergy, energy);
    dispatch(BattleEventId::OnUpdateActiveCardCount, battle.GetActiveCardCount(team));
    dispatch(BattleEventId::OnUpdateSecretCardCount, battle.GetCards().GetDeckCount(team));
    dispatch(BattleEventId::OnUpdateDiscardCardCount, battle.GetCards().GetDiscardCount(team));
}

/// Shows the rush and the speed order. Both normally arrive as changes, but these can be missed between two
/// states because of a reconnect, a lost message or a new scene.
void SyncingPhase::ShowMissedChanges() {
    if (shownScene != config.pveSceneIndex) shownState = nullptr; // a new scene starts without a rush
    shownScene = config.pveSceneIndex;
    const auto before = std::exchange(shownState, battle.CurrentBattleData());
    const bool wasRush = before && before->state->OverdueGameRush;
    if (shownState->state->OverdueGameRush && !wasRush) OnBeginOverdueGameRush();

    const std::vector<std::string> order = ListSpeedOrder();
    if (!order.empty()) ShowSpeedOrder(order);
}

/// Returns the fighters' ids in the order of their turns. Empty if the server hasn't sent it yet.
std::vector<std::string> SyncingPhase::ListSpeedOrder() const {
    std::vector<std::string> order;
    const auto& round = shownState->state->Round;
    if (!round || !round->CompressedFighterIdsSpeedOrder) return order;
    for (const int compressedId : *round->CompressedFighterIdsSpeedOrder) {
        const int id = shownState->FindFighterIdByIndex(compressedId);
        if (id > 0) order.push_back(std::to_string(id));
    }
    return order;
}

void SyncingPhase::ShowSpeedOrder(const std::vector<std::string>& fighters) {
    std::vector<FighterInfo> order;
    for (const std::string& id : fighters) {
        const auto found = std::ranges::find(config.beginRoundFighters, id, &FighterInfo::id);
        if (found != config.beginRoundFighters.end()) order.push_back(*found);
    }
    BattleEventBus::Dispatch(BattleEventId::OnUpdateSpeedOrder, order);
}

PlayerPhase SyncingPhase::OnUpdate() {
    if (context.IsBusy()) return Syncing;
    if (const auto next = TryTakeRound()) return *next;
    if (battle.IsCaughtUp()) {
        // A player who was ready before the connection dropped is still ready. Without a round, IsPlayerReady
        // would always be true.
        const bool hasRound = battle.CurrentBattleData()->state->Round != nullptr;
        context.hasFinishedInput = hasRound && battle.IsPlayerReady(config.mainViewTeam);
        return context.hasFinishedInput ? WaitingOpponent : Inputing;
    }
    if (battle.HasEnded()) context.leave(); // further calls do nothing
    battle.Advance();
    return Syncing;
}

/// The player picks cards.
class InputingPhase final : public BattlePhase {
public:
    explicit InputingPhase(BattleContext& context)
        : BattlePhase(context) {}

    void OnEnter() override {
        lastSecs = -1;
        hasBegun = false;
    }

    PlayerPhase OnUpdate() override {
        if (!hasBegun) Begin();
        if (!context.IsBusy()) {
            if (const auto next = TryTakeRound()) return *next;
            battle.Advance();
        }
        ShowCountdown();
        const bool isReady = context.hasFinishedInput && battle.IsPlayerReady(config.mainViewTeam);
        return isReady ? WaitingOpponent : Inputing;
    }

    std::optional<double> GetServerTimeout() const override {
        const bool hasTimeLimit = battle.ExpireInputTime() != -1;
        const bool isTimeUp = hasTimeLimit && battle.ExpireInputTime() < Clock::UtcMilliseconds();
        const bool isComputersTurn = config.isPvE && context.hasFinishedInput; // computers needn't think
        // IsSubmiting also covers cards for which the answer came, but the change was lost.
        if (battle.OwesAnswer() || context.cards.IsSubmiting() || isTimeUp || isComputersTurn)
            return GetDefaultTimeout();
        // Until the time is up, the server needn't send anything. Against the computer, players may think for
        // as long as they like, but without a time limit an opponent could be gone.
        if (hasTimeLimit || config.isPvE) return std::nullopt;
        return longTimeout;
    }

private:
    void Begin() {
        hasBegun = true;
        if (!config.IsWatching()) context.cards.CheckMaxCardsInHandByTeam(config.mainViewTeam);
        context.SyncPlayableCards();
    }

    void ShowCountdown() {
        if (battle.ExpireInputTime() == -1) return; // no time limit
        const std::int64_t left = battle.ExpireInputTime() - Clock::UtcMilliseconds();
        if (left < 0) return context.cards.EndDismissing();
        const std::int64_t seconds = left / 1000;
        if (seconds == lastSecs) return;
        lastSecs = seconds;
        context.cards.SetDismissTime(static_cast<int>(seconds));
        constexpr std::int64_t longestCountdown = 10;
        if (seconds > longestCountdown) return;
        context.balloon.SetText(std::to_string(seconds));
        if (!config.IsWatching())
            Locator<IAudioService>::Instance()->PlaySfxSound(SoundNames::BattleCountdown);
    }

    std::int64_t lastSecs = -1;
    bool hasBegun = false;
};

/// The player has pressed "ready", but may still take that back.
class WaitingOpponentPhase final : public BattlePhase {
public:
    explicit WaitingOpponentPhase(BattleContext& context)
        : BattlePhase(context) {}

    void OnEnter() override { context.SyncPlayableCards(); }

    PlayerPhase OnUpdate() override {
        if (context.IsBusy()) return WaitingOpponent;
        if (const auto next = TryTakeRound()) return *next;
        battle.Advance();
        if (config.IsWatching() || battle.IsPlayerReady(config.mainViewTeam)) return WaitingOpponent;
        // The server no longer counts the player as ready, so the input continues.
        Main::LogWarning("[Undo] ready");
        context.hasFinishedInput = false;
        return Inputing;
    }

    /// Empty until the round closes: the opponent may use all of the time.
    std::optional<double> GetServerTimeout() const override {
        const std::int64_t end = battle.ExpireInputTime();
        if (end > Clock::UtcMilliseconds()) return std::nullopt;
        return end == -1 && !config.isPvE ? longTimeout : GetDefaultTimeout();
    }
};

} // namespace

std::unique_ptr<BattlePhase> BattlePhase::CreateRoundPhase(PlayerPhase phase, BattleContext& context) {
    if (phase == Syncing) return std::make_unique<SyncingPhase>(context);
    if (phase == Inputing) return std::make_unique<InputingPhase>(context);
    return std::make_unique<WaitingOpponentPhase>(context);
}
