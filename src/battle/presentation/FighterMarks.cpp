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
constexpr int GhostOrder = -1;
constexpr int SoulOrder = -2;
constexpr int LastStandOrder = -3;

/// In the place of what hangs there. None when it can't be shown, or hangs there already.
SkeletonRenderer* Hang(const CommonFighterFigure& fighter, const std::string& asset, const char* animation,
                       Vec2 place, int order) {
    SceneObject* follower = fighter.GetObject()->Find("LastStandBoneFollower");
    const auto* factory = Locator<BattleObjectFactory>::Instance();
    if (!follower || !factory) return nullptr;
    if (follower->Find(asset)) return nullptr;
    follower->DestroyChildren();
    SceneObject* mark = factory->Create("spine://generals/" + asset);
    if (!mark) return nullptr;
    mark->SetParent(follower, false);
    mark->name = asset;
    auto* figure = mark->GetComponentInChildren<SkeletonRenderer>();
    if (!figure) {
        mark->Destroy(); // the log tells; a name on the field would only be in the way
        return nullptr;
    }
    figure->SetSortingLayer("Object");
    figure->SetSortingOrder(order);
    figure->GetTransform()->SetLocalPosition(place);
    figure->GetState().Play(0, animation, true);
    return figure;
}

void TurnIntoSoul(const CommonFighterFigure& fighter) {
    if (fighter.IsAlive()) return;
    Hang(fighter, "soul", "spirit-idle", {-0.35f, -0.25f}, SoulOrder);
    BaseFigureController* figure = fighter.GetFigure();
    if (!figure) return;
    figure->SetGhostMode(true);
    figure->SetSortingOrder(GhostOrder);
    // Hides that the body is gone from one moment to the next.
    const auto layout = Layout::Get("effects/vanish");
    SceneObject* puff = layout ? layout->Create(fighter.GetObject()) : nullptr;
    if (puff) Later::Call(1, {puff, [puff] { puff->Destroy(); }});
}

} // namespace

void FighterMarks::AddLastStand(CommonFighterFigure& fighter) {
    auto* figure = Hang(fighter, "last-stand", "animation", {-0.15f, 0.4f}, LastStandOrder);
    if (figure) figure->GetTransform()->SetLocalScale({1.1f, 1.1f});
}

void FighterMarks::AddSoul(CommonFighterFigure& fighter) {
    if (FighterIdUtil::IsNonPlayerId(fighter.GetFighterId())) {
        fighter.EnterDead();
        Later::Call(SecondsToVanish, {&fighter, [&fighter] {
                                          if (!fighter.IsAlive()) fighter.GetObject()->SetActive(false);
                                      }});
        return;
    }
    // Who was just struck is seen being hurt first.
    const bool isHurt = fighter.GetFigure() && fighter.GetFigure()->HasQueuedCommands();
    Later::Call(isHurt ? SecondsOfPain : 0, {&fighter, [&fighter] { TurnIntoSoul(fighter); }});
}
