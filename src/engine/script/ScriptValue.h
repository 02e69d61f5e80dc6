#pragma once

#include "engine/data/Json.h"

struct lua_State;

/// Converts values between Lua and JSON. A table with a first item becomes a list, and any other a map. An
/// empty one becomes a list.
namespace ScriptValue {

/// Adds map() to the program whose variables are on top of the stack. The tables that it creates keep the
/// order of their keys.
void AddMaps(lua_State* lua);

void Push(lua_State* lua, const Json& value);

/// Throws std::invalid_argument if the value is a function, or a table that is too large or too deep.
Json Read(lua_State* lua, int index);

} // namespace ScriptValue
