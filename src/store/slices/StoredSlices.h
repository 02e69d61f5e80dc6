#pragma once

#include <optional>
#include <string>
#include <string_view>

/// Where slices lie between runs: in files named after them, and the one with the tokens in the protected
/// place.
namespace StoredSlices {

/// The name of the slice with that key. One that begins with "-" has a slice for each environment.
std::string NameOf(std::string_view key);

/// None when it was never stored.
std::optional<std::string> Read(const std::string& name);
void Write(const std::string& name, std::string text);
void Delete(const std::string& name);

} // namespace StoredSlices
