#pragma once

#include <memory>
#include <string>

class Layout;
struct ClassType;

/// What UIManager must know of the game: where its views are and what the common ones are called.
struct IUIResources {
    virtual ~IUIResources() = default;

    /// The layout of a view or a background; none when there is none of that name.
    virtual std::shared_ptr<const Layout> GetViewPrefab(const std::string& viewName) = 0;

    virtual std::string GetMessagePopupName() { return "SystemMessagePopup"; }
    virtual std::string GetConfirmPopupName() { return "SystemConfirmPopup"; }
    virtual std::string GetLoadingViewName() { return "SystemLoadingCircle"; }
    virtual std::string GetBroadcastViewName() { return "SystemBroadcast"; }

    /// A BaseViewTransition, or the game's own class that knows more transitions.
    virtual const ClassType& GetTransitionComponentType();
};
