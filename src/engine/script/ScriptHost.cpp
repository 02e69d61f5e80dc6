#include "engine/script/ScriptHost.h"

#include "engine/data/JsonArgument.h"
#include "engine/data/JsonRecord.h"
#include "engine/data/Regex.h"
#include "engine/script/Lua.h"
#include "engine/script/ScriptValue.h"

#include <chrono>
#include <cmath>

namespace {

constexpr std::size_t MaxMemory = 32u << 20;
/// How many instructions run between two checks of the time. The time is also checked at every function call.
/// The number is low because a single instruction can take a millisecond.
constexpr int StepsBetweenLooks = 200;
/// The longest text that programs may search.
constexpr std::size_t MaxSearched = 10'000;
/// How many characters a program may write to the log. The rest is left out.
constexpr std::size_t MaxPrinted = 10'000;

/// The functions of Lua's libraries that programs may use. The others access files and the system, or can run
/// for a long time without a check of the time limit (patterns, string.rep, table.move and metatables).
struct Library {
    const char* name;
    lua_CFunction open;
    std::vector<const char*> functions;
};
const Library TextLibrary = {
    "string", luaopen_string, {"byte", "char", "format", "len", "lower", "reverse", "sub", "upper"}};
const Library Libraries[] = {
    {"_G",
     luaopen_base,
     {"assert", "error", "ipairs", "next", "pairs", "select", "tonumber", "tostring", "type"}},
    TextLibrary,
    {"table", luaopen_table, {"concat", "insert", "remove", "sort", "unpack"}},
    {"math",
     luaopen_math,
     {"abs", "ceil", "cos", "exp", "floor", "fmod", "huge", "log", "max", "min", "modf", "pi", "random",
      "sin", "sqrt", "tan", "tointeger", "type"}},
    {"utf8", luaopen_utf8, {"char", "codepoint", "len", "offset"}}};

struct Operation {
    Ref<Object> target;
    const Method* method;
    std::string name;
};

std::string TextAt(lua_State* lua, int index) {
    std::size_t size = 0;
    const char* text = luaL_checklstring(lua, index, &size);
    luaL_argcheck(lua, size <= MaxSearched, index, "the text is too long");
    return {text, size};
}

/// Replaces Lua's own pcall, which can be nested so deeply that it takes minutes to stop a program.
int CallProtected(lua_State* lua) {
    luaL_checkany(lua, 1);
    const bool isDone = lua_pcall(lua, lua_gettop(lua) - 1, LUA_MULTRET, 0) == LUA_OK;
    lua_pushboolean(lua, isDone);
    lua_insert(lua, 1);
    return lua_gettop(lua);
}

/// Calls Lua's own sort, which is in the upvalue, but always with a comparison function.
int Sort(lua_State* lua) {
    lua_settop(lua, 2);
    if (lua_isnil(lua, 2)) {
        // Pass "<" as a function, although it is the default. While Lua sorts, the time limit is only checked
        // when a function is called.
        lua_pushcfunction(lua, [](lua_State* lua) {
            lua_pushboolean(lua, lua_compare(lua, 1, 2, LUA_OPLT));
            return 1;
        });
        lua_replace(lua, 2);
    }
    lua_pushvalue(lua, lua_upvalueindex(1));
    lua_insert(lua, 1); // below its two arguments
    lua_call(lua, 2, 0);
    return 0;
}

int Match(lua_State* lua) {
    const std::string text = TextAt(lua, 1);
    const auto match = Regex(TextAt(lua, 2)).Find(text);
    if (!match) return 0;
    // Group 0 is the whole match, which is only returned if the pattern has no groups of its own.
    const std::size_t first = match->groups.size() > 1 ? 1 : 0;
    luaL_checkstack(lua, static_cast<int>(match->groups.size()), nullptr);
    for (std::size_t i = first; i < match->groups.size(); ++i)
        lua_pushlstring(lua, match->groups[i].data(), match->groups[i].size());
    return static_cast<int>(match->groups.size() - first);
}

int Replace(lua_State* lua) {
    const std::string with = TextAt(lua, 3);
    const std::string replaced =
        Regex(TextAt(lua, 2)).Replace(TextAt(lua, 1), [&](const Regex::Match&) { return with; });
    lua_pushlstring(lua, replaced.data(), replaced.size());
    return 1;
}

/// Returns the arguments in the operation's order. If there is only one, and it is a map whose keys are all
/// names of parameters, the arguments were passed by name.
std::vector<Json> ReadArguments(lua_State* lua, const Method& method) {
    const int count = lua_gettop(lua);
    std::vector<Json> given;
    given.reserve(static_cast<std::size_t>(count));
    for (int i = 1; i <= count; ++i) given.push_back(ScriptValue::Read(lua, i));
    if (given.size() != 1 || !given[0].IsObject()) return given;
    std::vector<Json> named;
    std::size_t found = 0;
    for (const Parameter& parameter : method.parameters) {
        named.push_back(given[0][parameter.name]);
        if (!named.back().IsAbsent()) ++found;
    }
    return found == given[0].Count() ? named : given;
}

Any MakeArgument(const Parameter& parameter, Json given) {
    const bool takesDefault = given.IsNone() && parameter.hasDefault;
    return takesDefault ? Any() : MakeJsonArgument(*parameter.type, std::move(given));
}

} // namespace

