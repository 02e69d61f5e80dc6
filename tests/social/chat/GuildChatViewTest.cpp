/*
 * Uses the chat view as a player does, with taps, typing and keys, and checks the rows, the text
 * field and the toasts. The practice server stores what is sent and plays other members. A test
 * usually opens the view with Open(), changes the chat through the view, the server or an injected
 * event, and runs frames until the view has followed. Messages are numbered from the oldest, but
 * the list counts its rows from the newest; Row() translates between them.
 */
#include "social/chat/GuildChatView.h"

#include "SignedIn.h"
#include "app/util/LayoutUtil.h"
#include "engine/platform/Clipboard.h"
#include "engine/ui/InputField.h"
#include "engine/ui/ScrollView.h"
#include "models/creatures/GenesData.h"
#include "models/social/AllGuildMembersData.h"
#include "social/chat/ChatLinks.h"
#include "social/chat/ChatMessageView.h"
#include "social/chat/ChatTextHelper.h"
#include "social/chat/GuildChat.h"
#include "store/GameProfileStateCache.h"
#include "store/ServerEvents.h"
#include "store/actions/AccountActions.h"
#include "store/actions/GuildActions.h"
#include "ui/goods/StickerView.h"

#include <fmt/format.h>

namespace {

/// Mila and Greta are members of the guild "teapot", and Otto is its leader. The practice server plays Greta.
class GuildChatViewTest : public SignedIn {
protected:
    GuildChatViewTest() {
        Finish(StoreActions::Guild_CheckUserGuild(mila));
        ServerEvents::Instance()->Connect();
        EXPECT_TRUE(
            RunUntil([] { return ServerEvents::Instance()->stream.GetState() == EventStream::State::Open; }));
    }

    static inline const std::string greta = "0x0000000000000000000000000000000000001001";

    static void Open() {
        Show(ViewNames::GuildChat);
        // The chat can be up to date before the list has its rows, so this waits for both.
        EXPECT_TRUE(RunUntil([] { return GuildChat::Instance()->IsUpToDate() && List()->GetCount() > 0; }));
        Frame::Run(0.1);
    }
    static RecyclingList* List() { return Find("list")->GetComponent<RecyclingList>(); }
    static InputField* Field() { return Find("inputField")->GetComponent<InputField>(); }
    void Say(const std::string& text) const { server.Command("chat", Json{{"content", text}}.ToText()); }
    void Fill(int messages) const { server.Command("fill", fmt::format(R"({{"messages": {}}})", messages)); }

