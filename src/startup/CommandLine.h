#pragma once

#include <optional>
#include <string>
#include <string_view>

/// The words with which the client was started.
namespace CommandLine {

void Read(int count, char** arguments);

/// Whether the switch is among them, as it is written.
bool Has(std::string_view name);

/// The word after the first such switch that has one.
std::optional<std::string> GetValue(std::string_view name);
/// The same, for what counts only once: afterwards the switch and its word are gone.
std::optional<std::string> TakeValue(std::string_view name);

} // namespace CommandLine
