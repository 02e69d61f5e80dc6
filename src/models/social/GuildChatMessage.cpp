#include "models/social/GuildChatMessage.h"

#include "app/text/RichText.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/data/Regex.h"

#include <ranges>

REFLECT(GuildChatMessage) {
    FIELD(sender);
    FIELD(contentOrigin).Key("content");
}

std::string GuildChatMessage::GetPlainText() const {
    // A line with one of these names a sticker, or the message that is answered.
    static const Regex mark(R"(@Sticker#[\w-]|@Reply#-?\d+(?![\w-]))");
    std::string plain;
    for (const auto part : std::views::split(contentOrigin, '\n')) {
        const std::string line = RichText::StripTags({part.begin(), part.end()});
        if (!mark.Matches(line)) plain += line + '\n';
    }
    return std::string(Letters::Trim(plain));
}
