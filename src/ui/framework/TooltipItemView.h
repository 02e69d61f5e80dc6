#pragma once

#include "engine/core/Component.h"
#include "engine/ui/Alignment.h"

#include <string>

class Label;
enum class TextAlign;

/// One text of a tooltip. Its height fits the text.
class TooltipItemView : public Component {
public:
    /// Returns the width that the background needs for the text, but at most `most`.
    float FindWidth(const std::string& tip, float most) const;

    /// Call this after setting the width of the background, which determines the line breaks.
    void Setup(Alignment anchor, TextAlign alignment, const std::string& tip);

    Ref<Label> text;
    Ref<RectTransform> background;
    float padding = 6; ///< above and below the text
};