class ScriptHost::Machine {
public:
    Machine() {
        lua = lua_newstate(&Allocate, this);
        *static_cast<Machine**>(lua_getextraspace(lua)) = this;
        Protect([this] {
            for (const Library& library : Libraries) {
                constexpr bool IsGlobal = true;
                luaL_requiref(lua, library.name, library.open, IsGlobal);
                lua_pop(lua, 1);
            }
            // The string functions can also be called as methods: ("x"):upper().
            lua_pushliteral(lua, "");
            lua_getmetatable(lua, -1); // all strings share it
            PushAllowed(TextLibrary);
            lua_setfield(lua, -2, "__index");
        });
    }
    ~Machine() { lua_close(lua); }

    void Offer(Object* object, std::string_view prefix) {
        const ClassType* type = object ? ClassType::Of(*object) : nullptr;
        if (!type) return;
        for (const Method& method : type->methods) {
            std::string name = method.name;
            const bool isCapital = name[0] >= 'A' && name[0] <= 'Z';
            if (isCapital) name[0] = static_cast<char>(name[0] - 'A' + 'a');
            if (!method.isOpen || !name.starts_with(prefix)) continue;
            Operation operation = {.target = object, .method = &method, .name = name};
            operations.push_back(std::make_unique<Operation>(std::move(operation)));
        }
        Reset();
    }

    bool Load(std::string_view source) {
        if (!source.empty() && source == compiled) return Reset();
        compiled.clear();
        if (!Compile(source)) return false;
        compiled = source;
        return Reset();
    }

    bool Compile(std::string_view source) {
        return Protect([&] {
            // If the new program is broken, the old one mustn't run instead.
            lua_pushnil(lua);
            lua_setfield(lua, LUA_REGISTRYINDEX, "program");
            constexpr char OnlyText[] = "t"; // compiled programs could crash Lua
            const int status = luaL_loadbufferx(lua, source.data(), source.size(), "=script", OnlyText);
            if (status != LUA_OK) lua_error(lua);
            lua_setfield(lua, LUA_REGISTRYINDEX, "program");
        });
    }

    /// Gives the script new globals: the allowed libraries, our own functions and the operations.
    bool Reset() {
        if (isRunning) return false;
        thread = nullptr;
        call = {};
        return Protect([this] {
            lua_newtable(lua); // the new globals, to which everything below is added
            for (const Library& library : Libraries) {
                if (library.open == luaopen_base) {
                    CopyAllowed(library);
                } else {
                    PushAllowed(library);
                    lua_setfield(lua, -2, library.name);
                }
            }
            // Replace table.sort by Sort, which calls the original.
            lua_getfield(lua, -1, "table");
            lua_getfield(lua, -1, "sort");
            lua_pushcclosure(lua, &Sort, 1);
            lua_setfield(lua, -2, "sort");
            lua_pop(lua, 1);
            ScriptValue::AddMaps(lua);
            constexpr luaL_Reg Own[] = {
                {"pcall", &CallProtected}, {"print", &Print}, {"match", &Match}, {"replace", &Replace}, {}};
            luaL_setfuncs(lua, Own, 0);
            for (const auto& operation : operations) {
                lua_pushlightuserdata(lua, operation.get());
                lua_pushcclosure(lua, &CallOperation, 1);
                lua_setfield(lua, -2, operation->name.c_str());
            }
            lua_setfield(lua, LUA_REGISTRYINDEX, "variables");
        });
    }

