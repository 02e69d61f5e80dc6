/*
 * Runs a stage on which two teams of three stand and attacks set up in AttackChoice can be played.
 * OnFirstFrame prepares the services, then creates the fighters and gives them their starting
 * state. Play hands the chosen attack to `playback`, which OnFrame steps until it's finished and
 * which reports hits to OnHit. OnHit works out the damage itself and updates both the fighter's
 * state and its HP display. These steps share `fighters`, whose keys are the ids that AttackChoice
 * makes.
 */
#include "battle/presentation/demo/Rehearsal.h"

#include "app/kit/Locator.h"
#include "app/kit/SequenceJobs.h"
#include "battle/presentation/BaseFigureController.h"
#include "battle/presentation/BattleSpawnPoints.h"
#include "battle/presentation/FighterMarks.h"
#include "battle/presentation/FighterProvider.h"
#include "battle/presentation/FighterSortingOrders.h"
#include "battle/presentation/FigureOutliner.h"
#include "battle/presentation/GameViewMetrics.h"
#include "battle/presentation/SpineAssetProvider.h"
#include "battle/presentation/background/ParallaxGroup.h"
#include "battle/presentation/demo/AttackChoice.h"
#include "battle/presentation/effects/InitVFX.h"
#include "battle/presentation/hp/BuffRow.h"
#include "battle/presentation/hp/VexoHpSprite.h"
#include "battle/presentation/texts/DefaultBattleFontManager.h"
#include "battle/presentation/texts/DefaultBattleTextManager.h"
#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "engine/stage/SceneCamera.h"
#include "engine/stage/Stage.h"
#include "mixer/Mixer.h"
#include "models/creatures/GenesEncoder.h"
#include "ui/loading/LoadSpritesheetJob.h"
#include "ui/loading/SkeletonDataUrlLoader.h"

#include <fmt/format.h>

REFLECT(Rehearsal, Component) {
    FIELDS(choice);
    METHODS(Play, Revive, AddBuff, NextField, ShowOutlines);
}

namespace {

constexpr int FullHp = 300;
constexpr int LastStandTurns = 3;

/// What a fighter has at the beginning, by its position.
struct FighterStatus {
    int shield = 0;
    int gear = 0;
    const char* curses[2] = {"", ""};
    std::vector<std::pair<const char*, int>> buffs;
};
// Indexed by position, so fighters at the same position in either team start with the same status.
const FighterStatus InitialStatuses[AttackChoice::TeamSize] = {
    {.shield = 60, .buffs = {{"attack-up-stroke", 2}}},
    {.gear = 1, .curses = {"beast_lv2", "plant_lv1"}, .buffs = {{"speed-up-stroke", 1}, {"aroma-stroke", 1}}},
    {.gear = 2, .buffs = {{"poison-stroke", 4}, {"attack-down-stroke", 1}, {"fragile-stroke", 1}}},
};

std::string MakeGenes(CharacterClass characterClass, int partNumber) {
    VexoBodyStructure body;
    body.characterClass = characterClass;
    body.body[0] = 1;
    body.primaryColors[0] = 1;
    // Every part gets the same class and number, and only its first group is filled in.
    for (VexoPartStructure& part : body.parts) part.groups[0] = {characterClass, partNumber};
    return GenesEncoder::Write(body);
}

} // namespace

void Rehearsal::OnFirstFrame() {
    // Prepare has to come first, because AddFighter gets the factory from the Locator. Revive
    // needs all fighters in the map, and it also gives them their first status and sorting orders.
    Prepare();
    FitCamera();
    Stage::onResized.Add(this, &Rehearsal::FitCamera);
    GetComponentInChildren<ParallaxGroup>()->ForceShowCustom(ViewNames::Battle::Arena);
    for (int position = 0; position < AttackChoice::TeamSize; ++position) {
        AddFighter(0, position);
        AddFighter(1, position);
    }
    Revive();
    playback.onHit = {this, &Rehearsal::OnHit};
}

