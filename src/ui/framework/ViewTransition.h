#pragma once

#include <memory>

class BaseUIView;

enum class ViewTransitionType {
    None, ///< when hiding, the counterpart of how the view was shown
    Active,
    FadeIn, ///< for views with a CanvasGroup that is transparent at first
    ScaleIn,
    Deactivate,
    FadeOut,
    ScaleOut,
    Count
};

/// The parameters of a transition. Games can derive their own.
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

/// How a view is shown or hidden: a predefined type, or custom data. A view that was shown with custom data
/// is also hidden with it.
struct ViewTransition {
    ViewTransition(ViewTransitionType type)
        : type(type) {}
    ViewTransition(std::shared_ptr<const ITransitionData> data)
        : data(std::move(data)) {}

    ViewTransitionType type = ViewTransitionType::None;
    std::shared_ptr<const ITransitionData> data;
};

/// A running transition. If it is cancelled, its destructor has to clean up.
struct ITransitionLogic {
    virtual ~ITransitionLogic() = default;
    /// Both functions return true when the transition is over.
    virtual bool OnStart(BaseUIView& view, const ITransitionData& data) = 0;
    virtual bool OnUpdate() { return true; }
};
