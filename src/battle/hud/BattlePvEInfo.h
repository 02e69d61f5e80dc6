#pragma once

#include "battle/flow/BattleEventInfo.h"
#include "engine/core/Component.h"

class CardBattlePvEProcess;
class Label;

/// Shows the name of the stage or tower, and the player's progress in it.
class BattlePvEInfo : public Component {
protected:
    void OnCreated() override;

private:
    friend Reflection;

    void Show(const PvEProcessInfo& info);

    Ref<Label> mapNameText;
    Ref<CardBattlePvEProcess> sceneProcess;
};
