/*
 * Keeps one fighter's bar, buff icons, floating texts and sticker in step with the battle's
 * events. The events concern any fighter, so the handlers pick out their own by `vexoId`, which
 * SetInfo() sets. SetInfo() also forgets the buffs shown so far, and later buff events are
 * compared with that fresh state. OnText() shows a text at once or delays it by `nextTextTime`,
 * which OnHp() pushes back too; ShowText() then finds the words, icon and position.
 */
#include "battle/hud/CardBattleVexoHpBar.h"

#include "app/kit/Locator.h"
#include "battle/flow/BattleEventBus.h"
#include "battle/net/RustBattleState.h"
#include "battle/presentation/IBattleTextManager.h"
#include "battle/presentation/hp/VexoHpSprite.h"
#include "config/TextKeys.h"
#include "content/cards/AbilityCardInfoDictionary.h"
#include "engine/core/Clock.h"
#include "engine/core/Later.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "localization/LocText.h"
#include "ui/goods/StickerSprite.h"

#include <fmt/format.h>

#include <algorithm>

REFLECT(CardBattleVexoHpBar, Component) {}

namespace {

/// Seconds between texts that start at the same position.
constexpr double textGap = 0.4;

} // namespace

void CardBattleVexoHpBar::OnCreated() {
    using namespace BattleEventId;
    // Fetched before the listeners are added, because their handlers use it.
    bar = GetComponent<VexoHpSprite>();
    stickerSprite = GetComponentInChildren<StickerSprite>(true);
    BattleEventBus::AddListener(OnSetVexoHP, this, &CardBattleVexoHpBar::OnHp);
    BattleEventBus::AddListener(OnSetCharacterBuff, this, &CardBattleVexoHpBar::OnBuff);
    BattleEventBus::AddListener(OnApplyCharacterBuffDecorate, this, &CardBattleVexoHpBar::OnText);
    BattleEventBus::AddListener(OnUpdateAllCursed, this, &CardBattleVexoHpBar::OnAllCursed);
    BattleEventBus::AddListener(OnPopSticker, this, &CardBattleVexoHpBar::OnSticker);
    BattleEventBus::AddListener(OnSetCharacterArmor, this, [this](const FighterArmorInfo& armor) {
        if (armor.fighterId != vexoId) return;
        if (armor.isSync) {
            bar->SyncShield(armor.val);
        } else {
            bar->UpdateShield(armor.val);
        }
    });
    BattleEventBus::AddListener(OnUpdateCursed, this, [this](const RustCursedState& curse) {
        // An empty sprite name leaves the curse as it is. OnAllCursed() is the one that passes on
        // an empty state.
        if (curse.fid == vexoId && !curse.overrideSpriteName.empty())
            bar->UpdateCursed(curse.overrideSpriteName, curse.overrideTurnLeft);
    });
}

void CardBattleVexoHpBar::SetInfo(const FighterInfo& fighter, CharacterClass characterClass,
                                  const BattleConfig::StickerMap* stickers) {
    // Another fighter's maximum mustn't count. For the same fighter the highest value is kept:
    // after 120 hit points with a base of 100, it stays 120 even if 80 are left.
    if (vexoId != fighter.id) maxHp = 0;
    vexoId = fighter.id;
    maxHp = std::max({maxHp, fighter.baseHp, fighter.hp});
    // Null becomes an empty map, in which OnSticker() finds nothing.
    stickerConfig = stickers ? *stickers : BattleConfig::StickerMap();
    bar->ResetBuffs();
    // Belongs to ResetBuffs() above. OnBuff() skips a synced level that equals the stored one, so
    // old levels would keep the removed icons from coming back.
    buffLevels.fill(0);
    bar->SetClass(static_cast<int>(characterClass));
    bar->SetGear(fighter.gearType, fighter.gearLevel);
    bar->SyncHP(fighter.hp, maxHp);
    if (fighter.hp <= 0) bar->SyncLastStand(fighter.lastStandTurns);
}

void CardBattleVexoHpBar::OnHp(const FighterHpInfo& info) {
    // Any fighter's damage number delays this fighter's next text, which might cover the number.
    nextTextTime = std::max(nextTextTime, Clock::Time() + textGap);
    if (info.vexoId != vexoId) return;
    // The bar gets no negative number: -3 is passed on as 0.
    bar->UpdateHP(std::max(info.hp, 0), maxHp);
    if (info.hp <= 0) bar->SyncLastStand(info.lastStandTurns);
}

/// Returns the icon for a buff at this level, or null if it has none.
static const char* FindIcon(const BattleBuff& buff, int level) {
    if (level > 0) return buff.icon;
    if (level < 0) return buff.negativeIcon;
    return nullptr;
}