    void Set(const std::string& name, const Json& value) {
        Protect([&] {
            lua_getfield(lua, LUA_REGISTRYINDEX, "variables");
            ScriptValue::Push(lua, value);
            lua_setfield(lua, -2, name.c_str());
        });
    }

    State Run(double seconds) {
        if (isRunning) return State::Failed;
        if (!thread && !Begin()) return State::Failed;
        end = std::chrono::steady_clock::now() + std::chrono::duration<double>(seconds);
        lua_sethook(thread, &LookAtClock, LUA_MASKCOUNT | LUA_MASKCALL, StepsBetweenLooks);
        int ignoredResults = 0;
        isRunning = true;
        const int status = lua_resume(thread, lua, 0, &ignoredResults);
        isRunning = false;
        if (status == LUA_YIELD) return State::Waiting;
        if (status != LUA_OK) KeepError(thread);
        thread = nullptr;
        call = {};
        return status == LUA_OK ? State::Done : State::Failed;
    }

    std::string error;
    static inline Call* current = nullptr;

private:
    static Machine& Of(lua_State* lua) { return **static_cast<Machine**>(lua_getextraspace(lua)); }

    static void* Allocate(void* self, void* old, std::size_t oldSize, std::size_t size) {
        Machine& machine = *static_cast<Machine*>(self);
        if (!old) oldSize = 0; // for new memory, Lua passes the kind of object instead
        if (size > oldSize && machine.memory + size - oldSize > MaxMemory) return nullptr;
        machine.memory += size - oldSize; // if the size shrinks, this wraps around and so subtracts
        if (size > 0) return std::realloc(old, size);
        std::free(old);
        return nullptr;
    }

    /// Stops a program that runs for too long. If it catches the error, the next instruction throws another.
    static void LookAtClock(lua_State* lua, lua_Debug*) {
        if (std::chrono::steady_clock::now() < Of(lua).end) return;
        lua_sethook(lua, &LookAtClock, LUA_MASKCOUNT, 1);
        luaL_where(lua, 0);
        lua_pushfstring(lua, "%sthe program takes too long", lua_tostring(lua, -1));
        lua_error(lua);
    }

    /// Runs an action that may run out of memory. If it fails, keeps the error and returns false.
    bool Protect(const std::function<void()>& action) {
        if (isRunning) {
            error = "a program can't change its own host";
            return false;
        }
        lua_pushcfunction(lua, [](lua_State* lua) {
            (*static_cast<const std::function<void()>*>(lua_touserdata(lua, 1)))();
            return 0;
        });
        lua_pushlightuserdata(lua, const_cast<std::function<void()>*>(&action));
        const bool isDone = lua_pcall(lua, 1, 0, 0) == LUA_OK;
        if (!isDone) KeepError(lua);
        lua_settop(lua, 0);
        return isDone;
    }

    void KeepError(lua_State* from) {
        error = lua_type(from, -1) == LUA_TSTRING ? lua_tostring(from, -1) : "the program failed";
        if (error.size() > MaxPrinted) error.resize(MaxPrinted);
        Log::Warning("Script: {}", error);
    }

    bool Begin() {
        return Protect([this] {
            if (lua_getfield(lua, LUA_REGISTRYINDEX, "program") == LUA_TNIL) {
                luaL_error(lua, "there is no program");
            }
            // The first upvalue of a program has its variables.
            lua_getfield(lua, LUA_REGISTRYINDEX, "variables");
            lua_setupvalue(lua, -2, 1);
            lua_State* created = lua_newthread(lua);
            lua_setfield(lua, LUA_REGISTRYINDEX, "thread"); // so that it isn't collected as garbage
            lua_xmove(lua, created, 1);                     // the program, which is on top again
            thread = created;
            printed = 0;
        });
    }

    void CopyAllowed(const Library& library) {
        luaL_getsubtable(lua, LUA_REGISTRYINDEX, LUA_LOADED_TABLE);
        lua_getfield(lua, -1, library.name);
        for (const char* name : library.functions) {
            lua_getfield(lua, -1, name);
            lua_setfield(lua, -4, name); // the table that was on top when CopyAllowed was called
        }
        lua_pop(lua, 2);
    }
    void PushAllowed(const Library& library) {
        lua_newtable(lua);
        CopyAllowed(library);
    }

