#pragma once

// Lua, compiled as C++, so its errors are exceptions and run destructors. The library exports C names on some
// systems and C++ names on others; CMakeLists.txt checks which.
#ifdef LUA_EXPORTS_C_NAMES
#include <lua.hpp>
#else
#include <lauxlib.h>
#include <lua.h>
#include <lualib.h>
#endif
