#pragma once

class SceneObject;

namespace CardFan {

/// Brings the cards of a holder nearer to their places in a centred row, by this share of the way. They lie
/// as far apart as they may, but all of them within the width.
void Arrange(const SceneObject& holder, float width, float maxSpacing, float share = 1);

} // namespace CardFan
