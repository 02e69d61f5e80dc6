/*
 * Runs GuildChat against the practice server, without a view. Pages of the history come by request
 * and new messages as events of the stream, and the chat has to merge both into one list without
 * doubles. The tests close the stream, inject events or make requests fail, then run frames until
 * Numbers() or CountSaid() shows the expected state. The fixture's constructor first makes the
 * guild known and waits for the open stream.
 */
#include "social/chat/GuildChat.h"

#include "../../store/PracticeStoreTest.h"
#include "app/Main.h"
#include "engine/data/JsonRecord.h"
#include "engine/platform/DataFolder.h"
#include "engine/platform/Files.h"
#include "store/ServerEvents.h"
#include "store/actions/GuildActions.h"
#include "store/actions/StoreActions.h"
#include "store/config/RemoteConfigRoot.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

#include <ctime>
#include <filesystem>

namespace {

/// Mila is in the guild "teapot", whose chat has 18 messages.
class GuildChatTest : public PracticeStoreTest {
protected:
    GuildChatTest() {
        Finish(StoreActions::Guild_CheckUserGuild(mila));
        ServerEvents::Instance()->Connect();
        EXPECT_TRUE(
            RunUntil([] { return ServerEvents::Instance()->stream.GetState() == EventStream::State::Open; }));
    }

    /// Opens the chat and waits for the latest message.
    static GuildChat& Open() {
        GuildChat& chat = *GuildChat::Instance();
        chat.Open();
        EXPECT_TRUE(RunUntil([&] { return chat.IsUpToDate(); }));
        return chat;
    }
    /// The same after a restart of the client.
    static GuildChat& OpenAnew() {
        // Without the instance, only what was saved outside of it is left. References from an
        // earlier Open() mustn't be used after this.
        GuildChat::DestroyInstance();
        return Open();
    }
    void Fill(int messages) const { server.Command("fill", fmt::format(R"({{"messages": {}}})", messages)); }
    void Say(const std::string& text) const { server.Command("chat", Json{{"content", text}}.ToText()); }
    void Break(const char* what, int times = 1) const {
        server.Command("faults",
                       fmt::format(R"({{"path": "/guild/chat", "do": "{}", "times": {}}})", what, times));
    }
    long CountRequests() const {
        // Counts sent messages as well as requests for pages, because both go to this path.
        const Json log = Json::Parse(server.Ask("/practice/log").body);
        return std::ranges::count_if(
            log.Items(), [](const Json& one) { return one["path"].Text().starts_with("/v1/guild/chat"); });
    }

