#pragma once

#include "engine/core/SceneObject.h"

/// Mends and changes screens as the configuration says, without a new client (see DynamicUiConfig): whenever
/// a view is shown or hidden, and in each new scene. Servers may set what is `Open` in a component's
/// description and nothing else, and nothing at all where the player decides about money (IMoneyQuestion) or
/// on what may lie over that, such as toasts and tips. What they may not is told in the log.
namespace DynamicUIManager {

/// Changes a view or a root object by all that is meant for one of its name.
void Process(SceneObject& root);

} // namespace DynamicUIManager
