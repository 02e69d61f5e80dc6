#include "ui/framework/UIManager.h"

#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "engine/core/Reflect.h"
#include "engine/ui/EventSystem.h"
#include "ui/framework/BGLayerView.h"
#include "ui/framework/IUIResources.h"
#include "ui/framework/LoadingLayerView.h"
#include "ui/framework/SystemBroadcast.h"
#include "ui/framework/SystemConfirmPopup.h"
#include "ui/framework/SystemLayerView.h"
#include "ui/framework/SystemMessagePopup.h"
#include "ui/framework/ToastHelper.h"

#include <algorithm>

REFLECT(UIManager, Component) {
    FIELDS(transitionContainer, blockUI);
}

Event<BaseLayerView*, BaseUIView*> UIManager::onUIChanged;
Event<BaseLayerView*, BaseUIView*, UIMotion> UIManager::onUIVisibleChanged;

const ClassType& IUIResources::GetTransitionComponentType() {
    return *TypeOf<BaseViewTransition>().AsClass();
}

/// Who clicks or presses a key so soon after a view came to the front can't have meant it.
static constexpr double firstMoments = 0.3;

template <class T>
Ref<T> UIManager::GetLayer(LayerType type) const {
    const auto index = static_cast<std::size_t>(type);
    return index < layers.size() ? dynamic_cast<T*>(layers[index].Get()) : nullptr;
}

void UIManager::InitManager() {
    layers.resize(static_cast<std::size_t>(LayerType::Count));
    for (auto* layer : GetComponentsInChildren<BaseLayerView>(true))
        layers[static_cast<std::size_t>(layer->GetLayerType())] = layer;
    if (auto* own = GetComponent<IUIResources>()) Init(*own);
    SignalHub::Bind<NoticeSignal>(this,
                                  [](const NoticeSignal& notice) { ToastHelper::Show(notice.message); });
    EventSystem::onBack.Add(this, &UIManager::OnBack);
}

void UIManager::Init(IUIResources& resources) {
    uiResources = &resources;
    transitionComponentType = &resources.GetTransitionComponentType();
    const ClassType& usual = *TypeOf<BaseViewTransition>().AsClass();
    if (!transitionComponentType->Is(usual)) {
        Log::Error("{} runs no transitions", transitionComponentType->name);
        transitionComponentType = &usual;
    }
    for (const Ref<BaseLayerView>& layer : layers) {
        if (layer) layer->Init(*this, resources);
    }
}

BaseUIView* UIManager::Show(const std::string& viewName, const ShowOptions& options) {
    const Ref<BaseLayerView> layer = GetLayer(options.layerType);
    if (!layer) return nullptr;
    const Background* known = backgroundList.Find(viewName);
    const Background wanted = {known ? known->data : options.background, options.layerType};
    if (wanted.data.BGName.empty()) return layer->Show(viewName, options);

    ShowOptions own = options;
    if (!known) own.faderAlpha = 0;
    backgroundList.Remove(viewName);
    backgroundList[viewName] = wanted;
    backgroundOwner.reset();
    BaseUIView* view = layer->Show(viewName, own);
    if (!view) backgroundList.Remove(viewName);
    ShowTopBackground();
    return view;
}

void UIManager::Hide(const std::string& viewName, LayerType layerType, const ViewTransition& transition,
                     double delay) {
    GetLayer(layerType)->Hide(viewName, transition, delay);
}

void UIManager::HideAll(LayerType layer, bool isDestroy) {
    GetLayer(layer)->HideAll(isDestroy);
}

void UIManager::HideAll(bool isDestroy) {
    for (const Ref<BaseLayerView>& layer : layers) {
        if (layer) layer->HideAll(isDestroy);
    }
}

void UIManager::HideAllButSystem(bool isDestroy) {
    for (const LayerType type : {LayerType::Background, LayerType::Panel, LayerType::DoNotUsePopup}) {
        if (const auto layer = GetLayer(type)) layer->HideAll(isDestroy);
    }
}

BaseUIView* UIManager::GetCurrentView() const {
    for (auto layer = layers.rbegin(); layer != layers.rend(); ++layer) {
        if (!*layer || (*layer)->GetLayerType() == LayerType::Loading) continue;
        BaseUIView* view = (*layer)->CurrentView();
        if (view && view->IsActive()) return view;
    }
    return nullptr;
}

std::string UIManager::GetTopView(LayerType type) const {
    const auto layer = GetLayer(type);
    const BaseUIView* view = layer ? layer->CurrentView() : nullptr;
    return view ? view->GetViewProperty().Name : "";
}

// The game's own messages

BaseUIView* UIManager::ShowPopup(const std::string& viewName, bool isStacked) {
    const auto layer = GetLayer<SystemLayerView>(LayerType::Sytem);
    return isStacked
               ? layer->ShowStack(viewName, {.tapFaderToClose = false})
               : layer->Show(viewName, {.queueType = LayerQueueType::HideAll, .tapFaderToClose = false});
}

BaseUIView* UIManager::ShowMessagePopup(const std::string& title, const std::string& message,
                                        Callback<> onCallback, const PopupOptions& options) {
    BaseUIView* view = ShowPopup(uiResources->GetMessagePopupName(), options.stackPopup);
    if (auto* popup = dynamic_cast<SystemMessagePopup*>(view)) {
        popup->closesOnBack = options.closesOnBack;
        popup->Show(title, message, options.confirmText, std::move(onCallback));
    }
    return view;
}

