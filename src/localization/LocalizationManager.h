#pragma once

#include "engine/core/Type.h"

#include <array>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

/// The texts of the player's language, by key. Labels look them up by themselves, since a text that begins
/// "locid." is a key; whoever puts arguments into a text uses a LocalizedText, and code that needs one as a
/// string asks here or the catalogue, LocText.
///
/// Texts come in tables, CSV with the columns id, en, es, zh, ja and vi in any order. "{N}" marks the next
/// argument; tables of servers may number them from "{0}" on. "[]" is an empty text.
namespace LocalizationManager {

/// As pickers list them.
inline constexpr std::array<const char*, 5> SupportedLanguages = {"en", "es", "zh", "ja", "vi"};

/// The tables, each as a whole text. A later one's texts replace those of an earlier one.
using TextSource = std::function<std::vector<std::string>()>;

/// The tables that come with the client, by name.
std::vector<std::string> GetPackagedTables();

/// Takes another source from now on and loads the language from it. The result is SwitchLanguage's.
bool Init(TextSource source, const std::string& locale);

/// Loads a language, and every text on screen follows. Nothing happens when it is loaded already, unless
/// forced. False when there is no table: then texts read as their keys until a switch succeeds.
bool SwitchLanguage(const std::string& locale, bool forceSwitch = false);

/// None before the first successful switch.
const std::string& CurrentLocale();

/// Whether the current language has the text.
bool Has(std::string_view key);

/// The text with its marks replaced by the arguments; the key when there is no text.
std::string GetLocalization(std::string_view key, const std::vector<Any>& tokens = {});

/// The same with any text.
std::string InsertTokens(std::string_view text, const std::vector<Any>& tokens);

/// A language was loaded, or could not be.
inline Event<std::string, bool> onSwitchedLanguage;

} // namespace LocalizationManager
