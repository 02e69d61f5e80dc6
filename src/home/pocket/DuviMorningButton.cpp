/*
 * Shows its root unless the configuration disables it, checking on each enabling and, from the
 * first frame on, through Follow. A tap expands ScriptPocket.
 */
#include "home/pocket/DuviMorningButton.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "home/pocket/ScriptPocket.h"
#include "store/GameServerAPI.h"
#include "store/config/RemoteConfigState.h"
#include "ui/framework/Follow.h"

REFLECT(DuviMorningButton, Component) {
    FIELDS(root);
    METHODS(OnClick);
}

void DuviMorningButton::OnFirstFrame() {
    Follow<RemoteConfigState>(this, &DuviMorningButton::Refresh);
}

void DuviMorningButton::OnEnabled() {
    Refresh();
}

void DuviMorningButton::Refresh() {
    root->SetActive(!GameServerAPI::Store()->GetRemoteConfigState()->DisableDuviMorning());
}

void DuviMorningButton::OnClick() {
    wasOpened = true;
    ScriptPocket::Instance()->SetCollapsed(false);
}

void DuviMorningButton::OnDestroyed() {
    // Only a button that was tapped cleans the pocket, and only if the pocket still exists at that
    // time.
    if (wasOpened && ScriptPocket::InstanceExists()) ScriptPocket::Instance()->CleanAll();
}
