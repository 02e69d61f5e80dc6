#pragma once

#include "app/HomeEvents.h"
#include "ui/widgets/motion/CommonUIEffect.h"

/// The payload of HomeEventId::OnAddUIFXComponent and OnRemoveUIFXComponent.
struct UIFXComponentEntry {
    UIFXGroup id;
    Ref<CommonUIEffect> uiEffect;
};

/// An effect that plays together with the others of its group when the home screen fades the group in or out.
class GroupedUIEffect : public CommonUIEffect {
public:
    UIFXGroup group = UIFXGroup::MyVexos;

protected:
    void OnEnabled() override {
        HomeEvents::Emit(HomeEventId::OnAddUIFXComponent, UIFXComponentEntry{group, this});
    }
    void OnDisabled() override {
        HomeEvents::Emit(HomeEventId::OnRemoveUIFXComponent, UIFXComponentEntry{group, this});
    }
};
