#pragma once

#include "engine/core/Type.h"
#include "engine/data/Json.h"

/// Runs small Lua programs that come from outside, such as a panel's. They can calculate, and call the
/// operations that were offered to them; files, the system, other code and unlimited time or memory are out
/// of their reach.
///
///     ScriptHost host;
///     host.Offer(this, "panel");
///     if (host.Load(text)) host.Run();
///
/// Beside Lua's own harmless functions a program has print (to the log), map() (an empty map that keeps the
/// order of its keys, as those do which it is given), match(text, pattern) and replace(text, pattern, with),
/// whose patterns are those of Regex.
///
/// An operation can't load, reset or run the host that calls it.
class ScriptHost {
public:
    enum class State { Done, Waiting, Failed };

    /// What an operation can know of the call that it answers. One that needs time sets `isWaiting` and keeps
    /// here what it has so far: the program stands still, and the next Run calls the operation again.
    struct Call {
        bool isWaiting = false;
        Any soFar;
    };

    ScriptHost();
    ~ScriptHost();
    ScriptHost(const ScriptHost&) = delete;

    /// Lets programs call the open operations of the object's own class that begin with the prefix, under
    /// their names with a small first letter. Arguments come in order or by name: panelShow("Hi", 5) or
    /// panelShow{title = "Hi", amount = 5}. Those left out have their defaults, or are zero or empty.
    void Offer(Object* object, std::string_view prefix = {});

    /// Compiles a program, unless it is the last one, and gets it ready to begin. False when it is none;
    /// Error says why.
    bool Load(std::string_view source);
    /// Forgets all that the program has done, so that it can begin again without being compiled.
    void Reset();
    /// Sets one of the program's variables.
    void Set(const std::string& name, const Json& value);

    /// Lets the program run to its end or until it waits, at most so many seconds.
    State Run(double seconds = 2);
    /// What went wrong last, with the line: "script:3: ...".
    const std::string& Error() const;

    /// The call that is being answered right now; none outside of calls.
    static Call* CurrentCall();

private:
    class Machine;
    std::unique_ptr<Machine> machine;
};