    /// Returns the ranges of loaded indices: "1-21 23-30" if message 22 is missing.
    static std::string Numbers() {
        // With the messages 1 to 21 and 23, the 1 differs from last + 1 = 0 and starts "1-". At
        // 23, 22 was expected, so "21 23-" is added, and the end adds "23". The result is "1-21
        // 23-23". An empty chat gives "-1".
        std::string text;
        int last = -1;
        for (const auto& message : GuildChat::Instance()->GetMessages()) {
            if (message->index != last + 1)
                text += fmt::format("{}{}-", last < 0 ? "" : fmt::format("{} ", last), message->index);
            last = message->index;
        }
        return text + std::to_string(last);
    }
    static long CountSaid(const std::string& text) {
        const auto& messages = GuildChat::Instance()->GetMessages();
        return std::ranges::count(messages, text, [](const auto& one) { return one->contentOrigin; });
    }
};

TEST_F(GuildChatTest, OpensWhereThePlayerStoppedReading) {
    Fill(282); // now there are 300
    GuildChat& chat = Open();
    EXPECT_EQ(Numbers(), "251-300") << "a new reader gets the latest page";
    chat.SetLastReadIndex(120);
    // This lower index has no effect: the reopened chat begins at 96, which is 120 - 24, and not
    // at 56.
    chat.SetLastReadIndex(80);

    OpenAnew();
    EXPECT_EQ(Numbers(), "96-300");
    // A page has 50 messages, so the first one reaches back to 96 - 50 = 46, and the next stops at
    // message 1.
    for (const char* expected : {"46-300", "1-300"}) {
        GuildChat::Instance()->ReadOlder();
        EXPECT_TRUE(RunUntil([&] { return Numbers() == expected; })) << Numbers();
    }
    const long asked = CountRequests();
    GuildChat::Instance()->ReadOlder();
    Frame::Run(0.1);
    EXPECT_EQ(CountRequests(), asked) << "there's nothing before the first message";
}

TEST_F(GuildChatTest, LoadsWhatItMissedWhileDisconnected) {
    Open();
    Say("one");
    EXPECT_TRUE(RunUntil([] { return CountSaid("one") == 1; }));
    // While the stream is closed, the server stores messages without the client hearing of them.
    // Connecting again must be enough to make it ask.
    ServerEvents::Instance()->stream.Close();
    Say("two");
    Say("three");
    ServerEvents::Instance()->Connect();
    EXPECT_TRUE(RunUntil([] { return CountSaid("three") == 1; })) << "doesn't wait for another message";

    ServerEvents::Instance()->stream.Close();
    Say("four");
    // The event for message 23 arrives before the client can request 22, which then fills the gap.
    const Json news{{"index", 23}, {"guildID", "teapot"}, {"content", "five"}};
    // 18 messages and "one" to "three" make 21, so "four" is 22 and "five" is 23. The injected
    // event and the server's own copy of 23 must end up as one message.
    Say("five");
    ServerEvents::Instance()->stream.Inject({"chat", news.ToText(), ""});
    EXPECT_EQ(Numbers(), "1-21 23-23");
    EXPECT_TRUE(RunUntil([] { return Numbers() == "1-23"; })) << Numbers();
    EXPECT_EQ(CountSaid("four") + CountSaid("five"), 2);
}

TEST_F(GuildChatTest, OnlyTheLatestPageIsShownAfterALongDisconnection) {
    Open();
    ServerEvents::Instance()->stream.Close();
    Fill(100);
    // 18 + 100 = 118. The gap from 19 to 117 is longer than a page, so the chat drops 1-18 instead
    // of filling it, and keeps the last 50, from 69 on.
    const Json news{{"index", 118}, {"guildID", "teapot"}, {"content", "x"}};
    ServerEvents::Instance()->stream.Inject({"chat", news.ToText(), ""});
    EXPECT_TRUE(RunUntil([] { return Numbers() == "69-118"; })) << Numbers();
}

TEST_F(GuildChatTest, MessagesAreSentOnceDespiteFailures) {
    GuildChat& chat = Open();
    int sent = 0, refused = 0;
    chat.onSent.Add(&chat, [&] { ++sent; });
    chat.onRefused.Add(&chat, [&] { ++refused; });
    const auto send = [&](const std::string& text) {
        EXPECT_TRUE(chat.Send(text));
        EXPECT_FALSE(chat.Send(text)) << "one message at a time";
        EXPECT_TRUE(RunUntil([&] { return !chat.IsSending(); }));
    };
    send("plain");
    EXPECT_EQ(sent, 1);

    // The message gets through and only the answer is lost, so the chat must recognize it among
    // those it receives.
    Break("cut");
    send("answer cut off");
    EXPECT_EQ(sent, 2) << "the server has stored it";
    ServerEvents::Instance()->stream.Close();
    Break("cut");
    send("answer cut off, and the stream as well");
    EXPECT_EQ(sent, 3);
    EXPECT_EQ(refused, 0);

    // Here the message isn't stored. It counts as refused, and the same text may be sent again.
    Break("close");
    send("never arrived");
    EXPECT_EQ(refused, 1);
    send("never arrived");
    EXPECT_EQ(sent, 4);
    for (const char* text :
         {"plain", "answer cut off", "answer cut off, and the stream as well", "never arrived"})
        EXPECT_EQ(CountSaid(text), 1) << text;

    // Some servers send ids in upper case.
    Break("hang");
    // The request stays unanswered, so the event has to confirm the message. Its sender is Mila,
    // though written in upper case, and its date is later than the sending.
    EXPECT_TRUE(chat.Send("heard before the answer"));
    const Json news{{"index", chat.GetMessages().back()->index + 1},
                    {"guildID", "teapot"},
                    {"sender", "0x0000000000000000000000000000000000000A11"},
                    {"createdAt", "2099-01-01T00:00:00Z"},
                    {"content", "heard before the answer"}};
    ServerEvents::Instance()->stream.Inject({"chat", news.ToText(), ""});
    EXPECT_TRUE(RunUntil([&] { return sent == 5; }));
}

TEST_F(GuildChatTest, AnEarlierMessageWithTheSameTextDoesntConfirmANewOne) {
    GuildChat& chat = *GuildChat::Instance();
    Frame::Run(0.1);
    Main::RecordServerTime(std::time(nullptr));
    int sent = 0, refused = 0;
    chat.onSent.Add(&chat, [&] { ++sent; });
    chat.onRefused.Add(&chat, [&] { ++refused; });
    Break("close");
    // The history already has this text, but the chat hasn't loaded it yet. When Open() brings it
    // in while the new message is pending, the chat mustn't confuse the two.
    EXPECT_TRUE(chat.Send("@OttoQuill#000b22 @Reply#15\nNumber 3 has changed my evening."));
    EXPECT_TRUE(RunUntil([&] { return CountRequests() > 0; }))
        << "otherwise the fault hits the request for the history";
    Open();
    EXPECT_TRUE(RunUntil([&] { return !chat.IsSending(); }));
    EXPECT_EQ(Numbers(), "1-18");
    EXPECT_EQ(sent, 0);
    EXPECT_EQ(refused, 1);
}

TEST_F(GuildChatTest, AFailedPageIsLoadedLaterAndReportedOnce) {
    Fill(282);
    GuildChat& chat = Open();
    int told = 0;
    chat.onFailed.Add(&chat, [&] { ++told; });
    // Two attempts fail before a later one succeeds, but onFailed is called just once for both.
    Break("close", 2);
    EXPECT_TRUE(RunUntil([&] {
        Frame::Run(1);
        chat.ReadOlder();
        return Numbers() == "201-300";
    })) << Numbers();
    EXPECT_EQ(told, 1);
}

TEST_F(GuildChatTest, MessagesThatTheServerHasDeletedAreRequestedOnce) {
    // Whatever page is requested, the answer has only the messages 5 and 7, so the others stay
    // missing.
    server.Command("faults", R"({"path": "/guild/chat", "times": 1000, "do": "status", "status": 200,
        "body": {"items": [{"index": 5, "content": "a"}, {"index": 7, "content": "b"}]}})");
    GuildChat& chat = Open();
    EXPECT_EQ(Numbers(), "5-5 7-7");
    EXPECT_TRUE(RunUntil([&] {
        chat.ReadOlder();
        return !chat.HasOlder();
    }));
    for (int i = 0; i < 10; ++i) {
        Frame::Run(0.1);
        chat.ReadOlder();
    }
    // One request opened the chat, and a single further one has to settle that nothing else will
    // come. The ten rounds before would reveal more attempts.
    EXPECT_EQ(CountRequests(), 2);
}

