#pragma once

#include "engine/core/SceneObject.h"

#include <vector>

/// The data that TemplateKit keeps for an element.
class TemplateElement : public Component {
public:
    static TemplateElement& Of(SceneObject& element);

    /// The container in which the element was created. Only set if the element has joined a group.
    Ref<SceneObject> container;
    /// From the upper left corner, relative to the element's size.
    Vec2 pivot;
    bool isPivotAnchor = false;
};

/// Moves and resizes an element when others move or change their size.
class TemplateConstraints : public Component {
public:
    /// The part of the element that follows the same part of the target.
    enum class Side { None, Start, Middle, End, Size };

    void Add(SceneObject& target, Side horizontal, Side vertical);

protected:
    void OnLateFrame() override;

private:
    struct Relation {
        Ref<SceneObject> target;
        Side horizontal;
        Side vertical;
        Rect last; ///< the target's rectangle that this element has already followed
    };

    std::vector<Relation> relations;
};
