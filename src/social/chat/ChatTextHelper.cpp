/*
 * Builds and reads the tags that stand for members and Vexos in chat text, and picks a sender's
 * name and colour. Mention ends each tag with ShortId, and GuildChatMessage::Preprocess searches
 * for that same short form, so the two must change together. RequestAdoptVexos asks for
 * confirmation first; only a yes leads to ComposeRequest, whose text is then sent as one message.
 */
#include "social/chat/ChatTextHelper.h"

#include "engine/data/Hash.h"
#include "engine/data/Letters.h"
#include "engine/data/Regex.h"
#include "localization/texts/GuildTexts.h"
#include "social/chat/GuildChatMessage.h"
#include "social/guild/GuildService.h"
#include "store/GameProfileStateCache.h"
#include "store/GameServerAPI.h"
#include "store/actions/GuildActions.h"
#include "ui/framework/ServerChange.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIManager.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>

namespace ChatTextHelper {

// The `min` keeps the start from falling below zero, so an id shorter than six characters is
// returned whole. Preprocess relies on the lower case.
std::string ShortId(std::string_view userId) {
    constexpr std::size_t length = 6;
    return Letters::Lower(userId.substr(userId.size() - std::min(userId.size(), length)));
}

std::string Mention(std::string_view name, std::string_view userId) {
    // A "#" or a blank would end the name within the tag.
    static const Regex ends(R"([#\s])");
    const std::string word = ends.Replace(name, [](const Regex::Match&) { return std::string(); });
    const std::string id = ShortId(userId);
    // "Mila Moss" becomes "MilaMoss". If nothing is left, the result is "@000a11#000a11", because
    // `patternTag` needs at least one character before the "#".
    return "@" + (word.empty() ? id : word) + "#" + id;
}

std::optional<int> ReadNumber(std::string_view tag, std::string_view prefix) {
    if (!tag.starts_with(prefix)) return std::nullopt;
    tag.remove_prefix(prefix.size());
    int number = 0;
    const auto [end, error] = std::from_chars(tag.data(), tag.data() + tag.size(), number);
    // Parsing stops at the first character that isn't a digit, so the end must be reached too:
    // "@Vexo#12a" yields nothing, nor does a number too large for an int.
    const bool isNumber = error == std::errc() && end == tag.data() + tag.size();
    return isNumber ? std::optional(number) : std::nullopt;
}

std::string GetName(const GuildChatMessage& message) {
    const std::string name = GameProfileStateCache::GetProfileNameSync(message.sender);
    return name == message.sender && !message.name.empty() ? message.name : name;
}

/// All three parameters range from 0 to 1.
static Color FromHsl(float hue, float saturation, float lightness) {
    // The usual formula without cases: it divides the color wheel into 12 steps, and each channel has the
    // same curve, shifted by a third of the wheel.
    const auto channel = [&](float shift) {
        // For hue 0, saturation 0.5 and lightness 0.4, red has k = 0, clamped to -1, which gives
        // 0.4 + 0.5 * 0.4 = 0.6. Green (k = 8) and blue (k = 4) reach 1 and get 0.2.
        const float k = std::fmod(shift + hue * 12, 12.0f);
        return lightness - saturation * std::min(lightness, 1 - lightness) *
                               std::clamp(std::min(k - 3, 9 - k), -1.0f, 1.0f);
    };
    return {channel(0), channel(8), channel(4), 1};
}

Color NameColor(std::string_view userId) {
    static constexpr std::array saturations = {0.5f, 0.65f, 0.8f}, lightnesses = {0.26f, 0.33f, 0.4f};
    const std::uint32_t hash = Hash::Crc32(userId);
    constexpr std::uint32_t hues = 359;
    const std::uint32_t rest = hash / hues;
    // The remainder sets the hue and the quotient the rest, so equal hues can still differ. A
    // quotient of 5 gives saturation 0.8 (5 % 3 = 2) and lightness 0.33 (5 / 3 % 3 = 1).
    return FromHsl(static_cast<float>(hash % hues) / 360, saturations[rest % 3], lightnesses[rest / 3 % 3]);
}

static std::string ComposeRequest(const std::vector<int>& ids) {
    const auto members = GameServerAPI::Store()->GetAllGuildMembers()->Get(GuildService::MyGuild().guildID);
    std::vector<std::string> leaders, vexos;
    for (const GuildMember& one : members->items) {
        if (!one.CanAssign()) continue;
        const std::string name = GameProfileStateCache::GetProfileNameSync(one.clientID);
        const bool isNameKnown = name != one.clientID; // the id stands for an unknown name
        // With an empty name, Mention uses the short id; otherwise the tag would contain the full
        // id.
        leaders.push_back(Mention(isNameKnown ? name : "", one.clientID));
    }
    for (const int id : ids) vexos.push_back(fmt::format("@Vexo#{}", id));
    const std::string text = Letters::Replace(LocText::Guild::RequestAdoptChat(), "{leaders}",
                                              fmt::format("{}", fmt::join(leaders, ", ")));
    return Letters::Replace(text, "{vexos}", fmt::format("{}", fmt::join(vexos, " ")));
}

void RequestAdoptVexos(const std::vector<int>& ids, ServerChange& change) {
    const auto reportSuccess = [] { ToastHelper::Show(LocText::Success()); };
    // `ids` is copied because the answer can come after this function has returned. `change` is
    // only referenced, so it must still exist when this runs.
    const auto onAnswer = [&change, ids, reportSuccess](bool isSure) {
        if (!isSure) return;
        // Composed only now, since the leaders' names may have arrived while the question was open.
        const ActionPtr request = StoreActions::GuildChat_Send(ComposeRequest(ids));
        change.Send({request}, {&change, reportSuccess});
    };
    UIManager::Instance()->ShowOptionConfirmPopup(LocText::Guild::RequestAdoptTitle(),
                                                  LocText::Guild::RequestAdoptMessage(), LocText::Send(),
                                                  LocText::Cancel(), {&change, onAnswer});
}

} // namespace ChatTextHelper