TEST_F(GuildChatTest, MessagesAreSavedOnTheDevice) {
    Fill(82);
    Open().SetLastReadIndex(100);
    GuildChat::Instance()->ReadOlder();
    EXPECT_TRUE(RunUntil([] { return Numbers() == "1-100"; }));
    long asked = CountRequests();
    OpenAnew();
    EXPECT_EQ(Numbers(), "76-100");
    GuildChat::Instance()->ReadOlder();
    EXPECT_EQ(Numbers(), "26-100") << "from the files, so immediately";
    EXPECT_EQ(CountRequests(), asked + 1) << "only for new messages";

    // Damaged files are ignored.
    GuildChat::DestroyInstance();
    ASSERT_TRUE(RunUntil([] { return std::filesystem::exists(DataFolder::File("chat")); }))
        << "files are written within seconds";
    for (const auto& file : std::filesystem::recursive_directory_iterator(DataFolder::File("chat"))) {
        // The text breaks off in the middle, so the chat must get the messages from the server
        // again. It still begins at 100 - 24 = 76, so the last read index isn't lost with these
        // files.
        if (file.is_regular_file()) Files::Write(file.path(), R"({"76": null, "77": {"index": "x")");
    }
    Open();
    EXPECT_EQ(Numbers(), "76-100");
}

