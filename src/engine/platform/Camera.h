#pragma once

#include "engine/platform/GreyPicture.h"

#include <memory>

/// A camera that is switched on for as long as it exists.
class Camera {
public:
    /// The device's camera, or none when it has none. On Linux a picture file stands in for it, the one that
    /// $CLIENT_CAMERA names: it may be replaced while the client looks.
    static std::unique_ptr<Camera> Open();

    virtual ~Camera() = default;

    /// What the camera sees now; an empty picture while it sees nothing.
    virtual GreyPicture Look() = 0;
};
