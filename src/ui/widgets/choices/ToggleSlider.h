#pragma once

#include "engine/core/Component.h"

#include <vector>

class Image;

/// Lights images while the toggle on its object is on.
class ToggleSlider : public Component {
public:
    bool IsOn() const;
    void SetOn(bool value);

    /// In the frame after a change, whoever made it.
    Callback<bool> onValueChanged;

    /// Shows the toggle's state as it is and tells nobody.
    void SyncValue();

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    friend Reflection;

    std::vector<Ref<Image>> highlights;
    bool lastValue = false;
};
