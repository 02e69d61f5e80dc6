#pragma once

#include "engine/core/Reflect.h"

/// Like FIELDS, but data from outside (remote patches and scripts) may set these fields, too. Use it for how
/// widgets look and where they are, never for what they do with the player's money or account.
#define OPEN_FIELDS(...) REFLECT_EACH(OPEN_FIELD, __VA_ARGS__)
#define OPEN_FIELD(name) FIELD(name).Open()
