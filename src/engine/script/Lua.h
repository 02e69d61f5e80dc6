#pragma once

// Lua, built as C++: its errors are exceptions and run destructors. That library exports C names on some
// systems and C++ names on others; CMakeLists.txt finds out.
#ifdef LUA_EXPORTS_C_NAMES
#include <lua.hpp>
#else
#include <lauxlib.h>
#include <lua.h>
#include <lualib.h>
#endif
