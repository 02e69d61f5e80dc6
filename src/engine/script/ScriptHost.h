#pragma once

#include "engine/core/Type.h"
#include "engine/data/Json.h"

/// Runs small Lua programs that come from outside, such as a panel's script. They can calculate, and call the
/// operations that are offered to them. They can't reach files, the system or other code, and their time and
/// memory are limited.
///
///     ScriptHost host;
///     host.Offer(this, "panel");
///     if (host.Load(text)) host.Run();
///
/// Besides Lua's own harmless functions, programs can call print (writes to the log), map() (creates an empty
/// map that keeps the order of its keys, as all maps from the client do), match(text, pattern) and
/// replace(text, pattern, with). The patterns are those of Regex.
///
/// An operation can't load, reset or run the host that has called it.
class ScriptHost {
public:
    enum class State { Done, Waiting, Failed };

    /// The state of a call, for the operation that handles it. An operation that needs time sets
    /// `isWaiting`, and can store its progress in `soFar`. The program then pauses, and the next Run calls
    /// the operation again.
    struct Call {
        bool isWaiting = false;
        Any soFar;
    };

    ScriptHost();
    ~ScriptHost();
    ScriptHost(const ScriptHost&) = delete;

    /// Lets programs call the Open operations of the object's own class. In programs, their names begin with
    /// a lower-case letter; only those that begin with `prefix` are offered. Arguments are passed in order or
    /// by name: panelShow("Hi", 5) or panelShow{title = "Hi", amount = 5}. A missing argument gets its
    /// default, or else is zero or empty. Also resets the program.
    void Offer(Object* object, std::string_view prefix = {});

    /// Compiles a program and prepares it to run. If it is the same program as before, only resets it.
    /// Returns false if it is invalid; Error says why.
    bool Load(std::string_view source);
    /// Resets the program's variables, so that it can start again without being compiled.
    void Reset();
    /// Sets one of the program's variables.
    void Set(const std::string& name, const Json& value);

    /// Runs the program until it ends or waits. It fails if that takes longer than `seconds`.
    State Run(double seconds = 2);
    /// The last error with its line, such as "script:3: ...".
    const std::string& Error() const;

    /// The call that is being handled; null if there is none.
    static Call* CurrentCall();

private:
    class Machine;
    std::unique_ptr<Machine> machine;
};
