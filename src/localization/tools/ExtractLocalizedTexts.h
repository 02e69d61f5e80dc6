#pragma once

#include "engine/core/Component.h"

/// Prepares the translation of a screen whose labels have plain texts. Add it to the screen's object. Then
/// call AddLocalizedComponents to give every text a key, and ExtractKeys to write a table for translators.
class ExtractLocalizedTexts : public Component {
public:
    /// Adds a LocalizedText to all labels below. Missing keys are made from object names: "my_shop.buy_text".
    void AddLocalizedComponents();
    /// Writes the keys and texts to a CSV file in the working directory. The file is named after the object.
    void ExtractKeys();
};
