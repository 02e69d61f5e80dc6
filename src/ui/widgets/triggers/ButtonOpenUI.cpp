/*
 * Collects the view options from its fields at each click, so changes made to them in the meantime
 * count. The click handler is set whenever the component is enabled, on the button given by the
 * layout or else the one on its own object.
 */
#include "ui/widgets/triggers/ButtonOpenUI.h"

#include "app/analytics/AnalyticManager.h"
#include "app/analytics/AnalyticsEvents.h"
#include "app/util/CommonExtensions.h"
#include "config/ViewNames.h"
#include "engine/core/Open.h"
#include "engine/ui/Button.h"
#include "ui/framework/DecoredPopupBGView.h"
#include "ui/framework/ViewDoor.h"

REFLECT(ButtonOpenUI, Component) {
    OPEN_FIELDS(uiName, hexColor, faderAlpha);
    FIELDS(queueType, tapFaderToClose, eventName);
    OPTIONAL(button);
}

void ButtonOpenUI::OnEnabled() {
    if (!button) button = GetComponent<Button>();
    CommonExtensions::SetOnClick(button, {this, &ButtonOpenUI::OnClick});
}

void ButtonOpenUI::OnClick() {
    ShowOptions options{.queueType = queueType, .faderAlpha = faderAlpha, .tapFaderToClose = tapFaderToClose};
    // Without a colour, options.background keeps its default. The colour reaches the background
    // prefab as its view data.
    if (!hexColor.empty())
        options.background = {.BGName = ViewNames::Backgrounds::DecoredPopupBG,
                              .Type = BGType::Prefab,
                              .BGViewData = PopupBGColorData{hexColor}};
    ViewDoor::Open(uiName, options);
    if (!eventName.empty()) AnalyticManager::AddScreenEvent(AnalyticsEvents::Screen(eventName));
}
