/*
 * Watches the player's membership from the first frame on and hides the view on its object when
 * the store shows no guild.
 */
#include "social/guild/MembersOnly.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "localization/LocText.h"
#include "social/guild/GuildService.h"
#include "ui/framework/BaseUIView.h"
#include "ui/framework/Follow.h"
#include "ui/framework/ToastHelper.h"

REFLECT(MembersOnly, Component) {
    FIELDS(message);
}

void MembersOnly::OnFirstFrame() {
    // Following the store also catches a removal by someone else while the view is open.
    Follow<AllUserGuildData>(this, &MembersOnly::CheckMembership);
}

void MembersOnly::CheckMembership() {
    const UserGuild mine = GuildService::MyGuild();
    // Until the first response, it isn't known whether the player has a guild.
    if (mine.HasGuild() || !mine.updatedAt.IsSet()) return;
    GetComponent<BaseUIView>()->Hide();
    if (!message.empty()) ToastHelper::Show(LocText::Get(message));
}
