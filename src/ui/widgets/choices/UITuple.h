#pragma once

#include "engine/core/Type.h"
#include "ui/widgets/lists/DynamicScrollerCellView.h"

#include <vector>

class Image;
class Label;

/// Gives a screen access to the parts of an entry, such as a tab. The screen fills them and handles clicks.
class UITuple : public DynamicScrollerCellView {
public:
    std::vector<Ref<SceneObject>> gameObjects;
    std::vector<Ref<Label>> texts;
    std::vector<Ref<Image>> images;
    std::vector<Any> datasets;

    Event<UITuple*> onClick;

    /// Called by the entry's button, and by screens that select an entry themselves.
    void OnClick() { onClick(this); }
};
