#pragma once

#include "engine/animation/Ease.h"
#include "engine/core/Callback.h"
#include "engine/core/Component.h"

#include <string>
#include <vector>

class SpriteRenderer;

/// The times of day in which the ruin is shown. Layouts and folders of sprites are named after them.
enum class ParallaxType { None = -1, Day, Night, BloodMoon, Count };

/// The ruin behind adventure battles, at one time of day. Its layers slide to the left from wave to wave, and
/// near layers move further than distant ones. ParallaxGroup has one of these for each ParallaxType.
class MorvaleRuinParallax : public Component {
public:
    struct Item {
        std::string address; ///< the sprite's name, in the ParallaxType's folder on the sheet "battle-field"
        Ref<SpriteRenderer> render;
        float speed = 0; ///< how many steps the layer moves per wave; 0 if it keeps its place
        float originX = 0;
        int originSortingOrder = 0;
    };

    /// Makes the layers wide enough for this many waves. One step is `scale` times the screen's width.
    virtual void Init(ParallaxType type, int waves, float scale);
    /// Loads the sprites when called for the first time, and calls back if none is missing. Later calls
    /// always call back.
    virtual void FillSprites(Callback<> onFilled);
    /// Slides the layers to their positions for `wave`, and calls `onComplete` for each one that has arrived.
    /// If `isShown` is true, the ruin fades in meanwhile; if not, it fades out after another has faded in.
    virtual void MoveTo(bool isShown, float wave, float duration, Ease ease, Callback<> onComplete);
    virtual void SetAlpha(float alpha);
    /// Sets the order to which the layers' own sorting orders are added.
    virtual void SetSortingOrder(int order);

private:
    friend Reflection;

    /// Aligns the front layer with the lower edge of the screen, whatever the screen's shape.
    void AlignFrontLayer();

    std::vector<Item> items; ///< from back to front
    ParallaxType parallaxType = ParallaxType::None;
    float stepWidth = 0; ///< in the layers' own units
    bool filledSprites = false;
};
