/*
 * Turns calls through the three fighter interfaces into bars, texts, badges and icons. HP and
 * shield each have a TweenedValue: the Sync functions set it at once, while the Update functions
 * start an animation that OnFrame advances. The bar and the shield's number follow the current
 * value, but the HP text shows the target right away. When the current HP are 0, SyncLastStand
 * replaces the bar with the points kept in targetExtraPoint, or hides root if there are none.
 */
#include "battle/presentation/hp/VexoHpSprite.h"

#include "app/audio/IAudioService.h"
#include "app/constants/GameColors.h"
#include "app/kit/Locator.h"
#include "battle/presentation/FighterEffect.h"
#include "battle/presentation/hp/BuffRow.h"
#include "battle/presentation/hp/CurseBadge.h"
#include "battle/presentation/hp/ShieldDecorateController.h"
#include "config/SoundNames.h"
#include "content/sprites/LocalSpriteSheetCache.h"
#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/core/Resources.h"
#include "engine/data/Csv.h"
#include "engine/stage/SpriteRenderer.h"
#include "engine/stage/WorldText.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

namespace {

/// A row of configs/buff_vfx.csv.
struct BuffVfxEntry {
    std::string buff;
    std::string vfx;
};

// In world units.
constexpr Vec2 FillSize = {0.9375f, 0.09375f};
constexpr float LastStandWidth = 1.5f;
constexpr int MaxPoints = 100; ///< of a last stand; more couldn't be told apart

constexpr float RunTime = 0.5f; ///< seconds in which a number reaches its new value

/// Returns "beast" for "beast_lv1".
std::string GetArtifactClass(const std::string& name) {
    // Without an underscore, find returns npos, and the whole name is returned.
    return name.substr(0, name.find('_'));
}

} // namespace

REFLECT(BuffVfxEntry) {
    FIELDS(buff, vfx);
}
REFLECT(VexoHpSprite, Component) {
    FIELDS(root, layoutLayers, classHolder, classImage, gearHolder, gearImage, gearText, hpFillImage, hpText,
           sampleLastStand, primaryCurse, secondaryCurse, cursedSparkHolder, shieldDecorate, shieldText,
           buffHolder);
}

void VexoHpSprite::OnCreated() {
    // At first, no value is animated.
    hpSmoothValue.SetImmediate(0);
    shieldSmoothValue.SetImmediate(0);
}

void VexoHpSprite::SetClass(int characterClass) {
    const auto shownClass = static_cast<CharacterClass>(characterClass);
    const bool hasClass = shownClass != CharacterClass::none; // chimeras have none
    classHolder->GetObject()->GetParent()->SetActive(hasClass);
    // Without an icon for the class, the previous picture stays.
    if (const auto icon = UIHelper::Assets().GetClass(shownClass)) classImage->SetSprite(icon);
    classHolder->SetColor(GameColors::GetColor(shownClass));
}

void VexoHpSprite::SetGear(int type, int level) {
    gearHolder->SetActive(type > 0);
    if (type < 1) return;
    gearText->SetText(std::to_string(level));
    const char* const kind = type == 1 ? "hp" : type == 2 ? "speed" : "";
    // A speed gear of level 3 uses the sprite "speed_3".
    gearImage->SetSprite(UIHelper::Assets().gearIcons->GetSprite(fmt::format("{}_{}", kind, level)));
}

void VexoHpSprite::SyncHP(int hp, int max) {
    maxHp = max;
    hpSmoothValue.SetImmediate(hp);
    hpText->SetText(std::to_string(hp));
    // Has to come after SetImmediate, because the bar and the last stand depend on the current
    // value, not on the argument.
    ShowHp(hp);
}

void VexoHpSprite::UpdateHP(int hp, int max) {
    maxHp = max;
    // Compares with the target instead of the current value, so that a repeated call doesn't
    // restart a running animation.
    if (hp == hpSmoothValue.GetTargetValue()) return;
    // The fighter was dead and has been revived.
    if (hpSmoothValue.GetCurrentValue() == 0) ShowHp(hp);
    // For a revived fighter, the current value is still 0 here, so the bar starts empty and fills
    // up.
    hpSmoothValue.AnimateTo(hp, RunTime);
    hpText->SetText(std::to_string(hp));
}

