#pragma once

#include "engine/core/Component.h"

/// Marks what must keep clear of a phone's notch. It keeps its layout's place on every screen.
class SafeArea : public Component {};

/// Marks what may lie under a notch. It keeps its layout's place, too.
class FullArea : public Component {};
