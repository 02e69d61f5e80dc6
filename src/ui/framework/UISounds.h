#pragma once

#include "ui/framework/LayerType.h"

/// Plays the sounds of the interface: clicks, refusals, and views that open or close. If one touch has
/// several effects, only the last one's sound is played.
namespace UISounds {

void OnViewOpens(LayerType layer);
void OnViewCloses(LayerType layer);

} // namespace UISounds
