/*
 * Takes one view through showing, hiding and freezing. Showing and hiding both end in
 * OnFinishedTransition, which RunTransition calls itself if there is no transition component and
 * which the component calls otherwise. That is where a closing view is deactivated and the layer
 * is told. Init comes before StartShowing, as it sets the layer and the properties that later
 * steps read.
 */
#include "ui/framework/BaseUIView.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/EventSystem.h"
#include "ui/framework/BaseLayerView.h"
#include "ui/framework/UISounds.h"

REFLECT(BaseUIView, Component) {
    // The cast picks the overload without parameters, as the bare name would be ambiguous.
    type.AddMethod("Hide", static_cast<void (BaseUIView::*)()>(&BaseUIView::Hide));
}

template <class Hook, class... Args>
void BaseUIView::RunHook(Hook hook, const Args&... args) {
    try {
        (this->*hook)(args...);
    } catch (...) {
        Log::Exception("A hook of view " + viewProperty.Name + " failed");
    }
}

bool BaseUIView::IsActive() const {
    return GetObject()->IsActive();
}

void BaseUIView::Init(BaseLayerView& owner, ViewProperty property) {
    // Stopped before unfreezing, or DoFreezing would find a hide pending and close the view that
    // is about to be shown.
    pendingHide.Stop();
    DoFreezing(false);
    layer = &owner;
    viewProperty = std::move(property);
    RunHook(&BaseUIView::OnBeforeShow, viewProperty.Data);
}

void BaseUIView::StartShowing(const ViewTransition& how) {
    if (transition->IsDoingTransition()) return;
    UISounds::OnViewOpens(viewProperty.Layer);
    RunTransition(how, AfterViewTransitionBehaviour::Show);
}

void BaseUIView::Hide(const ViewTransition& how, double delay) {
    StartHiding(how, delay, AfterViewTransitionBehaviour::Hide);
}

void BaseUIView::HideAndDestroy(const ViewTransition& how, double delay) {
    StartHiding(how, delay, AfterViewTransitionBehaviour::HideAndDestroy);
}

void BaseUIView::StartHiding(const ViewTransition& how, double delay, AfterViewTransitionBehaviour after) {
    if (transition && transition->IsDoingTransition()) return;
    // A second call during the delay replaces the first: after a hide with a delay of 5, a plain
    // Hide() closes the view now.
    pendingHide.Stop();
    UISounds::OnViewCloses(viewProperty.Layer);
    if (how.data) viewProperty.TransitionData = how.data;
    RunHook(&BaseUIView::OnBeforeHide);
    // An inactive object can't keep a routine, so such a view skips the delay.
    if (delay > 0 && GetObject()->IsActiveInTree()) {
        pendingHide = StartRoutine(HideAfterDelay(how, delay, after));
    } else {
        RunTransition(how, after);
    }
}

namespace {

/// Blocks touches while it exists.
struct TouchBlock {
    explicit TouchBlock(Ref<BaseLayerView> blocked)
        : layer(std::move(blocked)) {
        if (layer) layer->BlockUI(true);
    }
    ~TouchBlock() {
        if (layer) layer->BlockUI(false);
    }
    Ref<BaseLayerView> layer;
};

} // namespace

/// If the view is deactivated or destroyed meanwhile, the routine ends, which unblocks touches.
Routine BaseUIView::HideAfterDelay(ViewTransition how, double delay, AfterViewTransitionBehaviour after) {
    const TouchBlock block(layer);
    co_await Seconds(delay);
    RunTransition(how, after);
}

void BaseUIView::RunTransition(const ViewTransition& how, AfterViewTransitionBehaviour after) {
    if (transition) {
        transition->StartTransition(*this, how, after);
    } else {
        OnFinishedTransition(after);
    }
}

void BaseUIView::OnFinishedTransition(AfterViewTransitionBehaviour behaviour) {
    if (behaviour == AfterViewTransitionBehaviour::Show) {
        if (layer && layer->IsInFront(*this)) EventSystem::Select(GetObject()); // to get the keys
        RunHook(&BaseUIView::OnShown);
        // The hook may have closed or destroyed the view, and then the layer mustn't count it as
        // shown.
        const bool isStillShown = !IsDestroyed() && IsOpen();
        if (isStillShown && layer) layer->OnShown(*this);
        return;
    }
    const bool willDestroy = behaviour == AfterViewTransitionBehaviour::HideAndDestroy;
    // Set directly, since DoFreezing(false) would activate the object again.
    isFreezing = false;
    GetObject()->SetActive(false);
    RunHook(&BaseUIView::OnHided);
    // OnHided may have shown the view again.
    if (IsActive() && !willDestroy) return;
    viewProperty.TransitionData = nullptr;
    // ScaleOut leaves the scale at 0, so a later show without scaling would be invisible.
    GetTransform()->SetLocalScale({1, 1});
    if (layer && willDestroy) {
        layer->OnDestroyView(*this);
    } else if (layer) {
        layer->OnHided(*this);
    }
    if (willDestroy) GetObject()->Destroy();
}

bool BaseUIView::OnBack() {
    // None closes with the counterpart of the show transition, such as FadeOut after FadeIn,
    // unless the view has custom transition data.
    if (viewProperty.TapFaderToClose) Hide(ViewTransitionType::None);
    return viewProperty.TapFaderToClose;
}

void BaseUIView::DoFreezing(bool value) {
    if (isFreezing == value) return;
    // Must be read before SetActive, which ends the routine.
    const bool isLeaving = pendingHide.IsRunning();
    isFreezing = value;
    GetObject()->SetActive(!value);
    RunHook(&BaseUIView::OnFreezingChanged);
    // Deactivating the object has ended the routine that would have hidden the view later. Hide it now,
    // without an animation.
    if (isLeaving) RunTransition(ViewTransitionType::Deactivate, AfterViewTransitionBehaviour::Hide);
}
