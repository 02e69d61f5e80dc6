#include "social/chat/ChatQuoteView.h"

#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "social/chat/GuildChatMessage.h"

REFLECT(ChatQuoteView, Component) {
    FIELDS(quotedName, quotedLine);
}

void ChatQuoteView::Setup(const GuildChatMessage& message, const std::string& title) {
    quotedName->SetText(title);
    const std::string line = message.content.substr(0, message.content.find('\n'));
    // Labels translate texts that are keys, such as "success". The blank prevents that.
    quotedLine->SetText(message.sticker.empty() ? line + ' ' : LocText::Get("locid.chat.sticker", "Sticker"));
}