void Rehearsal::Prepare() {
    Mixer::Init();
    InitVFX(*this);
    // A factory that is already registered is kept, together with its providers.
    if (!Locator<BattleObjectFactory>::Instance()) {
        const auto factory = std::make_shared<BattleObjectFactory>();
        factory->AddProvider(std::make_unique<FighterProvider>());
        factory->AddProvider(std::make_unique<SpineAssetProvider>());
        Locator<BattleObjectFactory>::Set(factory);
    }
    Locator<IBattleFontManager>::Set(DefaultBattleFontManager::Instance());
    Locator<IBattleTextManager>::Set(Ref<IBattleTextManager>(DefaultBattleTextManager::Instance().Get()));
    const auto jobs = std::make_shared<SequenceJobs>();
    jobs->Add({std::make_shared<LoadBattleSpritesheetJob>(),
               std::make_shared<SkeletonDataUrlLoader>("generals/soul"),
               std::make_shared<SkeletonDataUrlLoader>("generals/last-stand")});
    jobs->Start(); // its routine keeps it alive
}

void Rehearsal::FitCamera() {
    // Has to run before GetViewHeight is read. The camera takes half the height, so a view of 10
    // units gives 5.
    GameViewMetrics::Instance().ComputeViewSize();
    SceneCamera::GetMain()->halfHeight = GameViewMetrics::Instance().GetViewHeight() / 2;
}

void Rehearsal::AddFighter(int team, int position) {
    FighterInfo info;
    info.id = AttackChoice::GetFighterId(team, position);
    info.teamIndex = team;
    info.position = position;
    // Gives each of the six fighters a class of its own, from 0 for team 0 at position 0 to 1 * 3
    // + 2 = 5 for the last one.
    info.characterClass = static_cast<CharacterClass>(team * AttackChoice::TeamSize + position);
    info.baseHp = FullHp;
    info.hp = FullHp;

    const std::string genes = MakeGenes(info.characterClass, 2 + 2 * position);
    SceneObject* object = Locator<BattleObjectFactory>::Instance()->Create(
        fmt::format("fighter://vexo2dgenes/{}/{}", info.id, genes));
    object->SetParent(GetObject(), false);
    const Vec2 facing = {team == 0 ? -1.f : 1.f, 1};
    object->GetTransform()->SetLocalScale(facing);
    SceneObject* slot = GetComponentInChildren<BattleSpawnPoints>()->FindSpawnPoint(team, position);
    auto* figure = object->GetComponent<CommonFighterFigure>();
    figure->ConstructFighter(*slot, info);
    // Mirrored twice, so that its text can be read.
    GetHpSprite(*figure).GetTransform()->SetLocalScale(facing);
    fighters[info.id] = figure;
}

VexoHpSprite& Rehearsal::GetHpSprite(const CommonFighterFigure& fighter) {
    return *fighter.GetComponentInChildren<VexoHpSprite>(true);
}

void Rehearsal::Revive() {
    // Refresh comes first, because RestoreOrders skips fighters that aren't alive.
    for (const auto& [id, figure] : fighters) Refresh(*figure);
    RestoreOrders();
}

void Rehearsal::Refresh(CommonFighterFigure& fighter) const {
    FighterInfo info = fighter.GetFighterState();
    info.hp = FullHp;
    info.lastStandTurns = 0;
    fighter.SetFighterState(info);

    const FighterStatus& status = InitialStatuses[info.position];
    VexoHpSprite& sprite = GetHpSprite(fighter);
    sprite.SetClass(static_cast<int>(info.characterClass));
    sprite.SyncHP(FullHp, FullHp);
    sprite.SyncShield(status.shield);
    sprite.SetGear(status.gear, 1);
    sprite.SetCursed(status.curses[0], 2, status.curses[1], 1);
    // Also clears what AddBuff has added, or the starting buffs would come on top of it.
    sprite.ResetBuffs();
    // Added directly, because the sprite would also play the effects of all buffs.
    auto* row = sprite.GetComponentInChildren<BuffRow>(true);
    for (const auto& [buff, count] : status.buffs) row->Add(buff, count);
}

void Rehearsal::AddBuff() {
    const auto& buffs = VexoHpSprite::BuffVfxes();
    // Counted from the beginning on each call, since the position is kept as an index. It wraps to
    // 0 after the last buff.
    const auto buff = std::next(buffs.begin(), static_cast<std::ptrdiff_t>(nextBuff));
    nextBuff = (nextBuff + 1) % buffs.Count();
    GetHpSprite(*fighters.at(choice->GetTargetId())).AddBuff(buff->first, 1);
}

