#pragma once

#include "engine/ui/TextLinks.h"

#include <string>

class Label;

/// Copies a text, such as an address, to the clipboard when it is clicked. Parents still get the click.
class CopyTextToClipboardOnClick : public TextLinks {
public:
    /// By default, the first one on the object or below it.
    Ref<Label> sourceText;

    static void CopyToClipboard(const std::string& text);

    void OnPointerClick(const PointerEvent& event) override;

protected:
    void OnFieldsSet() override;
};
