#pragma once

#include <vector>

class SceneCamera;

/// The cameras that are switched on, in the order in which that happened.
std::vector<SceneCamera*>& CameraList();
