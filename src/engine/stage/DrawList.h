#pragma once

#include <vector>

class Drawable;

/// Everything that can be seen, from back to front.
namespace DrawList {

void Add(Drawable* drawable);
void Remove(Drawable* drawable);
/// Call when the order or the tree changed.
void SortLater();

const std::vector<Drawable*>& Get();

} // namespace DrawList
