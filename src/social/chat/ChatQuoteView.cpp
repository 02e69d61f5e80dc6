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
    // The blank keeps a word such as "success" from being taken for a text of the game's own.
    quotedLine->SetText(message.sticker.empty() ? line + ' ' : LocText::Get("locid.chat.sticker", "Sticker"));
}
