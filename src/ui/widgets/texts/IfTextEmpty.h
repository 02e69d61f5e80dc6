#pragma once

#include "engine/core/SceneObject.h"
#include "engine/ui/Label.h"
#include "ui/widgets/triggers/IResponsive.h"

#include <vector>

class CanvasGroup;

/// Hides parts of an entry while one of its texts says nothing, such as a price's icon. It looks when it is
/// switched on and with each Refresh.
template <class Target>
class IfTextEmpty : public IResponsive {
public:
    /// The first label on the object or below it when unset.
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
