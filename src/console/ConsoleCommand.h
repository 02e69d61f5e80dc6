#pragma once

#include "engine/core/Object.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

/// What a developer can do from the Console. Its described fields are what he is asked for:
///
///     struct RestoreStateCommand : ConsoleCommand {
///         void Run() override { GameServerAPI::RestoreState(state); }
///         std::string state;
///     };
class ConsoleCommand : public Object {
public:
    virtual void Run() = 0;
    /// Each time the console opens: fills the fields that begin with what is stored by then. False without
    /// any.
    virtual bool LoadStoredValues() { return false; }
    /// The choices for a field; none for what is typed.
    virtual std::vector<std::string> GetOptions([[maybe_unused]] std::string_view field) const { return {}; }
};

/// A command as the console lists it. A name such as "Profile/Show Profile" has its category before the
/// slash.
struct ListedCommand {
    std::string name;
    std::unique_ptr<ConsoleCommand> command;
    bool closesConsole = true;
};

std::vector<ListedCommand> MakeConsoleCommands();
