#pragma once

#include "engine/data/Date.h"

#include <memory>
#include <string>
#include <vector>

struct ChatConfig;

/// What a member wrote to the guild. The text holds marks of the chat's own, on any of its lines:
///
///     @Sticker#victory_party          a sticker, and nothing else
///     @MilaMoss#000a11 @Reply#17      what follows answers message 17 of that member
///     @Vexo#4521                      a Vexo
///     @MilaMoss#000a11                a member, by the end of his id
struct GuildChatMessage {
    // What looks like a mark, and like a link.
    static constexpr const char* patternTag = R"(@[^#\s]+#[\w-]+)";
    static constexpr const char* patternLink = R"(http[s]?://[^\s]+)";

    Date createdAt;
    std::string id;
    int index = 0; ///< Counted from 1 in the guild's chat; 0 before the server has stored it.
    std::string sender;
    std::string name; ///< The sender's, as the server knew it.
    std::string guildID;
    std::string contentOrigin;

    /// The player has seen that he is mentioned.
    bool mentionBlinked = false;

    /// Finds out what the text says, which is all that follows.
    void Preprocess(const std::string& myId, const ChatConfig& config);
    /// For the player who is signed in.
    void Preprocess();

    bool mentionedMe = false;
    std::string replyUserId; ///< The end of his id.
    int replyId = 0;         ///< The message that is answered; 0 for none.
    std::string sticker;     ///< StickerData::GetUuid; empty without one.
    std::vector<int> allVexos;
    std::vector<std::string> userIds; ///< The ends of their ids.
    /// What can be read, plain and with its colours. Each line ends with a break.
    std::string content;
    std::string contentRichText;

    bool IsMine() const;
};

/// As the server sends them, and as all who show them share them.
using ChatMessages = std::vector<std::shared_ptr<GuildChatMessage>>;

struct GuildChatPage {
    ChatMessages items;
};
