#pragma once

#include "engine/core/Component.h"
#include "engine/core/Type.h"
#include "localization/tools/LocaleAsset.h"

#include <string>
#include <vector>

class ShownText;

/// Keeps the text on its object, or the first below it, at a key of the LocalizationManager, with arguments
/// and in the player's language of the moment:
///
///     <label id="timeText" type="LocalizedText" loc-id="locid.time.ago.m"/>
///     timeText->SetTokens({minutes});
///
/// A text that has neither arguments nor a style needs none: <label text="locid.ok"/>.
class LocalizedText : public Component {
public:
    enum class TextType { Original, Upper, Lower, Capitalized, Sentence };

    /// Shows a text. An empty key shows the fallback and leaves the old key for SetTokens.
    void SetLocalization(const std::string& id, std::vector<Any> arguments = {});
    /// Puts other arguments into the same text.
    void SetTokens(std::vector<Any> arguments);
    /// Shows the same once more, after one of the settings below was changed.
    void Reload();

    /// The key.
    std::string locId;
    /// While false, the layout's own text stays until the language changes.
    bool autoLocalized = true;
    TextType textType = TextType::Original;
    /// What is shown while the language has no such text.
    std::string fallback;

    // For those who translate a screen and try how it looks. In the game each text keeps its own look.
    /// One for a language, sorted by it.
    std::vector<LocaleFontConfig> fontConfigs;
    /// Notes how the text is written now as its look in a language.
    void SaveConfig(const std::string& locale);
    void ApplyConfig(const LocaleFontConfig& config);

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend Reflection;

    void OnSwitchedLanguage(const std::string& locale, bool hasSucceeded);
    void Show(const std::string& id);
    std::string ApplyTextType(const std::string& text) const;

    std::vector<Any> tokens;
    Ref<ShownText> shown;
};
