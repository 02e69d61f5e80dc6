#include "ui/framework/ViewDoor.h"

#include "engine/core/Layout.h"
#include "localization/LocText.h"
#include "ui/framework/ToastHelper.h"

bool ViewDoor::Open(const std::string& viewName, const ShowOptions& options, bool tellsWhenMissing) {
    if (Layout::Exists("views/" + viewName)) {
        UIManager::Instance()->Show(viewName, options);
        return true;
    }
    if (tellsWhenMissing) ToastHelper::Show(LocText::Get("locid.opens.soon", "Opens soon!"));
    return false;
}
