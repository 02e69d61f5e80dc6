/*
 * Turns the state at the start of a scene into figures on the battlefield, with health bars,
 * background and music. Both entry points first retry once per frame until a full state can be
 * read, which refills the fighter list in the shared config; everything after that works from this
 * list. The first scene creates all figures in place. Later scenes keep the player's fighters that
 * are still listed, destroy the other figures, and let new enemies walk in while the background
 * scrolls. Callers must wait for the task to finish before they use the figures.
 */
#include "battle/flow/CardBattleInit.h"

#include "app/audio/AudioManager.h"
#include "app/kit/Locator.h"
#include "battle/flow/BattleEventBus.h"
#include "battle/flow/BattleEventInfo.h"
#include "battle/hud/CardBattleVexoHpBar.h"
#include "battle/hud/FighterHighlightReceiver.h"
#include "battle/net/RustBattleState.h"
#include "battle/presentation/BaseFigureController.h"
#include "battle/presentation/BattleSpawnPoints.h"
#include "battle/presentation/CommonFighterFigure.h"
#include "battle/presentation/background/ParallaxGroup.h"
#include "battle/presentation/hp/VexoHpSprite.h"
#include "config/AppFlags.h"
#include "config/ViewNames.h"
#include "content/DataHub.h"
#include "content/cards/BattleCardInfo.h"
#include "engine/animation/Tween.h"
#include "engine/core/Clock.h"
#include "engine/core/SceneObject.h"
#include "engine/stage/SkeletonAsset.h"
#include "models/creatures/FighterIdUtil.h"
#include "models/creatures/GenesData.h"
#include "store/GameServerAPI.h"
#include "ui/figures/BattleObjectFactory.h"
#include "ui/framework/UIManager.h"
#include "ui/loading/SkeletonDataUrlLoader.h"

#include <fmt/ranges.h>

#include <algorithm>

/// How long the enemies of the next scene walk in while the background scrolls.
static constexpr float walkInSeconds = 2;

/// Plays the walking animation on the spot: either a tween moves the figure, or the background scrolls.
static void Walk(const CommonFighterFigure& fighter) {
    BaseFigureController* figure = fighter.GetFigure();
    const MoveAnimationInfo* steps = figure ? figure->GetMoveAnimationInfo(false) : nullptr;
    // A duration of zero would keep the loop below from ever advancing.
    if (!steps || steps->duration <= 0) return;
    // Rounds to whole repetitions, since an animation can't be cut short here. Steps of 0.6
    // seconds start at 0, 0.6 and 1.2, but not at 1.8, because 1.8 + 0.3 is past 2. Steps of 4
    // seconds or longer aren't played at all.
    for (float time = 0; time + steps->duration / 2 < walkInSeconds; time += steps->duration)
        figure->PlayMoveAnimation(false);
}

CardBattleInit::CardBattleInit(BattleConfig& config, IBattleDataProcessor& battle, BattleSpawnPoints& places,
                               ParallaxGroup& background)
    : config(config)
    , battle(battle)
    , places(places)
    , background(background) {
    BattleEventBus::AddListener(BattleEventId::OnBeginOverdueGameRush, this, [this] {
        // The total may be 0 outside PvE, so the background is made at least one scene wide.
        if (!AppFlags::EnableEventBG)
            this->background.ForceShow(ParallaxType::BloodMoon, std::max(this->config.pveSceneTotal, 1));
    });
}

Task<> CardBattleInit::InitBattle() {
    while (!TryLoadFighters()) co_await NextFrame();
    // Adding one figure per frame spreads the cost of creating them. The loop is suspended in
    // between, so nothing may refill initFighters until it ends.
    for (const FighterInfo& fighter : config.initFighters) {
        AddFigure(fighter, Entrance::Standing);
        co_await NextFrame();
    }
    SetupEnvironment(Entrance::Standing);
}

bool CardBattleInit::TryLoadFighters() {
    std::shared_ptr<RustBattleState> state;
    try {
        // A null state and an exception both end in `false`, and the caller tries again in the
        // next frame. The fighter list is only cleared once a state is there, so a failed attempt
        // leaves the old one intact.
        state = battle.LoadFullState();
        if (!state) battle.Advance(); // applies what is left of the previous scene
    } catch (...) {
        Log::Exception("Can't read the first state of a scene"); // the processor requests another one
    }
    if (!state) return false;
    config.initFighters.clear();
    for (int i = 0; i < state->TotalFighters(); ++i) {
        FighterInfo fighter = *state->GetFighterIndex(i);
        fighter.characterLevel = config.GetCharacterLevel(fighter.id);
        config.initFighters.push_back(fighter);
    }
    return true;
}

