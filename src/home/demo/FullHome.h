#pragma once

class SceneObject;

/// The home as it is when all screens are there. What stands in has the size of what will come.
namespace FullHome {

/// Takes every place that is still free.
void Fill(SceneObject& home);

} // namespace FullHome
