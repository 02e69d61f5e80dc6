#pragma once

class SceneObject;

/// Fills the home screen with placeholders, to see whether everything fits if every button is visible.
namespace FullHome {

/// Adds placeholders wherever a button is missing.
void Fill(SceneObject& home);

} // namespace FullHome
