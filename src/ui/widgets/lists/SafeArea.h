#pragma once

#include "engine/core/Component.h"

/// Marks objects that a phone's notch mustn't cover. It doesn't move them.
class SafeArea : public Component {};

/// Marks objects that a notch may cover. It doesn't move them either.
class FullArea : public Component {};
