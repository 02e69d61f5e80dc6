#pragma once

#include "engine/core/SceneObject.h"

/// Patches screens as the remote configuration says, without a new client (see DynamicUiConfig). Patches are
/// applied whenever a view is shown or hidden, and to each new scene.
///
/// Servers may only set and call members that REFLECT marks as `Open`. They can't change views that ask about
/// money (IMoneyQuestion), nor what may cover them, such as toasts and tooltips. Refused changes are logged.
namespace DynamicUIManager {

/// Applies all patches for the name of this view or root object.
void Process(SceneObject& root);

} // namespace DynamicUIManager
