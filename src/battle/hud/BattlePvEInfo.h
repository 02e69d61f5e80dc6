#pragma once

#include "battle/flow/BattleEventInfo.h"
#include "engine/core/Component.h"

class CardBattlePvEProcess;
class Label;

/// Which stage the player is in, and how far he has come.
class BattlePvEInfo : public Component {
protected:
    void OnCreated() override;

private:
    friend Reflection;

    void Show(const PvEProcessInfo& info);

    Ref<Label> mapNameText;
    Ref<CardBattlePvEProcess> sceneProcess;
};
