#pragma once

#include "engine/core/Component.h"

#include <vector>

class Image;

/// Shows images while the toggle on its object is on.
class ToggleSlider : public Component {
public:
    bool IsOn() const;
    void SetOn(bool value);

    /// Called in the next frame after a change, whether the player or code has made it.
    Callback<bool> onValueChanged;

    /// Updates the images without calling onValueChanged.
    void SyncValue();

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    friend Reflection;

    std::vector<Ref<Image>> highlights;
    bool lastValue = false;
};
