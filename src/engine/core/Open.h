#pragma once

#include "engine/core/Reflect.h"

/// Like FIELDS, for what data from outside may set as well: how widgets look and where they are, never what
/// they do with the player's money or account.
#define OPEN_FIELDS(...) REFLECT_EACH(OPEN_FIELD, __VA_ARGS__)
#define OPEN_FIELD(name) FIELD(name).Open()
