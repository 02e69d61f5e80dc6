#pragma once

#include "engine/core/Component.h"
#include "engine/core/Type.h"
#include "ui/framework/BaseViewTransition.h"
#include "ui/framework/LayerType.h"

#include <string>

class BaseLayerView;

/// The options with which a view was last shown.
struct ViewProperty {
    Any Data;
    std::string Name;
    std::shared_ptr<const ITransitionData> TransitionData;
    float FaderAlpha = 0;
    bool TapFaderToClose = false;
    LayerType Layer = LayerType::Panel;
};

/// A screen, popup, toast or anything else that UIManager shows by name. Its layout names the class:
///
///     <view type="StoreView"> … </view>        in assets/views/NewUI/Store.xml
///
///     class StoreView : public ViewOf<StoreViewData> {      // or BaseUIView, if it needs nothing
///         void OnBeforeShow(const StoreViewData& data) override { … }
///     };
///     UIManager::Instance()->Show(ViewNames::Store, {.initData = StoreViewData{"Gifts"}});
///
/// A link or another page can freeze a view at any moment: its object is then inactive until that page
/// closes. To wait for a request, use a Task or a Callback, since freezing the view would end a Routine.
class BaseUIView : public Component {
public:
    const ViewProperty& GetViewProperty() const { return viewProperty; }
    /// Whether its object is active, which it isn't while frozen. Ask this before anything that only makes
    /// sense on screen, such as opening another view or playing a sound.
    bool IsActive() const;
    /// Whether another view has frozen it; see LayerQueueType.
    bool IsFreezing() const { return isFreezing; }
    /// Whether it's active or frozen. Ask this before showing anything that the player must find when they
    /// come back: data, errors, "Retry".
    bool IsOpen() const { return IsActive() || isFreezing; }

    /// Hides the view at once. Layouts can call this, too: on-click="Hide".
    void Hide() { Hide(ViewTransitionType::Active); }
    // Hide the view after `delay` seconds. Until then, its layer and those below ignore touches. Nothing
    // happens while a transition of the view is running.
    void Hide(const ViewTransition& how, double delay = 0);
    void HideAndDestroy(const ViewTransition& how = ViewTransitionType::None, double delay = 0);

protected:
    // Hooks, in the order in which they run. Unless noted, they do nothing by default.
    /// `data` is the initData of ShowOptions. The view is already created and active, but not yet visible.
    virtual void OnBeforeShow([[maybe_unused]] const Any& data) {}
    /// The transition that shows the view is over.
    virtual void OnShown() {}
    virtual void OnBeforeHide() {}
    /// The view is hidden and its object inactive.
    virtual void OnHided() {}
    /// The view was frozen or is back; see IsFreezing.
    virtual void OnFreezingChanged() {}
    /// Escape, or the phone's "back" button, was pressed while the view is in front. Returns false to leave
    /// the key to the scene. By default, the view closes, unless it was shown with tapFaderToClose = false.
    virtual bool OnBack();
    /// F5 was pressed while the view is in front: reload what it shows.
    virtual void OnRefresh() {}
    /// Another player has signed in while the view was open or frozen. By default, the view closes.
    virtual void OnPlayerChanged() { Hide(); }

private:
    friend class BaseLayerView;
    friend class BaseViewTransition;
    friend class UIManager;

    void Init(BaseLayerView& owner, ViewProperty property);
    void StartShowing(const ViewTransition& how);
    void StartHiding(const ViewTransition& how, double delay, AfterViewTransitionBehaviour after);
    Routine HideAfterDelay(ViewTransition how, double delay, AfterViewTransitionBehaviour after);
    void RunTransition(const ViewTransition& how, AfterViewTransitionBehaviour after);
    void OnFinishedTransition(AfterViewTransitionBehaviour behaviour);
    void DoFreezing(bool value);

    /// Runs a hook and logs its exceptions, since a failing view mustn't leave the screen dimmed or blocked.
    template <class Hook, class... Args>
    void RunHook(Hook hook, const Args&... args);

    ViewProperty viewProperty;
    bool isFreezing = false;
    /// Null before the first show and while the view is hidden.
    Ref<BaseViewTransition> transition;
    Ref<BaseLayerView> layer;
    RoutineHandle pendingHide;
};
