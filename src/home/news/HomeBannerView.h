#pragma once

#include "engine/core/Component.h"

#include <memory>

class Label;
class RawImage;
class Texture;

/// An advertisement from the remote configuration, at the top of the home screen. A tap opens its link, or
/// its own pages in HomNewsView.
class HomeBannerView : public Component {
public:
    /// Called by the layout's button.
    void OnClick();

protected:
    void OnEnabled() override;

private:
    friend Reflection;

    void ShowPicture(const std::shared_ptr<Texture>& picture);

    /// Inactive until the picture is loaded.
    Ref<SceneObject> root;
    Ref<RawImage> image;
    Ref<Label> customText;
};
