#pragma once

#include "engine/core/Component.h"
#include "engine/ui/Alignment.h"

#include <string>

class Label;
enum class TextAlign;

/// One line of a tip, as high as its text.
class TooltipItemView : public Component {
public:
    /// How wide the background has to be for a tip, and at most this.
    float FindWidth(const std::string& tip, float most) const;

    /// The width of the background has to be set before.
    void Setup(Alignment anchor, TextAlign alignment, const std::string& tip);

    Ref<Label> text;
    Ref<RectTransform> background;
    float padding = 6; ///< above and below the text
};
