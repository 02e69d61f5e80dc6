#pragma once

#include "engine/core/Component.h"

#include <string>

class Image;

/// A banner of a profile or a guild, which can be selected.
class BannerView : public Component {
public:
    /// Shows nothing if the banner's id is empty.
    void Setup(const std::string& banner);
    const std::string& GetId() const { return id; }

    bool IsSelected() const;
    void SetSelected(bool value);

    /// Called by layouts.
    void OnClick() { onClick(this); }
    Event<BannerView*> onClick;

private:
    friend Reflection;

    Ref<Image> image;
    Ref<SceneObject> selectedTag;
    std::string id;
};
