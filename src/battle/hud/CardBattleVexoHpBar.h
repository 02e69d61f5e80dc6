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

/// Updates the VexoHpSprite on the same object when the battle's events concern its fighter.
class CardBattleVexoHpBar : public Component {
public:
    /// Sets the fighter to show. `stickers` may be null.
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
    int maxHp = 0; ///< the highest HP seen so far
    /// When the next text can appear: texts of a fighter follow one another, and wait for damage numbers.
    double nextTextTime = 0;
};
