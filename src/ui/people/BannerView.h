#pragma once

#include "engine/core/Component.h"

#include <string>

class Image;

/// A banner of a profile or a guild. It may be chosen.
class BannerView : public Component {
public:
    /// Without one nothing is seen.
    void Setup(const std::string& banner);
    const std::string& GetId() const { return id; }

    bool IsSelected() const;
    void SetSelected(bool value);

    /// For layouts.
    void OnClick() { onClick(this); }
    Event<BannerView*> onClick;

private:
    friend Reflection;

    Ref<Image> image;
    Ref<SceneObject> selectedTag;
    std::string id;
};
