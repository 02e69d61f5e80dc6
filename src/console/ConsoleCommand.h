#pragma once

#include "engine/core/Object.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

/// A command that developers can run from the Console. Its reflected fields become inputs there:
///
///     struct RestoreStateCommand : ConsoleCommand {
///         void Run() override { GameServerAPI::RestoreState(state); }
///         std::string state;
///     };
class ConsoleCommand : public Object {
public:
    virtual void Run() = 0;
    /// Called whenever the console opens. Sets the fields that are stored between runs, so that developers
    /// see their current values. Returns false if there are none.
    virtual bool LoadStoredValues() { return false; }
    /// The options for a field. If there are none, the developer types the value.
    virtual std::vector<std::string> GetOptions([[maybe_unused]] std::string_view field) const { return {}; }
};

/// A command in the console's list. A name can start with a category, as in "Profile/Show Profile".
struct ListedCommand {
    std::string name;
    std::unique_ptr<ConsoleCommand> command;
    bool closesConsole = true;
};

std::vector<ListedCommand> MakeConsoleCommands();
