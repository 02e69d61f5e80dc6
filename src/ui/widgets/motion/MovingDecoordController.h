#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

class Image;

/// Makes a pattern drift slowly and endlessly across a background:
///
///     <image rect="fill" color="accent-dark" type="RectMask, MovingDecoordController">
///       <image id="root" rect="fill" sprite="backgrounds/pattern" image-type="Tiled"/>
///     </image>
class MovingDecoordController : public Component {
protected:
    void OnFrame() override;

private:
    friend Reflection;

    /// The pattern: an image that fills this object with copies of its sprite.
    Ref<Image> root;
    Vec2 drift;
};
