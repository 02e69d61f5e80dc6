#pragma once

#include "engine/core/OrderedMap.h"
#include "ui/framework/BaseUIView.h"
#include "ui/framework/LayerType.h"

#include <string>
#include <vector>

class UIFader;
class UIManager;
struct IUIResources;
struct ShowOptions;

/// One of the sheets of UIManager, with the views on it, which of them is on top, and a fader under that one.
class BaseLayerView : public Component {
public:
    void Init(UIManager& owner, IUIResources& provider);

    LayerType GetLayerType() const { return layerType; }
    /// The topmost view; none without any.
    BaseUIView* CurrentView() const { return currentView; }
    /// The topmost view that keeps touches from what is below; none without any.
    BaseUIView* GetFront() const;
    /// Whether nothing on this or a higher layer keeps touches and keys from the view.
    bool IsInFront(const BaseUIView& view) const;
    /// Those that are switched on, from back to front.
    std::vector<Ref<BaseUIView>> GetActiveViews() const;

    /// The view of that name, made when there is none. While one is put aside, another one is shown.
    virtual BaseUIView* Show(const std::string& viewName, const ShowOptions& options);
    void Hide(const std::string& viewName, const ViewTransition& transition, double delay = 0);
    virtual void HideAll(bool isDestroy);
    /// Tells the views that are open or put aside; see BaseUIView::OnPlayerChanged.
    void OnPlayerChanged();

    /// Finds out which view is on top, and sleeps without any.
    void ReCheckVision();

    // What views report.
    void OnShown(BaseUIView& view);
    virtual void OnHided(BaseUIView& view);
    void OnDestroyView(BaseUIView& view);
    /// While a view waits to be hidden.
    void BlockUI(bool isBlocked);

protected:
    /// Another one of that name; none when it has no layout.
    virtual BaseUIView* CreateView(const std::string& viewName);
    /// Which existing views may be used for a new show.
    enum class Reuse { Hidden, HiddenOrShown };
    /// Returns an existing view with this name that may be used, or else a new one. Frozen views aren't used,
    /// since they must come back as they were.
    BaseUIView* FindOrCreate(const std::string& viewName, Reuse reuse);
    BaseUIView* ProcceedNewView(BaseUIView* view, const std::string& viewName, const ShowOptions& options);

    Ref<IUIResources> uiResources;

private:
    friend Reflection;

    void FinishHiding(const std::string& viewName);
    void ProceedQueue(BaseUIView& view, LayerQueueType queueType);

    LayerType layerType = LayerType::Panel;
    /// Whether its views keep touches from what is below also when they dim nothing.
    bool isModal = true;
    /// Where views lie; the layer itself when unset.
    Ref<SceneObject> safeArea;

    Ref<UIManager> manager;
    OrderedMap<std::string, std::vector<Ref<BaseUIView>>> views;
    Ref<BaseUIView> currentView;
    Ref<UIFader> fader;
};
