#pragma once

#include "app/HomeEvents.h"
#include "ui/widgets/motion/CommonUIEffect.h"

/// What HomeEventId::OnAddUIFXComponent and OnRemoveUIFXComponent bring.
struct UIFXComponentEntry {
    UIFXGroup id;
    Ref<CommonUIEffect> uiEffect;
};

/// An effect that plays with all others of its group when the home fades that in or out.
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
