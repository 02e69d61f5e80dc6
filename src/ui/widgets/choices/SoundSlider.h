#pragma once

#include "engine/core/Component.h"

class Image;
class Label;
class Slider;

/// A volume from 0 to 100 percent, as a slider, a number and a picture that is lit while there is any sound.
class SoundSlider : public Component {
public:
    /// Shows the owner's own value. Until then the player's changes count for nothing.
    void SyncValue(int value);

    /// The player changed it.
    Callback<int> onValueChanged;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend Reflection;

    void OnSliderValueChanged();
    void RefreshDisplay();
    int GetPercent() const;

    Ref<Slider> slider;
    Ref<Label> valueText;
    Ref<Image> onImage;
    bool isSkipSyncInput = true;
};
