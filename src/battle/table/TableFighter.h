#pragma once

#include "engine/core/Component.h"

class Image;
class Label;
class RustBattleState;
class BattleCards;
struct BattleGameInfo;
struct FighterState;

/// All numbers of a creature, on the BattleTable.
class TableFighter : public Component {
public:
    void Show(const FighterState& fighter, const RustBattleState& battle, const BattleCards& cards,
              const BattleGameInfo& header);

private:
    friend Reflection;

    Ref<Image> avatar;
    Ref<Label> number; ///< By which the turns call it.
    Ref<Label> hp;
    Ref<Label> shield;
    Ref<Label> attack;
    Ref<Label> speed;
    Ref<Label> skill;
    Ref<Label> morale;
    Ref<Label> effects; ///< How many others there are, such as poison.
};
