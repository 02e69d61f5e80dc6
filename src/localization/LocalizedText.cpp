/*
 * Keeps a ShownText filled with the text for locId. Enabling the component, switching the language
 * and the setters all lead to Show, which looks up the key, inserts the stored tokens, applies the
 * text type and sets the result. The font settings are separate: SaveConfig copies the label's
 * style into a list, and ApplyConfig writes such a copy to the label.
 */
#include "localization/LocalizedText.h"

#include "engine/core/Open.h"
#include "engine/core/SceneObject.h"
#include "engine/data/Letters.h"
#include "engine/stage/ShownText.h"
#include "localization/LocalizationManager.h"

#include <algorithm>

REFLECT(LocalizedText::TextType) {
    VALUES(Original, Upper, Lower, Capitalized, Sentence);
}
REFLECT(LocalizedText, Component) {
    OPEN_FIELDS(locId, fallback, textType);
    FIELDS(autoLocalized, fontConfigs);
    METHODS(SaveConfig);
    METHOD(Reload).Open();
}

static std::string Capitalize(std::string_view text) {
    const std::string_view first = Letters::Utf16Substring(text, 0, 1);
    // size() counts bytes, so the rest starts right after the first character even if that takes
    // several bytes in UTF-8.
    return Letters::Upper(first) + Letters::Lower(text.substr(first.size()));
}

// Capitalizes the part before the first blank, then calls itself for the rest: "new GAME" becomes
// "New Game".
static std::string CapitalizeWords(std::string_view text) {
    const std::size_t blank = text.find(' ');
    if (blank == std::string_view::npos) return Capitalize(text);
    return Capitalize(text.substr(0, blank)) + ' ' + CapitalizeWords(text.substr(blank + 1));
}

void LocalizedText::OnCreated() {
    shown = GetComponentInChildren<ShownText>(true);
}

void LocalizedText::OnEnabled() {
    LocalizationManager::onSwitchedLanguage.Set(this, &LocalizedText::OnSwitchedLanguage);
    // The language may have changed while this was disabled and not listening.
    if (autoLocalized && !locId.empty()) Reload();
}

void LocalizedText::OnDisabled() {
    LocalizationManager::onSwitchedLanguage.Remove(this, &LocalizedText::OnSwitchedLanguage);
}

void LocalizedText::OnSwitchedLanguage(const std::string&, bool hasSucceeded) {
    // After a failed switch the tables are empty, and Reload would replace the visible text by the
    // fallback.
    if (hasSucceeded) Reload();
}

void LocalizedText::Reload() {
    Show(locId);
}

void LocalizedText::SetLocalization(const std::string& id, std::vector<Any> arguments) {
    if (!id.empty()) locId = id;
    tokens = std::move(arguments);
    // Passes id, not locId: tables never add an empty key, so an empty id leads to the fallback.
    Show(id);
}

void LocalizedText::SetTokens(std::vector<Any> arguments) {
    // Without a key, the arguments are dropped rather than stored for later.
    if (!locId.empty()) SetLocalization(locId, std::move(arguments));
}

void LocalizedText::Show(const std::string& id) {
    if (!shown) return;
    const bool isKnown = LocalizationManager::Has(id);
    // The text type also changes the case of inserted arguments. The fallback gets neither tokens
    // nor text type.
    shown->SetText(isKnown ? ApplyTextType(LocalizationManager::GetLocalization(id, tokens)) : fallback);
}

void LocalizedText::SaveConfig(const std::string& locale) {
    if (locale.empty() || !shown) return;
    const TextStyle& style = shown->GetStyle();
    // Removing the old entry first keeps one per language. Entries without a language go as well.
    std::erase_if(fontConfigs,
                  [&](const LocaleFontConfig& one) { return one.locale.empty() || one.locale == locale; });
    fontConfigs.push_back({.locale = locale,
                           .font = shown->GetFont(),
                           .outline = style.outline,
                           .fontSize = style.size,
                           .bold = style.bold,
                           .italic = style.italic,
                           .alignment = style.align});
    std::ranges::sort(fontConfigs, {}, &LocaleFontConfig::locale);
}

void LocalizedText::ApplyConfig(const LocaleFontConfig& config) {
    if (!shown) return;
    // An empty font or a size of 0 leaves the label's own in place. The settings further down are
    // always written.
    if (!config.font.empty()) shown->SetFont(config.font);
    if (config.fontSize > 0) shown->Set<&TextStyle::size>(config.fontSize);
    shown->Set<&TextStyle::outline>(config.outline);
    shown->Set<&TextStyle::bold>(config.bold);
    shown->Set<&TextStyle::italic>(config.italic);
    shown->Set<&TextStyle::align>(config.alignment);
}

std::string LocalizedText::ApplyTextType(const std::string& text) const {
    switch (textType) {
    case TextType::Upper:
        return Letters::Upper(text);
    case TextType::Lower:
        return Letters::Lower(text);
    case TextType::Capitalized:
        return CapitalizeWords(text);
    case TextType::Sentence:
        return Capitalize(text);
    default:
        return text;
    }
}
