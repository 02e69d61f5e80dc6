#include "ui/framework/UIManager.h"

#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "engine/core/Reflect.h"
#include "engine/stage/Stage.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Selectable.h"
#include "ui/framework/BGLayerView.h"
#include "ui/framework/IMoneyQuestion.h"
#include "ui/framework/IUIResources.h"
#include "ui/framework/LoadingLayerView.h"
#include "ui/framework/SystemBroadcast.h"
#include "ui/framework/SystemConfirmPopup.h"
#include "ui/framework/SystemLayerView.h"
#include "ui/framework/SystemMessagePopup.h"
#include "ui/framework/ToastHelper.h"
#include "ui/keys/GameKeyController.h"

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

/// A loading sign doesn't, for instance.
static bool TakesClicks(const BaseUIView& view) {
    return view.GetComponentInChildren<Selectable>(true);
}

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
    // Bound before any view does, it comes after those that forget something first.
    SignalHub::Bind<PlayerChangedSignal>(this, &UIManager::OnPlayerChanged);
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
    return layer ? layer->Show(viewName, options) : nullptr;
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
        for (Selectable* one : popup->GetComponentsInChildren<Selectable>())
            one->needsRest = !options.triesAgain;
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
    // Its OnHided may have shown it again while it was put aside.
    std::erase_if(putAside, [&](const PutAside& one) { return one.view == &view; });
    if (view.transition) return;
    view.transition =
        static_cast<BaseViewTransition*>(transitionContainer->AddComponent(*transitionComponentType));
}

void UIManager::OnViewShown(BaseLayerView& layer, BaseUIView& view) {
    if (front == &view && TakesClicks(view)) EventSystem::Pause(firstMoments);
    onUIChanged(&layer, &view);
    onUIVisibleChanged(&layer, &view, UIMotion::Shown);
}

void UIManager::OnViewHided(BaseLayerView& layer, BaseUIView& view) {
    std::erase_if(backgrounds, [&](const Background& background) { return background.view == &view; });
    ReleaseFrozen(view);
    ShowTopBackground();
    SceneObject::DestroyNow(view.transition);
    onUIChanged(&layer, &view);
    onUIVisibleChanged(&layer, &view, UIMotion::Hidden);
}

void UIManager::OnPriorityTookover(BaseLayerView* layer, BaseUIView& view) {
    std::vector<Ref<BaseLayerView>> taken = {layer};
    if (!layer)
        taken = {GetLayer(LayerType::Panel), GetLayer(LayerType::DoNotUsePopup), GetLayer(LayerType::Toast)};
    std::erase(taken, nullptr);
    const auto isPutAside = [this](const Ref<BaseUIView>& one) {
        return std::ranges::find(putAside, one, &PutAside::view) != putAside.end();
    };
    for (const Ref<BaseLayerView>& one : taken) {
        for (const Ref<BaseUIView>& other : one->GetActiveViews()) {
            if (other != &view && !isPutAside(other)) putAside.push_back({other, &view});
        }
    }
    // Who hears of it may show and hide others, even the one that took over, so each time it is asked anew.
    const auto findNext = [&] {
        return std::ranges::find_if(putAside, [&](const PutAside& one) {
            return one.holder == &view && one.view && one.view->IsActive() && !one.view->IsFreezing();
        });
    };
    for (auto next = findNext(); next != putAside.end(); next = findNext()) next->view->DoFreezing(true);
    for (const Ref<BaseLayerView>& one : taken) one->ReCheckVision();
    ShowTopBackground();
}

void UIManager::ReleaseFrozen(BaseUIView& view) {
    const auto ownHolder =
        std::ranges::find_if(putAside, [&](const PutAside& one) { return one.view == &view; });
    if (ownHolder != putAside.end()) {
        const Ref<BaseUIView> holder = ownHolder->holder;
        putAside.erase(ownHolder);
        for (PutAside& one : putAside) {
            if (one.holder == &view) one.holder = holder;
        }
        return;
    }
    std::vector<Ref<BaseUIView>> held;
    std::erase_if(putAside, [&](const PutAside& one) {
        if (one.holder == &view) held.push_back(one.view);
        return one.holder == &view;
    });
    if (held.empty()) return;
    for (const Ref<BaseUIView>& frozen : held) {
        if (frozen) frozen->DoFreezing(false);
    }
    for (const Ref<BaseLayerView>& layer : layers) {
        if (layer) layer->ReCheckVision();
    }
}

bool UIManager::PutBackground(BaseUIView& view, LayerType layer, const BGData& data) {
    const auto known =
        std::ranges::find_if(backgrounds, [&](const Background& one) { return one.view == &view; });
    const bool isNew = known == backgrounds.end();
    const Background wanted = {&view, isNew ? data : known->data, layer};
    if (wanted.data.BGName.empty()) return false;
    if (!isNew) backgrounds.erase(known);
    backgrounds.push_back(wanted);
    backgroundOwner.reset();
    return isNew;
}

void UIManager::ShowTopBackground() {
    const auto layer = GetLayer<BGLayerView>(LayerType::Background);
    if (!layer) return;
    const auto top = std::find_if(backgrounds.rbegin(), backgrounds.rend(), [](const Background& background) {
        return background.view && !background.view->IsFreezing();
    });
    BaseUIView* owner = top == backgrounds.rend() ? nullptr : top->view.Get();
    if (backgroundOwner == owner) return;
    backgroundOwner = owner;
    if (!owner) return layer->HideBackground();
    const Background shown = *top;
    layer->ShowBackground(shown.data, shown.requester);
}

void UIManager::CheckFront() {
    BaseUIView* now = nullptr;
    for (const Ref<BaseLayerView>& layer : layers) {
        if (layer && layer->GetFront()) now = layer->GetFront();
    }
    if (front == now) return;
    const Ref<BaseUIView> before = std::exchange(front, now);
    // The next tap is only a mistake when it may have been meant for what was there.
    if (!before || TakesClicks(*before)) EventSystem::Pause(firstMoments);
    // Nobody pays by tapping on while an answer takes its time.
    if (now && now->GetComponentInChildren<IMoneyQuestion>(true)) EventSystem::AskForRest();
}

void UIManager::OnFrame() {
    for (const InputEvent& event : Stage::GetInput()) {
        if (front && event.type == InputEvent::Type::KeyUp && event.key == Key::F5) front->OnRefresh();
    }
}

void UIManager::OnBack(bool& isUsed) {
    // A button may answer it in the view's place.
    const auto keys = GameKeyController::InstanceExists() ? GameKeyController::Instance() : nullptr;
    if (front && !(keys && keys->HasObserver(*front, GameKeyType::Back))) isUsed = front->OnBack();
}

void UIManager::OnPlayerChanged() {
    for (const LayerType type : {LayerType::Sytem, LayerType::DoNotUsePopup, LayerType::Panel}) {
        if (const auto layer = GetLayer(type)) layer->OnPlayerChanged();
    }
}

void UIManager::OnBlockUI(BaseLayerView& layer, bool isBlocked) {
    blockCount += isBlocked ? 1 : -1;
    if (isBlocked) blockUI->SetParent(layer.GetObject(), false);
    if (blockUI) blockUI->SetActive(blockCount > 0);
}
