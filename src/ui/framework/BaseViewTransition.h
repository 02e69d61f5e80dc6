#pragma once

#include "engine/core/Component.h"
#include "ui/framework/ViewTransition.h"

class BaseUIView;

/// What happens to a view when its transition is over.
enum class AfterViewTransitionBehaviour { Show, Hide, HideAndDestroy };

/// Runs the transitions of one view, even while the view's object is inactive. UIManager creates it when the
/// view is shown, and destroys it when the view is hidden.
///
/// To add transitions, derive a class that creates their logic, and let
/// IUIResources::GetTransitionComponentType return it.
class BaseViewTransition : public Component {
public:
    void StartTransition(BaseUIView& view, const ViewTransition& transition,
                         AfterViewTransitionBehaviour after);
    bool IsDoingTransition() const { return logic != nullptr; }
    bool IsHiding() const { return logic && behaviour != AfterViewTransitionBehaviour::Show; }
    /// Ends a running transition at once.
    void Finish();

protected:
    /// Creates the logic for this data. Returns null if it doesn't know the transition.
    virtual std::unique_ptr<ITransitionLogic> ProcceedTransition(const ITransitionData& data);

    void OnFrame() override;

private:
    std::shared_ptr<const ITransitionData> FindData(const ViewTransition& transition) const;

    Ref<BaseUIView> view;
    std::unique_ptr<ITransitionLogic> logic;
    AfterViewTransitionBehaviour behaviour = AfterViewTransitionBehaviour::Show;
    /// The counterpart of the transition with which the view was last shown.
    ViewTransitionType defaultCloseType = ViewTransitionType::Deactivate;
};
