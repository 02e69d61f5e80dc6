#pragma once

#include "engine/core/Component.h"

class CommonUIEffect;
class Image;

/// Announces the blood moon, which ends battles that take too long: after each round, all creatures lose HP,
/// and more each time. The moon flashes when it rises and whenever it takes HP. An icon stays, and opens an
/// explanation when tapped.
class BloodmoonCurveHandle : public Component {
public:
    // Called by the layout's button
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
