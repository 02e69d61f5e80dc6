#pragma once

#include <memory>
#include <string>

class Layout;
struct ClassType;

/// Tells UIManager where the game's views are, and the names of the common ones.
struct IUIResources {
    virtual ~IUIResources() = default;

    /// Returns the layout of a view or background, or null if there is none with this name.
    virtual std::shared_ptr<const Layout> GetViewPrefab(const std::string& viewName) = 0;

    virtual std::string GetMessagePopupName() { return "SystemMessagePopup"; }
    virtual std::string GetConfirmPopupName() { return "SystemConfirmPopup"; }
    virtual std::string GetLoadingViewName() { return "SystemLoadingCircle"; }
    virtual std::string GetBroadcastViewName() { return "SystemBroadcast"; }

    /// BaseViewTransition, or a class derived from it that adds transitions.
    virtual const ClassType& GetTransitionComponentType();
};
