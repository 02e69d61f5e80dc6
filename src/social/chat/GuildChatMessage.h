#pragma once

#include "engine/data/Date.h"

#include <memory>
#include <string>
#include <vector>

struct ChatConfig;

/// A message in the guild chat. Its text can contain tags, on any line:
///
///     @Sticker#victory_party          a sticker, in place of a text
///     @MilaMoss#000a11 @Reply#17      the text is a reply to message 17, which that member wrote
///     @Vexo#4521                      mentions a Vexo
///     @MilaMoss#000a11                mentions a member; the number is the end of the member's id
struct GuildChatMessage {
    // The patterns of tags and web addresses
    static constexpr const char* patternTag = R"(@[^#\s]+#[\w-]+)";
    static constexpr const char* patternLink = R"(http[s]?://[^\s]+)";

    Date createdAt;
    std::string id;
    int index = 0; ///< its number in the guild's chat, from 1; 0 until the server has stored it
    std::string sender;
    std::string name; ///< the sender's name when the message was written
    std::string guildID;
    std::string contentOrigin;

    /// Whether the player has seen that the message mentions them.
    bool mentionBlinked = false;

    /// Sets the members below from `contentOrigin`. `myId` is the player's id.
    void Preprocess(const std::string& myId, const ChatConfig& config);
    /// The same for the player who is signed in, with the current configuration.
    void Preprocess();

    bool mentionedMe = false;
    std::string replyUserId; ///< the end of the id of the member replied to
    int replyId = 0;         ///< the index of the message replied to; 0 if this is no reply
    std::string sticker;     ///< as StickerData::GetUuid returns it; empty if there's no sticker
    std::vector<int> allVexos;
    std::vector<std::string> userIds; ///< the ends of the ids of mentioned members
    /// The text to show: without markup, and with coloured tags and links. Each line ends with a line break.
    std::string content;
    std::string contentRichText;

    bool IsMine() const;
};

/// Shared with the views that show them.
using ChatMessages = std::vector<std::shared_ptr<GuildChatMessage>>;

struct GuildChatPage {
    ChatMessages items;
};
