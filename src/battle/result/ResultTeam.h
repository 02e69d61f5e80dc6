#pragma once

#include "engine/core/Component.h"
#include "models/battle/BattleResultType.h"

#include <vector>

class Image;
class Label;
class Vexo2dSkeletonGraphic;
struct BattleGameInfo;

/// The first page after a battle: how it ended, and the player's creatures, who show how they feel about it.
class ResultTeam : public Component {
public:
    void Show(const BattleGameInfo& battle, int team, BattleResultType result);

private:
    friend Reflection;

    Routine ActOut(std::vector<const char*> animations);

    Ref<SceneObject> podium; ///< for winners
    Ref<Image> banner;       ///< golden, unless there is nothing to celebrate
    Ref<Label> title;
    Ref<Label> words;
    std::vector<Ref<Vexo2dSkeletonGraphic>> memberHolders;
};
