#pragma once

#include "engine/core/Component.h"

#include <vector>

class Label;
class LocalizedText;
class PvEChimeraInfoCellView;
struct CampaignStageData;

/// Shows the chosen stage's name, the stars won there, and its enemies.
class LevelInfoController : public Component {
public:
    void SetInfo(const CampaignStageData& stage, int stars);

private:
    friend Reflection;

    Ref<Label> levelNameText;
    Ref<LocalizedText> enemyCountText;
    std::vector<Ref<SceneObject>> starFills;
    std::vector<Ref<PvEChimeraInfoCellView>> enemyAvatars;
};
