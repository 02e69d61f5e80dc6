#pragma once

class World;

/// For /practice/fill.
namespace Towers {

/// Builds so many more floors upon the first tower.
void Fill(World& world, int count);

} // namespace Towers
