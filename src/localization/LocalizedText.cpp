#include "localization/LocalizedText.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/data/Letters.h"
#include "engine/stage/ShownText.h"
#include "localization/LocalizationManager.h"

#include <algorithm>

REFLECT(LocalizedText::TextType) {
    VALUES(Original, Upper, Lower, Capitalized, Sentence);
}
REFLECT(LocaleFontConfig) {
    FIELDS(locale, font, fontSize, bold, italic, alignment);
}
REFLECT(LocalizedText, Component) {
    FIELDS(locId, fallback, textType, autoLocalized, fontConfigs, usual);
}

static std::string Capitalize(std::string_view text) {
    const std::string_view first = Letters::Cut16(text, 0, 1);
    return Letters::Upper(first) + Letters::Lower(text.substr(first.size()));
}

static std::string CapitalizeWords(std::string_view text) {
    const std::size_t blank = text.find(' ');
    if (blank == std::string_view::npos) return Capitalize(text);
    return Capitalize(text.substr(0, blank)) + ' ' + CapitalizeWords(text.substr(blank + 1));
}

void LocalizedText::OnCreated() {
    shown = GetComponentInChildren<ShownText>(true);
    // A copy knows it from its original, whose text may look otherwise at the moment.
    if (!shown || usual.fontSize > 0) return;
    const TextStyle& style = shown->GetStyle();
    usual = {"", shown->GetFont(), style.size, style.bold, style.italic, style.align};
}

void LocalizedText::OnEnabled() {
    LocalizationManager::onSwitchedLanguage.Set(this, &LocalizedText::OnSwitchedLanguage);
    if (autoLocalized && !locId.empty()) Reload();
}

void LocalizedText::OnDisabled() {
    LocalizationManager::onSwitchedLanguage.Remove(this, &LocalizedText::OnSwitchedLanguage);
}

void LocalizedText::OnSwitchedLanguage(const std::string&, bool hasSucceeded) {
    if (hasSucceeded) Reload();
}

void LocalizedText::Reload() {
    Show(locId);
}

void LocalizedText::SetLocalization(const std::string& id, std::vector<Any> arguments) {
    if (!id.empty()) locId = id;
    tokens = std::move(arguments);
    Show(id);
}

void LocalizedText::SetTokens(std::vector<Any> arguments) {
    if (!locId.empty()) SetLocalization(locId, std::move(arguments));
}

void LocalizedText::Show(const std::string& id) {
    if (!shown) return;
    if (!fontConfigs.empty()) ApplyConfig();
    const bool isKnown = LocalizationManager::Has(id);
    shown->SetText(isKnown ? InCase(LocalizationManager::GetLocalization(id, tokens)) : fallback);
}

void LocalizedText::ApplyConfig() {
    const auto found =
        std::ranges::find(fontConfigs, LocalizationManager::CurrentLocale(), &LocaleFontConfig::locale);
    const LocaleFontConfig& config = found == fontConfigs.end() ? usual : *found;
    shown->SetFont(config.font.empty() ? usual.font : config.font);
    shown->Set<&TextStyle::size>(config.fontSize > 0 ? config.fontSize : usual.fontSize);
    shown->Set<&TextStyle::bold>(config.bold);
    shown->Set<&TextStyle::italic>(config.italic);
    shown->Set<&TextStyle::align>(config.alignment == TextAlign::Left ? usual.alignment : config.alignment);
}

std::string LocalizedText::InCase(const std::string& text) const {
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
