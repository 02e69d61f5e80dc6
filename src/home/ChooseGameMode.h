#pragma once

#include "engine/core/Component.h"

#include <vector>

/// Which way into battle the home offers in one touch: that of the mode which the player has pinned.
class ChooseGameMode : public Component {
public:
    /// Remembers it, also for the next start, and shows it in every chooser.
    static void PinQuickMode(int index);

    static Event<int> OnCurrentChanged;

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    friend Reflection;

    void OnPinChanged(int index);

    // Both in the order of which players have kept the numbers: arena, adventure, tower, tournament, coliseum
    std::vector<Ref<SceneObject>> quickModes;
    std::vector<Ref<SceneObject>> pinButtons;
};
