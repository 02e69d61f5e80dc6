#pragma once

#include "battle/presentation/BattleCommandPlayback.h"

#include <string>

class AttackChoice;
class VexoHpSprite;

/// The scene Rehearsal: two teams that play on one another whatever its buttons ask for, without a server, as
/// BattleCommandPlayback acts it out in a battle.
class Rehearsal : public Component {
public:
    // For the layout's buttons.
    void Play();
    /// Everybody is as at the beginning.
    void Revive();
    /// Gives who is attacked the next of all buffs.
    void AddBuff();
    /// From the arena through the ruin's lights, as in an adventure.
    void NextField();
    /// Around who attacks and who is attacked.
    void ShowOutlines(bool isOn) const;

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    friend Reflection;

    /// What a battle finds ready. Souls, last stands, the icons of buffs and the ruin come with the content
    /// packs, so they are only seen after a sign-in.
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
