#pragma once

#include "engine/platform/GreyPicture.h"

#include <memory>

/// A camera that is on for as long as this object exists.
class Camera {
public:
    /// Opens the device's camera; returns null if there is none. On Linux, the picture file that
    /// $CLIENT_CAMERA names takes its place. The file may be replaced at any time.
    static std::unique_ptr<Camera> Open();

    virtual ~Camera() = default;

    /// Returns what the camera sees now; an empty picture if it sees nothing.
    virtual GreyPicture Look() = 0;
};
