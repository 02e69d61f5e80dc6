#pragma once

#include "engine/core/Component.h"
#include "models/battle/BattleResultType.h"

#include <vector>

class Image;
class Label;
class Vexo2dSkeletonGraphic;
struct BattleGameInfo;

/// The first page after a battle: the result, and the player's creatures, which celebrate or mourn.
class ResultTeam : public Component {
public:
    void Show(const BattleGameInfo& battle, int team, BattleResultType result);

private:
    friend Reflection;

    Routine ActOut(std::vector<const char*> animations);

    Ref<SceneObject> podium; ///< Shown after a victory
    Ref<Image> banner;       ///< Golden, but muted after a defeat
    Ref<Label> title;
    Ref<Label> words;
    std::vector<Ref<Vexo2dSkeletonGraphic>> memberHolders;
};
