#pragma once

#include "app/kit/SingletonComponent.h"
#include "ui/framework/BGData.h"
#include "ui/framework/BaseUIView.h"
#include "ui/framework/LayerType.h"

#include <string>
#include <vector>

class BaseLayerView;
struct IUIResources;

/// What happened to a view.
enum class UIMotion { Shown, Hidden };

/// How a view is shown. By default, it is a screen that closes when the player taps beside it.
struct ShowOptions {
    LayerType layerType = LayerType::Panel;
    ViewTransition transition = ViewTransitionType::Active;
    /// Passed to the view's OnBeforeShow.
    Any initData = {};
    LayerQueueType queueType = LayerQueueType::Normal;
    /// No background if the name is empty. With a new background, the view dims nothing.
    BGData background = {};
    /// Opacity of the dark sheet behind the view.
    float faderAlpha = 0.8f;
    bool tapFaderToClose = true;
};

/// Options of a message or question. Empty texts are replaced by those of the layout.
struct PopupOptions {
    std::string confirmText = {};
    std::string cancelText = {};
    /// Whether other messages stay open below this one.
    bool stackPopup = true;
    /// Whether the question is only about retrying, so that rapid taps may answer it.
    bool triesAgain = false;
    /// Whether Escape presses the button that changes nothing. If both buttons change something, use false:
    /// the scene then handles the key.
    bool closesOnBack = true;
};

/// Shows screens, popups, loading indicators and toasts by name, which is the layout's path in assets/views:
///
///     UIManager::Instance()->Show(ViewNames::Profile, {.initData = ProfileViewData{userId}});
///     UIManager::Instance()->ShowConfirmPopup("", question, {this, &MailView::OnAnswer});
///
/// Each scene has its own UIManager, created on first use. assets/views/UIManager.xml contains its layers and
/// the game's IUIResources.
class UIManager : public SingletonComponent<UIManager> {
public:
    static constexpr SingletonAttribute singleton{.mode = SingletonCreateMode::LoadedFromResources,
                                                  .destroyOnLoad = true,
                                                  .resourcesLoadPath = "views/UIManager"};

    /// Loads views from `resources` from now on.
    void Init(IUIResources& resources);

    /// Returns the view, which is already visible if its transition takes no time. Returns null if there is
    /// no such view, or if it has hidden itself in OnBeforeShow.
    BaseUIView* Show(const std::string& viewName, const ShowOptions& options = {});
    /// Hides the topmost view with this name.
    void Hide(const std::string& viewName, LayerType layerType = LayerType::Panel,
              const ViewTransition& transition = ViewTransitionType::None, double delay = 0);
    /// Hide all views, or those on one layer. They aren't reused: the next Show creates new ones.
    void HideAll(LayerType layer, bool isDestroy = false);
    void HideAll(bool isDestroy = false);
    /// Hides all screens and their backgrounds.
    void HideAllButSystem(bool isDestroy = false);

    /// Returns the topmost view, apart from loading indicators, or null.
    BaseUIView* GetCurrentView() const;
    /// Returns the topmost view that gets touches and keys, or null.
    BaseUIView* GetFront() const { return front; }
    /// Returns the name of a layer's topmost view, or an empty string.
    std::string GetTopView(LayerType layer) const;

    // Show a message with one button, or a question with two: its callback gets true for the first one.
    BaseUIView* ShowMessagePopup(const std::string& title, const std::string& message,
                                 Callback<> onCallback = {}, const PopupOptions& options = {});
    BaseUIView* ShowConfirmPopup(const std::string& title, const std::string& message,
                                 Callback<bool> onCallback = {}, const PopupOptions& options = {});
    /// A question with custom texts on both buttons.
    BaseUIView* ShowOptionConfirmPopup(const std::string& title, const std::string& message,
                                       const std::string& confirmText, const std::string& cancelText,
                                       Callback<bool> onCallback, bool stackPopup = true) {
        return ShowConfirmPopup(
            title, message, std::move(onCallback),
            {.confirmText = confirmText, .cancelText = cancelText, .stackPopup = stackPopup});
    }

    /// Shows a loading indicator and blocks the screen until HideLoading is called with the same tag, or for
    /// `timeOutDuration` seconds. Calls `onCompleteAction` after the time-out; without a time-out, at once.
    BaseUIView* ShowLoading(const std::string& tag = "", double timeOutDuration = -1,
                            Callback<BaseUIView*> onCompleteAction = {});
    /// Hides the latest loading indicator with this tag.
    void HideLoading(const std::string& tag = "");

    /// Shows a message that runs across the screen, after those that are already queued.
    BaseUIView* ShowBroadcast(const std::string& message, double duration = 5, int loopTime = 1);

    /// A view was shown or hidden.
    static Event<BaseLayerView*, BaseUIView*> onUIChanged;
    /// The same, and which of the two it was.
    static Event<BaseLayerView*, BaseUIView*, UIMotion> onUIVisibleChanged;

protected:
    void InitManager() override;
    void OnFrame() override;

private:
    friend Reflection;
    friend class BaseLayerView;

    void AttachTransition(BaseUIView& view);

    // Called by the layers.
    void OnViewShown(BaseLayerView& layer, BaseUIView& view);
    void OnViewHided(BaseLayerView& layer, BaseUIView& view);
    /// Freezes the other views on the layer, or, if `layer` is null, all other screens and toasts.
    void OnPriorityTookover(BaseLayerView* layer, BaseUIView& view);
    void OnBlockUI(BaseLayerView& layer, bool isBlocked);
    /// Determines which view is in front, after one was shown or hidden.
    void UpdateFront();

    /// Brings back the views that this one has frozen. If it is frozen itself, its own freezer takes them
    /// over and brings them back later.
    void ReleaseFrozen(BaseUIView& view);
    /// Puts the view's background above all others. If the view already has one, `data` is ignored. Returns
    /// whether the background is new; the view then dims nothing.
    bool AddBackground(BaseUIView& view, LayerType layer, const BGData& data);
    void ShowTopBackground();
    void OnBack(bool& isUsed);
    /// Closes the views of the previous player.
    void OnPlayerChanged();

    /// Returns null if the layer is missing or of another class.
    template <class T = BaseLayerView>
    Ref<T> GetLayer(LayerType type) const;
    BaseUIView* ShowPopup(const std::string& viewName, bool isStacked);

    /// Indexed by LayerType. A layer that is missing in the layout is null.
    std::vector<Ref<BaseLayerView>> layers;
    Ref<IUIResources> uiResources;
    const ClassType* transitionComponentType = nullptr;

    /// The object on which the transitions of all views run.
    Ref<SceneObject> transitionContainer;
    /// Blocks all touches while a view waits to be hidden.
    Ref<SceneObject> blockUI;
    int blockCount = 0;

    struct Background {
        Ref<BaseUIView> view; ///< The view that requested the background.
        BGData data;
        LayerType requester;
    };
    /// Of those whose view isn't frozen, the last one is shown.
    std::vector<Background> backgrounds;
    /// The view whose background is shown.
    Ref<BaseUIView> backgroundOwner;
    bool isBackgroundOutdated = false;

    struct FrozenView {
        Ref<BaseUIView> view;
        Ref<BaseUIView> freezer; ///< The view returns when this one closes.
    };
    std::vector<FrozenView> frozenViews;

    Ref<BaseUIView> front;
};
