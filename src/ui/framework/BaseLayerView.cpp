/*
 * Manages the views of one layer: finds or creates them, stacks them and hides them. Show picks an
 * instance, and ProcceedNewView then initialises it, moves it to the front, applies the queue type
 * and starts its transition. ReCheckVision derives the current view, the layer's own activity and
 * the fader's place from the active views, so it has to run after changes to them. Hooks of views
 * can show, hide or destroy other views, which is why loops that trigger them run on copies and
 * references are tested again afterwards. Init has to come first, as it supplies the manager, the
 * resources and the fader.
 */
#include "ui/framework/BaseLayerView.h"

#include "engine/core/Layout.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "ui/framework/IUIResources.h"
#include "ui/framework/UIFader.h"
#include "ui/framework/UIManager.h"

#include <algorithm>

REFLECT(LayerType) {
    VALUES(Background, Panel, DoNotUsePopup, Sytem, Loading, Broadcast, Toast);
}
REFLECT(LayerQueueType) {
    using enum LayerQueueType;
    VALUES(Normal, HidePrevious, HideAll, FreezeLayer, FreezeAllOthers);
}
REFLECT(BaseLayerView, Component) {
    FIELDS(layerType, isModal);
    OPTIONAL(safeArea);
}

void BaseLayerView::Init(UIManager& owner, IUIResources& provider) {
    manager = &owner;
    uiResources = &provider;
    // Without a separate safe area, views and fader go directly below the layer's object.
    if (!safeArea) safeArea = GetObject();
    if (!fader) {
        SceneObject* object = SceneObject::CreateRect("UIFader", safeArea);
        // Large enough to cover the screen outside the safe area, too.
        object->GetRectTransform()->Read("fill -400");
        fader = object->AddComponent<UIFader>();
    }
    // Steps of 100 leave room between layers; BGLayerView uses the place one below a layer.
    if (auto* canvas = GetComponent<Canvas>()) canvas->SetSortingOrder(static_cast<int>(layerType) * 100);
    ReCheckVision();
}

std::vector<Ref<BaseUIView>> BaseLayerView::GetActiveViews() const {
    std::vector<Ref<BaseUIView>> active;
    for (const auto& [name, instances] : views) {
        for (const Ref<BaseUIView>& view : instances) {
            if (view && view->IsActive()) active.push_back(view);
        }
    }
    // `views` is grouped by name, which says nothing about stacking. Sorting by sibling index puts
    // the frontmost view last, and ReCheckVision and ProceedQueue rely on that.
    std::ranges::sort(active, {},
                      [](const Ref<BaseUIView>& view) { return view->GetObject()->GetSiblingIndex(); });
    return active;
}

BaseUIView* BaseLayerView::GetFront() const {
    return fader ? fader->GetView() : nullptr;
}

bool BaseLayerView::IsInFront(const BaseUIView& view) const {
    return manager && manager->front == &view;
}

BaseUIView* BaseLayerView::Show(const std::string& viewName, const ShowOptions& options) {
    return ProcceedNewView(FindOrCreate(viewName, Reuse::HiddenOrShown), viewName, options);
}

/// Ends hide transitions, so that these views can be shown again at once.
void BaseLayerView::FinishHiding(const std::string& viewName) {
    const auto* known = views.Find(viewName);
    if (!known) return;
    const auto instances = *known; // a copy, as the views' hooks may add others
    for (const Ref<BaseUIView>& view : instances) {
        if (view && view->transition && view->transition->IsHiding()) view->transition->Finish();
    }
}

// Prefers a shown instance if `reuse` allows it, then the first hidden one, then a new one. With A
// hidden and B shown, HiddenOrShown gives B, and otherwise A is returned. Freezing views are
// passed over.
BaseUIView* BaseLayerView::FindOrCreate(const std::string& viewName, Reuse reuse) {
    FinishHiding(viewName);
    BaseUIView* hidden = nullptr;
    if (const auto* known = views.Find(viewName)) {
        for (const Ref<BaseUIView>& view : *known) {
            if (!view || view->IsFreezing()) continue;
            if (view->IsActive() && reuse == Reuse::HiddenOrShown) return view;
            if (!view->IsActive() && !hidden) hidden = view;
        }
    }
    if (hidden) return hidden;
    BaseUIView* created = CreateView(viewName);
    // Looked up after CreateView, so that nothing that runs during the creation can invalidate the
    // reference. Entries of destroyed views are dropped on this occasion.
    auto& instances = views[viewName];
    std::erase_if(instances, [](const Ref<BaseUIView>& view) { return !view; });
    if (created) instances.push_back(created);
    return created;
}

BaseUIView* BaseLayerView::CreateView(const std::string& viewName) {
    const auto layout = uiResources->GetViewPrefab(viewName);
    if (!layout) return nullptr;
    SceneObject* object = layout->Create(safeArea);
    // "popups/Shop" becomes "Shop". Without a slash, rfind returns npos, which wraps to 0 when 1
    // is added, so the whole name is kept.
    object->name = viewName.substr(viewName.rfind('/') + 1);
    auto* view = object->GetComponent<BaseUIView>();
    // A layout without a view component of its own gets a plain BaseUIView.
    return view ? view : object->AddComponent<BaseUIView>();
}

