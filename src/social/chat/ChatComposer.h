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

/// The part of the guild chat in which the player writes: a text with mentions, a reply or a sticker. The
/// player can continue to type while a message is being sent.
class ChatComposer : public Component {
public:
    using Message = std::shared_ptr<GuildChatMessage>;

    /// The next message will be a reply to `message`; null makes it an ordinary one.
    void ShowReply(const Message& message);

    // Called by the layout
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
    /// The latest message sent: its whole content, the part that the player typed, and what it replies to.
    std::string sentContent;
    std::string sentText;
    Message sentReplyTo;
};
