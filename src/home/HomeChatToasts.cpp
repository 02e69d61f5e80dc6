/*
 * Turns events of the shared server stream into toasts. Enabling the component registers three
 * handlers, for opening, closing and received events. Each reads the remote configuration when its
 * event arrives, so no handler has to be added or removed when a setting changes.
 */
#include "home/HomeChatToasts.h"

#include "engine/core/Reflect.h"
#include "engine/data/JsonRecord.h"
#include "engine/data/Letters.h"
#include "localization/LocText.h"
#include "social/chat/GuildChat.h"
#include "store/ServerEvents.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/ToastHelper.h"

REFLECT(HomeChatToasts, Component) {}

namespace {

void OnChatConnected() {
    if (RemoteConfigRoot::Current().chat.toastConnection)
        ToastHelper::Show(LocText::Get("locid.chat.connected", "Chat Connected"));
}

void OnChatDisconnected() {
    if (RemoteConfigRoot::Current().chat.toastConnection)
        ToastHelper::Show(LocText::Get("locid.chat.disconnected", "Chat Disconnected"));
}

void OnSseMessage(const ServerEvent& event) {
    // Chat messages are picked out by the event's name; other events are ignored.
    if (event.name != "chat" || !RemoteConfigRoot::Current().chat.toastNewMessage) return;
    // If the chat is open, the player sees the message there.
    if (GuildChat::InstanceExists() && GuildChat::Instance()->IsOpen()) return;
    auto message = JsonRecord::Read<GuildChatMessage>(event.data);
    // Skips data that can't be read as a message, and the player's own messages.
    if (!message || message->IsMine()) return;
    message->Preprocess();
    // Trimmed after Preprocess, which may change the content. The result is a view into the
    // message, so the message must stay unchanged while the text is used.
    const std::string_view text = Letters::Trim(message->content);
    if (text.empty()) return;
    // Counted in UTF-16 units, so most emoji take two of the 80.
    constexpr std::size_t longest = 80;
    ToastHelper::ShowTop(
        LocText::Format("locid.chat.news", {std::string(Letters::Utf16Substring(text, 0, longest))}));
}

} // namespace

void HomeChatToasts::OnEnabled() {
    EventStream& stream = ServerEvents::Instance()->stream;
    stream.connected.Add(this, &OnChatConnected);
    stream.disconnected.Add(this, &OnChatDisconnected);
    stream.received.Add(this, &OnSseMessage);
}