int CardBattleInit::GetSide(const FighterInfo& fighter) const {
    // Side 0 belongs to the team from whose view the battle is shown. With mainViewTeam 1, team 1
    // gets side 0 and team 0 gets side 1; otherwise the team index is the side.
    return config.mainViewTeam == 1 ? 1 - fighter.teamIndex : fighter.teamIndex;
}

std::string CardBattleInit::GetFigureAddress(const FighterInfo& fighter) const {
    if (FighterIdUtil::IsNonPlayerId(fighter.id))
        return "fighter://chimera/" + FighterIdUtil::GetChimeraName(fighter.id);
    if (!fighter.customGenes.empty())
        return fmt::format("fighter://vexo2dgenes/{}/{}", fighter.id, fighter.customGenes);
    std::vector<std::string> cards;
    // Without custom genes, the look follows from the fighter's cards. The id must be numeric
    // here, as atoi turns other text into 0. Fighter 12 with the sprites a and b gets an address
    // that ends in "12/a,b".
    for (const int card : battle.CurrentBattleData()->GetFighterCardIds(std::atoi(fighter.id.c_str())))
        cards.push_back(BattleCardInfo::SpriteNameFromPackedId(card));
    return fmt::format("fighter://vexo2d/{}/{}", fighter.id, fmt::join(cards, ","));
}

CharacterClass CardBattleInit::GetClass(const FighterInfo& fighter) const {
    std::string genes = fighter.customGenes;
    // Custom genes take precedence over the stored ones. A chimera without custom genes has
    // nothing to look up and ends up with no class.
    if (genes.empty() && !FighterIdUtil::IsNonPlayerId(fighter.id))
        genes = GameServerAPI::Store()->GetGenes()->GetVexoGenes(fighter.id);
    return genes.empty() ? CharacterClass::none : VexoData::FromGenes(genes).characterClass;
}

void CardBattleInit::AddFigure(const FighterInfo& fighter, Entrance entrance) {
    if (FighterIdUtil::IsNonPlayerId(fighter.id) && !fighter.IsAlive()) return; // dead chimeras leave no soul
    const int side = GetSide(fighter);
    SceneObject* place = places.FindSpawnPoint(side, fighter.position);
    SceneObject* object = Locator<BattleObjectFactory>::Instance()->Create(GetFigureAddress(fighter));
    auto* figure = object ? object->GetComponentInChildren<CommonFighterFigure>(true) : nullptr;
    // The battle goes on without this figure. Returning before the push_back below keeps null
    // entries out of `figures`.
    if (!place || !figure) {
        Log::Error("Can't show fighter {}: it has no figure or no place", fighter.id);
        if (object) object->Destroy();
        return;
    }

    object->SetParent(places.GetObject(), false);
    const Vec2 facing = {side == 0 ? -1.f : 1.f, 1};
    object->GetTransform()->SetLocalScale(facing);
    const Vec2 target = place->GetTransform()->GetPosition();
    object->GetTransform()->SetPosition(target);
    figure->ConstructFighter(*place, fighter);
    // Only the opposing side walks in; a new fighter on side 0 stands in its place at once. An
    // enemy whose place is at x = 5 starts at x = 25 and arrives after walkInSeconds.
    if (entrance == Entrance::Walking && side == 1) {
        constexpr float offScreen = 20;
        object->GetTransform()->SetPosition(target + Vec2{offScreen, 0});
        Tween::MoveTo(object, target, walkInSeconds).Ease(Ease::OutSine);
        Walk(*figure);
    }
    object->AddComponent<FighterHighlightReceiver>();
    if (auto* sprite = object->GetComponentInChildren<VexoHpSprite>(true)) {
        sprite->GetTransform()->SetLocalScale(facing); // mirrored twice, so that its text can be read
        sprite->GetObject()->AddComponent<CardBattleVexoHpBar>()->SetInfo(
            fighter, GetClass(fighter), config.GetStickerConfig(fighter.teamIndex));
    }
    figures.push_back(figure);
}

// Scenes

