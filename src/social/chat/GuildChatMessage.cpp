/*
 * Turns the raw text of a chat message into what the views show. Reflection fills the stored
 * fields; Preprocess then goes through `contentOrigin` line by line, lets ReadTag sort the tags
 * into fields, and builds the plain and the coloured text from the lines that stay visible.
 * GuildChat calls it before it adds a message to its list.
 */
#include "social/chat/GuildChatMessage.h"

#include "app/text/RichText.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/data/Regex.h"
#include "models/LoginData.h"
#include "social/chat/ChatTextHelper.h"
#include "store/GameServerAPI.h"
#include "store/config/RemoteConfigRoot.h"

#include <fmt/format.h>

#include <algorithm>
#include <ranges>

REFLECT(GuildChatMessage) {
    FIELDS(createdAt, id, index, sender, name, guildID);
    // The stored "content" is the raw text, while the member `content` is derived from it by
    // Preprocess.
    FIELD(contentOrigin).Key("content");
}
REFLECT(GuildChatPage) {
    FIELDS(items);
}

namespace {

template <class T>
void AddOnce(std::vector<T>& list, T value) {
    if (std::ranges::find(list, value) == list.end()) list.push_back(std::move(value));
}

std::string Paint(const Regex& pattern, const std::string& text, const std::string& color) {
    return pattern.Replace(text, [&](const Regex::Match& match) {
        return fmt::format("<color={}>{}</color>", color, match.Text());
    });
}

/// Stores what the tag says in `message`. Returns whether the line with this tag is hidden from readers.
bool ReadTag(GuildChatMessage& message, std::string_view tag, bool isReplyLine) {
    // Lines with a sticker or the number of the quoted message are hidden, so these tags return true.
    constexpr std::string_view sticker = "@Sticker#";
    // Stickers and replies are tested first, since their tags also have the form @Name#id and
    // would otherwise count as members.
    if (tag.starts_with(sticker)) {
        message.sticker = tag.substr(sticker.size());
        return true;
    }
    if (const auto reply = ChatTextHelper::ReadNumber(tag, "@Reply#")) {
        message.replyId = *reply;
        return true;
    }
    std::string member(tag.substr(tag.find('#') + 1)); // the tag is @Name#id
    if (const auto vexo = ChatTextHelper::ReadNumber(tag, "@Vexo#")) {
        AddOnce(message.allVexos, *vexo);
    } else if (isReplyLine) {
        message.replyUserId = std::move(member);
    } else {
        AddOnce(message.userIds, std::move(member));
    }
    return false;
}

} // namespace

void GuildChatMessage::Preprocess(const std::string& myId, const ChatConfig& config) {
    static const Regex tags(patternTag), links(patternLink);
    const std::string myTag = "#" + ChatTextHelper::ShortId(myId);
    // ShortId is in lower case, so the text must be too. An empty id would leave only "#", which
    // occurs in every tag. Hidden lines are searched as well, so a reply to the player counts as a
    // mention.
    mentionedMe = !myId.empty() && Letters::Lower(contentOrigin).find(myTag) != std::string::npos;
    allVexos.clear();
    userIds.clear();
    content.clear();
    contentRichText.clear();
    for (const auto part : std::views::split(contentOrigin, '\n')) {
        const std::string line(part.begin(), part.end());
        const std::string plain = RichText::StripTags(line);
        const std::string& shown = config.removeAllHtmlTags ? plain : line;
        // Needed before the tags are read: in "@MilaMoss#000a11 @Reply#17" the member comes first,
        // but belongs in `replyUserId`, not in `userIds`.
        const bool isReplyLine = shown.find("@Reply#") != std::string::npos;
        bool isHidden = false;
        for (const Regex::Match& tag : tags.FindAll(shown)) {
            const bool hidesLine = ReadTag(*this, tag.Text(), isReplyLine);
            // The loop goes on after a hiding tag, so that the line's other tags are still stored.
            if (hidesLine) isHidden = true;
        }
        if (isHidden) continue;
        content += plain + '\n';
        contentRichText += Paint(links, Paint(tags, shown, config.colorTag), config.colorLink) + '\n';
    }
}

void GuildChatMessage::Preprocess() {
    Preprocess(GameServerAPI::Store()->GetLoginData()->userId, RemoteConfigRoot::Current().chat);
}

bool GuildChatMessage::IsMine() const {
    // Checks the current login at each call, whereas `mentionedMe` keeps the result for the id
    // that Preprocess was given.
    return GameServerAPI::Store()->GetLoginData()->IsMe(sender);
}
