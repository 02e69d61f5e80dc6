#pragma once

/// The classes of creatures. Don't rename or renumber them: content and servers use these names and numbers.
enum class CharacterClass { beast, bug, bird, plant, aquatic, reptile, mech, dawn, dusk, none };
