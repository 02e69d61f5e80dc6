#pragma once

#include "engine/core/Component.h"

#include <string>

class Label;
struct GuildChatMessage;

/// The message that another one answers: who wrote it, and how it begins.
class ChatQuoteView : public Component {
public:
    void Setup(const GuildChatMessage& message, const std::string& title);

private:
    friend Reflection;

    Ref<Label> quotedName;
    Ref<Label> quotedLine;
};