    static int Print(lua_State* lua) {
        std::size_t& printed = Of(lua).printed;
        if (printed >= MaxPrinted) return 0;
        std::string line;
        for (int i = 1; i <= lua_gettop(lua) && line.size() < MaxPrinted - printed; ++i) {
            const std::string_view text = luaL_tolstring(lua, i, nullptr);
            line.append(i > 1 ? " " : "").append(text.substr(0, MaxPrinted - printed));
            lua_pop(lua, 1);
        }
        // Empty lines count, too.
        printed += line.size() + 1;
        Log::Info("Script: {}{}", line, printed >= MaxPrinted ? "… (it prints no more)" : "");
        return 0;
    }

    /// The Lua function behind every operation.
    static int CallOperation(lua_State* lua) { return ContinueOperation(lua, LUA_OK, 0); }

    /// Calls the operation, and pauses the program if the operation has to wait.
    static int ContinueOperation(lua_State* lua, int, lua_KContext) {
        const auto& operation = *static_cast<Operation*>(lua_touserdata(lua, lua_upvalueindex(1)));
        Call& call = Of(lua).call;
        std::string failure;
        try {
            call.isWaiting = false;
            const Any result = Invoke(lua, operation, call);
            if (!call.isWaiting) {
                call = {};
                ScriptValue::Push(
                    lua, result.IsNone() ? Json() : JsonRecord::ToJson(*result.GetType(), result.Data()));
                return 1;
            }
            if (!lua_isyieldable(lua)) throw std::logic_error("can't wait inside of pcall or sort");
        } catch (const std::exception& exception) {
            failure = exception.what();
        }
        // When the program resumes, Lua calls this function again, which restarts the operation with the same
        // arguments. `call` keeps how far it has got. Neither lua_yieldk nor luaL_error returns.
        if (failure.empty()) return lua_yieldk(lua, 0, 0, &ContinueOperation);
        call = {};
        return luaL_error(lua, "%s: %s", operation.name.c_str(), failure.c_str());
    }

    static Any Invoke(lua_State* lua, const Operation& operation, Call& call) {
        if (!operation.target) throw std::invalid_argument("its object is gone");
        const Method& method = *operation.method;
        std::vector<Json> given = ReadArguments(lua, method);
        std::vector<Any> arguments;
        arguments.reserve(method.parameters.size());
        given.resize(method.parameters.size()); // missing arguments are null, and extra ones are dropped
        for (std::size_t i = 0; i < method.parameters.size(); ++i)
            arguments.push_back(MakeArgument(method.parameters[i], std::move(given[i])));

        const CurrentCallScope scope(call);
        return method.Invoke(dynamic_cast<void*>(operation.target.Get()), arguments);
    }

    /// While this object exists, CurrentCall returns its call.
    struct CurrentCallScope {
        explicit CurrentCallScope(Call& call)
            : previous(current) {
            current = &call;
        }
        CurrentCallScope(const CurrentCallScope&) = delete;
        ~CurrentCallScope() { current = previous; }

        Call* const previous;
    };

    lua_State* lua = nullptr;
    /// The running program; null before it starts and after it has ended.
    lua_State* thread = nullptr;
    bool isRunning = false;
    std::size_t memory = 0;
    std::size_t printed = 0;
    std::string compiled; ///< The program's source.
    std::chrono::time_point<std::chrono::steady_clock, std::chrono::duration<double>> end;
    std::vector<std::unique_ptr<Operation>> operations;
    Call call;
};

ScriptHost::ScriptHost()
    : machine(std::make_unique<Machine>()) {}
ScriptHost::~ScriptHost() = default;

void ScriptHost::Offer(Object* object, std::string_view prefix) {
    machine->Offer(object, prefix);
}
bool ScriptHost::Load(std::string_view source) {
    return machine->Load(source);
}
void ScriptHost::Reset() {
    machine->Reset();
}
void ScriptHost::Set(const std::string& name, const Json& value) {
    machine->Set(name, value);
}
ScriptHost::State ScriptHost::Run(double seconds) {
    return machine->Run(seconds);
}
const std::string& ScriptHost::Error() const {
    return machine->error;
}
ScriptHost::Call* ScriptHost::CurrentCall() {
    return Machine::current;
}
