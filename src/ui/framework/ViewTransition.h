#pragma once

#include <memory>

class BaseUIView;

enum class ViewTransitionType {
    None, ///< for a hide: the counterpart of how the view was shown
    Active,
    FadeIn, ///< of a view whose layout begins with a transparent CanvasGroup
    ScaleIn,
    Deactivate,
    FadeOut,
    ScaleOut,
    Count
};

/// How a transition is to run. A game derives its own.
struct ITransitionData {
    virtual ~ITransitionData() = default;
};

struct BaseTransitionData : ITransitionData {
    explicit BaseTransitionData(ViewTransitionType type, float duration = 0.3f)
        : TransitionType(type)
        , Duration(duration) {}

    ViewTransitionType TransitionType;
    float Duration;
};

/// How a view comes or goes: a usual way, or data of its own. A view that came by such data also goes by it.
struct ViewTransition {
    ViewTransition(ViewTransitionType type)
        : type(type) {}
    ViewTransition(std::shared_ptr<const ITransitionData> data)
        : data(std::move(data)) {}

    ViewTransitionType type = ViewTransitionType::None;
    std::shared_ptr<const ITransitionData> data;
};

/// One running transition. It ends by itself, or is dropped on the way and then tidies up after itself.
struct ITransitionLogic {
    virtual ~ITransitionLogic() = default;
    /// Both are true when the transition is over.
    virtual bool OnStart(BaseUIView& view, const ITransitionData& data) = 0;
    virtual bool OnUpdate() { return true; }
};
