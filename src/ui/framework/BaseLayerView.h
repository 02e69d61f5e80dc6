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

/// One of UIManager's layers. Contains views, determines which one is on top, and dims what is below it.
class BaseLayerView : public Component {
public:
    void Init(UIManager& owner, IUIResources& provider);

    LayerType GetLayerType() const { return layerType; }
    /// The topmost active view, or null.
    BaseUIView* CurrentView() const { return currentView; }
    /// The topmost view that blocks touches for everything below it, or null.
    BaseUIView* GetFront() const;
    /// Whether the view gets touches and keys, because no other view on this or a higher layer blocks them.
    bool IsInFront(const BaseUIView& view) const;
    /// All active views, from back to front.
    std::vector<Ref<BaseUIView>> GetActiveViews() const;

    /// Shows the view with this name and creates it if necessary. If it is frozen, another instance is shown.
    virtual BaseUIView* Show(const std::string& viewName, const ShowOptions& options);
    void Hide(const std::string& viewName, const ViewTransition& transition, double delay = 0);
    virtual void HideAll(bool isDestroy);
    /// Notifies all open views, including frozen ones; see BaseUIView::OnPlayerChanged.
    void OnPlayerChanged();

    /// Determines which view is on top. Deactivates the layer if there is none.
    void ReCheckVision();

    // Called by the views.
    void OnShown(BaseUIView& view);
    virtual void OnHided(BaseUIView& view);
    void OnDestroyView(BaseUIView& view);
    /// Blocks touches while a view waits to be hidden.
    void BlockUI(bool isBlocked);

protected:
    /// Creates a view with this name. Returns null if there is no such layout.
    virtual BaseUIView* CreateView(const std::string& viewName);
    /// Which existing views FindOrCreate may return.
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
    /// Whether views on this layer block touches for everything below, even if they don't dim it.
    bool isModal = true;
    /// The parent of the views. By default, the layer's own object.
    Ref<SceneObject> safeArea;

    Ref<UIManager> manager;
    OrderedMap<std::string, std::vector<Ref<BaseUIView>>> views;
    Ref<BaseUIView> currentView;
    Ref<UIFader> fader;
};
