#pragma once

#include "battle/presentation/hp/FighterViews.h"
#include "engine/core/Component.h"
#include "engine/core/OrderedMap.h"
#include "ui/widgets/motion/TweenedValue.h"

#include <vector>

class BuffRow;
class CurseBadge;
class ShieldDecorateController;
class SpriteRenderer;
class WorldText;

/// Everything above a fighter's head: class, HP, shield, gear, curses and buffs, or the turns of its last
/// stand. FighterProvider adds it to fighters, and the HUD updates it through its three interfaces.
class VexoHpSprite : public Component,
                     public IFighterHpView,
                     public IFighterShieldView,
                     public IFighterBuffView {
public:
    void SetClass(int characterClass) override;
    void UpdateCursed(const std::string& spriteName, int turns) override;
    void SetCursed(const std::string& primaryName, int primaryTurns, const std::string& secondaryName,
                   int secondaryTurns) override;
    void SyncHP(int hp, int maxHp) override;
    void UpdateHP(int hp, int maxHp) override;
    /// The points appear once the animated HP have reached 0.
    void SyncLastStand(int points) override;
    void SetGear(int type, int level) override;

    void SyncShield(int shield) override;
    void UpdateShield(int shield) override;

    void ResetBuffs() override;
    /// Also plays the buff's effect on the fighter.
    void AddBuff(const std::string& id, int count) override;
    void RemoveBuff(const std::string& id) override;

    /// The ids of effects, by the ids of their buffs.
    static const OrderedMap<std::string, std::string>& BuffVfxes();

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    friend Reflection;
    enum class LayoutMode { None = -1, Normal, LastStand };

    void SetLayout(LayoutMode mode);
    void ShowHp(int hp);
    void UpdateFill();
    void ArrangeLastStandPoints();
    void AdvanceHp();
    void AdvanceShield();
    void UpdateShieldText();
    void UpdateCurseSpark();

    Ref<SceneObject> root;
    std::vector<Ref<SceneObject>> layoutLayers; ///< by LayoutMode

    Ref<SpriteRenderer> classHolder;
    Ref<SpriteRenderer> classImage;
    Ref<SceneObject> gearHolder;
    Ref<SpriteRenderer> gearImage;
    Ref<WorldText> gearText;

    Ref<SpriteRenderer> hpFillImage;
    Ref<WorldText> hpText;
    TweenedValue hpSmoothValue;
    int maxHp = 0;

    Ref<SpriteRenderer> sampleLastStand;
    std::vector<Ref<SpriteRenderer>> extraPoints;
    int targetExtraPoint = -1;

    Ref<CurseBadge> primaryCurse;
    Ref<CurseBadge> secondaryCurse;
    Ref<SceneObject> cursedSparkHolder; ///< has a child for each class of curse, and one called "none"

    Ref<ShieldDecorateController> shieldDecorate;
    Ref<WorldText> shieldText;
    TweenedValue shieldSmoothValue;

    Ref<BuffRow> buffHolder;
};
