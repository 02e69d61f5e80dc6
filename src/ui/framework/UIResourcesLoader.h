#pragma once

#include "engine/core/Component.h"
#include "ui/framework/IUIResources.h"

/// Loads this game's views from the layouts below assets/views. There is one on UIManager's object; another
/// one in a scene replaces it.
class UIResourcesLoader : public Component, public IUIResources {
public:
    std::shared_ptr<const Layout> GetViewPrefab(const std::string& viewName) override;
    std::string GetMessagePopupName() override;
    std::string GetConfirmPopupName() override;

protected:
    void OnCreated() override;
};