BaseUIView* UIManager::ShowConfirmPopup(const std::string& title, const std::string& message,
                                        Callback<bool> onCallback, const PopupOptions& options) {
    BaseUIView* view = ShowPopup(uiResources->GetConfirmPopupName(), options.stackPopup);
    if (auto* popup = dynamic_cast<SystemConfirmPopup*>(view)) {
        popup->closesOnBack = options.closesOnBack;
        popup->Show(title, message, options.confirmText, options.cancelText, std::move(onCallback));
    }
    return view;
}

BaseUIView* UIManager::ShowLoading(const std::string& tag, double timeOutDuration,
                                   Callback<BaseUIView*> onCompleteAction) {
    return GetLayer<LoadingLayerView>(LayerType::Loading)
        ->ShowLoading(tag, timeOutDuration, std::move(onCompleteAction));
}

void UIManager::HideLoading(const std::string& tag) {
    GetLayer<LoadingLayerView>(LayerType::Loading)->HideLoading(tag);
}

BaseUIView* UIManager::ShowBroadcast(const std::string& message, double duration, int loopTime) {
    BaseUIView* view =
        GetLayer(LayerType::Broadcast)
            ->Show(uiResources->GetBroadcastViewName(), {.transition = ViewTransitionType::FadeIn});
    if (auto* broadcast = dynamic_cast<SystemBroadcast*>(view))
        broadcast->ShowBroadcast(message, duration, loopTime);
    return view;
}

// What layers report

void UIManager::GiveTransition(BaseUIView& view) {
    if (view.transition) return;
    view.transition =
        static_cast<BaseViewTransition*>(transitionContainer->AddComponent(*transitionComponentType));
}

void UIManager::OnViewShown(BaseLayerView& layer, BaseUIView& view) {
    if (front == &view) EventSystem::Pause(firstMoments);
    onUIChanged(&layer, &view);
    onUIVisibleChanged(&layer, &view, UIMotion::Shown);
}

void UIManager::OnViewHided(BaseLayerView& layer, BaseUIView& view) {
    backgroundList.Remove(view.GetViewProperty().Name);
    ReleaseFrozen(view);
    ShowTopBackground();
    SceneObject::DestroyNow(view.transition);
    onUIChanged(&layer, &view);
    onUIVisibleChanged(&layer, &view, UIMotion::Hidden);
}

void UIManager::OnPriorityTookover(BaseLayerView* layer, BaseUIView& view) {
    const std::string viewName = view.GetViewProperty().Name;
    std::vector<Ref<BaseLayerView>> taken = {layer};
    if (!layer)
        taken = {GetLayer(LayerType::Panel), GetLayer(LayerType::DoNotUsePopup), GetLayer(LayerType::Toast)};
    for (const Ref<BaseLayerView>& one : taken) {
        if (!one) continue;
        for (const Ref<BaseUIView>& frozen : one->FreezeLayer(&view))
            freezingViews[viewName].push_back(frozen);
    }
    // A view that was put aside may have hidden the other one for it.
    if (!view.IsActive()) ReleaseFrozen(view);
    ShowTopBackground();
}

void UIManager::ReleaseFrozen(BaseUIView& view) {
    const std::string viewName = view.GetViewProperty().Name;
    const std::vector<Ref<BaseUIView>> held = freezingViews[viewName];
    freezingViews.Remove(viewName);
    for (auto& [holder, others] : freezingViews) {
        if (std::erase(others, &view) == 0) continue;
        others.insert(others.end(), held.begin(), held.end());
        return;
    }
    if (held.empty()) return;
    for (const Ref<BaseUIView>& frozen : held) {
        if (frozen) frozen->DoFreezing(false);
    }
    for (const Ref<BaseLayerView>& layer : layers) {
        if (layer) layer->ReCheckVision();
    }
}

bool UIManager::IsPutAside(const std::string& viewName) const {
    const auto isMeant = [&](const Ref<BaseUIView>& view) {
        return view && view->IsFreezing() && view->GetViewProperty().Name == viewName;
    };
    return std::ranges::any_of(freezingViews,
                               [&](const auto& entry) { return std::ranges::any_of(entry.second, isMeant); });
}

void UIManager::ShowTopBackground() {
    const auto layer = GetLayer<BGLayerView>(LayerType::Background);
    if (!layer) return;
    std::string owner;
    for (const auto& [viewName, background] : backgroundList) {
        if (!IsPutAside(viewName)) owner = viewName;
    }
    if (backgroundOwner == owner) return;
    backgroundOwner = owner;
    if (owner.empty()) return layer->HideBackground();
    const Background top = backgroundList[owner];
    layer->ShowBackground(top.data, top.requester);
}

void UIManager::CheckFront() {
    BaseUIView* now = nullptr;
    for (const Ref<BaseLayerView>& layer : layers) {
        if (layer && layer->GetFront()) now = layer->GetFront();
    }
    if (std::exchange(front, now) != now) EventSystem::Pause(firstMoments);
}

void UIManager::OnBack(bool& isUsed) {
    if (front) isUsed = front->OnBack();
}

void UIManager::OnBlockUI(BaseLayerView& layer, bool isBlocked) {
    blockCount += isBlocked ? 1 : -1;
    if (isBlocked) blockUI->SetParent(layer.GetObject(), false);
    if (blockUI) blockUI->SetActive(blockCount > 0);
}
