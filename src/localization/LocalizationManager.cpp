#include "localization/LocalizationManager.h"

#include "engine/core/Log.h"
#include "engine/core/Resources.h"
#include "engine/data/Csv.h"
#include "engine/text/FontSet.h"
#include "engine/ui/Label.h"

#include <fmt/ranges.h>

#include <algorithm>
#include <unordered_map>

namespace LocalizationManager {

namespace {

/// Allows lookups with a string_view.
struct KeyHash : std::hash<std::string_view> {
    using is_transparent = void;
};
using Texts = std::unordered_map<std::string, std::string, KeyHash, std::equal_to<>>;

struct State {
    std::string currentLocale;
    Texts allTexts;
    /// False after a failed switch. Switching back then loads the old language again, although it is still
    /// the current one.
    bool isLoaded = false;
    TextSource source;
};

State& GetState() {
    static State state;
    return state;
}

/// Keeps only letters and digits, in lower case: "en" for " EN ".
std::string ReduceName(std::string_view name) {
    std::string reduced;
    for (const char c : name) {
        const char lower = c >= 'A' && c <= 'Z' ? static_cast<char>(c + ('a' - 'A')) : c;
        if ((lower >= 'a' && lower <= 'z') || (lower >= '0' && lower <= '9')) reduced += lower;
    }
    return reduced;
}

std::size_t FindColumn(const Csv::Row& header, std::string_view name) {
    const auto found = std::ranges::find_if(
        header, [name](const std::string& cell) { return cell == name || ReduceName(cell) == name; });
    return static_cast<std::size_t>(found - header.begin());
}

/// Whether two columns have the same name. It's then unclear which of them to use.
bool IsAmbiguous(const Csv::Row& header) {
    for (auto cell = header.begin(); cell != header.end(); ++cell) {
        // FindColumn reduces the names in the header, but not the name that it looks for. If " EN " comes
        // before "en", it would therefore return " EN " for "en".
        const auto isSame = [&](const std::string& earlier) {
            return *cell == earlier || *cell == ReduceName(earlier);
        };
        if (std::any_of(header.begin(), cell, isSame)) return true;
    }
    return false;
}

void AddTable(Texts& texts, std::string_view table, std::string_view locale) {
    const std::vector<Csv::Row> rows = Csv::Parse(table);
    if (rows.empty()) return;
    const Csv::Row& header = rows[0];
    const std::size_t idColumn = FindColumn(header, "id");
    const std::size_t column = FindColumn(header, locale);
    if (IsAmbiguous(header) || idColumn == header.size())
        return Log::Warning("Skipped a table of texts without an id column or with duplicate columns: {}",
                            fmt::join(header, ", "));

    if (column == header.size()) return;

    for (const Csv::Row& row : std::span(rows).subspan(1)) {
        if (std::max(idColumn, column) >= row.size()) continue;
        const std::string& text = row[column];
        if (row[idColumn].empty() || text.empty()) continue;
        const bool isEmptyOnPurpose = text == "[]";
        texts[row[idColumn]] = isEmptyOnPurpose ? "" : text;
    }
}

const std::string* Find(std::string_view key) {
    const Texts& texts = GetState().allTexts;
    const auto found = texts.find(key);
    return found == texts.end() ? nullptr : &found->second;
}

/// Returns the text for a key such as "locid.ok". Any other text is returned unchanged. Labels call this for
/// everything they show.
std::string_view Translate(std::string_view text) {
    const std::string* found = text.starts_with("locid.") ? Find(text) : nullptr;
    return found ? *found : text;
}

[[maybe_unused]] const bool isTranslatorSet = [] {
    ShownText::translate = &Translate;
    return true;
}();

std::string ToText(const Any& token) {
    return token.IsNone() ? "" : token.GetType()->ToText(token.Data());
}

} // namespace

std::vector<std::string> GetPackagedTables() {
    std::vector<std::string> tables;
    for (const std::string& file : Resources::List("locale")) {
        if (file.ends_with(".csv")) tables.push_back(Resources::Read(file).value_or(""));
    }
    return tables;
}

bool Init(TextSource source, const std::string& locale) {
    GetState().source = std::move(source);
    return SwitchLanguage(locale, true);
}

bool SwitchLanguage(const std::string& locale, bool forceSwitch) {
    State& state = GetState();
    if (!forceSwitch && state.isLoaded && locale == state.currentLocale) return true;

    const std::vector<std::string> tables = state.source ? state.source() : std::vector<std::string>();
    const bool isKnown = std::ranges::find(SupportedLanguages, locale) != SupportedLanguages.end();
    state.allTexts.clear();
    for (const std::string& table : tables) AddTable(state.allTexts, table, isKnown ? locale : "en");
    state.isLoaded = !tables.empty();
    if (state.isLoaded) {
        state.currentLocale = locale;
        FontSet::SetLanguage(locale);
        Label::RefreshAll();
    }
    onSwitchedLanguage(locale, state.isLoaded);
    return state.isLoaded;
}

const std::string& CurrentLocale() {
    return GetState().currentLocale;
}

bool Has(std::string_view key) {
    return Find(key);
}

std::string GetLocalization(std::string_view key, const std::vector<Any>& tokens) {
    const std::string* text = Find(key);
    return text ? InsertTokens(*text, tokens) : std::string(key);
}

std::string InsertTokens(std::string_view text, const std::vector<Any>& tokens) {
    if (tokens.empty()) return std::string(text);
    std::string result;
    std::size_t next = 0; // the index of the argument for the next "{N}"
    while (!text.empty()) {
        const bool isInBraces = text.size() > 2 && text[0] == '{' && text[2] == '}';
        const char mark = isInBraces ? text[1] : '\0';
        const bool isNumber = mark >= '0' && mark <= '9';
        if (mark != 'N' && !isNumber) {
            result += text.front();
            text.remove_prefix(1);
            continue;
        }
        const std::size_t index = isNumber ? static_cast<std::size_t>(mark - '0') : next;
        if (index < tokens.size()) result += ToText(tokens[index]);
        if (!isNumber) ++next;
        text.remove_prefix(3);
    }
    return result;
}

} // namespace LocalizationManager
