#pragma once

#include "engine/core/Math.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

class ServerChange;
struct GuildChatMessage;

/// How the chat writes about members and Vexos.
namespace ChatTextHelper {

/// The end of a player's id, by which the chat knows him.
std::string ShortId(std::string_view userId);
/// "@MilaMoss#000a11"
std::string Mention(std::string_view name, std::string_view userId);
/// Returns 12 for "@Vexo#12" with the prefix "@Vexo#"; empty if `tag` has another prefix or no number.
std::optional<int> ReadNumber(std::string_view tag, std::string_view prefix);

/// What the sender calls himself now, or did when he wrote it.
std::string GetName(const GuildChatMessage& message);
/// A colour of his own, always the same.
Color NameColor(std::string_view userId);

/// Asks the guild's leaders in its chat to lend the player these Vexos, once he has said yes to that. The
/// screen's `change` sends it.
void RequestAdoptVexos(const std::vector<int>& ids, ServerChange& change);

} // namespace ChatTextHelper
