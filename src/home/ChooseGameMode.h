#pragma once

#include "engine/core/Component.h"

#include <vector>

/// Lets the player pin a game mode, and shows the panel that starts the pinned mode directly from the home.
class ChooseGameMode : public Component {
public:
    /// Saves the pinned mode on this device, and shows it in every ChooseGameMode.
    static void PinQuickMode(int index);

    static Event<int> OnCurrentChanged;

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    friend Reflection;

    void OnPinChanged(int index);

    // Saved indices refer to this order: arena, adventure, tower, tournament, coliseum.
    std::vector<Ref<SceneObject>> quickModes;
    std::vector<Ref<SceneObject>> pinButtons;
};
