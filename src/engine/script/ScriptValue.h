#pragma once

#include "engine/data/Json.h"

struct lua_State;

/// Converts values between Lua and JSON. A table with an item at index 1 becomes a list, and so does an empty
/// table. All other tables become maps, and so do all that map() has created.
namespace ScriptValue {

/// Adds map() to the program whose variables are on top of the stack. The tables that it creates keep the
/// order of their keys.
void AddMaps(lua_State* lua);

void Push(lua_State* lua, const Json& value);

/// Throws std::invalid_argument if the value contains a function, is too large, or is nested too deeply.
Json Read(lua_State* lua, int index);

} // namespace ScriptValue
