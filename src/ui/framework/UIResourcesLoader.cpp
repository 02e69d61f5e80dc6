#include "ui/framework/UIResourcesLoader.h"

#include "config/ViewNames.h"
#include "engine/core/Layout.h"
#include "engine/core/Reflect.h"
#include "ui/framework/UIManager.h"

REFLECT(UIResourcesLoader, Component) {}

void UIResourcesLoader::OnCreated() {
    // UIManager's own loader is created before the manager is ready. InitManager then calls Init with it.
    if (UIManager::InstanceExists()) UIManager::Instance()->Init(*this);
}

std::shared_ptr<const Layout> UIResourcesLoader::GetViewPrefab(const std::string& viewName) {
    return Layout::Get("views/" + viewName);
}

std::string UIResourcesLoader::GetMessagePopupName() {
    return ViewNames::CommonErrorPopup;
}
std::string UIResourcesLoader::GetConfirmPopupName() {
    return ViewNames::CommonConfirmPopup;
}