void VexoHpSprite::ShowHp(int hp) {
    // Also keeps UpdateFill from dividing by 0. OnFrame checks maxHp for the same reason.
    if (maxHp < 1) return SetLayout(LayoutMode::None);
    // Until points have been set, targetExtraPoint is -1, which hides root.
    if (hp == 0) return SyncLastStand(targetExtraPoint);
    root->SetActive(true);
    SetLayout(LayoutMode::Normal);
    UpdateFill();
}

void VexoHpSprite::SetLayout(LayoutMode mode) {
    // None is -1 and equals no index, so it switches off all layers.
    for (int i = 0; i < std::ssize(layoutLayers); ++i)
        layoutLayers[static_cast<std::size_t>(i)]->SetActive(i == static_cast<int>(mode));
}

void VexoHpSprite::UpdateFill() {
    const float share = static_cast<float>(hpSmoothValue.GetCurrentValue()) / static_cast<float>(maxHp);
    // The bar's left end stays in place.
    hpFillImage->GetTransform()->SetLocalPosition({(share - 1) * FillSize.x / 2, 0});
    // At half HP, the centre is at -0.234 and the width is 0.469, so the left end is at -0.469,
    // just as with a full bar.
    hpFillImage->SetSize({share * FillSize.x, FillSize.y});
    const DefaultAssets& assets = UIHelper::Assets();
    hpFillImage->SetSprite(share >= 0.5f ? assets.hpGreenSprite : assets.hpRedSprite);
    hpFillImage->SetEnabled(share > 0);
}

void VexoHpSprite::SyncLastStand(int points) {
    points = std::min(points, MaxPoints);
    targetExtraPoint = points;
    // The points are only remembered while the bar still shows HP. AdvanceHp calls this again when
    // the animation has reached 0.
    if (hpSmoothValue.GetCurrentValue() > 0) return;
    root->SetActive(points > 0);
    if (points < 1) return;
    SetLayout(LayoutMode::LastStand);
    // Only new points change the arrangement. When points are lost, the others keep their places.
    const bool needsMore = std::ssize(extraPoints) < points;
    UIHelper::ResizeListEntries(extraPoints, points, sampleLastStand.Get());
    // The comparison was made before the list was resized; afterwards, it could no longer tell
    // whether points were added.
    if (needsMore) ArrangeLastStandPoints();
}

void VexoHpSprite::ArrangeLastStandPoints() {
    const auto count = static_cast<float>(extraPoints.size());
    const float spacing = LastStandWidth / count;
    // Three points have a spacing of 0.5 and are placed at -0.5, 0 and 0.5. Each is 0.475 wide,
    // which leaves a narrow gap between them.
    float x = spacing * (1 - count) / 2;
    for (const auto& point : extraPoints) {
        point->GetTransform()->SetLocalPosition({x, 0});
        point->SetSize({spacing * 0.95f, FillSize.y});
        x += spacing;
    }
}

void VexoHpSprite::SetCursed(const std::string& primaryName, int primaryTurns,
                             const std::string& secondaryName, int secondaryTurns) {
    // These are copies, because GetName returns references to strings that Show overwrites.
    const std::array namesBefore = {primaryCurse->GetName(), secondaryCurse->GetName()};
    primaryCurse->Show(primaryName, primaryTurns);
    secondaryCurse->Show(secondaryName, secondaryTurns);
    UpdateCurseSpark();
    auto* effects = GetComponentInParents<FighterEffect>();
    for (const CurseBadge* curse : {primaryCurse.Get(), secondaryCurse.Get()}) {
        const std::string& name = curse->GetName();
        // A curse that only moves from one badge to the other was there before, so its effect
        // isn't played again.
        const bool isNew = !name.empty() && std::ranges::count(namesBefore, name) == 0;
        if (effects && isNew) effects->PlayBuff("artifact_" + GetArtifactClass(name));
    }
}

void VexoHpSprite::UpdateCursed(const std::string& spriteName, int turns) {
    for (CurseBadge* curse : {primaryCurse.Get(), secondaryCurse.Get()}) {
        // An empty name hides the badge and clears its stored name, so the spark chosen below no
        // longer counts this curse.
        if (curse->GetName() == spriteName) curse->Show(turns > 0 ? spriteName : "", turns);
    }
    UpdateCurseSpark();
}

