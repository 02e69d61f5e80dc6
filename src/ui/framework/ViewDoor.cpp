/*
 * Checks that a name belongs to a layout with a BaseUIView on its root before UIManager shows it;
 * otherwise the caller gets false and, if wanted, the player sees a toast.
 */
#include "ui/framework/ViewDoor.h"

#include "engine/core/Layout.h"
#include "engine/core/SceneObject.h"
#include "localization/LocText.h"
#include "ui/framework/ToastHelper.h"

bool ViewDoor::Open(const std::string& viewName, const ShowOptions& options, bool showsToastIfMissing) {
    const auto layout = Layout::Exists("views/" + viewName) ? Layout::Get("views/" + viewName) : nullptr;
    // Links can contain any name, and a layout that isn't a view mustn't cover the screen.
    if (layout && layout->GetTemplate().GetComponent<BaseUIView>()) {
        UIManager::Instance()->Show(viewName, options);
        // Show's result isn't used: this is true even if the view has hidden itself in
        // OnBeforeShow.
        return true;
    }
    if (showsToastIfMissing) ToastHelper::Show(LocText::Get("locid.opens.soon", "Opens soon!"));
    return false;
}

bool ViewDoor::OpenPage(const std::string& viewName, Any data) {
    return Open(viewName, {.initData = std::move(data),
                           .queueType = LayerQueueType::FreezeAllOthers,
                           .background = bgData(),
                           .faderAlpha = 0});
}