    /// Returns the row that shows a message; null if it isn't visible.
    static SceneObject* Row(int index) {
        // Row 0 is the newest message: if 18 is the last one, message 16 is row 2. This holds only
        // while no index is missing in between.
        return List()->FindCell(GuildChat::Instance()->GetMessages().back()->index - index);
    }
    static void TapText(const std::string& text) {
        RunUntil([] { return !EventSystem::IsPaused(); });
        for (const Label* label : Scenes::FindComponents<Label>()) {
            if (label->GetText() == text) return Hands::Tap(PlaceOf(*label->GetObject()));
        }
        ADD_FAILURE() << "There's no label " << text;
    }
    static void OpenMenu(int index) {
        // A failed assertion leaves only this function, and the test itself goes on. The bubble is
        // tapped and not the row, since a tap on the name opens the profile.
        ASSERT_TRUE(Row(index));
        Hands::Tap(PlaceOf(*Row(index)->Find("bubble")));
        Frame::Run(0.1);
    }
    static bool HasSaid(const std::string& text) {
        // Looks only at the newest message, so it misses a text if another message comes in behind
        // it first.
        return RunUntil([&] { return GuildChat::Instance()->GetMessages().back()->contentOrigin == text; });
    }
};

TEST_F(GuildChatViewTest, SendsOnceAndKeepsWhatIsTypedMeanwhile) {
    Open();
    Tap("inputField");
    Type("Tea");
    // With true, Return adds a line break instead of sending.
    Press(Key::Return, true);
    Type("or coffee?");
    // Held requests get no answer until "release", so the second Return and the typing fall into
    // the time of sending.
    Break("/guild/chat", "hold", 9);
    Press(Key::Return);
    Press(Key::Return);
    EXPECT_FALSE(Find("sendButton")->GetComponent<Button>()->IsInteractable());
    Type(" Anyone? ");
    server.Command("release", "{}");
    EXPECT_TRUE(HasSaid("Tea\nor coffee?"));
    // The sent part goes from the front of the field, together with the space that follows it. The
    // space at the end stays.
    EXPECT_TRUE(RunUntil([] { return Field()->GetText() == "Anyone? "; })) << Field()->GetText();
    // 18 + 1 = 19, so the second Return has sent nothing.
    EXPECT_EQ(GuildChat::Instance()->GetMessages().back()->index, 19);
    EXPECT_TRUE(Row(19)) << "the list scrolls to the new message";
}

TEST_F(GuildChatViewTest, FastTypingStaysOutOfTheSentMessage) {
    Open();
    Tap("inputField");
    Type("hi");
    // Return goes down after "hi" and comes up only after the next "h". The message is what was
    // there when the key went down, so "h" and "ow" remain in the field.
    Do({.type = InputEvent::Type::KeyDown, .key = Key::Return});
    Type("h");
    Do({.type = InputEvent::Type::KeyUp, .key = Key::Return});
    Type("ow");
    EXPECT_TRUE(HasSaid("hi"));
    EXPECT_TRUE(RunUntil([] { return Field()->GetText() == "how"; })) << Field()->GetText();
}

/// The first suggestion is at the bottom, next to the text, and not all of them are visible at once.
TEST_F(GuildChatViewTest, ArrowKeysFollowTheOrderOfTheMentions) {
    server.Command("config", R"({"configuration": {"config": {"chat": {"selectTagByKeys": true}}}})");
    Finish(StoreActions::GetRemoteConfig(server.Address() + "/content/vexo-app-config-base-production.json"));
    // More Vexos make more suggestions than the window can show, or else nothing would need to
    // scroll.
    server.Command("fill", R"({"guildVexos": 4})");
    Finish(StoreActions::Guild_GetAllVexos(0, 9));
    Open();
    Tap("inputField");
    Type("@");
    const auto& lines = Find("suggestionPanel")->GetChildren();
    ASSERT_GT(lines.size(), 6u);
    const Rect window = Find("suggestions")->GetRectTransform()->GetWorldRect();
    const auto isSeen = [&](std::size_t index) {
        const Rect line = lines[index]->GetRectTransform()->GetWorldRect();
        return line.y > window.y - 1 && line.Max().y < window.Max().y + 1;
    };
    const auto isChosen = [&](std::size_t index) {
        // A chosen line differs from the default color. Asking isSeen() as well proves that the
        // list scrolls along with the choice.
        return isSeen(index) && lines[index]->GetComponent<Label>()->GetColor() != Color();
    };
    for (std::size_t i = 0; i < lines.size(); ++i) {
        Press(Key::Up);
        EXPECT_TRUE(isChosen(i)) << i;
    }
    Press(Key::Down);
    EXPECT_TRUE(isChosen(lines.size() - 2));
    Type("v");
    EXPECT_TRUE(isSeen(0)) << "typing scrolls back to the best suggestions";
}

TEST_F(GuildChatViewTest, AnswersAreQuotedAndComputersReply) {
    Open();
    Tap("inputField");
    // Typed before the reply is started, to see that choosing "Reply" keeps the text.
    Type("With jam?");
    OpenMenu(18);
    TapText("Reply");
    EXPECT_EQ(Find("composer")->Find("replyView")->GetComponentInChildren<Label>()->GetText(),
              "Reply to: Greta Gravel");
    Frame::Run(0.1);
    Press(Key::Return);
    // The first line names the author, without the space and with the end of the address, and the
    // number of the quoted message. Mila's message becomes 19, so Greta's answer to it is 20.
    EXPECT_TRUE(HasSaid("@GretaGravel#001001 @Reply#18\nWith jam?"));
    EXPECT_TRUE(RunUntil([] { return Field()->GetText().empty(); }));
    EXPECT_TRUE(RunUntil([] { return GuildChat::Instance()->GetMessages().back()->replyId == 19; }));
    EXPECT_TRUE(RunUntil([] { return Row(20) != nullptr; }));
    EXPECT_TRUE(Row(20)->GetComponentInChildren<ChatMessageView>()->GetMessage()->mentionedMe);
}

TEST_F(GuildChatViewTest, AStartedReplySurvivesALongDisconnection) {
    Open();
    OpenMenu(18);
    TapText("Reply");
    ServerEvents::Instance()->stream.Close();
    // 18 + 100 = 118, and the list keeps just 69 to 118. Message 18 is no longer in it, so the
    // started reply must itself hold the author and the number.
    Fill(100);
    const Json news{{"index", 118}, {"guildID", "teapot"}, {"content", "x"}};
    ServerEvents::Instance()->stream.Inject({"chat", news.ToText(), ""});
    EXPECT_TRUE(RunUntil([] { return List()->GetCount() == 50; })) << "only the latest are shown";
    Type("With jam?");
    Tap("sendButton");
    EXPECT_TRUE(HasSaid("@GretaGravel#001001 @Reply#18\nWith jam?"));
}

TEST_F(GuildChatViewTest, TappingANameOpensTheProfile) {
    // Sent before the view opens, this becomes message 19. A tap on the name must work in the row
    // of a sticker as it does in that of the text, 18.
    server.Command("chat", R"({"content": "@Sticker#victory_party"})");
    Open();
    for (const int index : {18, 19}) {
        ASSERT_TRUE(RunUntil([&] { return Row(index) && !EventSystem::IsPaused(); })) << index;
        Hands::Tap(PlaceOf(*LayoutUtil::FindDeep(Row(index), "nameText")));
        EXPECT_TRUE(Sees(ViewNames::Profile)) << index;
        EXPECT_TRUE(RunUntil([] { return TextOf("textName") == "Greta Gravel"; }));
        UIManager::Instance()->Hide(ViewNames::Profile);
        EXPECT_TRUE(Sees(ViewNames::GuildChat));
    }
}

TEST_F(GuildChatViewTest, SendsStickers) {
    Open();
    Tap("stickerButton");
    // Escape must close only the panel of the stickers, not the chat behind it.
    Press(Key::Escape);
    EXPECT_FALSE(Find("stickers"));
    EXPECT_EQ(Seen(), ViewNames::GuildChat);
    Tap("stickerButton");
    const auto sticker = [] { return Find("stickers")->GetComponentInChildren<StickerView>(); };
    ASSERT_TRUE(RunUntil([&] { return sticker() != nullptr; }));
    Frame::Run(0.1);
    // Read before the tap, because the tap closes the panel.
    const std::string picked = sticker()->GetData().GetUuid();
    Hands::Tap(PlaceOf(*sticker()->GetObject()));
    EXPECT_FALSE(Find("stickers"));
    EXPECT_TRUE(HasSaid("@Sticker#" + picked));
    EXPECT_TRUE(RunUntil([] { return Row(19) != nullptr; }));
}

TEST_F(GuildChatViewTest, TooManyMessagesAreRefused) {
    Open();
    for (int i = 0; i < 6; ++i) {
        Tap("inputField");
        Type("x");
        Press(Key::Return);
        // The chat sends one message at a time, so each must be finished before the next is typed.
        RunUntil([] { return !GuildChat::Instance()->IsSending(); });
    }
    EXPECT_EQ(Toast(), "Slow Down! You've sent too many messages in a short time.");
    // The sixth message is refused and stays in the field. If the fifth had been refused as well,
    // the next "x" would have made it "xx".
    EXPECT_EQ(Field()->GetText(), "x");
}

TEST_F(GuildChatViewTest, ServerErrorsAreExplainedToThePlayer) {
    Open();
    Tap("inputField");
    Type("Tea?");
    Break("/guild/chat", "status");
    Press(Key::Return);
    EXPECT_TRUE(RunUntil([] { return Toast().starts_with("Something went wrong on our side"); })) << Toast();
    EXPECT_EQ(Field()->GetText(), "Tea?");
}

TEST_F(GuildChatViewTest, OpensAtTheLastMessageReadAndStaysWhereItIsHeld) {
    Fill(282);
    // The chat must exist before the view does, so that the last read index is already set when
    // the view picks its place.
    GuildChat::TouchInstance();
    Frame::Run(0.1);
    GuildChat::Instance()->SetLastReadIndex(120);
    Open();
    EXPECT_TRUE(Row(120));
    EXPECT_TRUE(Row(121)) << "the next message is visible as well";
    EXPECT_TRUE(Find("buttonGoDown"));

    const Vec2 place = PlaceOf(*Find("window"));
    Press(place);
    // The list is held while the news arrives. Message 120 changes from row 300 - 120 = 180 to row
    // 181, but must stay at the same height on the screen.
    Move(place + Vec2{0, 40});
    const float before = Row(120)->GetRectTransform()->GetWorldRect().y;
    Say("News!");
    EXPECT_TRUE(HasSaid("News!"));
    Frame::Run(0.1);
    EXPECT_NEAR(Row(120)->GetRectTransform()->GetWorldRect().y, before, 0.5f);
    Release(place + Vec2{0, 40});

    Tap("buttonGoDown");
    // Position 0 is the end with the newest message.
    EXPECT_TRUE(RunUntil([] { return Row(301) && List()->GetPosition() == 0; }));
    EXPECT_TRUE(RunUntil([] { return GuildChat::Instance()->GetLastReadIndex() == 301; }))
        << "after a second";
    EXPECT_FALSE(Find("buttonGoDown"));
}

TEST_F(GuildChatViewTest, TheGuildsPageHasTheChatToo) {
    Open();
    Show(ViewNames::Guild, {.queueType = LayerQueueType::FreezeAllOthers});
    // List() searches the front view first, so the same check works for the guild's page and,
    // after that is hidden, for the chat view.
    const auto hears = [this](const std::string& text) {
        Say(text);
        return HasSaid(text) && RunUntil([] { return List()->FindCell(0) && List()->GetPosition() == 0; });
    };
    EXPECT_TRUE(RunUntil([] { return Find("tabs") != nullptr; }));
    Hands::Tap(PlaceOf(*Find("tabs")->Find("chat")));
    EXPECT_TRUE(RunUntil([] { return List()->GetCount() > 0; }));
    EXPECT_TRUE(hears("one"));
    UIManager::Instance()->Hide(ViewNames::Guild);
    EXPECT_TRUE(Sees(ViewNames::GuildChat));
    // Both views use the same chat, and hiding one mustn't close it for the other.
    EXPECT_TRUE(GuildChat::Instance()->IsOpen());
    EXPECT_TRUE(hears("two"));
}

TEST_F(GuildChatViewTest, SaysWhyThePlayerCannotWrite) {
    Open();
    EXPECT_FALSE(Find("closedText"));
    const std::string token = server.SignIn();
    const auto change = [&](const char* member) {
        server.Command("config",
                       fmt::format(R"({{"guilds": {{"guilds": {{"teapot": {{"members": {{"{}": {}}}}}}}}}}})",
                                   mila, member));
    };
    // This changes the server's data and not the client's, so Mila can still type, and the view
    // explains itself after she tries to send.
    change(R"({"revokes": ["send_message"]})");
    Tap("inputField");
    Type("But why?");
    Press(Key::Return);
    EXPECT_TRUE(
        RunUntil([] { return TextOf("closedText") == "A leader has muted you. You can still read along."; }));
    change(R"({"role": "intern"})");
    // Nothing is sent this time, so the key has to make the view notice the new role.
    Press(Key::F5);
    EXPECT_TRUE(RunUntil([] { return TextOf("closedText").starts_with("Your role here is"); }));
    Finish(StoreActions::Guild_Leave());
    EXPECT_TRUE(RunUntil([] { return TextOf("closedText").starts_with("You're in no guild"); }));
    EXPECT_EQ(List()->GetCount(), 0);
}

TEST_F(GuildChatViewTest, NewcomersLearnHowToJoinAGuild) {
    SignIn("newcomer@practice.test");
    Show(ViewNames::GuildChat);
    EXPECT_THAT(TextOf("closedText"), testing::StartsWith("You're in no guild"));
    // The view is already open, so its text must change when this answer arrives.
    Finish(StoreActions::GetPlayerStats()); // has the account's type
    EXPECT_TRUE(RunUntil([] {
        return TextOf("closedText") == "In Rodozuvo Dera mode you can join a guild and chat with its members."
                                       "\nYou can switch in the settings.";
    })) << TextOf("closedText");
}

TEST_F(GuildChatViewTest, LeadersMuteMembers) {
    SignIn("careful@practice.test");
    Finish(StoreActions::Guild_CheckUserGuild(otto));
    Open();
    for (const char* choice : {"Mute", "Unmute"}) {
        EXPECT_TRUE(RunUntil([] { return Row(16) != nullptr; }));
        OpenMenu(16);
        TapText(choice);
        EXPECT_TRUE(RunUntil([&] {
            const auto members = State().GetAllGuildMembers()->Get("teapot");
            // Expects true after "Mute" and false after "Unmute". The second round relies on the
            // first, since the menu offers "Unmute" for a member who is muted.
            return members->Get(mila)->IsMuted() == (choice == std::string("Mute"));
        }));
        RunUntil([] { return !EventSystem::IsPaused(); });
    }
}

TEST_F(GuildChatViewTest, LinksOpenOnlyAfterConfirmation) {
    Open();
    ChatLinks::Open("https://example.com/tea");
    EXPECT_TRUE(Sees(ViewNames::CommonConfirmPopup));
    Tap("cancel");
    EXPECT_TRUE(Sees(ViewNames::GuildChat));
    for (const char* link : {"Home/SelectLanguage()", "file:///etc/passwd"}) {
        // Neither is a web link, so not even the question may appear.
        ChatLinks::Open(link);
        Frame::Run(0.1);
        EXPECT_EQ(Seen(), ViewNames::GuildChat) << link;
    }
    ChatLinks::Open("@Nobody#ffffff");
    EXPECT_EQ(Toast(), "This player isn't in the guild.");
}

/// Another link can open a page while the genes are loading.
TEST_F(GuildChatViewTest, AVexoDoesntCoverAnotherPage) {
    constexpr int vexo = 431;
    const auto isKnown = [] { return State().GetGenes()->GetVexoData(vexo).has_value(); };
    Open();
    ASSERT_FALSE(isKnown());
    // The genes aren't known yet, so they have to be loaded first, and the settings open in the
    // meantime. When the loading ends, the Vexo's page must stay closed.
    ChatLinks::OpenVexo(vexo);
    UIManager::Instance()->Show(ViewNames::Settings, {.queueType = LayerQueueType::FreezeAllOthers});
    ASSERT_TRUE(RunUntil([] { return UIManager::Instance()->GetTopView(LayerType::Loading).empty(); }));
    ASSERT_TRUE(isKnown());
    EXPECT_EQ(Seen(), ViewNames::Settings);
    UIManager::Instance()->Hide(ViewNames::Settings);
    // Now the genes are known and no other page came in between, so the same call does open the
    // page.
    ChatLinks::OpenVexo(vexo);
    EXPECT_TRUE(Sees(ViewNames::MyVexos));
}

TEST_F(GuildChatViewTest, VexosAreRequestedFromTheLeaders) {
    Open();
    ServerChange change;
    const auto ask = [&] {
        ChatTextHelper::RequestAdoptVexos({12, 13}, change);
        EXPECT_TRUE(Sees(ViewNames::CommonConfirmPopup));
        // Until the name is loaded, the cache returns the address itself. The test waits for it,
        // as the message mentions Greta by name.
        EXPECT_TRUE(RunUntil([] { return GameProfileStateCache::GetProfileNameSync(greta) != greta; }));
        TapText("Send");
    };
    Break("/guild/chat", "cut");
    ask();
    EXPECT_TRUE(RunUntil([] { return TextOf("messageText").starts_with("The server's answer got lost"); }))
        << "the message was sent, so it mustn't be reported as failed";
    Tap("ok");
    ask();
    EXPECT_TRUE(RunUntil([] { return GuildChat::Instance()->GetMessages().back()->IsMine(); }));
    const GuildChatMessage& message = *GuildChat::Instance()->GetMessages().back();
    EXPECT_TRUE(message.content.starts_with("Hey @OttoQuill#000b22, @GretaGravel#001001!"))
        << message.content;
    // These ids are parsed from the message's text, so both Vexos were written into it as tags.
    EXPECT_EQ(message.allVexos, (std::vector{12, 13}));
}

} // namespace