void VexoHpSprite::UpdateCurseSpark() {
    const std::string& first = primaryCurse->GetName();
    // The primary curse decides the spark; the secondary one matters only if there's no primary.
    const std::string& curse = first.empty() ? secondaryCurse->GetName() : first;
    const std::string kind = curse.empty() ? "none" : GetArtifactClass(curse);
    // For "beast_lv1", this shows the children whose names start with "beast", and hides the
    // others.
    for (SceneObject* spark : cursedSparkHolder->GetChildren())
        spark->SetActive(spark->name.starts_with(kind));
}

void VexoHpSprite::SyncShield(int shield) {
    const int before = shieldSmoothValue.GetTargetValue();
    if (shield == 0) {
        // A synced 0 removes the icon without the breaking animation, which is started by
        // AdvanceShield.
        shieldDecorate->NoShield();
    } else if (shield < before) {
        shieldDecorate->ShieldDown();
    } else if (shield > before) {
        shieldDecorate->ShieldUp();
    }
    shieldSmoothValue.SetImmediate(shield);
    UpdateShieldText();
}

void VexoHpSprite::UpdateShield(int shield) {
    const int before = shieldSmoothValue.GetTargetValue();
    if (shield == before) return;
    if (shield < before) {
        // This also happens on a drop to 0. The break follows in AdvanceShield, once the number
        // has counted down.
        shieldDecorate->ShieldDown();
    } else {
        shieldDecorate->ShieldUp();
    }
    shieldSmoothValue.AnimateTo(shield, RunTime);
    UpdateShieldText();
}

void VexoHpSprite::UpdateShieldText() {
    const int shield = shieldSmoothValue.GetCurrentValue();
    shieldText->SetText(shield > 0 ? std::to_string(shield) : "");
}

void VexoHpSprite::OnFrame() {
    if (!hpSmoothValue.IsDone() && maxHp > 0) AdvanceHp();
    if (!shieldSmoothValue.IsDone()) AdvanceShield();
}

void VexoHpSprite::AdvanceHp() {
    hpSmoothValue.Advance(Clock::Delta());
    UpdateFill();
    const bool hasRunOut = hpSmoothValue.IsDone() && hpSmoothValue.GetTargetValue() < 1;
    // SyncLastStand returned early while HP were left on the bar, so the remembered points are
    // applied now.
    if (hasRunOut) SyncLastStand(targetExtraPoint);
}

void VexoHpSprite::AdvanceShield() {
    shieldSmoothValue.Advance(Clock::Delta());
    UpdateShieldText();
    // OnFrame calls this only until the value is done, so the shield breaks once.
    const bool hasJustBroken = shieldSmoothValue.IsDone() && shieldSmoothValue.GetTargetValue() < 1;
    if (!hasJustBroken) return;
    if (auto* audio = Locator<IAudioService>::Instance()) audio->PlaySfxSound(SoundNames::ShieldBreak);
    shieldDecorate->ShieldBroken();
}

void VexoHpSprite::AddBuff(const std::string& id, int count) {
    const std::string* effect = BuffVfxes().Find(id);
    // A buff without an entry in the table gets an icon but no effect.
    auto* effects = effect ? GetComponentInParents<FighterEffect>() : nullptr;
    if (effects) effects->PlayBuff(*effect);
    buffHolder->Add(id, count);
}

void VexoHpSprite::RemoveBuff(const std::string& id) {
    buffHolder->Remove(id);
}

void VexoHpSprite::ResetBuffs() {
    buffHolder->Clear();
}

const OrderedMap<std::string, std::string>& VexoHpSprite::BuffVfxes() {
    static OrderedMap<std::string, std::string> effects;
    // The table is read on the first call and then kept. If it's missing or has no rows, the map
    // stays empty and the next call tries again.
    if (effects.IsEmpty()) {
        const std::string table = Resources::Read("configs/buff_vfx.csv").value_or("");
        // If a buff has several rows, the last one counts.
        for (const BuffVfxEntry& row : Csv::Read<BuffVfxEntry>(table)) effects[row.buff] = row.vfx;
    }
    return effects;
}
