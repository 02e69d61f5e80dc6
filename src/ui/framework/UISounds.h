#pragma once

#include "ui/framework/LayerType.h"

/// What the interface sounds like: a click, a refusal, something that opens or closes. What a single touch
/// does makes one sound, that of its result.
namespace UISounds {

void OnViewOpens(LayerType layer);
void OnViewCloses(LayerType layer);

} // namespace UISounds
