#pragma once

#include <string>

/// What a member wrote to the guild, with the chat's own marks for answers, stickers and creatures.
struct GuildChatMessage {
    std::string sender; ///< The member's user id.
    std::string contentOrigin;

    /// What can be read without the chat around it; empty for a sticker.
    std::string GetPlainText() const;
};
