#pragma once

#include "engine/core/Component.h"

#include <string>

class Image;
class Label;

/// A gameplay tip with its picture.
class PvETipView : public Component {
public:
    /// `tip` is the name that the tip's text and picture share.
    void SetData(const std::string& tip);

private:
    friend Reflection;

    Ref<Image> imgIcon;
    Ref<Label> txtTip;
};
