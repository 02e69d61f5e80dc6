#pragma once

class Component;

/// Gets skill and buff effects ready for a battle: their size, where they come from, and their sounds, which
/// the given component waits for. Without it there are no effects.
void InitVFX(Component& battle);
