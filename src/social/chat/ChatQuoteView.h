#pragma once

#include "engine/core/Component.h"

#include <string>

class Label;
struct GuildChatMessage;

/// The quote above a reply: the sender and the first line of the message that it replies to.
class ChatQuoteView : public Component {
public:
    void Setup(const GuildChatMessage& message, const std::string& title);

private:
    friend Reflection;

    Ref<Label> quotedName;
    Ref<Label> quotedLine;
};
