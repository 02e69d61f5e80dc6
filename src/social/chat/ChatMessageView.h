#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

#include <memory>
#include <string>
#include <vector>

class ChatQuoteView;
class CommonVexoAvatar;
class GridGroup;
class Image;
class Label;
class Text;
struct ChatConfig;
struct GuildChatMessage;

/// A message in the guild chat: sender and time, the message that it replies to, and its text with links and
/// mentioned Vexos, or else a sticker. The row is as wide as the list, its bubble as wide as its content.
class ChatMessageView : public Component {
public:
    using Message = std::shared_ptr<GuildChatMessage>;

    /// `role` is the sender's role in the guild. `answered` is the message that this one replies to; null if
    /// there is none or it isn't loaded.
    void Setup(const Message& shown, const std::string& role, const Message& answered);
    const Message& GetMessage() const { return message; }
    const RectTransform* GetBubble() const { return bubble; }

    // Called by the layout
    void OnClick() { onClick(this); }
    /// Opens the sender's profile.
    void OnClickName();
    Event<ChatMessageView*> onClick;

protected:
    void OnCreated() override;
    /// Marks the message as read after it has been visible for a second.
    void OnFrame() override;

private:
    friend Reflection;

    void UpdateHeader(const ChatConfig& config, const std::string& role);
    void UpdateVexos();
    /// Returns the size of the grid of mentioned Vexos.
    Vec2 MeasureVexos() const;
    /// Places the text `top` units below the bubble's upper edge and returns its size.
    Vec2 PlaceText(float top, float maxWidth);
    void UpdateSize();

    Ref<RectTransform> bubble;
    Ref<Label> nameText; ///< null in the player's own messages
    Ref<Label> roleText;
    Ref<Label> timeText;
    Ref<SceneObject> mentionRect;
    Ref<ChatQuoteView> replyView;
    Ref<Text> messageText;
    Ref<GridGroup> vexoPanel;
    Ref<CommonVexoAvatar> vexoPrefab;
    Ref<Image> sticker;

    std::vector<Ref<CommonVexoAvatar>> vexoViews;
    Message message;
    double shownSince = 0;
};
