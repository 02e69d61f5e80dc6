#pragma once

#include "engine/core/Component.h"

class InputField;

/// Lets developers send any JSON to the battle server. It is only there if the player has enabled it before
/// the battle, and never in production.
class BattleDebugLayer : public Component {
public:
    // The setting is stored on the device, separately for each player.
    static bool IsDebugPanelEnabled();
    static void SetDebugPanelEnabled(bool isOn);

    // Called by the layout's buttons
    void OnClickShowHide();
    void OnClickSend();

protected:
    void OnCreated() override;

private:
    friend Reflection;

    Ref<SceneObject> panel;
    Ref<InputField> inputData; ///< takes a JSON object
};
