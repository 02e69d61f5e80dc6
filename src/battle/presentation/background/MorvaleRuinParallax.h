#pragma once

#include "engine/animation/Ease.h"
#include "engine/core/Callback.h"
#include "engine/core/Component.h"

#include <string>
#include <vector>

class SpriteRenderer;

/// The lights in which the ruin is seen. Layouts and pictures are called like them.
enum class ParallaxType { None = -1, Day, Night, BloodMoon, Count };

/// The ruin behind an adventure's battle, in one light. Its layers slide to the left as the battle goes from
/// wave to wave, near ones further than far ones. ParallaxGroup has one of these for each light.
class MorvaleRuinParallax : public Component {
public:
    /// One layer.
    struct Item {
        std::string address; ///< its picture, in the folder of the light on the sheet "battle-field"
        Ref<SpriteRenderer> render;
        float speed = 0; ///< how many steps it goes in a wave; 0 stays where its layout has it
        float originX = 0;
        int originSortingOrder = 0;
    };

    /// Makes the layers long enough for so many waves. A step is a share of the screen's width.
    virtual void Init(ParallaxType type, int waves, float scale);
    /// Gets the pictures when it is first asked to, and calls back once all are there. When one is missing
    /// it doesn't, the first time.
    virtual void FillSprites(Callback<> onFilled);
    /// Comes into sight, or goes once another has come, on the way to the wave. Calls back for each layer
    /// that has arrived there.
    virtual void MoveTo(bool isShown, float wave, float duration, Ease ease, Callback<> onComplete);
    virtual void SetAlpha(float alpha);
    /// Added to the layers' own orders.
    virtual void SetSortingOrder(int order);

private:
    friend Reflection;

    /// The foremost layer grows from the screen's lower edge, whatever the screen's shape.
    void AlignFrontLayer();

    std::vector<Item> items; ///< from back to front
    ParallaxType parallaxType = ParallaxType::None;
    float stepWidth = 0; ///< in units of the layers
    bool filledSprites = false;
};
