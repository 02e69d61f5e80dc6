#pragma once

#include "engine/core/Component.h"

class CommonUIEffect;
class Image;

/// Announces the blood moon, under which battles that take too long are brought to their end: all creatures
/// lose HP after each round, every time more. The moon flashes when it rises and whenever it hurts; a sign
/// with an explanation stays.
class BloodmoonCurveHandle : public Component {
public:
    // For the layout's button
    void ShowTip();

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    friend Reflection;

    void BeginRush();
    void TriggerRush();
    void Flash(bool isDimmed);
    void EndFlash();

    Ref<SceneObject> rootLayer;
    Ref<SceneObject> tipLayer;
    Ref<Image> dimImage;
    Ref<CommonUIEffect> triggerImage;
};
