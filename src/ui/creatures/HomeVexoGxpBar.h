#pragma once

#include "engine/core/Component.h"

#include <string>
#include <vector>

class Image;
class Label;
class Slider;

/// How much experience a creature has gained today, and its level. It follows the store, in which somebody
/// else sees to it that the creature is known; until then it is empty.
class HomeVexoGxpBar : public Component {
public:
    /// Shows the bar, too.
    void Setup(int vexoId);
    void Setup(const std::string& vexoId);

    /// Asks for those that the store doesn't know yet.
    static void FetchUnknown(const std::vector<int>& vexoIds);

protected:
    void OnFirstFrame() override;

private:
    friend Reflection;

    void OnFillData();

    // The share of what it can gain, in either shape
    Ref<Image> fill;
    Ref<Slider> slider;
    Ref<Label> lv;
    Ref<Label> gxpGained;
    /// It has all it needs for the next level but the player's word.
    Ref<SceneObject> ascend;

    int vexoId = 0;
};
