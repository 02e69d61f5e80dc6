#pragma once

#include "engine/core/Component.h"

class InputField;

/// Lets developers send the battle server whatever they write. Never in production, and only for a player who
/// has it switched on before the battle.
class BattleDebugLayer : public Component {
public:
    // The player's switch, kept on the device.
    static bool IsDebugPanelEnabled();
    static void SetDebugPanelEnabled(bool isOn);

    // For the layout's buttons
    void OnClickShowHide();
    void OnClickSend();

protected:
    void OnCreated() override;

private:
    friend Reflection;

    Ref<SceneObject> panel;
    Ref<InputField> inputData; ///< a JSON object
};
