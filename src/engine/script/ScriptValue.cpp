#include "engine/script/ScriptValue.h"

#include "engine/script/Lua.h"

#include <algorithm>
#include <stdexcept>

namespace {

/// The name of the function that creates ordered maps, both for programs and in Lua's registry.
constexpr char MapKey[] = "map";

constexpr char MapSource[] = R"(
local setmetatable, rawset, rawget = ...
return function()
    local order, known = {}, {}
    local function add(map, key, value)
        if not known[key] then order[#order + 1] = key end
        known[key] = true
        rawset(map, key, value)
    end
    local function walk(map)
        local i = 0
        return function()
            while i < #order do
                i = i + 1
                local value = rawget(map, order[i])
                if value ~= nil then return order[i], value end
            end
        end
    end
    return setmetatable({}, {order = order, __newindex = add, __pairs = walk})
end
)";

/// Converts Lua values to JSON, up to a limit. Even a small table could become endless, since it can contain
/// itself, or a long text a thousand times.
class Reader {
public:
    explicit Reader(lua_State* lua)
        : lua(lua) {}

    Json Read(int index) {
        Spend(sizeof(Json));
        switch (lua_type(lua, index)) {
        case LUA_TNONE:
        case LUA_TNIL:
            return nullptr;
        case LUA_TBOOLEAN:
            return lua_toboolean(lua, index) != 0;
        case LUA_TNUMBER:
            if (lua_isinteger(lua, index)) return lua_tointeger(lua, index);
            return lua_tonumber(lua, index);
        case LUA_TSTRING:
            return ReadText(index);
        case LUA_TTABLE:
            return ReadTable(lua_absindex(lua, index));
        default:
            throw std::invalid_argument("can't pass a function to the client");
        }
    }

private:
    void Spend(std::size_t bytes) {
        if (bytes > left) throw std::invalid_argument("the value is too large");
        left -= bytes;
    }

    std::string ReadText(int index) {
        std::size_t size = 0;
        const char* text = lua_tolstring(lua, index, &size);
        Spend(size);
        return {text, size};
    }

    Json ReadTable(int table) {
        ++depth;
        if (depth > 50) throw std::invalid_argument("the value is nested too deeply");
        luaL_checkstack(lua, 5, nullptr);
        Json json = ReadContent(table);
        --depth;
        return json;
    }

    Json ReadContent(int table) {
        const bool isOrdered = luaL_getmetafield(lua, table, "order") != LUA_TNIL;
        if (isOrdered) return ReadOrdered(table);
        const bool isList = lua_rawlen(lua, table) > 0;
        return isList ? ReadList(table) : ReadMap(table);
    }

    Json ReadList(int table) {
        std::vector<Json> items;
        for (lua_Unsigned i = 1; i <= lua_rawlen(lua, table); ++i) {
            lua_rawgeti(lua, table, static_cast<lua_Integer>(i));
            items.push_back(Read(-1));
            lua_pop(lua, 1);
        }
        return Json::List(std::move(items));
    }

    /// Lua doesn't keep the order of these keys, so they are sorted.
    Json ReadMap(int table) {
        std::vector<Json::Member> members;
        lua_pushnil(lua); // lua_next replaces it by the first key
        while (lua_next(lua, table)) {
            members.emplace_back(ReadKey(-2), Read(-1));
            lua_pop(lua, 1);
        }
        if (members.empty()) return Json::List(); // Lua can't tell an empty list from an empty map
        std::ranges::sort(members, {}, &Json::Member::first);
        Json map = Json::Object();
        for (auto& [key, value] : members) map.Set(key, std::move(value));
        return map;
    }

    /// Expects the list of keys on top of the stack, and removes it.
    Json ReadOrdered(int table) {
        const int order = lua_gettop(lua);
        Json map = Json::Object();
        for (lua_Unsigned i = 1; i <= lua_rawlen(lua, order); ++i) {
            lua_rawgeti(lua, order, static_cast<lua_Integer>(i));
            const std::string key = ReadKey(-1);
            // This replaces the key on the stack with its value.
            if (lua_rawget(lua, table) != LUA_TNIL) map.Set(key, Read(-1));
            lua_pop(lua, 1);
        }
        lua_pop(lua, 1);
        return map;
    }

    std::string ReadKey(int index) {
        if (!lua_isstring(lua, index)) throw std::invalid_argument("keys must be texts or numbers");
        // Converts a copy, since changing a number key to text would confuse lua_next.
        lua_pushvalue(lua, index);
        std::string key = ReadText(-1);
        lua_pop(lua, 1);
        return key;
    }

    lua_State* lua;
    std::size_t left = 16u << 20;
    int depth = 0;
};

} // namespace

void ScriptValue::AddMaps(lua_State* lua) {
    if (lua_getfield(lua, LUA_REGISTRYINDEX, MapKey) == LUA_TNIL) {
        lua_pop(lua, 1);
        // The source takes these three functions and returns the one that creates maps.
        luaL_loadstring(lua, MapSource);
        for (const char* needed : {"setmetatable", "rawset", "rawget"}) lua_getglobal(lua, needed);
        lua_call(lua, 3, 1);
        lua_pushvalue(lua, -1);
        lua_setfield(lua, LUA_REGISTRYINDEX, MapKey);
    }
    lua_setfield(lua, -2, MapKey); // in the table that was on top when AddMaps was called
}

void ScriptValue::Push(lua_State* lua, const Json& value) {
    luaL_checkstack(lua, 5, nullptr);
    switch (value.GetKind()) {
    case Json::Kind::Absent:
    case Json::Kind::Null:
        return lua_pushnil(lua);
    case Json::Kind::Bool:
        return lua_pushboolean(lua, value.Bool());
    case Json::Kind::Integer:
        return lua_pushinteger(lua, value.Integer());
    case Json::Kind::Unsigned:
    case Json::Kind::Float:
        return lua_pushnumber(lua, value.Number());
    case Json::Kind::Text:
        lua_pushlstring(lua, value.Text().data(), value.Text().size());
        return;
    case Json::Kind::List:
        lua_createtable(lua, static_cast<int>(value.Count()), 0);
        for (std::size_t i = 0; i < value.Count(); ++i) {
            Push(lua, value[i]);
            lua_rawseti(lua, -2, static_cast<lua_Integer>(i + 1));
        }
        return;
    case Json::Kind::Object:
        lua_getfield(lua, LUA_REGISTRYINDEX, MapKey);
        lua_call(lua, 0, 1); // returns an empty map that keeps the order of its keys
        for (const auto& [key, member] : value.Members()) {
            lua_pushlstring(lua, key.data(), key.size());
            Push(lua, member);
            lua_settable(lua, -3);
        }
        return;
    }
}

Json ScriptValue::Read(lua_State* lua, int index) {
    return Reader(lua).Read(index);
}
