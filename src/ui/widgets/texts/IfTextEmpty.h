#pragma once

#include "engine/core/SceneObject.h"
#include "engine/ui/Label.h"
#include "ui/widgets/triggers/IResponsive.h"

#include <vector>

class CanvasGroup;

/// Hides parts of an entry if one of its texts is empty, such as the icon of a missing price. Checks the text
/// when it is enabled, and on each Refresh.
template <class Target>
class IfTextEmpty : public IResponsive {
public:
    /// By default, the first label on the object or below it.
    Ref<Label> source;
    std::vector<Ref<Target>> targets;

    void Refresh() override {
        if (!source) return;
        const bool hasText = !source->GetLayout().Text().empty();
        for (const Ref<Target>& target : targets) {
            if (target) Apply(*target, hasText);
        }
    }

protected:
    void OnEnabled() override {
        if (!source) source = GetComponentInChildren<Label>();
        Refresh();
    }
    virtual void Apply(Target& target, bool hasText) const = 0;
};

class DisableIfTextEmpty : public IfTextEmpty<Component> {
protected:
    void Apply(Component& target, bool hasText) const override;
};

class FadeGroupIfTextEmpty : public IfTextEmpty<CanvasGroup> {
protected:
    void Apply(CanvasGroup& target, bool hasText) const override;
};

class FadeIfTextEmpty : public IfTextEmpty<Graphic> {
protected:
    void Apply(Graphic& target, bool hasText) const override;
};
