/*
 * Turns requests from the HUD into inputs for the battle server in two ways. Picks, undos and the
 * ready signal are sent at once or refused, while captcha answers, discards and artifacts go into
 * a queue that Step empties by at most one input per frame, whenever CanSubmitInput allows. A
 * filled queue also makes SubmitReady refuse, which keeps the ready signal behind everything
 * queued.
 */
#include "battle/flow/PlayerBattleInput.h"

#include "app/kit/Locator.h"
#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "battle/flow/BattleEventBus.h"
#include "battle/flow/BattleEventInfo.h"
#include "battle/hud/cards/CardLayerController.h"
#include "battle/net/RustBattleState.h"
#include "content/cards/BattleCardInfo.h"
#include "engine/core/Later.h"
#include "localization/LocText.h"
#include "ui/framework/ToastHelper.h"

#include <algorithm>

PlayerBattleInput::PlayerBattleInput(BattleContext& context)
    : context(context) {
    using namespace BattleEventId;
    BattleEventBus::AddListener(PlayerSubmitAction, this, &PlayerBattleInput::SubmitReady);
    BattleEventBus::AddListener(OnTryPickCard, this, &PlayerBattleInput::TryPickCard);
    BattleEventBus::AddListener(OnUndoPickCardsRequest, this, &PlayerBattleInput::UndoPicks);
    BattleEventBus::AddListener(OnSubmitDissmissCards, this, &PlayerBattleInput::Discard);
    // Not tied to a round, unlike discards and artifacts: the answer is sent even if another round
    // has begun meanwhile.
    SignalHub::Bind<IngameCaptchaResultSignal>(this, [this](const IngameCaptchaResultSignal& answer) {
        Queue([result = answer.result](IBattleDataProcessor& battle) { battle.SolveCaptcha(result); });
    });
}

void PlayerBattleInput::Step() {
    if (queuedInputs.empty() || !context.battle.CanSubmitInput()) return;
    // Taken out before it runs, so the queue is already in order if the input queues another.
    const auto input = std::move(queuedInputs.front());
    queuedInputs.pop_front();
    input(context.battle);
}

// Remembers the battle data at the moment of the request. If the battle holds other data when Step
// reaches the input, it leaves the queue without anything being sent.
void PlayerBattleInput::QueueForRound(std::function<void(IBattleDataProcessor&)> input) {
    Queue(
        [input = std::move(input), round = context.battle.CurrentBattleData()](IBattleDataProcessor& battle) {
            if (battle.CurrentBattleData() == round) input(battle);
        });
}

void PlayerBattleInput::TryPickCard(const std::string& card) {
    const char* refusalKey = FindRefusalKey(card);
    if (!refusalKey) {
        BattleEventBus::Dispatch(BattleEventId::OnTryPickCardResponse,
                                 PickCardResponse{.uniqueCardId = card});
        return context.battle.SubmitCard(card);
    }
    // Delayed, because the caller is still handling the card.
    constexpr double moment = 0.01;
    const auto refuse = [card, refusalKey] {
        BattleEventBus::Dispatch(
            BattleEventId::OnTryPickCardResponse,
            PickCardResponse{.uniqueCardId = card, .errorMsg = LocText::Get(refusalKey)});
    };
    Later::Call(moment, {this, refuse});
}

// The order of the checks decides which reason the player reads: a card over the combo limit is
// refused for that, even if energy is missing and the server is busy too.
const char* PlayerBattleInput::FindRefusalKey(const std::string& card) const {
    const auto known = BattleCards::Find(card);
    const BattleCards& cards = context.battle.GetCards();
    if (context.config.IsWatching() || !known || known->team != context.config.mainViewTeam)
        return "locid.battle.refused.action";
    if (cards.IsComboLimitReached(card)) return "locid.battle.refused.combo";
    if (cards.IsOutOfEnergy(card)) return "locid.battle.refused.energy";
    if (!context.battle.CanSubmitInput()) return "locid.battle.refused.busy";
    return nullptr;
}

void PlayerBattleInput::SubmitReady() {
    if (context.phase != PlayerPhase::Inputing || context.config.IsWatching() || context.hasFinishedInput)
        return;
    // Queued inputs have to be sent first: after "ready" they would be too late.
    if (context.cards.IsSubmiting() || !queuedInputs.empty() || !context.battle.CanSubmitInput())
        return ShowBusyToast();
    context.battle.SubmitRoundReady();
    context.hasFinishedInput = true;
    context.SyncPlayableCards();
}

// Works only for fighters of the player's own team; an unknown id is ignored without a message. If
// the fighter has no cards to undo, the busy toast appears as well.
void PlayerBattleInput::UndoPicks(const std::string& fighterId) {
    if (context.phase != PlayerPhase::Inputing) return;
    const auto& fighters = context.config.initFighters;
    const auto fighter = std::ranges::find(fighters, fighterId, &FighterInfo::id);
    if (fighter == fighters.end() || fighter->teamIndex != context.config.mainViewTeam) return;
    const std::vector<std::string> cards = context.cards.CollectCardToUndoByVexoId(fighterId);
    if (context.cards.IsSubmiting() || cards.empty() || !context.battle.CanSubmitInput())
        return ShowBusyToast();
    context.battle.UndoCards(cards);
}

/// Tells the player to wait until the server has answered the previous input.
void PlayerBattleInput::ShowBusyToast() {
    ToastHelper::Show(LocText::Get("locid.battle.refused.busy"));
}

void PlayerBattleInput::Discard(const std::vector<std::string>& cards) {
    // The phase is checked at the request, the round when sending. The closure copies the list,
    // because it outlives the caller's reference.
    if (context.phase != PlayerPhase::Inputing) return;
    QueueForRound([cards](IBattleDataProcessor& battle) { battle.Discard(cards); });
}

// Needs battle data to be present. Artifact and target are looked up now and stored in the input,
// so they stay as the player chose them while it waits. With a target of -1 nothing is queued.
void PlayerBattleInput::CastArtifact(const std::string& targetFighterId) {
    const RustBattleState& state = *context.battle.CurrentBattleData();
    const int team = context.config.mainViewTeam;
    const int target = state.FindCompressFighterId(targetFighterId);
    if (!state.IsTeamArtifactAvailable(team) || target == -1) return;
    QueueForRound([artifact = state.GetTeamArtifactId(team), target](IBattleDataProcessor& battle) {
        battle.CastArtifact(artifact, target);
    });
}
