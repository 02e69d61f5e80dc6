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

/// How a view is shown, unless told otherwise: as a screen that a tap beside it closes.
struct ShowOptions {
    LayerType layerType = LayerType::Panel;
    ViewTransition transition = ViewTransitionType::Active;
    /// For the view's OnBeforeShow.
    Any initData = {};
    LayerQueueType queueType = LayerQueueType::Normal;
    /// None without a name. The view that brings one dims nothing.
    BGData background = {};
    /// How dark everything under the view gets.
    float faderAlpha = 0.8f;
    bool tapFaderToClose = true;
};

/// What the buttons of a message or a question say, unless it is what their layouts say.
struct PopupOptions {
    std::string confirmText = {};
    std::string cancelText = {};
    /// While false, it takes the place of all other messages.
    bool stackPopup = true;
    /// The question is only whether to try again, so who taps on and on needs no rest to answer it.
    bool triesAgain = false;
    /// Whether Escape answers with the button that changes nothing. Where each of them does, it is left to
    /// the scene.
    bool closesOnBack = true;
};

/// Shows every screen, popup, loading indicator and toast by its name, which is the path of its layout below
/// assets/views:
///
///     UIManager::Instance()->Show(ViewNames::Profile, {.initData = ProfileViewData{userId}});
///     UIManager::Instance()->ShowConfirmPopup("", question, {this, &MailView::OnAnswer});
///
/// It comes into being with the first use in a scene and ends with the scene. Its layers and the game's own
/// IUIResources stand in assets/views/UIManager.xml.
class UIManager : public SingletonComponent<UIManager> {
public:
    static constexpr SingletonAttribute singleton{.mode = SingletonCreateMode::LoadedFromResources,
                                                  .destroyOnLoad = true,
                                                  .resourcesLoadPath = "views/UIManager"};

    /// Views come from this provider from now on.
    void Init(IUIResources& resources);

    /// The view, already shown when its transition takes no time. None when there is no such view, or when it
    /// hid itself before it was seen.
    BaseUIView* Show(const std::string& viewName, const ShowOptions& options = {});
    /// Hides the topmost view of that name.
    void Hide(const std::string& viewName, LayerType layerType = LayerType::Panel,
              const ViewTransition& transition = ViewTransitionType::None, double delay = 0);
    /// Also forgets the views, so that the next show of one makes it anew.
    void HideAll(LayerType layer, bool isDestroy = false);
    void HideAll(bool isDestroy = false);
    /// Screens and their backgrounds.
    void HideAllButSystem(bool isDestroy = false);

    /// The topmost view of all but loading; none without any.
    BaseUIView* GetCurrentView() const;
    /// The topmost view that takes touches and keys; none without any.
    BaseUIView* GetFront() const { return front; }
    /// The name of a layer's topmost view, or nothing.
    std::string GetTopView(LayerType layer) const;

    // A message with one button, and a question with two whose answer is true for the first.
    BaseUIView* ShowMessagePopup(const std::string& title, const std::string& message,
                                 Callback<> onCallback = {}, const PopupOptions& options = {});
    BaseUIView* ShowConfirmPopup(const std::string& title, const std::string& message,
                                 Callback<bool> onCallback = {}, const PopupOptions& options = {});
    /// The question with words of its own on both buttons.
    BaseUIView* ShowOptionConfirmPopup(const std::string& title, const std::string& message,
                                       const std::string& confirmText, const std::string& cancelText,
                                       Callback<bool> onCallback, bool stackPopup = true) {
        return ShowConfirmPopup(
            title, message, std::move(onCallback),
            {.confirmText = confirmText, .cancelText = cancelText, .stackPopup = stackPopup});
    }

    /// Blocks the screen until HideLoading of the same tag, or for so many seconds; then it calls back.
    BaseUIView* ShowLoading(const std::string& tag = "", double timeOutDuration = -1,
                            Callback<BaseUIView*> onCompleteAction = {});
    /// Hides the latest of that tag.
    void HideLoading(const std::string& tag = "");

    /// Lets a message run across the screen, after those that are waiting.
    BaseUIView* ShowBroadcast(const std::string& message, double duration = 5, int loopTime = 1);

    /// A view was shown or hidden.
    static Event<BaseLayerView*, BaseUIView*> onUIChanged;
    /// The same, and which of both.
    static Event<BaseLayerView*, BaseUIView*, UIMotion> onUIVisibleChanged;

protected:
    void InitManager() override;
    void OnFrame() override;

private:
    friend Reflection;
    friend class BaseLayerView;

    void AttachTransition(BaseUIView& view);

    // What layers report.
    void OnViewShown(BaseLayerView& layer, BaseUIView& view);
    void OnViewHided(BaseLayerView& layer, BaseUIView& view);
    /// A view puts the others of its layer aside, or without a layer those of nearly all.
    void OnPriorityTookover(BaseLayerView* layer, BaseUIView& view);
    void OnBlockUI(BaseLayerView& layer, bool isBlocked);
    /// Something came or went, so that another view may be in front.
    void UpdateFront();

    /// What was put aside for the view returns, unless the view was put aside itself: then it goes on waiting
    /// for whoever did that.
    void ReleaseFrozen(BaseUIView& view);
    /// The view's background comes on top of the others, whatever the view had before. Whether it has just
    /// got one, and so dims nothing.
    bool AddBackground(BaseUIView& view, LayerType layer, const BGData& data);
    void ShowTopBackground();
    void OnBack(bool& isUsed);
    /// Nothing of the earlier player stays open.
    void OnPlayerChanged();

    /// None when the layer is missing or of another class.
    template <class T = BaseLayerView>
    Ref<T> GetLayer(LayerType type) const;
    BaseUIView* ShowPopup(const std::string& viewName, bool isStacked);

    /// By their types. One that the layout lacks is none.
    std::vector<Ref<BaseLayerView>> layers;
    Ref<IUIResources> uiResources;
    const ClassType* transitionComponentType = nullptr;

    /// Carries the transitions of all views.
    Ref<SceneObject> transitionContainer;
    /// Takes all touches while views wait to be hidden.
    Ref<SceneObject> blockUI;
    int blockCount = 0;

    struct Background {
        Ref<BaseUIView> view; ///< Who asked for it.
        BGData data;
        LayerType requester;
    };
    /// The last one is seen whose view isn't put aside.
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
