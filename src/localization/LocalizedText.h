#pragma once

#include "engine/core/Component.h"
#include "engine/core/Type.h"

#include <string>
#include <vector>

class ShownText;
enum class TextAlign;

/// How a text is written in one language, where its words need another look than the layout gives them.
struct LocaleFontConfig {
    std::string locale;
    std::string font;   ///< a family, or nothing for the layout's
    float fontSize = 0; ///< 0 for the layout's
    bool bold = false;
    bool italic = false;
    TextAlign alignment = {}; ///< Left for the layout's
};

/// Keeps the text on its object, or the first below it, at a key of the LocalizationManager, with arguments
/// and in the player's language of the moment:
///
///     <label id="timeText" type="LocalizedText" loc-id="locid.time.ago.m"/>
///     timeText->SetTokens({minutes});
///
/// A text that has neither arguments nor a style needs none: <label text="locid.ok"/>. One whose words are
/// too long in a language can be smaller there:
///
///     <set field="fontConfigs"><item locale="vi" font-size="26" bold="true"/></set>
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
    /// For the languages that need one.
    std::vector<LocaleFontConfig> fontConfigs;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend Reflection;

    void OnSwitchedLanguage(const std::string& locale, bool hasSucceeded);
    void Show(const std::string& id);
    std::string InCase(const std::string& text) const;
    /// Writes it as the current language wants it.
    void ApplyConfig();

    std::vector<Any> tokens;
    Ref<ShownText> shown;
    /// The layout's own look.
    LocaleFontConfig usual;
};
