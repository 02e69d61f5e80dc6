#pragma once

#include <optional>
#include <string>
#include <string_view>

/// Saves slices between runs: each in a file with its name, except for the login slice, which is in the
/// protected storage because of its tokens.
namespace StoredSlices {

/// Returns the slice's name. If the key starts with "-", each environment has a separate slice.
std::string NameOf(std::string_view key);

/// Empty if the slice has never been saved.
std::optional<std::string> Read(const std::string& name);
void Write(const std::string& name, std::string text);
void Delete(const std::string& name);

} // namespace StoredSlices
