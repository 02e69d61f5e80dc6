#pragma once

#include "battle/presentation/BattleCommandPlayback.h"

#include <string>

class AttackChoice;
class VexoHpSprite;

/// The Rehearsal scene: two teams that play any attack, without a server. The attack is chosen with the
/// scene's controls, and acted out by BattleCommandPlayback as in a real battle.
class Rehearsal : public Component {
public:
    // Called by the layout's buttons
    void Play();
    /// Restores all fighters to their initial state.
    void Revive();
    /// Gives the target the next buff of the list.
    void AddBuff();
    /// Shows the next background: first the arena, then the ruin at each time of day.
    void NextField();
    /// Outlines the attacker and the target.
    void ShowOutlines(bool isOn) const;

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    friend Reflection;

    /// Sets up what battles need. Souls, last stands, the icons of buffs and the ruin come with the content
    /// packs, so they are only visible after a sign-in.
    void Prepare();
    void FitCamera();
    void AddFighter(int team, int position);
    void Refresh(CommonFighterFigure& fighter) const;
    static VexoHpSprite& GetHpSprite(const CommonFighterFigure& fighter);
    void SetOrder(const std::string& id, int order) const;
    void RestoreOrders();
    void OnHit();

    Ref<AttackChoice> choice;

    BattleCommandPlayback::Fighters fighters;
    BattleCommandPlayback playback;
    std::size_t nextBuff = 0;
    int backgroundIndex = 0;
};
