#pragma once

#include "engine/core/Component.h"

#include <string>

class Image;
class Label;

/// A piece of advice with its picture.
class PvETipView : public Component {
public:
    /// By the name that its text and its picture share.
    void SetData(const std::string& tip);

private:
    friend Reflection;

    Ref<Image> imgIcon;
    Ref<Label> txtTip;
};
