#pragma once

#include "engine/core/Object.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

enum class TextAlign;

/// A text style for one language.
struct LocaleFontConfig {
    std::string locale;
    std::string font; ///< font family; empty for the default
    float outline = 0;
    float fontSize = 0; ///< 0 keeps the text's own size
    bool bold = false;
    bool italic = false;
    TextAlign alignment{};

    bool operator==(const LocaleFontConfig&) const = default;
};

/// The text styles of one language.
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

/// The text styles that translators have chosen for each language, saved as a JsonRecord. Their tools change
/// `Fonts`. The rest of the client doesn't use this class.
class LocaleAsset {
public:
    /// By language.
    std::map<std::string, LocaleFont> Fonts;

    /// Loads the saved styles into `Fonts`, and the list of languages.
    void Init();
    /// Copies `Fonts` to the saved styles. Returns false if there are none.
    bool Save();

    void AddFont(const std::string& locale, const LocaleFontConfig& config);
    /// Adds a style if the language has none yet. Returns whether it did.
    bool AddNewFont(const std::string& locale, const LocaleFontConfig& config);
    /// Removes a style, and also the language if it has no other styles.
    void Remove(const std::string& locale, const LocaleFontConfig& config);

    // Languages for a picker
    /// Finds languages by a part of their code and, if that yields only a few, also by a part of their name.
    std::vector<LanguageCode> FilterCC(std::string_view filter) const;
    /// The most important languages, without those that already have styles.
    std::vector<LanguageCode> DefaultListLC() const;

    // The saved styles
    const std::vector<LocaleFont>& GetSaveFonts() const { return savedFonts; }
    /// Null for a language without styles.
    const LocaleFont* GetFirstFont(std::string_view locale) const;

private:
    friend Reflection;

    std::vector<LocaleFont> savedFonts;
    std::vector<LanguageCode> languageCodes;
};
