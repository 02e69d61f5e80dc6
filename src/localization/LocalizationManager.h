#pragma once

#include "engine/core/Type.h"

#include <array>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

/// The texts of the player's language, by key. Labels translate their texts automatically if they start with
/// "locid.", which marks a key. For a text with arguments, use a LocalizedText. To get a text as a string,
/// use LocText or the functions below.
///
/// Texts are read from CSV tables with the columns id, en, es, zh, ja and vi, in any order. "{N}" is a
/// placeholder for the next argument; tables from servers may also use numbered ones, "{0}", "{1}" and so on.
/// "[]" is an empty text.
namespace LocalizationManager {

/// In the order in which language pickers list them.
inline constexpr std::array<const char*, 5> SupportedLanguages = {"en", "es", "zh", "ja", "vi"};

/// Returns the tables, each as the text of a CSV file. Texts in later tables replace those in earlier ones.
using TextSource = std::function<std::vector<std::string>()>;

/// The tables that are installed with the client, sorted by file name.
std::vector<std::string> GetPackagedTables();

/// Sets the source of the tables and loads the language from it. Returns the result of SwitchLanguage.
bool Init(TextSource source, const std::string& locale);

/// Loads a language and updates all texts on screen. Does nothing if it is already loaded, unless
/// `forceSwitch` is true. Returns false if there are no tables. In that case, texts appear as their keys
/// until a switch succeeds.
bool SwitchLanguage(const std::string& locale, bool forceSwitch = false);

/// Empty before the first successful switch.
const std::string& CurrentLocale();

/// Whether the current language has the text.
bool Has(std::string_view key);

/// The text with its placeholders replaced by `tokens`, or the key if there is no such text.
std::string GetLocalization(std::string_view key, const std::vector<Any>& tokens = {});

/// Replaces the placeholders in any text.
std::string InsertTokens(std::string_view text, const std::vector<Any>& tokens);

/// Raised after a switch, with the language and whether it could be loaded.
inline Event<std::string, bool> onSwitchedLanguage;

} // namespace LocalizationManager
