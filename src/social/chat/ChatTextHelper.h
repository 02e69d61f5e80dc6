#pragma once

#include "engine/core/Math.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

class ServerChange;
struct GuildChatMessage;

/// Names and tags of members and Vexos in the guild chat.
namespace ChatTextHelper {

/// Returns the last six characters of a player's id, which identify the player in tags.
std::string ShortId(std::string_view userId);
/// Returns the tag that mentions a player, such as "@MilaMoss#000a11".
std::string Mention(std::string_view name, std::string_view userId);
/// Returns the number after `prefix`: 12 for "@Vexo#12" and "@Vexo#". Empty if `tag` has another prefix, or
/// anything but a number after it.
std::optional<int> ReadNumber(std::string_view tag, std::string_view prefix);

/// Returns the sender's current name or, if it isn't known, the name at the time of the message.
std::string GetName(const GuildChatMessage& message);
/// Returns a colour for the player's name, which is always the same for the same id.
Color NameColor(std::string_view userId);

/// Asks the player to confirm, and then asks the guild's leaders in the chat to assign these Vexos to the
/// player. `change` belongs to the screen and sends the message.
void RequestAdoptVexos(const std::vector<int>& ids, ServerChange& change);

} // namespace ChatTextHelper
