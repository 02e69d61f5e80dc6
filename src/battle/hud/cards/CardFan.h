#pragma once

class SceneObject;

namespace CardFan {

/// Moves the cards in `holder` towards a centred row. `share` is the fraction of the remaining distance that
/// they move; 1 puts them in place at once. Cards are up to `maxSpacing` apart, and closer if the row would
/// be wider than `width`.
void Arrange(const SceneObject& holder, float width, float maxSpacing, float share = 1);

} // namespace CardFan
