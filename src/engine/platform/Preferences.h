#pragma once

#include <string>
#include <string_view>

/// The player's settings and other small values that outlive a run. They are in memory until Save writes
/// them. The app calls Save when it pauses or exits. If a value is missing or of another type, `fallback` is
/// returned. Main thread only.
namespace Preferences {

std::string GetText(std::string_view key, std::string_view fallback = "");
int GetInt(std::string_view key, int fallback = 0);
float GetFloat(std::string_view key, float fallback = 0);

void SetText(std::string_view key, std::string_view value);
void SetInt(std::string_view key, int value);
void SetFloat(std::string_view key, float value);

bool Has(std::string_view key);
void Delete(std::string_view key);
void DeleteAll();

/// Writes the values if any has changed since the last call.
void Save();

} // namespace Preferences
