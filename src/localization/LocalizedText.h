#pragma once

#include "engine/core/Component.h"
#include "engine/core/Type.h"
#include "localization/tools/LocaleAsset.h"

#include <string>
#include <vector>

class ShownText;

/// Translates the label on its object, or the first label below it. The text can have arguments, and follows
/// the player's language:
///
///     <label id="timeText" type="LocalizedText" loc-id="locid.time.ago.m"/>
///     timeText->SetTokens({minutes});
///
/// Labels without arguments or a TextType don't need this component: <label text="locid.ok"/>.
class LocalizedText : public Component {
public:
    enum class TextType { Original, Upper, Lower, Capitalized, Sentence };

    /// Shows the text with the key `id`, or the fallback if `id` is empty. In that case, the next SetTokens
    /// shows the previous text again.
    void SetLocalization(const std::string& id, std::vector<Any> arguments = {});
    /// Shows the same text with other arguments.
    void SetTokens(std::vector<Any> arguments);
    /// Updates the text after one of the settings below has changed.
    void Reload();

    /// The key of the text.
    std::string locId;
    /// If false, the text from the layout stays until the language changes.
    bool autoLocalized = true;
    TextType textType = TextType::Original;
    /// Shown if the language has no such text.
    std::string fallback;

    // For translators, who can try how a screen looks with other text styles. The game doesn't use them.
    /// One style per language, sorted by language.
    std::vector<LocaleFontConfig> fontConfigs;
    /// Saves the text's current style for this language.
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
