/*
 * Turns changes of the mirrored state into updates of the battle's progress, events for the
 * handlers, and actions in the round's record. The constructor subscribes to the state types, and
 * each callback then decides where its change goes. Energy takes one of two paths: into the turn
 * being recorded, or straight to the handlers if there is none. Uses of artifacts are noticed in
 * two ways, which meet in one delayed notification.
 */
#include "app/Main.h"
#include "app/Runner.h"
#include "battle/net/BattleListener.h"
#include "battle/net/state/BattleState.h"

#include <algorithm>

namespace {

/// Follows rounds, and all state that isn't tied to a card.
class RoundListener final : public BattleListener {
public:
    explicit RoundListener(BattleProgress& battle)
        : BattleListener(battle) {
        BattleState::OnUpdateRoundIndex({this, &RoundListener::OnRoundIndexChanged});
        BattleState::OnUpdateWinner({this, &RoundListener::OnWinnerChanged});
        BattleState::OnUpdateOverdueGameRush({this, &RoundListener::OnOverdueGameRushChanged});
        // Additions to the list can't be subscribed to here, because they are reported by a list
        // object. OnArtifactsReplaced does that for each list it is given.
        BattleState::OnUpdateArtifacts({this, &RoundListener::OnArtifactsReplaced});
        ArtifactState::OnUpdateUsed({this, &RoundListener::OnArtifactUsedChanged});
        TeamState::OnUpdateEnergy({this, &RoundListener::OnTeamEnergyChanged});
        RoundState::OnUpdateFirstPlayerReady({this, &RoundListener::OnFirstPlayerReadyChanged});
        RoundState::OnUpdateSecondPlayerReady({this, &RoundListener::OnSecondPlayerReadyChanged});
        RoundState::OnUpdateCompressedFighterIdsSpeedOrder({this, &RoundListener::OnSpeedOrderChanged});
    }

private:
    using Numbers = std::shared_ptr<ListState<int>>;
    using Artifacts = std::shared_ptr<ListState<ArtifactState>>;

    void OnRoundIndexChanged(int round, int, const BattleState&) {
        // Rounds count from 1 here: an index of 0 is stored and reported as 1, while 4 stays 4.
        progress.lastRoundIndex = std::max(round, 1);
        events.onUpdateRound(progress.lastRoundIndex);
    }
    // ProcessorLink::NeedsConnection reads resultStatus: with 0, 1 or 2 the battle is decided, and
    // a lost connection is no longer restored.
    void OnWinnerChanged(int winner, int, const BattleState&) { progress.resultStatus = winner; }
    void OnOverdueGameRushChanged(bool isOn, bool, const BattleState&) {
        if (isOn) events.onBeginOverdueGameRush();
    }
    void OnTeamEnergyChanged(int energy, int before, const TeamState& team) {
        Main::Log(LogChannel::BattleState, "OnUpdateEnergy team {0}: {1}", team.Index, energy);
        // Outside a turn, the value is passed on even if it hasn't changed. During a turn, it
        // waits in the record to be shown with the card, and only a real change is added: 3 after
        // 3 adds nothing, 2 after 3 adds an action with 2.
        if (!record.IsRecordingTurn()) {
            events.onSyncEnergy(team.Index, energy);
        } else if (energy != before) {
            record.AddAction(SyncAction::SyncEnergy{team.Index, energy});
        }
    }
    void OnFirstPlayerReadyChanged(bool isReady, bool, const RoundState&) {
        Main::Log(LogChannel::BattleState, "OnUpdateFirstPlayerReady {0}", isReady);
        events.onPlayerReady(0);
    }
    void OnSecondPlayerReadyChanged(bool isReady, bool, const RoundState&) {
        Main::Log(LogChannel::BattleState, "OnUpdateSecondPlayerReady {0}", isReady);
        events.onPlayerReady(1);
    }
    void OnSpeedOrderChanged(const Numbers& order, const Numbers&, const RoundState&) {
        if (order->Count() == 0) return;
        Main::Log(LogChannel::BattleState, "OnUpdateSpeedOrder");
        std::vector<std::string> fighters;
        for (const int compressedId : *order) {
            const int id = progress.GetFighterId(compressedId);
            // Ids that resolve to 0 are left out, and the others keep their order: 12, 0, 15 is
            // sent as "12", "15".
            if (id != 0) fighters.push_back(std::to_string(id));
        }
        events.onSetUpdateSpeedOrder(fighters);
    }

    void OnArtifactsReplaced(const Artifacts& artifacts, const Artifacts&, const BattleState&) {
        // The subscription belongs to this list, so it has to be made again whenever the state
        // gets a new one.
        artifacts->OnAdd({this, &RoundListener::OnArtifactAdded});
    }
    void OnArtifactAdded(const std::shared_ptr<ArtifactState>& artifact, int,
                         const ListState<ArtifactState>&) {
        // An artifact may already be used when it is added. One that is still unused is reported
        // later by OnArtifactUsedChanged.
        if (!artifact->Used) return;
        Main::Log("BattleState.OnUpdateArtifacts TeamId: {0}. {1}", artifact->TeamId, artifact->Id);
        NotifyArtifactUsed(artifact->TeamId);
    }
    void OnArtifactUsedChanged(bool isUsed, bool before, const ArtifactState& artifact) {
        if (!isUsed) return;
        Main::Log("ArtifactState.OnUpdateUsed TeamId.{0} CursedType.{1} Turns.{2} {3} <> {4}",
                  artifact.TeamId, artifact.CursedType, artifact.Turns, isUsed, before);
        NotifyArtifactUsed(artifact.TeamId);
    }
    /// Delayed until the change has been made, because the handler reads the state.
    void NotifyArtifactUsed(int team) {
        // The team is captured by value, because the action runs after this method has returned.
        Runner::RunAction(0.01, {this, [this, team] { events.onTeamArtifactUsed(team); }});
    }
};

} // namespace

std::unique_ptr<BattleListener> BattleListener::CreateForRounds(BattleProgress& progress) {
    return std::make_unique<RoundListener>(progress);
}
