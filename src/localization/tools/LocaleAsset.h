#pragma once

#include "engine/core/Object.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

enum class TextAlign;

/// How a text is written in one language.
struct LocaleFontConfig {
    std::string locale;
    std::string font; ///< A family, or nothing for the usual one.
    float outline = 0;
    float fontSize = 0; ///< 0 for the text's own.
    bool bold = false;
    bool italic = false;
    TextAlign alignment{};

    bool operator==(const LocaleFontConfig&) const = default;
};

/// The ways in which texts of one language may be written.
struct LocaleFont {
    std::string locale;
    std::vector<LocaleFontConfig> fonts;

    void AddFontAsset(const LocaleFontConfig& config) { fonts.push_back(config); }
    void RemoveFontAsset(const LocaleFontConfig& config);
};

/// A language that can be added.
struct LanguageCode {
    std::string Name;
    std::string Code;
};

/// What those who translate the game have chosen for each language, to be kept as a JsonRecord. They work on
/// `Fonts`; the rest of the client knows nothing of it.
class LocaleAsset {
public:
    /// By language.
    std::map<std::string, LocaleFont> Fonts;

    /// Takes up what was saved, and the list of languages.
    void Init();
    /// False when there is nothing to save.
    bool Save();

    void AddFont(const std::string& locale, const LocaleFontConfig& config);
    /// Only the first one of a language.
    bool AddNewFont(const std::string& locale, const LocaleFontConfig& config);
    /// A language without any goes, too.
    void Remove(const std::string& locale, const LocaleFontConfig& config);

    // Languages, for a picker
    std::vector<LanguageCode> FilterCC(std::string_view filter) const;
    /// Those that are worth to begin with and have no font yet.
    std::vector<LanguageCode> DefaultListLC() const;

    // What was saved
    const std::vector<LocaleFont>& GetSaveFonts() const { return savedFonts; }
    /// None for a language without fonts.
    const LocaleFont* GetFirstFont(std::string_view locale) const;

private:
    friend Reflection;

    std::vector<LocaleFont> savedFonts;
    std::vector<LanguageCode> languageCodes;
};
