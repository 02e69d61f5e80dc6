#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/core/Math.h"

#include <string>

class Graphic;
class Image;
class Label;

/// A language in SelectLanguageView, with its flag and its name in that language.
class ButtonLanguage : public Component {
public:
    void Init(const std::string& code, Callback<ButtonLanguage*> onSelect);
    void Highlight(bool isOn);

    const std::string& Locale() const { return locale; }

    // Called by the layout's button.
    void OnClickMe() { onSelectAction(this); }

protected:
    void OnCreated() override;

private:
    friend Reflection;

    /// The name's colour while the language is selected.
    Color selectedColor;
    Color defaultColor;
    Ref<Graphic> bg;
    Ref<Image> flag;
    Ref<Label> text;

    std::string locale;
    Callback<ButtonLanguage*> onSelectAction;
};
