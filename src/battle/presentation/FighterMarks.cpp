/*
 * Hangs a looping skeleton animation on a fighter's bone follower, and turns a dead creature's
 * body into a ghost. Both marks go through Attach, which empties the follower before it adds one,
 * so they replace each other. Death is shown with a delay, so the delayed steps ask IsAlive again:
 * the fighter may have recovered in the meantime.
 */
#include "battle/presentation/FighterMarks.h"

#include "app/kit/Locator.h"
#include "battle/presentation/BaseFigureController.h"
#include "battle/presentation/CommonFighterFigure.h"
#include "engine/core/Later.h"
#include "engine/core/Layout.h"
#include "engine/core/SceneObject.h"
#include "engine/stage/SkeletonRenderer.h"
#include "models/creatures/FighterIdUtil.h"
#include "ui/figures/BattleObjectFactory.h"

namespace {

constexpr double SecondsToVanish = 2;
constexpr double SecondsOfPain = 0.35;
// Below the orders in FighterOrders, which begin at 0, and above those of the marks, -2 and -3. A
// ghost is thus behind the other fighters, but in front of its own mark.
constexpr int GhostOrder = -1;

struct Mark {
    const char* asset;
    const char* animation;
    Vec2 position;
    float scale;
    int sortingOrder;
};
constexpr Mark SoulMark = {.asset = "soul",
                           .animation = "spirit-idle",
                           .position = {-0.35f, -0.25f},
                           .scale = 1,
                           .sortingOrder = -2};
constexpr Mark LastStandMark = {.asset = "last-stand",
                                .animation = "animation",
                                .position = {-0.15f, 0.4f},
                                .scale = 1.1f,
                                .sortingOrder = -3};

/// Replaces the fighter's current mark, unless that is the same.
void Attach(const Mark& mark, const CommonFighterFigure& fighter) {
    // FighterProvider adds this follower to creatures only. Chimeras and placeholders get none
    // from it, so they stay without a mark.
    SceneObject* follower = fighter.GetObject()->Find("LastStandBoneFollower");
    const auto* factory = Locator<BattleObjectFactory>::Instance();
    if (!follower || !factory) return;
    // The mark's object is named after its asset below, so this finds out whether the same mark is
    // already there. Its animation then simply goes on.
    if (follower->Find(mark.asset)) return;
    follower->DestroyChildren();
    SceneObject* object = factory->Create(std::string("spine://generals/") + mark.asset);
    if (!object) return;
    object->SetParent(follower, false);
    object->name = mark.asset;
    auto* figure = object->GetComponentInChildren<SkeletonRenderer>();
    // The factory has created a placeholder with a name, which would only be in the way here.
    if (!figure) return object->Destroy();
    figure->SetSortingLayer("Object");
    figure->SetSortingOrder(mark.sortingOrder);
    figure->GetTransform()->SetLocalPosition(mark.position);
    figure->GetTransform()->SetLocalScale({mark.scale, mark.scale});
    figure->GetState().Play(0, mark.animation, true);
}

void TurnIntoSoul(const CommonFighterFigure& fighter) {
    if (fighter.IsAlive()) return;
    Attach(SoulMark, fighter);
    BaseFigureController* figure = fighter.GetFigure();
    if (!figure) return;
    figure->SetGhostMode(true);
    figure->SetSortingOrder(GhostOrder);
    // A puff of smoke hides that the body disappears from one frame to the next.
    const auto layout = Layout::Get("effects/vanish");
    SceneObject* puff = layout ? layout->Create(fighter.GetObject()) : nullptr;
    if (puff) Later::Call(1, {puff, [puff] { puff->Destroy(); }});
}

} // namespace

void FighterMarks::AddLastStand(CommonFighterFigure& fighter) {
    Attach(LastStandMark, fighter);
}

void FighterMarks::AddSoul(CommonFighterFigure& fighter) {
    if (FighterIdUtil::IsNonPlayerId(fighter.GetFighterId())) {
        fighter.EnterDead();
        const auto vanish = [&fighter] {
            if (!fighter.IsAlive()) fighter.GetObject()->SetActive(false);
        };
        // The object is only deactivated, not destroyed, and only if the fighter is still dead
        // after these two seconds.
        Later::Call(SecondsToVanish, {&fighter, vanish});
        return;
    }
    // If the fighter has just been hit, that animation is shown first.
    const bool isHurt = fighter.GetFigure() && fighter.GetFigure()->HasQueuedCommands();
    Later::Call(isHurt ? SecondsOfPain : 0, {&fighter, [&fighter] { TurnIntoSoul(fighter); }});
}
