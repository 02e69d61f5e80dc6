#pragma once

#include "engine/data/Json.h"

struct lua_State;

/// Carries values between a program and the client. A table with a first item is a list, another one a map;
/// an empty one counts as a list.
namespace ScriptValue {

/// Makes map() known to the program whose variables are on top of the stack: tables that keep their keys'
/// order.
void AddMaps(lua_State* lua);

void Push(lua_State* lua, const Json& value);

/// Throws std::invalid_argument for what can't be carried: functions, and tables too large or too deep.
Json Read(lua_State* lua, int index);

} // namespace ScriptValue
