#pragma once

#include "engine/core/Component.h"

#include <memory>

class Label;
class RawImage;
class Texture;

/// What the remote configuration advertises in the home's sky. A touch leads to a link, or to pages about it.
class HomeBannerView : public Component {
public:
    /// For the layout's button.
    void OnClick();

protected:
    void OnEnabled() override;

private:
    friend Reflection;

    void ShowPicture(const std::shared_ptr<Texture>& picture);

    /// Switched on once the picture has come.
    Ref<SceneObject> root;
    Ref<RawImage> image;
    Ref<Label> customText;
};
