/*
 * Forwards changes to both teams' cards along one of two routes. While a turn is being recorded,
 * draws, drops and disabled flags become actions in the turn record; otherwise they are raised as
 * events at once. The constructor subscribes to round replacements and disabled flags, OnFullState
 * subscribes to the two hands, and each new round has its pick lists subscribed in turn. OfTeam
 * ties the list handlers to a team, 0 or 1.
 */
#include "app/Main.h"
#include "battle/net/BattleListener.h"
#include "battle/net/state/BattleState.h"

namespace {

using Cards = ListState<CardState>;

/// Tracks the cards that enter and leave hands.
class CardListener final : public BattleListener {
public:
    explicit CardListener(BattleProgress& battle)
        : BattleListener(battle) {
        // These two subscribe on the state types, so they need no object yet. The hands are lists
        // inside one state and have to wait for OnFullState.
        BattleState::OnUpdateRound({this, &CardListener::OnRoundReplaced});
        CardState::OnUpdateDisabled({this, &CardListener::OnCardDisabledChanged});
    }

    void OnFullState(const BattleState& state) override {
        if (state.FirstTeam) ListenToHand(state.FirstTeam->ActiveCardDeck, 0);
        if (state.SecondTeam) ListenToHand(state.SecondTeam->ActiveCardDeck, 1);
    }

private:
    void ListenToHand(const std::shared_ptr<Cards>& hand, int team) {
        if (!hand) return;
        hand->OnAdd(OfTeam(team, &CardListener::OnActiveCardAdded));
        hand->OnRemove(OfTeam(team, &CardListener::OnActiveCardRemoved));
    }
    // The pick lists belong to the round, so the handlers are attached again whenever a round
    // replaces another. Either list may be null.
    void OnRoundReplaced(const std::shared_ptr<RoundState>& round, const std::shared_ptr<RoundState>&,
                         const BattleState&) {
        if (round->FirstPlayerCards) round->FirstPlayerCards->OnAdd(OfTeam(0, &CardListener::OnCardPicked));
        if (round->SecondPlayerCards) round->SecondPlayerCards->OnAdd(OfTeam(1, &CardListener::OnCardPicked));
    }

    /// Creates a listener that calls `handler` with the card's team. Invalid cards are skipped.
    Cards::AddListener OfTeam(int team,
                              void (CardListener::*handler)(const CardState&, int place, int team)) {
        // The list's callback passes no team, so it is captured here by value.
        return {this, [=, this](const std::shared_ptr<CardState>& card, int place, const Cards&) {
                    if (progress.cards.GetCardInfo(card, team)) (this->*handler)(*card, place, team);
                }};
    }
    void OnActiveCardAdded(const CardState& card, int place, int team) {
        Main::Log(LogChannel::BattleState, "ActiveCardDeck team {0} Add {1}.{2}", team, card.CardId,
                  card.UniqueId);
        if (record.IsRecordingTurn()) {
            record.AddAction(SyncAction::DrawCard{std::to_string(card.UniqueId), place});
        } else {
            // Counted before the event, so onDrawCard handlers run with this card already
            // included. Draws within a recorded turn aren't counted here.
            progress.cards.CountDealt(card, team);
            events.onDrawCard(card.UniqueId, place);
        }
    }
    void OnActiveCardRemoved(const CardState& card, int place, int team) {
        Main::Log(LogChannel::BattleState, "ActiveCardDeck team {0} Remove {1}.{2}", team, card.CardId,
                  card.UniqueId);
        if (record.IsRecordingTurn()) {
            record.AddAction(SyncAction::DropCard{std::to_string(card.UniqueId), place});
        } else {
            events.onDropCard(card.UniqueId, place);
        }
    }
    void OnCardPicked(const CardState& card, int place, int team) {
        Main::Log(LogChannel::BattleState, "{0}PlayerCards team {1} Add {2}.{3}", team ? "Second" : "First",
                  team, card.CardId, card.UniqueId);
        // Picks made while a turn is recorded are only logged; no action is added for them.
        if (!record.IsRecordingTurn()) events.onPickCard(card.UniqueId, place);
    }
    // Subscribed directly rather than through OfTeam, so there is no team and no GetCardInfo
    // check.
    void OnCardDisabledChanged(bool isDisabled, bool, const CardState& card) {
        if (record.IsRecordingTurn()) {
            record.AddAction(SyncAction::DisableCard{std::to_string(card.UniqueId), isDisabled});
        } else {
            events.onDisableCard(card.UniqueId, isDisabled);
        }
    }
};

} // namespace

std::unique_ptr<BattleListener> BattleListener::CreateForCards(BattleProgress& progress) {
    return std::make_unique<CardListener>(progress);
}