BaseUIView* BaseLayerView::ProcceedNewView(BaseUIView* view, const std::string& viewName,
                                           const ShowOptions& options) {
    const Ref<BaseUIView> shown = view; // becomes null if one of the hooks below destroys the view
    if (!shown) return nullptr;
    // ReCheckVision deactivates a layer without active views, so the layer has to be switched on
    // again before its view.
    GetObject()->SetActive(true);
    view->GetObject()->SetActive(true);
    manager->AttachTransition(*view);
    const bool hasNewBackground = manager->AddBackground(*view, layerType, options.background);
    const float faderAlpha = hasNewBackground ? 0 : options.faderAlpha; // the fader would darken it
    view->Init(*this, {.Data = options.initData,
                       .Name = viewName,
                       .TransitionData = options.transition.data,
                       .FaderAlpha = faderAlpha,
                       .TapFaderToClose = options.tapFaderToClose,
                       .Layer = layerType});
    // The view may have hidden itself in OnBeforeShow.
    if (!shown || !shown->IsActive()) return nullptr;
    // Comes before ReCheckVision and ProceedQueue, as both judge by sibling order which view is in
    // front.
    view->GetObject()->SetAsLastSibling();
    ReCheckVision();
    ProceedQueue(*view, options.queueType);
    // Hiding or freezing other views may have run hooks that closed or destroyed this one.
    if (shown && shown->IsActive()) view->StartShowing(options.transition);
    manager->ShowTopBackground();
    return shown;
}

void BaseLayerView::ProceedQueue(BaseUIView& view, LayerQueueType queueType) {
    switch (queueType) {
    case LayerQueueType::HidePrevious: {
        const auto active = GetActiveViews(); // the last one is `view`
        // With A, B and `view` active, this hides B, and A stays open.
        if (active.size() > 1) active[active.size() - 2]->Hide();
        break;
    }
    case LayerQueueType::HideAll: {
        const auto all = views; // a copy, as the views' hooks may add others
        for (const auto& [name, instances] : all) {
            for (const Ref<BaseUIView>& other : instances) {
                if (other && other != &view) other->Hide();
            }
        }
        break;
    }
    case LayerQueueType::FreezeLayer:
        // Passing this layer limits the freeze to its own views.
        manager->OnPriorityTookover(this, view);
        break;
    case LayerQueueType::FreezeAllOthers:
        manager->OnPriorityTookover(nullptr, view); // null: all screens and toasts
        break;
    default:
        break;
    }
}

// Hides a single instance even if several share the name: the frontmost shown one. An unknown name
// does nothing.
void BaseLayerView::Hide(const std::string& viewName, const ViewTransition& how, double delay) {
    BaseUIView* top = nullptr;
    if (const auto* known = views.Find(viewName)) {
        // Any shown view ranks above the hidden ones.
        const auto rank = [](const BaseUIView& view) {
            // Pairs compare activity first: a shown view at index 2 outranks a hidden one at index
            // 5.
            return std::pair(view.IsActive(), view.GetObject()->GetSiblingIndex());
        };
        for (const Ref<BaseUIView>& view : *known) {
            if (view && (!top || rank(*view) > rank(*top))) top = view;
        }
    }
    if (top) top->Hide(how, delay);
}

void BaseLayerView::HideAll(bool isDestroy) {
    // Forget all views, so that the next Show creates new ones. Those that aren't destroyed stay hidden until
    // the scene ends. This comes first, as a hook below may already show a new view, which has to stay open.
    const auto forgotten = std::exchange(views, {});
    for (const auto& [name, instances] : forgotten) {
        for (const Ref<BaseUIView>& view : instances) {
            // Finishing a transition can run hooks that destroy the view, hence the second check
            // below.
            if (view && view->transition) view->transition->Finish();
            if (!view) continue;
            if (isDestroy) {
                view->HideAndDestroy(ViewTransitionType::Deactivate);
            } else {
                view->Hide(ViewTransitionType::Deactivate);
            }
        }
    }
    // `views` is empty by now unless a hook has shown something, so this normally deactivates the
    // layer.
    ReCheckVision();
}

void BaseLayerView::OnPlayerChanged() {
    const auto all = views; // a copy, as the views' hooks may add others
    for (const auto& [name, instances] : all) {
        for (const Ref<BaseUIView>& view : instances) {
            // Ends running transitions first, so that IsOpen below judges a settled state.
            if (view && view->transition) view->transition->Finish();
            if (view && view->IsOpen()) view->OnPlayerChanged();
        }
    }
}

void BaseLayerView::ReCheckVision() {
    const auto active = GetActiveViews();
    currentView = active.empty() ? nullptr : active.back();
    GetObject()->SetActive(currentView);
    const auto needsFader = [this](const Ref<BaseUIView>& view) {
        return isModal || view->GetViewProperty().FaderAlpha > 0;
    };
    // Searches from the front backwards. If A needs a fader and B above it doesn't, the fader goes
    // under A, and B stays above both. In a modal layer the frontmost view matches at once.
    const auto top = std::find_if(active.rbegin(), active.rend(), needsFader);
    fader->PutUnder(top == active.rend() ? nullptr : top->Get());
    manager->UpdateFront();
}

void BaseLayerView::OnShown(BaseUIView& view) {
    manager->OnViewShown(*this, view);
}

void BaseLayerView::OnHided(BaseUIView& view) {
    // Runs before the manager is told, so that the manager finds the current view and the fader
    // already updated.
    ReCheckVision();
    manager->OnViewHided(*this, view);
}

void BaseLayerView::OnDestroyView(BaseUIView& view) {
    // The view leaves the list before OnHided, so that ReCheckVision can't choose it as the
    // current one. After HideAll the list no longer holds it, and nothing is erased.
    if (auto* instances = views.Find(view.GetViewProperty().Name)) std::erase(*instances, &view);
    OnHided(view);
}

void BaseLayerView::BlockUI(bool isBlocked) {
    if (manager) manager->OnBlockUI(*this, isBlocked);
}
