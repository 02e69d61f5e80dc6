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

/// Where a figure has to stand, and how large, for its face to fill the picture.
struct Portrait {
    std::array<std::string_view, 3> names;
    Vec2 place;
    float scale;
};
constexpr Portrait chimeras[] = {
    {{"slime-s1", "slime-s8"}, {0, -32}, 1},
    {{"slime-s2", "slime-s9"}, {0, -62}, 0.9f},
    {{"slime-s3", "slime-s10"}, {0, -60}, 0.75f},
    {{"slime-s4", "slime-s11"}, {0, -64}, 0.85f},
    {{"slime-s5"}, {0, -36}, 1},
    {{"slime-s6", "slime-s12"}, {0, -52}, 0.6f},
    {{"slime-s7", "slime-s13", "slime-s14"}, {0, -86}, 1},
};
constexpr Portrait other = {{}, {10, -64}, 1.5f};

std::string GetAddress(const std::string& id, const std::string& customGenes) {
    if (FighterIdUtil::IsNonPlayerId(id)) return "fighterui://chimera/" + FighterIdUtil::GetChimeraName(id);
    return customGenes.empty() ? "fighterui://vexo2d/" + id
                               : fmt::format("fighterui://vexo2dgenes/{}/{}", id, customGenes);
}

} // namespace

void BattleAvatarController::SetInfo(const std::string& fighterId, const std::string& customGenes,
                                     bool isAlly) {
    address = GetAddress(fighterId, customGenes);
    ShowFace();
    if (!face) GameServerAPI::RegisterStateChangeEvent<GenesData>(this, &BattleAvatarController::ShowFace);

    const std::string name = FighterIdUtil::GetChimeraName(fighterId);
    const auto found = std::ranges::find_if(
        chimeras, [&](const Portrait& one) { return std::ranges::count(one.names, name) > 0; });
    const Portrait& portrait = found == std::end(chimeras) ? other : *found;
    const float facing = isAlly ? -1 : 1;
    avatarHolder->SetAnchoredPosition({portrait.place.x * facing, portrait.place.y});
    avatarHolder->SetLocalScale({portrait.scale * facing, portrait.scale});
}

void BattleAvatarController::ShowFace() {
    if (face) return;
    SceneObject* figure = Locator<BattleObjectFactory>::Instance()->Create(address);
    if (!figure) return;
    figure->SetParent(avatarHolder->GetObject(), false);
    face = figure->GetComponentInChildren<SkeletonFigure>(true); // the hand may be hidden
    face ? face->SetFrozen(true) : figure->DestroyNow();
}

void BattleAvatarController::SetOrder(int order) {
    orderText->SetText(std::to_string(order));
    orderText->GetObject()->GetParent()->SetActive(order > 0);
}
