/*
 * Passes a refresh of the window on to the chat view inside it.
 */
#include "social/chat/GuildChatPopup.h"

#include "engine/core/Inside.h"
#include "engine/core/Reflect.h"
#include "social/chat/GuildChatView.h"

REFLECT(GuildChatPopup, BaseUIView) {}

void GuildChatPopup::OnRefresh() {
    Inside<GuildChatView>(*this).Reload();
}
