#pragma once

#include <optional>
#include <string>
#include <string_view>

/// The command line with which the client was started.
namespace CommandLine {

void Read(int count, char** arguments);

/// Whether the command line contains this switch. `name` includes the dashes.
bool Has(std::string_view name);

/// Returns the argument that follows the switch `name`. Empty if there is none.
std::optional<std::string> GetValue(std::string_view name);
/// Like GetValue, but also removes the switch and its value, so that the value is used only once.
std::optional<std::string> TakeValue(std::string_view name);

} // namespace CommandLine
