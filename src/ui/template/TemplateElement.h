#pragma once

#include "engine/core/SceneObject.h"

#include <vector>

/// What TemplateKit remembers of an element.
class TemplateElement : public Component {
public:
    static TemplateElement& Of(SceneObject& element);

    /// Where it was created, once it has joined a group.
    Ref<SceneObject> container;
    /// From the upper left, as a share of its size.
    Vec2 pivot;
    bool isPivotAnchor = false;
};

/// Moves and stretches an element with others.
class TemplateConstraints : public Component {
public:
    /// What of the element follows what of the target.
    enum class Side { None, Start, Middle, End, Size };

    void Add(SceneObject& target, Side horizontal, Side vertical);

protected:
    void OnLateFrame() override;

private:
    struct Relation {
        Ref<SceneObject> target;
        Side horizontal;
        Side vertical;
        Rect last; ///< The target's, as this element has followed it.
    };

    std::vector<Relation> relations;
};
