#pragma once

#include "engine/core/Component.h"

#include <string>
#include <vector>

class Image;
class Label;
class Slider;

/// Shows how much experience a creature has gained today, and its level. It updates when the store changes,
/// but doesn't load anything itself. Until the store knows the creature's experience, the bar is empty.
class HomeVexoGxpBar : public Component {
public:
    /// Sets the creature, and activates the bar.
    void Setup(int vexoId);
    void Setup(const std::string& vexoId);

    /// Requests the experience of those creatures that the store doesn't know yet.
    static void FetchUnknown(const std::vector<int>& vexoIds);

protected:
    void OnFirstFrame() override;

private:
    friend Reflection;

    void OnFillData();

    // Both show how much of the possible experience the creature has gained.
    Ref<Image> fill;
    Ref<Slider> slider;
    Ref<Label> lv;
    Ref<Label> gxpGained;
    /// Active if the creature has enough experience for the next level, but needs the player's confirmation.
    Ref<SceneObject> ascend;

    int vexoId = 0;
};
