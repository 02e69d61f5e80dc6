#pragma once

#include "engine/core/Component.h"
#include "engine/core/Type.h"
#include "ui/framework/BaseViewTransition.h"
#include "ui/framework/LayerType.h"

#include <string>

class BaseLayerView;

/// How a view was last shown.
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
/// closes. So a view's requests run as a Task, or end in a Callback; a Routine would end when the view is
/// frozen.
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

    /// Hides it at once. Layouts call this too: on-click="Hide".
    void Hide() { Hide(ViewTransitionType::Active); }
    // The view goes after so many seconds, in which nobody can touch its layer or those below. Nothing
    // happens while it is still coming or going.
    void Hide(const ViewTransition& how, double delay = 0);
    void HideAndDestroy(const ViewTransition& how = ViewTransitionType::None, double delay = 0);

protected:
    // What a view can take part in, in this order. The base's own do nothing.
    /// With what Show was given. The view is switched on and created, and not yet seen.
    virtual void OnBeforeShow([[maybe_unused]] const Any& data) {}
    /// It has come.
    virtual void OnShown() {}
    virtual void OnBeforeHide() {}
    /// It is gone, and switched off.
    virtual void OnHided() {}
    /// It was put aside or is back; see IsFreezing.
    virtual void OnFreezingChanged() {}
    /// Escape, or the phone's "back", while it is in front. False leaves the key to the scene. The base's own
    /// closes it, unless it was shown with tapFaderToClose = false.
    virtual bool OnBack();
    /// F5, while it is in front: reads anew what it shows.
    virtual void OnRefresh() {}
    /// Another player has signed in while it was open or put aside. The base's own closes it.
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

    /// Runs a hook. One that fails must not leave the screen dimmed or blocked.
    template <class Hook, class... Args>
    void RunHook(Hook hook, const Args&... args);

    ViewProperty viewProperty;
    bool isFreezing = false;
    /// None until the first show, and after a hide.
    Ref<BaseViewTransition> transition;
    Ref<BaseLayerView> layer;
    RoutineHandle pendingHide;
};
