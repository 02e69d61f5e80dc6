#pragma once

#include "battle/flow/BattleEventInfo.h"
#include "battle/net/TurnResult.h"
#include "battle/presentation/BattleCommandPlayback.h"

#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

/// Plays attacks, deaths, last stands and victories with the battle's figures, as the BattleEventBus
/// says. Dispatches each phase of an attack, and its end. If a figure gets stuck, the attack is aborted
/// and still ends.
class BattleCommandEventReceiver : public Object {
public:
    BattleCommandEventReceiver();

    /// Sets the figures on the battlefield, and forgets all earlier ones.
    void Init(const std::vector<Ref<CommonFighterFigure>>& figures);
    /// Called once per frame.
    void Step();

private:
    void ResetPlayback();
    void Play(const std::shared_ptr<ITurnCommand>& command);
    /// Draws both fighters in front of all others.
    void BringForward(const std::string& attacker, const std::string& defender) const;
    /// Called when the playback has entered a new state. Dispatches the phases of the attack that
    /// begin with it.
    void DispatchPhases() const;
    void DispatchPhase(const char* phase) const;
    void AbortPlayback();
    void FinishCommand();

    void OnHp(const FighterHpInfo& info);
    void OnBattleResult(int winner) const;
    void OnCurse(const DamageList& damages);
    void ShowCurse(const DamageInfo& damage);

    /// Draws living fighters in the order of their positions, and shows the souls of dead ones.
    void UpdateFigures();
    static void SetOrderByPosition(const CommonFighterFigure& figure);
    void AddSoul(CommonFighterFigure& figure);

    BattleCommandPlayback::Fighters fighters;
    std::unique_ptr<BattleCommandPlayback> playback;
    std::set<std::string> deadFighters; ///< Those whose soul is shown
    std::optional<std::string> turnOwner;
    double commandDeadline = 0; ///< When an unfinished command is aborted
};