TEST_F(GuildChatTest, ChangingTheGuildReplacesTheChat) {
    GuildChat& chat = Open();
    chat.SetLastReadIndex(18);
    int cleared = 0;
    chat.onCleared.Add(&chat, [&] { ++cleared; });
    Finish(StoreActions::Guild_Leave());
    EXPECT_TRUE(RunUntil([&] { return cleared > 0; }));
    EXPECT_EQ(chat.GetMessages().size() + static_cast<std::size_t>(chat.GetLastReadIndex()), 0u);
    Say("Where is Mila?");

    Finish(StoreActions::Guild_Join("nappers", ""));
    Finish(StoreActions::Guild_CheckUserGuild(mila));
    EXPECT_TRUE(RunUntil([&] { return chat.IsUpToDate(); }));
    // a late message of the previous guild
    const Json late{{"index", 1}, {"guildID", "teapot"}, {"content", "late"}};
    // Index 1 would fit into the empty chat, so it's the guildID that tells that the message
    // doesn't belong here.
    ServerEvents::Instance()->stream.Inject({"chat", late.ToText(), ""});
    EXPECT_TRUE(chat.GetMessages().empty());
    server.Command("chat", R"({"player": "0x0000000000000000000000000000000000001003", "content": "zzz"})");
    EXPECT_TRUE(RunUntil([] { return CountSaid("zzz") == 1; }));
    EXPECT_EQ(Numbers(), "1-1");
}

TEST_F(GuildChatTest, NoticesAGuildChangeOnAnotherDevice) {
    GuildChat& chat = Open();
    int sent = 0;
    chat.onSent.Add(&chat, [&] { ++sent; });
    // Changes the guild on another device.
    const std::string token = "Authorization: Bearer " + server.SignIn() + "\r\n";
    // The requests go straight to the server, so the client's own state still names the old guild
    // until the chat finds out.
    const auto move = [&](const std::string& guild) {
        server.Send("DELETE", "/v1/guild/users/me", "{}", token);
        server.Send("POST", "/v1/guilds/" + guild + "/join", "{}", token);
        const Json member{{"members", {{mila, {{"role", "member"}}}}}};
        server.Command("config", Json{{"guilds", {{"guilds", {{guild, member}}}}}}.ToText());
    };
    move("nappers");
    Fill(30);
    chat.Open();
    EXPECT_TRUE(RunUntil([] { return Numbers() == "1-30"; })) << Numbers();

    move("teapot");
    // The client still takes Mila for a member of "nappers" when it sends this. The message must
    // land in "teapot", as number 19 after the 18 that were there.
    EXPECT_TRUE(chat.Send("Back again"));
    EXPECT_TRUE(RunUntil([] { return Numbers() == "1-19"; })) << Numbers();
    EXPECT_EQ(CountSaid("Back again") + sent, 2);
}

TEST_F(GuildChatTest, TheFakeServerReplacesTheRealOne) {
    server.Command("faults", R"({"path": "/content/vexo", "do": "status", "status": 200,
        "body": {"config": {"chat": {"fakeServer": true}}}})");
    Finish(StoreActions::GetRemoteConfig(server.Address() + "/content/vexo.json"));
    const long asked = CountRequests();
    GuildChat& chat = Open();
    EXPECT_EQ(Numbers(), "451-500");
    chat.ReadOlder();
    EXPECT_EQ(Numbers(), "401-500");
    int heard = 0;
    // The fake server's events come through the same stream. Send() shows the message at once, and
    // the event that follows mustn't add it again, so the list ends at 500 + 1 = 501.
    ServerEvents::Instance()->stream.received.Add(&chat, [&] { ++heard; });
    EXPECT_TRUE(chat.Send("Anybody there?"));
    EXPECT_EQ(CountSaid("Anybody there?"), 1);
    EXPECT_TRUE(RunUntil([&] { return heard == 1; }));
    EXPECT_EQ(Numbers(), "401-501");
    EXPECT_EQ(CountRequests(), asked);
    EXPECT_FALSE(Files::Exists(DataFolder::File("chat"))) << "its messages aren't saved";
}

} // namespace
