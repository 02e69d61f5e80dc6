#pragma once

#include "engine/core/Component.h"

/// Helps to translate a screen that was drawn with plain texts. On the screen's object it first gives every
/// text a key, then writes keys and texts down as a table for the translators.
class ExtractLocalizedTexts : public Component {
public:
    /// Every text below gets a LocalizedText. A key that is missing is made of the names: "my_shop.buy_text".
    void AddLocalizedComponents();
    /// Writes a table named after the object into the working folder.
    void ExtractKeys();
};
