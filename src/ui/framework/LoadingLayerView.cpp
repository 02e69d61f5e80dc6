/*
 * Keeps a list of tags and their indicators, so that tasks can end in any order. ShowLoading adds
 * an entry, and HideLoading or OnHided removes it.
 */
#include "ui/framework/LoadingLayerView.h"

#include "engine/core/Reflect.h"
#include "ui/framework/IUIResources.h"
#include "ui/framework/SystemLoadingView.h"
#include "ui/framework/UIManager.h"

#include <algorithm>

REFLECT(LoadingLayerView, BaseLayerView) {}

BaseUIView* LoadingLayerView::ShowLoading(const std::string& tag, double timeOutDuration,
                                          Callback<BaseUIView*> onCompleteAction) {
    const std::string viewName = uiResources->GetLoadingViewName();
    const Ref<BaseUIView> view = FindOrCreate(viewName, Reuse::Hidden);
    if (!view) return nullptr;
    // Tags may repeat: after two calls with "a", HideLoading("a") hides the second indicator, and
    // another call the first.
    viewByTags.insert(viewByTags.begin(), {.tag = tag, .view = view});
    if (auto* indicator = dynamic_cast<SystemLoadingView*>(view.Get()))
        indicator->Init(timeOutDuration, std::move(onCompleteAction));
    return ProcceedNewView(view, viewName, {.tapFaderToClose = false});
}

void LoadingLayerView::HideLoading(const std::string& tag) {
    const auto latest = std::ranges::find(viewByTags, tag, &LoadingViewStackData::tag);
    if (latest == viewByTags.end()) return;
    // Copied, because erasing the entry destroys its Ref.
    const Ref<BaseUIView> view = latest->view;
    viewByTags.erase(latest);
    if (view) view->HideAndDestroy(ViewTransitionType::Deactivate);
}

void LoadingLayerView::OnHided(BaseUIView& view) {
    // Also drops views that were hidden without HideLoading, so their tags can't match later.
    std::erase_if(viewByTags, [&](const auto& entry) { return entry.view == &view; });
    BaseLayerView::OnHided(view);
}
