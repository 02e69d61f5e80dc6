#pragma once

/// The kinds of creatures. Genes, content and servers call them by these names and numbers.
enum class CharacterClass { beast, bug, bird, plant, aquatic, reptile, mech, dawn, dusk, none };
