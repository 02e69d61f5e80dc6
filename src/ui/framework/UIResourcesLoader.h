#pragma once

#include "engine/core/Component.h"
#include "ui/framework/IUIResources.h"

/// Where this game's views are: the layouts below assets/views. It stands on the object of UIManager; one
/// that a scene brings along takes its place.
class UIResourcesLoader : public Component, public IUIResources {
public:
    std::shared_ptr<const Layout> GetViewPrefab(const std::string& viewName) override;
    std::string GetMessagePopupName() override;
    std::string GetConfirmPopupName() override;

protected:
    void OnCreated() override;
};
