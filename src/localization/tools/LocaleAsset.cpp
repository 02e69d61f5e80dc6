/*
 * Keeps the text styles per language in two forms: the map `Fonts`, which tools edit, and the list
 * `savedFonts`, which is stored. Init fills the map from the list, the add and remove methods
 * change the map alone, and Save copies it back. GetFirstFont reads the list, so it doesn't see
 * edits before Save. The pickers search the language codes that Init loads.
 */
#include "localization/tools/LocaleAsset.h"

#include "engine/core/Reflect.h"
#include "engine/core/Resources.h"
#include "engine/data/Csv.h"
#include "engine/data/Letters.h"
#include "engine/text/TextStyle.h"

#include <algorithm>

REFLECT(LocaleFontConfig) {
    FIELDS(locale, font, outline, fontSize, bold, italic, alignment);
}
REFLECT(LocaleFont) {
    FIELDS(locale, fonts);
}
REFLECT(LanguageCode) {
    FIELDS(Name, Code);
}
// `Fonts` isn't listed here, so edits have to pass through Save to become part of the record.
REFLECT(LocaleAsset) {
    FIELDS(savedFonts, languageCodes);
}

// Two styles are equal if all their fields are. Of several equal ones, only the first is removed.
void LocaleFont::RemoveFontAsset(const LocaleFontConfig& config) {
    const auto found = std::ranges::find(fonts, config);
    if (found != fonts.end()) fonts.erase(found);
}

void LocaleAsset::Init() {
    // Filled only while empty, so that calling Init again doesn't overwrite edits that aren't
    // saved yet.
    if (Fonts.empty()) {
        for (const LocaleFont& font : savedFonts) Fonts[font.locale] = font;
    }
    if (languageCodes.empty())
        languageCodes = Csv::Read<LanguageCode>(Resources::Read("configs/language-codes.csv").value_or(""));
}

bool LocaleAsset::Save() {
    // With no languages in the map, the saved list stays as it was.
    if (Fonts.empty()) return false;
    savedFonts.clear();
    // The map yields one entry per language, sorted by its code.
    for (const auto& [locale, font] : Fonts) savedFonts.push_back(font);
    return true;
}

void LocaleAsset::AddFont(const std::string& locale, const LocaleFontConfig& config) {
    // Creates the entry if the language is new, which is why its locale is set next.
    LocaleFont& font = Fonts[locale];
    font.locale = locale;
    font.AddFontAsset(config);
}

bool LocaleAsset::AddNewFont(const std::string& locale, const LocaleFontConfig& config) {
    const auto found = Fonts.find(locale);
    if (found != Fonts.end() && !found->second.fonts.empty()) return false;
    AddFont(locale, config);
    return true;
}

void LocaleAsset::Remove(const std::string& locale, const LocaleFontConfig& config) {
    const auto found = Fonts.find(locale);
    if (found == Fonts.end()) return;
    found->second.RemoveFontAsset(config);
    // A language without styles must leave the map, since DefaultListLC offers only languages that
    // aren't in it.
    if (found->second.fonts.empty()) Fonts.erase(found);
}

std::vector<LanguageCode> LocaleAsset::FilterCC(std::string_view filter) const {
    constexpr std::size_t enough = 9; // names aren't searched if more codes than this match
    const std::string part = Letters::Lower(filter);
    std::vector<LanguageCode> found;
    std::ranges::copy_if(languageCodes, std::back_inserter(found),
                         [&](const LanguageCode& one) { return one.Code.find(part) != std::string::npos; });
    // With 10 matching codes the search ends here; with 9 it goes on to the names.
    if (found.size() > enough) return found;
    // A language whose code and name both match is listed twice.
    std::ranges::copy_if(languageCodes, std::back_inserter(found), [&](const LanguageCode& one) {
        return Letters::Lower(one.Name).find(part) != std::string::npos;
    });
    return found;
}

std::vector<LanguageCode> LocaleAsset::DefaultListLC() const {
    std::vector<LanguageCode> list;
    // The order here is the order in the picker. If "en" and "ja" have styles, the result is "zh"
    // and "es".
    for (const char* code : {"en", "ja", "zh", "es"}) {
        const auto found = std::ranges::find(languageCodes, code, &LanguageCode::Code);
        if (found != languageCodes.end() && !Fonts.contains(code)) list.push_back(*found);
    }
    return list;
}

const LocaleFont* LocaleAsset::GetFirstFont(std::string_view locale) const {
    const auto found = std::ranges::find_if(
        savedFonts, [&](const LocaleFont& font) { return font.locale == locale && !font.fonts.empty(); });
    // The pointer leads into `savedFonts`, so it must not be used after Save, which rebuilds that
    // list.
    return found == savedFonts.end() ? nullptr : &*found;
}
