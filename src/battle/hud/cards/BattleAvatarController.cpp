/*
 * Builds the small portrait of a fighter from a figure that the object factory creates by address.
 * SetInfo derives the address, tries to create the face, and otherwise subscribes CreateFace to
 * changes of the genes data. The holder is scaled and moved rather than the figure, so the framing
 * also fits a face that arrives later.
 */
#include "battle/hud/cards/BattleAvatarController.h"

#include "app/kit/Locator.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/stage/SkeletonFigure.h"
#include "engine/ui/Label.h"
#include "models/creatures/FighterIdUtil.h"
#include "models/creatures/GenesData.h"
#include "store/GameServerAPI.h"
#include "ui/figures/BattleObjectFactory.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

REFLECT(BattleAvatarController, Component) {
    FIELDS(avatarHolder, orderText);
}

namespace {

/// The position and scale at which a figure's face fills the avatar.
struct Portrait {
    // Figures that share a framing; unused entries stay empty.
    std::array<std::string_view, 3> names;
    Vec2 place;
    float scale;
};
constexpr Portrait chimeraPortraits[] = {
    {{"slime-s1", "slime-s8"}, {0, -32}, 1},
    {{"slime-s2", "slime-s9"}, {0, -62}, 0.9f},
    {{"slime-s3", "slime-s10"}, {0, -60}, 0.75f},
    {{"slime-s4", "slime-s11"}, {0, -64}, 0.85f},
    {{"slime-s5"}, {0, -36}, 1},
    {{"slime-s6", "slime-s12"}, {0, -52}, 0.6f},
    {{"slime-s7", "slime-s13", "slime-s14"}, {0, -86}, 1},
};
// For figures that aren't listed above, which includes the vexos.
constexpr Portrait defaultPortrait = {{}, {10, -64}, 1.5f};

const Portrait& FindPortrait(const std::string& chimeraName) {
    for (const Portrait& portrait : chimeraPortraits) {
        if (std::ranges::count(portrait.names, chimeraName) > 0) return portrait;
    }
    return defaultPortrait;
}

// Chimeras are addressed by name. Vexos are addressed by id, and those with custom genes carry
// them in the address, so that their look doesn't depend on the id alone.
std::string GetAddress(const std::string& id, const std::string& customGenes) {
    if (FighterIdUtil::IsNonPlayerId(id)) return "fighterui://chimera/" + FighterIdUtil::GetChimeraName(id);
    if (customGenes.empty()) return "fighterui://vexo2d/" + id;
    return fmt::format("fighterui://vexo2dgenes/{}/{}", id, customGenes);
}

} // namespace

void BattleAvatarController::SetInfo(const std::string& fighterId, const std::string& customGenes,
                                     bool isAlly) {
    figureAddress = GetAddress(fighterId, customGenes);
    CreateFace();
    // If there's no face, the fighter's genes aren't known yet.
    if (!face) GameServerAPI::RegisterStateChangeEvent<GenesData>(this, &BattleAvatarController::CreateFace);

    const Portrait& portrait = FindPortrait(FighterIdUtil::GetChimeraName(fighterId));
    // A negative horizontal scale mirrors the figure, and the offset must change sign with it.
    // With the default portrait, an ally gets the position (-10, -64) and the scale (-1.5, 1.5).
    const float facing = isAlly ? -1 : 1;
    avatarHolder->SetAnchoredPosition({portrait.place.x * facing, portrait.place.y});
    avatarHolder->SetLocalScale({portrait.scale * facing, portrait.scale});
}

void BattleAvatarController::CreateFace() {
    // The genes data can change many times, and only the first success may add a figure.
    if (face) return;
    SceneObject* figure = Locator<BattleObjectFactory>::Instance()->Create(figureAddress);
    if (!figure) return;
    figure->SetParent(avatarHolder->GetObject(), false);
    // Also finds inactive figures, because the hand may be hidden.
    face = figure->GetComponentInChildren<SkeletonFigure>(true);
    if (face) {
        // The portrait is a still picture.
        face->SetFrozen(true);
    } else {
        // A figure without a skeleton can't serve as a face. It is removed, so that later attempts
        // don't pile up figures in the holder.
        figure->DestroyNow();
    }
}

void BattleAvatarController::SetOrder(int order) {
    orderText->SetText(std::to_string(order));
    // The label's parent is switched, so that whatever surrounds the number disappears with it.
    orderText->GetObject()->GetParent()->SetActive(order > 0);
}