Task<> CardBattleInit::EnterNextScene() {
    co_await Seconds(1); // shows the victory in the previous scene
    while (!TryLoadFighters()) co_await NextFrame();
    // The old figures stay visible while those of the new enemies are loaded.
    const Task<> fetching = FetchChimeras();
    co_await fetching;

    const auto isStaying = [&](const Ref<CommonFighterFigure>& figure) {
        // The object may have been destroyed since the figure was added, so the reference has to
        // be checked before it is used.
        if (!figure) return false;
        const bool isOwn = GetSide(figure->GetFighterState()) == 0;
        return isOwn && std::ranges::count(config.initFighters, figure->GetFighterId(), &FighterInfo::id) > 0;
    };
    for (const auto& figure : figures) {
        if (figure && !isStaying(figure)) figure->GetObject()->Destroy();
    }
    // Erasing comes after destroying, since it drops the references that the loop above needs. It
    // also removes null entries, which is why the search below can use each figure without a
    // check.
    std::erase_if(figures, [&](const auto& figure) { return !isStaying(figure); });
    for (const FighterInfo& fighter : config.initFighters) {
        const auto known = std::ranges::find_if(
            figures, [&](const auto& figure) { return figure->GetFighterId() == fighter.id; });
        if (known == figures.end()) {
            AddFigure(fighter, Entrance::Walking);
        } else {
            ResetFigure(**known, fighter);
        }
    }
    SetupEnvironment(Entrance::Walking);
}

/// Fighters that survived the previous scene continue, and dead ones of the player's team may be alive again.
void CardBattleInit::ResetFigure(CommonFighterFigure& figure, const FighterInfo& fighter) const {
    // The figure keeps its place and is only brought up to date. It may have been inactive since
    // the fighter died.
    figure.GetObject()->SetActive(true);
    figure.SetFighterState(fighter);
    // The armor display would otherwise keep the number from the previous scene.
    BattleEventBus::Dispatch(BattleEventId::OnSetCharacterArmor,
                             FighterArmorInfo{{.fighterId = fighter.id, .val = 0, .isSync = true}});
    if (auto* bar = figure.GetComponentInChildren<CardBattleVexoHpBar>(true))
        bar->SetInfo(fighter, GetClass(fighter), config.GetStickerConfig(fighter.teamIndex));
    // There is no tween here: the figure steps on the spot while the background moves past it.
    // Dead fighters and those in last stand don't walk.
    if (figure.IsAlive() && !figure.IsInLastStandMode()) Walk(figure);
}

Task<> CardBattleInit::FetchChimeras() const {
    constexpr const char* nextScene = "next-scene";
    // After this time, placeholders are shown. Must be shorter than the timeout for a silent server, which
    // has nothing to send meanwhile.
    constexpr double timeout = 15;
    // One deadline for all chimeras together: if the first takes 12 seconds, 3 are left for the
    // others. Once it has passed, further loaders are still started but not waited for.
    const double end = Clock::RealTime() + timeout;
    bool isLoading = false;
    for (const FighterInfo& fighter : config.initFighters) {
        if (!FighterIdUtil::IsNonPlayerId(fighter.id)) continue;
        const std::string path = FighterIdUtil::GetChimeraPath(FighterIdUtil::GetChimeraName(fighter.id));
        if (DataHub::Get<const SkeletonAsset>(path)) continue;
        // Shown once, and only if something has to be loaded, so that it matches the single
        // HideLoading at the end.
        if (!isLoading) UIManager::Instance()->ShowLoading(nextScene);
        isLoading = true;
        const auto loader = std::make_shared<SkeletonDataUrlLoader>(path);
        loader->Start();
        // The wait also ends when loading fails, because any state but Running counts. Capturing
        // the shared pointer keeps the loader alive as long as the condition is checked.
        const Wait loaded = Until(
            [loader, end] { return loader->GetState() != JobState::Running || Clock::RealTime() > end; });
        co_await loaded;
    }
    if (isLoading) UIManager::Instance()->HideLoading(nextScene);
}

void CardBattleInit::SetupEnvironment(Entrance entrance) const {
    AudioManager& audio = *AudioManager::Instance();
    if (!config.isPvE) {
        background.ForceShowCustom(ViewNames::Battle::Arena);
        return audio.PlayBattleMusic("BattleTheme");
    }
    // The boss only appears in the last scene, and its background overrides day and night. Three
    // scenes of a boss stage show Day, Night and BloodMoon; without a boss, the third is Day
    // again.
    const bool isBoss = config.isPvEBossStage && config.pveSceneIndex + 1 == config.pveSceneTotal;
    const bool isNight = config.pveSceneIndex % 2 != 0;
    ParallaxType type = isNight ? ParallaxType::Night : ParallaxType::Day;
    if (isBoss) type = ParallaxType::BloodMoon;
    if (entrance == Entrance::Walking) {
        // Uses the same duration and easing as the tween of the arriving enemies, so that they
        // move in step with the ground.
        background.MoveTo(type, config.pveSceneIndex, walkInSeconds, Ease::OutSine);
    } else {
        background.ForceShow(type, config.pveSceneTotal); // wide enough for all scenes
    }
    audio.PlayBattleMusic(isBoss ? "PvEBattleBossTheme" : "PvEBattleTheme");
}
