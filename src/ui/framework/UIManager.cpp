/*
 * Passes requests for views to the layer of the given type and keeps the state that spans layers:
 * the view in front, who has frozen whom, and the stack of backgrounds. The layers report back
 * when a view is shown, hidden or takes priority, and these reports update the shared lists.
 * InitManager has to fill `layers` first, as every lookup goes through it, and Init then hands the
 * resources to each layer. Several steps call code of views that may show or hide others, so the
 * lists are changed before such calls or searched again after them.
 */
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

// UIResourcesLoader doesn't override this, so views loaded through it get a BaseViewTransition.
const ClassType& IUIResources::GetTransitionComponentType() {
    return *TypeOf<BaseViewTransition>().AsClass();
}

/// How many seconds to ignore input after a view has come to the front: it was meant for the previous one.
static constexpr double inputPause = 0.3;

/// Whether the view has anything to click. A loading indicator, for instance, hasn't.
static bool TakesClicks(const BaseUIView& view) {
    return view.GetComponentInChildren<Selectable>(true);
}

// A type beyond the list, an empty slot and a layer of another class all give null. Before
// InitManager has sized the list, every lookup does.
template <class T>
Ref<T> UIManager::GetLayer(LayerType type) const {
    const auto index = static_cast<std::size_t>(type);
    return index < layers.size() ? dynamic_cast<T*>(layers[index].Get()) : nullptr;
}

void UIManager::InitManager() {
    // One slot per type, so the casts below stay in range. A type without a layer keeps a null
    // slot, and if two layers have the same type, the later one found wins.
    layers.resize(static_cast<std::size_t>(LayerType::Count));
    constexpr bool withInactive = true;
    for (auto* layer : GetComponentsInChildren<BaseLayerView>(withInactive))
        layers[static_cast<std::size_t>(layer->GetLayerType())] = layer;
    // This comes after the slots are filled, because Init passes the resources on to the layers in
    // them. Without resources on this object, the layers wait until a loader calls Init itself.
    if (auto* resources = GetComponent<IUIResources>()) Init(*resources);
    SignalHub::Bind<NoticeSignal>(this,
                                  [](const NoticeSignal& notice) { ToastHelper::Show(notice.message); });
    EventSystem::onBack.Add(this, &UIManager::OnBack);
    // SignalHub calls the latest handlers first. This one is bound before those of all views, so it runs
    // after they have cleared their personal data.
    SignalHub::Bind<PlayerChangedSignal>(this, &UIManager::OnPlayerChanged);
}

