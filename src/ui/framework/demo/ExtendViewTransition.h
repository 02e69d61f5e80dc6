#pragma once

#include "ui/framework/BaseViewTransition.h"

enum class MyExtendTransitionType { None, Shake };

/// Transition data as a game may add its own.
struct MyExtendTransitionData : ITransitionData {
    MyExtendTransitionData(MyExtendTransitionType type, float duration)
        : myExtendTransitionType(type)
        , duration(duration) {}

    MyExtendTransitionType myExtendTransitionType;
    float duration;
};

/// Shows how a game adds transitions: this one also lets views shake. A provider names it in
/// GetTransitionComponentType.
class ExtendViewTransition : public BaseViewTransition {
protected:
    std::unique_ptr<ITransitionLogic> ProcceedTransition(const ITransitionData& data) override;
};
