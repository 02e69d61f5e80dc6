#pragma once

#include "engine/core/Component.h"

#include <memory>
#include <string>

class ChatQuoteView;
class InputField;
class LoadingCircle;
class Selectable;
class StickerSelector;
struct ApiError;
struct GuildChatMessage;

/// Where the player writes to his guild: text with mentions, an answer to somebody's message, or a sticker.
/// While a message is on its way, he can go on writing.
class ChatComposer : public Component {
public:
    using Message = std::shared_ptr<GuildChatMessage>;

    /// What is written next answers this one.
    void ShowReply(const Message& message);

    // For the layout
    void OnClickSend(const std::string& text);
    void OnClickSticker(const std::string& id);
    void OnClickDiscardReply() { ShowReply(nullptr); }
    void ToggleStickers();

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    friend Reflection;

    void FetchMemberNames();
    void UpdateMentions();
    void OnSent(const std::string& content);
    void OnRefused(const ApiError& error);
    void OnCleared();
    void UpdateSendButtons();

    Ref<InputField> input;
    Ref<ChatQuoteView> replyView;
    Ref<Selectable> sendButton;
    Ref<Selectable> stickerButton;
    Ref<StickerSelector> stickers;
    Ref<LoadingCircle> sendingCircle;

    Message replyTo;
    /// What was sent last, what of it the player had typed, and what it answers.
    std::string sentContent;
    std::string sentText;
    Message sentReplyTo;
};
