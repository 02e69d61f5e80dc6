#pragma once

#include "engine/core/Type.h"
#include "engine/data/Json.h"

/// Creates a value of a type from external JSON, such as a script's arguments or a remote change of a screen.
/// If the type has a text form, as colours do, the JSON may be that text. Numbers lose their fraction if the
/// type is an integer. Throws std::invalid_argument if the text form is invalid or the type can't be created.
/// Anything else that doesn't fit is logged, and the value keeps its default.
Any MakeJsonArgument(const Type& type, Json given);
