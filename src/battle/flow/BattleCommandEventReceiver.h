#pragma once

#include "battle/flow/BattleEventInfo.h"
#include "battle/net/TurnResult.h"
#include "battle/presentation/BattleCommandPlayback.h"

#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

/// Lets the figures act out what the events say: attacks, deaths, last stands, victory. Of an attack it tells
/// each moment, and its end, which comes whatever happens to the figures.
class BattleCommandEventReceiver : public Object {
public:
    BattleCommandEventReceiver();

    /// Those who stand on the field from now on.
    void Init(const std::vector<Ref<CommonFighterFigure>>& figures);
    /// Once a frame.
    void Step();

private:
    void ResetPlayback();
    void Play(const std::shared_ptr<ITurnCommand>& command);
    /// In front of all others.
    void BringForward(const std::string& attacker, const std::string& defender) const;
    /// Dispatches the phases that the playback's new state stands for.
    void DispatchPhases() const;
    void DispatchPhase(const char* phase) const;
    void AbortPlayback();
    void FinishCommand();

    void OnHp(const FighterHpInfo& info);
    void OnBattleResult(int winner) const;
    void OnCurse(const DamageList& damages);
    void ShowCurse(const DamageInfo& damage);

    /// Draws the living in the order of their positions, and puts souls in place of the dead.
    void UpdateFigures();
    static void SetOrderByPosition(const CommonFighterFigure& figure);
    void AddSoul(CommonFighterFigure& figure);

    BattleCommandPlayback::Fighters fighters;
    std::unique_ptr<BattleCommandPlayback> playback;
    std::set<std::string> deadFighters; ///< whose end was shown
    std::optional<std::string> turnOwner;
    double commandDeadline = 0; ///< when the command counts as lost
};
