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

/// A message in the guild's chat: who wrote it and when, what it answers, its text with links and the Vexos
/// that it names, or a sticker in their place. The row is as wide as the list, its bubble as wide as what it
/// says.
class ChatMessageView : public Component {
public:
    using Message = std::shared_ptr<GuildChatMessage>;

    /// With what the sender is in the guild, and the message that it answers, if that is loaded.
    void Setup(const Message& shown, const std::string& role, const Message& answered);
    const Message& GetMessage() const { return message; }
    const RectTransform* GetBubble() const { return bubble; }

    // For the layout
    void OnClick() { onClick(this); }
    /// Opens the sender's profile.
    void OnClickName();
    Event<ChatMessageView*> onClick;

protected:
    void OnCreated() override;
    /// Notes that the player has read it, once he has seen it for a second.
    void OnFrame() override;

private:
    friend Reflection;

    void UpdateHeader(const ChatConfig& config, const std::string& role);
    void UpdateVexos();
    /// Returns the size of the Vexos' grid.
    Vec2 MeasureVexos() const;
    /// Returns the size of the text.
    Vec2 PlaceText(float top, float maxWidth);
    void UpdateSize();

    Ref<RectTransform> bubble;
    Ref<Label> nameText; ///< Nobody needs to be told his own.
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
