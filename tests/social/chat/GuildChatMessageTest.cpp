/*
 * Feeds raw chat texts to GuildChatMessage::Preprocess() and checks what comes out: the plain
 * text, the rich text, and the ids of replies, Vexos, players and stickers. Read() does this in
 * one step, so the tests are mere comparisons, without a server or frames. The last test reads
 * back mentions that ChatTextHelper has written.
 */
#include "social/chat/GuildChatMessage.h"

#include "social/chat/ChatTextHelper.h"
#include "store/config/ChatConfig.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The reader's address ends in 000a11, so a tag with that id sets mentionedMe.
GuildChatMessage Read(const std::string& text, const ChatConfig& config = {}) {
    GuildChatMessage message{.contentOrigin = text};
    message.Preprocess("0x000000000a11", config);
    return message;
}

TEST(GuildChatMessageTest, HidesMarkupAndTheChatsOwnTags) {
    // A reply tag hides its whole line, with the words around it. In the nested case before "sly",
    // taking out the inner tag leaves another one, which has to go too.
    const struct {
        const char *said, *plain, *rich;
    } cases[] = {
        {"@Otto#000b22 @Reply#17\nnice @Vexo#4521", "nice @Vexo#4521\n",
         "nice <color=black>@Vexo#4521</color>\n"},
        {"I <3 you, you > me", "I <3 you, you > me\n", "I <3 you, you > me\n"},
        {"<b>loud</b> <link=\"x\">https://a.b/c</link> ok", "loud https://a.b/c ok\n",
         "loud <color=#0077ff>https://a.b/c</color> ok\n"},
        {"<<b>b>sly", "sly\n", "sly\n"},
        {"two\n\nlines", "two\n\nlines\n", "two\n\nlines\n"},
        {"@Sticker#be-crited_ouch", "", ""},
        {"before @Reply#5 behind", "", ""},
    };
    for (const auto& one : cases) {
        EXPECT_EQ(Read(one.said).content, one.plain);
        EXPECT_EQ(Read(one.said).contentRichText, one.rich);
    }
    const GuildChatMessage marked = Read("<b>x</b>", {.removeAllHtmlTags = false});
    EXPECT_EQ(marked.content + marked.contentRichText, "x\n<b>x</b>\n");
}

TEST(GuildChatMessageTest, FindsRepliesVexosMentionsAndStickers) {
    const GuildChatMessage answer =
        Read("@Reply#5 @A#abcdef\n@Vexo#12 @B#000a11 @Vexo#12 @Vexo#abc @B#000a11");
    EXPECT_EQ(answer.replyId, 5);
    EXPECT_EQ(answer.replyUserId, "abcdef");
    // "@Vexo#abc" has no number, so it counts as a mention of the player "abc". Repeated tags are
    // listed once.
    EXPECT_THAT(answer.allVexos, ElementsAre(12));
    EXPECT_THAT(answer.userIds, ElementsAre("000a11", "abc"));
    EXPECT_TRUE(answer.mentionedMe);

    const GuildChatMessage sticker = Read("@Sticker#be-crited_ouch");
    EXPECT_EQ(sticker.sticker, "be-crited_ouch");
    EXPECT_FALSE(sticker.mentionedMe);
    EXPECT_THAT(Read("@Reply#99999999999 hi").userIds, IsEmpty())
        << "the line is a reply, though its number is invalid";
    EXPECT_EQ(Read("@Reply#99999999999 hi").replyId, 0);
}

TEST(GuildChatMessageTest, EveryNameCanBeMentioned) {
    for (const char* name : {"Mila Marrow", "ミラ\u3000マロウ", "#1 <S Rank>", "001001", "# "}) {
        // The id is the end of the address, and the "!" behind it mustn't become part of it.
        const std::string mention = ChatTextHelper::Mention(name, "0x000000001001");
        EXPECT_THAT(Read("Hey " + mention + "!").userIds, ElementsAre("001001")) << mention;
    }
}

} // namespace
