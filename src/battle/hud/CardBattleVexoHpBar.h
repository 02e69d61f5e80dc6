#pragma once

#include "app/constants/CharacterClass.h"
#include "battle/flow/BattleConfig.h"
#include "battle/flow/BattleEventInfo.h"
#include "battle/net/TurnResult.h"
#include "content/cards/BattleBuff.h"
#include "engine/core/Component.h"

#include <array>

class StickerSprite;
class VexoHpSprite;
struct RustCursedState;

/// Lets a fighter's VexoHpSprite, on the same object, follow the events of the battle.
class CardBattleVexoHpBar : public Component {
public:
    /// Whom it shows from now on. Stickers may be none.
    void SetInfo(const FighterInfo& fighter, CharacterClass characterClass,
                 const BattleConfig::StickerMap* stickers);

protected:
    void OnCreated() override;

private:
    void OnHp(const FighterHpInfo& info);
    void OnBuff(const FighterBuffInfo& info);
    void OnText(const TurnResult::StatsDecorateTrigger& text);
    void ShowText(const TurnResult::StatsDecorateTrigger& text) const;
    void OnAllCursed(const OrderedMap<std::string, RustCursedState>& curses);
    void OnSticker(const StickerInfo& info);

    Ref<VexoHpSprite> bar;
    Ref<StickerSprite> stickerSprite;
    BattleConfig::StickerMap stickerConfig;
    std::string vexoId;
    std::array<int, BattleBuffs.size()> buffLevels{};
    int maxHp = 0;           ///< never shrinks
    double nextTextTime = 0; ///< Texts rise one after another, and after numbers.
};
