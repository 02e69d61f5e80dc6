#pragma once

#include "engine/core/Component.h"

class Image;
class Label;
class Slider;

/// Controls a volume from 0 to 100 percent. Shows it as a slider, a number, and an image that is only visible
/// if the sound isn't off.
class SoundSlider : public Component {
public:
    /// Shows this volume without calling onValueChanged. The player's changes are ignored before that.
    void SyncValue(int value);

    /// The player has changed the volume.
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
