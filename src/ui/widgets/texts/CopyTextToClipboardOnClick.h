#pragma once

#include "engine/ui/TextLinks.h"

#include <string>

class Label;

/// Copies a text such as an address when it is touched. What lies around it gets the click too.
class CopyTextToClipboardOnClick : public TextLinks {
public:
    /// The first on the object or below it when unset.
    Ref<Label> sourceText;

    static void CopyToClipboard(const std::string& text);

    void OnPointerClick(const PointerEvent& event) override;

protected:
    void OnFieldsSet() override;
};
