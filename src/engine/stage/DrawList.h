#pragma once

#include <vector>

class Drawable;

/// All enabled Drawables, from back to front.
namespace DrawList {

void Add(Drawable* drawable);
void Remove(Drawable* drawable);
/// Call this if the sorting order or the tree has changed.
void SortLater();

const std::vector<Drawable*>& Get();

} // namespace DrawList