void CardBattleVexoHpBar::OnBuff(const FighterBuffInfo& info) {
    const auto [id, level] = RustBattleState::UnpackBuff(info.val);
    const auto kind = static_cast<std::size_t>(id);
    // The id is checked before it's used as an index. A negative one becomes a huge unsigned
    // number, so the single comparison rejects it, too.
    if (info.fighterId != vexoId || kind >= BattleBuffs.size()) return;
    const BattleBuff& buff = BattleBuffs[kind];
    const int levelBefore = std::exchange(buffLevels[kind], level);
    // Only synced events are skipped. Any other event goes on even if the level is the same.
    if (info.isSync && levelBefore == level) return; // already shown
    const char* shownIcon = FindIcon(buff, level);
    for (const char* icon : {buff.icon, buff.negativeIcon}) {
        // When a stat goes from 2 to -1, `icon` is removed and `negativeIcon` is shown below. At
        // level 0 there's no icon to show, so both are removed.
        if (icon && icon != shownIcon) bar->RemoveBuff(icon);
    }
    if (!shownIcon) return;
    const bool isStat = buff.negativeIcon != nullptr; // stats rise or fall by up to 5 levels
    const int maxCount = isStat ? 5 : 128;
    // If the buff is counted, a stat at -7 is passed as 5 and another buff at 200 as 128. The sign
    // is already told by the icon.
    bar->AddBuff(shownIcon, buff.isCounted ? std::min(std::abs(level), maxCount) : 1);
}

void CardBattleVexoHpBar::OnText(const TurnResult::StatsDecorateTrigger& text) {
    if (text.vexoId != vexoId) return;
    // Only these texts wait for each other. Those of other modes appear at once and leave
    // `nextTextTime` alone.
    if (static_cast<BattleTextMode>(text.textMode) != BattleTextMode::PunchUp) return ShowText(text);
    const double start = std::max(nextTextTime, Clock::Time());
    // Reserves the slot right away, so that texts arriving together line up: three at time 10,
    // with none pending, start at 10, 10.4 and 10.8.
    nextTextTime = start + textGap;
    // The position is only determined when the text appears, because the fighter may move until then.
    Later::Call(start - Clock::Time(), {this, [this, text] { ShowText(text); }});
}

void CardBattleVexoHpBar::ShowText(const TurnResult::StatsDecorateTrigger& text) const {
    auto* texts = Locator<IBattleTextManager>::Instance();
    if (!texts) return;
    std::string words = text.text;
    // These ids get no icon of their own. If the dictionary knows the ability, its icon and its
    // coloured trigger name replace both values below.
    std::string icon = text.abilityId.starts_with("slime-") ? "" : text.abilityId;
    auto* abilities = Locator<AbilityCardInfoDictionary>::Instance();
    if (const AbilityCardInfo* ability = abilities->GetCardInfo(text.abilityId)) {
        const std::string name =
            LocText::Get(TextKeys::Prefix::CardTrigger + text.abilityId, ability->triggerText);
        words = fmt::format("<color={}>{}</color>", ability->triggerColor, name);
        icon = ability->iconId;
    }

    const auto mode = static_cast<BattleTextMode>(text.textMode);
    // Punch-up texts start at the bar itself, those of other modes at its parent.
    const SceneObject* start = mode == BattleTextMode::PunchUp ? GetObject() : GetObject()->GetParent();
    const Vec2 position = start->GetTransform()->GetPosition();
    const Color green = {0, 1, 0, 1};
    if (icon.empty()) {
        texts->SpawnText(words, green, position, mode);
    } else {
        texts->SpawnTextWithIcon("effect-icon/" + icon + "-stroke", words, green, position, mode);
    }
}

void CardBattleVexoHpBar::OnAllCursed(const OrderedMap<std::string, RustCursedState>& curses) {
    // A fighter without an entry gets an empty state, so the bar doesn't keep a curse that's no
    // longer listed.
    const RustCursedState* own = curses.Find(vexoId);
    const RustCursedState curse = own ? *own : RustCursedState();
    bar->SetCursed(curse.primarySpriteName, curse.primaryTurnLeft, curse.secondarySpriteName,
                   curse.secondaryTurnLeft);
}

void CardBattleVexoHpBar::OnSticker(const StickerInfo& info) {
    // Null stands for both another fighter's sticker and an id that SetInfo() got no entry for.
    const std::string* sticker = info.vexoId == vexoId ? stickerConfig.Find(info.stickerId) : nullptr;
    if (sticker && stickerSprite) stickerSprite->Show(info.stickerId, *sticker);
}
