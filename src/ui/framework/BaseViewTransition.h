#pragma once

#include "engine/core/Component.h"
#include "ui/framework/ViewTransition.h"

class BaseUIView;

/// What a view does when its transition is over.
enum class AfterViewTransitionBehaviour { Show, Hide, HideAndDestroy };

/// Runs the transitions of one view, also while the view itself is switched off. UIManager gives it to the
/// view with each show.
///
/// A game adds transitions by a class of its own that makes their logics; see IUIResources.
class BaseViewTransition : public Component {
public:
    void StartTransition(BaseUIView& view, const ViewTransition& transition,
                         AfterViewTransitionBehaviour after);
    bool IsDoingTransition() const { return logic != nullptr; }
    bool IsHiding() const { return logic && behaviour != AfterViewTransitionBehaviour::Show; }
    /// Goes to the end of a running transition before the call returns.
    void Finish();

protected:
    /// The logic for the data; none when it knows no such transition.
    virtual std::unique_ptr<ITransitionLogic> ProcceedTransition(const ITransitionData& data);

    void OnFrame() override;

private:
    std::shared_ptr<const ITransitionData> FindData(const ViewTransition& transition) const;

    Ref<BaseUIView> view;
    std::unique_ptr<ITransitionLogic> logic;
    AfterViewTransitionBehaviour behaviour = AfterViewTransitionBehaviour::Show;
    /// The way to hide that goes with how the view was last shown.
    ViewTransitionType defaultCloseType = ViewTransitionType::Deactivate;
};
