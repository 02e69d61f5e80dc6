#pragma once

#include "engine/core/Type.h"
#include "engine/data/Json.h"

/// Makes a value of a type from JSON that comes from outside, such as a script's arguments or a server's
/// changes of a screen. What has a text form, such as a colour, may be written so; numbers lose their
/// fraction where only whole ones fit. Throws std::invalid_argument for what is no value of the type.
Any MakeJsonArgument(const Type& type, Json given);
