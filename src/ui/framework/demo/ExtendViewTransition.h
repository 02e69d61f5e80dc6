#pragma once

#include "ui/framework/BaseViewTransition.h"

enum class MyExtendTransitionType { None, Shake };

/// An example of custom transition data.
struct MyExtendTransitionData : ITransitionData {
    MyExtendTransitionData(MyExtendTransitionType type, float duration)
        : myExtendTransitionType(type)
        , duration(duration) {}

    MyExtendTransitionType myExtendTransitionType;
    float duration;
};

/// An example of custom transitions: this class can also shake views. It is used if
/// IUIResources::GetTransitionComponentType returns it.
class ExtendViewTransition : public BaseViewTransition {
protected:
    std::unique_ptr<ITransitionLogic> ProcceedTransition(const ITransitionData& data) override;
};
