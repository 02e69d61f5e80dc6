#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

class Image;

/// Lets a pattern drift slowly over a background, for ever:
///
///     <image rect="fill" color="accent-dark" type="RectMask, MovingDecoordController">
///       <image id="root" rect="fill" sprite="backgrounds/pattern" image-type="Tiled"/>
///     </image>
class MovingDecoordController : public Component {
protected:
    void OnFrame() override;

private:
    friend Reflection;

    /// Fills this object, repeating its sprite.
    Ref<Image> root;
    Vec2 drift;
};
