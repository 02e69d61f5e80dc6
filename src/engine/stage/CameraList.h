#pragma once

#include <vector>

class SceneCamera;

/// The enabled cameras, in the order in which they were enabled.
std::vector<SceneCamera*>& CameraList();