void Rehearsal::NextField() {
    // The arena comes first, then the ruin: one wave for each time of day.
    constexpr int waves = static_cast<int>(ParallaxType::Count);
    auto* background = GetComponentInChildren<ParallaxGroup>();
    // Runs through 1, 2, 3 and back to 0. Index 2, for example, is wave 1 and so Night.
    backgroundIndex = (backgroundIndex + 1) % (1 + waves);
    if (backgroundIndex == 0) return background->ForceShowCustom(ViewNames::Battle::Arena);
    const int wave = backgroundIndex - 1;
    const auto light = static_cast<ParallaxType>(wave);
    // Coming from the arena, MoveTo would do nothing, as it returns while a custom backdrop is
    // active. ForceShow hides that backdrop and sets the number of waves that MoveTo checks.
    if (wave == 0) return background->ForceShow(light, waves);
    constexpr float seconds = 2;
    background->MoveTo(light, wave, seconds, Ease::OutSine);
}

void Rehearsal::ShowOutlines(bool isOn) const {
    for (const auto& [id, figure] : fighters) {
        OutlineMode mode = OutlineMode::Off;
        if (isOn && id == choice->GetAttackerId()) {
            mode = OutlineMode::Selected;
        } else if (isOn && id == choice->GetTargetId()) {
            mode = OutlineMode::Highlight;
        }
        figure->GetComponentInChildren<FigureOutliner>()->Toggle(mode);
    }
}

void Rehearsal::Play() {
    // Also ignores the call while a finished attack waits for OnFrame to reset it, so that its
    // clean-up doesn't undo the orders set below.
    if (playback.GetStateType() != AttackStateType::Idle) return;
    const auto combo = choice->MakeCombo();
    SetOrder(combo->GetAttackerId(), FighterSortingOrders::Attacker);
    SetOrder(combo->GetDefenderId(), FighterSortingOrders::Defender);
    if (combo->attacks.size() == 1) {
        playback.SetAttackCommand(fighters, combo->attacks.front());
    } else {
        playback.SetComboCommand(fighters, combo);
    }
}

void Rehearsal::OnFrame() {
    if (playback.GetStateType() == AttackStateType::Finished) {
        RestoreOrders();
        playback.ResetIfFinished();
    } else {
        playback.Step();
    }
}

void Rehearsal::SetOrder(const std::string& id, int order) const {
    fighters.at(id)->GetFigure()->SetSortingOrder(order);
}

void Rehearsal::RestoreOrders() {
    // A fighter that isn't alive keeps its current order until Revive.
    for (const auto& [id, figure] : fighters)
        if (figure->IsAlive())
            SetOrder(id, FighterSortingOrders::ByPosition[figure->GetFighterState().position]);
}

void Rehearsal::OnHit() {
    CommonFighterFigure& struck = *playback.GetTargetFigure();
    if (!struck.IsAlive()) return; // killed by an earlier hit
    VexoHpSprite& sprite = GetHpSprite(struck);
    // Any hit uses up the whole shield, and the shield doesn't soften the damage: 45 damage takes
    // 300 HP to 255 even with a shield of 60.
    sprite.UpdateShield(0);
    FighterInfo info = struck.GetFighterState();
    const TurnData& attack = *playback.GetAttackCommand();
    const int damage = attack.GetCurrentHit().hitDamage;
    // With the counter toggle on, the first attack ignores the death and last-stand toggles, but
    // they count again for an attack with isCounteringAttack set.
    const bool willStrikeBack = attack.shouldCounter && !attack.isCounteringAttack; // so it has to survive
    const bool isDeadly = !willStrikeBack && (choice->IsDeadly() || choice->LeavesLastStand());
    // A deadly hit takes all HP whatever its damage. Otherwise 90 damage leaves 210 of 300, and
    // the result never falls below 0.
    info.hp = isDeadly ? 0 : std::max(info.hp - damage, 0);
    // The last stand also starts when ordinary damage uses up the HP, as long as its toggle is on.
    info.lastStandTurns = info.hp == 0 && choice->LeavesLastStand() ? LastStandTurns : 0;
    struck.SetFighterState(info);
    sprite.UpdateHP(info.hp, FullHp);
    // A survivor needs no mark. Below this, the fighter has either entered its last stand or died.
    if (info.hp > 0) return;
    sprite.SyncLastStand(info.lastStandTurns);
    if (info.lastStandTurns > 0) {
        FighterMarks::AddLastStand(struck);
    } else {
        FighterMarks::AddSoul(struck);
    }
}