// May run more than once: a loader that is created later replaces the resources and initialises
// all layers again. Views that already have a transition keep it.
void UIManager::Init(IUIResources& resources) {
    uiResources = &resources;
    transitionComponentType = &resources.GetTransitionComponentType();
    const ClassType& usual = *TypeOf<BaseViewTransition>().AsClass();
    // AttachTransition casts new components to BaseViewTransition without checking, so another
    // type mustn't get past this point.
    if (!transitionComponentType->Is(usual)) {
        Log::Error("{} isn't a BaseViewTransition; using the default", transitionComponentType->name);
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

// The Sytem, Loading, Toast and Broadcast layers aren't touched, so an open question or loading
// indicator survives.
void UIManager::HideAllButSystem(bool isDestroy) {
    for (const LayerType type : {LayerType::Background, LayerType::Panel, LayerType::DoNotUsePopup}) {
        if (const auto layer = GetLayer(type)) layer->HideAll(isDestroy);
    }
}

// Searches from the highest LayerType down, so the order of the enum decides what counts as
// topmost. If a layer's current view is inactive, the search goes on with the next layer below.
BaseUIView* UIManager::GetCurrentView() const {
    for (auto layer = layers.rbegin(); layer != layers.rend(); ++layer) {
        if (!*layer || (*layer)->GetLayerType() == LayerType::Loading) continue;
        BaseUIView* view = (*layer)->CurrentView();
        if (view && view->IsActive()) return view;
    }
    return nullptr;
}

// Unlike GetCurrentView, this doesn't ask whether the view is active.
std::string UIManager::GetTopView(LayerType type) const {
    const auto layer = GetLayer(type);
    const BaseUIView* view = layer ? layer->CurrentView() : nullptr;
    return view ? view->GetViewProperty().Name : "";
}

// Messages, questions, loading indicators and broadcasts

BaseUIView* UIManager::ShowPopup(const std::string& viewName, bool isStacked) {
    // A stacked popup joins those already open, while the other kind is queued with HideAll.
    // Either way, a tap beside the popup doesn't close it.
    const auto layer = GetLayer<SystemLayerView>(LayerType::Sytem);
    if (isStacked) return layer->ShowStack(viewName, {.tapFaderToClose = false});
    return layer->Show(viewName, {.queueType = LayerQueueType::HideAll, .tapFaderToClose = false});
}

BaseUIView* UIManager::ShowMessagePopup(const std::string& title, const std::string& message,
                                        Callback<> onCallback, const PopupOptions& options) {
    // The popup is shown first and gets its texts afterwards. If the view is null or of another
    // class, the cast below fails: the texts and the callback are dropped, and the caller gets the
    // view as it is.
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
        // Buttons with `needsRest` ignore rapid taps until the player has paused. Questions about retrying
        // don't need that.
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

// Called by the layers

void UIManager::AttachTransition(BaseUIView& view) {
    // A frozen view that was hidden and shows itself again in OnHided isn't frozen any more.
    std::erase_if(frozenViews, [&](const FrozenView& one) { return one.view == &view; });
    // OnViewHided destroys the transition, so a view normally gets a new one for each time it is
    // open. One that is shown again before that keeps its own.
    if (view.transition) return;
    view.transition =
        static_cast<BaseViewTransition*>(transitionContainer->AddComponent(*transitionComponentType));
}

void UIManager::OnViewShown(BaseLayerView& layer, BaseUIView& view) {
    // A view that opens below the front one doesn't interrupt the player's input.
    if (front == &view && TakesClicks(view)) EventSystem::Pause(inputPause);
    onUIChanged(&layer, &view);
    onUIVisibleChanged(&layer, &view, UIMotion::Shown);
}

// The order matters. If B with background b has frozen A with background a, the list is [a, b].
// Hiding B removes b, then wakes A, and only then is a background chosen: a. Chosen any earlier, a
// would be skipped because A was still frozen. Listeners come last and see the final state.
void UIManager::OnViewHided(BaseLayerView& layer, BaseUIView& view) {
    std::erase_if(backgrounds, [&](const Background& background) { return background.view == &view; });
    ReleaseFrozen(view);
    ShowTopBackground();
    SceneObject::DestroyNow(view.transition);
    onUIChanged(&layer, &view);
    onUIVisibleChanged(&layer, &view, UIMotion::Hidden);
}

// Works in three steps: it records which views to freeze, freezes them, and then lets the layers
// check again what is visible.
void UIManager::OnPriorityTookover(BaseLayerView* layer, BaseUIView& view) {
    std::vector<Ref<BaseLayerView>> affected;
    if (layer) {
        affected = {layer};
    } else { // toasts and all screens, which are on two layers
        affected = {GetLayer(LayerType::Panel), GetLayer(LayerType::DoNotUsePopup),
                    GetLayer(LayerType::Toast)};
    }
    std::erase(affected, nullptr);
    const auto isFrozen = [this](const Ref<BaseUIView>& one) {
        return std::ranges::find(frozenViews, one, &FrozenView::view) != frozenViews.end();
    };
    for (const Ref<BaseLayerView>& one : affected) {
        for (const Ref<BaseUIView>& other : one->GetActiveViews()) {
            // A view that is already frozen keeps its first freezer. If B has frozen A and C then
            // opens, only B is recorded for C. When C closes, B returns and A still waits for B.
            if (other != &view && !isFrozen(other)) frozenViews.push_back({.view = other, .freezer = &view});
        }
    }
    // Searched again for each view: its OnFreezingChanged may show and hide others, even `view`.
    const auto findNext = [&]() -> BaseUIView* {
        for (const FrozenView& one : frozenViews) {
            // DoFreezing(true) has to make IsFreezing true, or the loop below would find the same
            // view forever. If `view` is hidden meanwhile, ReleaseFrozen removes or hands over its
            // entries and the loop ends.
            const bool isPending = one.view && one.view->IsActive() && !one.view->IsFreezing();
            if (one.freezer == &view && isPending) return one.view;
        }
        return nullptr;
    };
    while (BaseUIView* next = findNext()) next->DoFreezing(true);
    for (const Ref<BaseLayerView>& one : affected) one->ReCheckVision();
    ShowTopBackground();
}

// Two cases. If A is frozen by B and B by C, hiding B wakes nothing: A's freezer becomes C. If the
// view isn't frozen itself, everything it froze wakes now.
void UIManager::ReleaseFrozen(BaseUIView& view) {
    const auto ownEntry =
        std::ranges::find_if(frozenViews, [&](const FrozenView& one) { return one.view == &view; });
    const bool isFrozenItself = ownEntry != frozenViews.end();
    if (isFrozenItself) {
        // The views that it froze stay frozen until the view that froze this one is hidden.
        const Ref<BaseUIView> freezer = ownEntry->freezer;
        // Invalidates `ownEntry`, which is why its freezer was copied before.
        frozenViews.erase(ownEntry);
        for (FrozenView& one : frozenViews) {
            if (one.freezer == &view) one.freezer = freezer;
        }
        return;
    }
    std::vector<Ref<BaseUIView>> released;
    for (const FrozenView& one : frozenViews) {
        if (one.freezer == &view) released.push_back(one.view);
    }
    if (released.empty()) return;
    // The entries go before the views are told, as waking a view may run code that changes
    // `frozenViews`. The loop below therefore walks the copy, and checks each view in case an
    // earlier one has destroyed it.
    std::erase_if(frozenViews, [&](const FrozenView& one) { return one.freezer == &view; });
    for (const Ref<BaseUIView>& frozen : released) {
        if (frozen) frozen->DoFreezing(false);
    }
    // The released views may have been on several layers, so all layers check again.
    for (const Ref<BaseLayerView>& layer : layers) {
        if (layer) layer->ReCheckVision();
    }
}

// Only changes the list; ShowTopBackground has to follow to make it visible. With [A, B], showing
// A again gives [B, A] and returns false.
bool UIManager::AddBackground(BaseUIView& view, LayerType layer, const BGData& data) {
    const auto known =
        std::ranges::find_if(backgrounds, [&](const Background& one) { return one.view == &view; });
    const bool isNew = known == backgrounds.end();
    // A view that is shown again keeps its background, whatever `data` says. It only moves to the top, and
    // the view's fader may dim it. Only a new background replaces the fader.
    const Background wanted = {.view = &view, .data = isNew ? data : known->data, .requester = layer};
    // Without a name there is no background to add, and the list stays as it was.
    if (wanted.data.BGName.empty()) return false;
    if (!isNew) backgrounds.erase(known);
    backgrounds.push_back(wanted);
    // Needed when the top view stays the same but its entry was renewed, since ShowTopBackground
    // would otherwise see no change.
    isBackgroundOutdated = true;
    return isNew;
}

void UIManager::ShowTopBackground() {
    const auto layer = GetLayer<BGLayerView>(LayerType::Background);
    if (!layer) return;
    const Background* top = nullptr;
    // Runs to the end on purpose, as the last match is the topmost. With [A, B, C] and C frozen, B
    // wins.
    for (const Background& one : backgrounds) {
        if (one.view && !one.view->IsFreezing()) top = &one;
    }
    BaseUIView* owner = top ? top->view.Get() : nullptr;
    if (backgroundOwner == owner && !isBackgroundOutdated) return;
    // Both are set before the layer is called, so that a nested call doesn't show the same
    // background again.
    backgroundOwner = owner;
    isBackgroundOutdated = false;
    if (!owner) return layer->HideBackground();
    const Background shown = *top; // a copy, as showing it may change the list
    layer->ShowBackground(shown.data, shown.requester);
}

void UIManager::UpdateFront() {
    // Later layers overwrite earlier ones, so the highest layer that has a front view wins.
    BaseUIView* now = nullptr;
    for (const Ref<BaseLayerView>& layer : layers) {
        if (layer && layer->GetFront()) now = layer->GetFront();
    }
    if (front == now) return;
    const Ref<BaseUIView> before = std::exchange(front, now);
    // The next tap may still be meant for what was in front before, unless that had nothing to click.
    if (!before || TakesClicks(*before)) EventSystem::Pause(inputPause);
    // Rapid taps mustn't answer a question about money that opens under them.
    if (now && now->GetComponentInChildren<IMoneyQuestion>(true)) EventSystem::BlockHastyInput();
}

void UIManager::OnFrame() {
    for (const InputEvent& event : Stage::GetInput()) {
        // `front` is checked for each event, because OnRefresh may close the view and change it.
        if (front && event.type == InputEvent::Type::KeyUp && event.key == Key::F5) front->OnRefresh();
    }
}

void UIManager::OnBack(bool& isUsed) {
    if (!front) return;
    const auto keys = GameKeyController::InstanceExists() ? GameKeyController::Instance() : nullptr;
    // If a button of the front view listens for the Back key, the view's own OnBack is skipped, so
    // that one press doesn't act twice. `isUsed` then stays as it was.
    const bool isHandledByButton = keys && keys->HasObserver(*front, GameKeyType::Back);
    if (!isHandledByButton) isUsed = front->OnBack();
}

void UIManager::OnPlayerChanged() {
    for (const LayerType type : {LayerType::Sytem, LayerType::DoNotUsePopup, LayerType::Panel}) {
        if (const auto layer = GetLayer(type)) layer->OnPlayerChanged();
    }
}

void UIManager::OnBlockUI(BaseLayerView& layer, bool isBlocked) {
    // Counts the blocks, as several views may wait to be hidden at once. After two blocks and one
    // release the count is 1 and touches stay blocked; each block needs exactly one release.
    blockCount += isBlocked ? 1 : -1;
    if (isBlocked) blockUI->SetParent(layer.GetObject(), false);
    if (blockUI) blockUI->SetActive(blockCount > 0);
}
