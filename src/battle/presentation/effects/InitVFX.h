#pragma once

class Component;

/// Prepares the effects of skills and buffs for a battle: their size, layouts and sounds. Without this call,
/// there are no effects. `battle` runs the routines that load the sounds.
void InitVFX(Component& battle);
