/*
 * Fills the panel in one pass over the stage's waves, which counts the enemies and collects their
 * distinct types for the avatars.
 */
#include "modes/adventure/LevelInfoController.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "localization/LocalizedText.h"
#include "models/battle/MorvaleCampaignData.h"
#include "modes/adventure/PvEChimeraInfoCellView.h"

#include <fmt/format.h>

#include <functional>
#include <set>

REFLECT(LevelInfoController, Component) {
    FIELDS(levelNameText, enemyCountText, starFills, enemyAvatars);
}

void LevelInfoController::SetInfo(const CampaignStageData& stage, int stars) {
    levelNameText->SetText(fmt::format("{} · {}", stage.index + 1, LocText::Get(stage.name)));
    for (int i = 0; i < std::ssize(starFills); ++i)
        starFills[static_cast<std::size_t>(i)]->SetActive(i < stars);

    std::size_t count = 0;
    // Repeated types merge here but still count as enemies: three chimeras of type 513 and one of
    // 256 give a count of 4 and two avatars, 513 first.
    std::set<int, std::greater<>> kinds; // the highest number first
    for (const CampaignSceneData& wave : stage.scenes) {
        count += wave.chimeraMembers.size();
        for (const CampaignMemberData& chimera : wave.chimeraMembers) kinds.insert(chimera.chimeraType);
    }
    enemyCountText->GetObject()->SetActive(count > 0);
    enemyCountText->SetTokens({static_cast<int>(count), static_cast<int>(stage.scenes.size())});
    auto kind = kinds.begin();
    // Cells left over are hidden. If there are more types than cells, those with the lowest
    // numbers are left out.
    for (const auto& avatar : enemyAvatars) {
        if (kind == kinds.end()) {
            avatar->Reset();
        } else {
            avatar->SetData(*kind);
            ++kind;
        }
    }
}
