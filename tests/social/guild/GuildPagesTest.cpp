/*
 * Opens the guild pages as different players and compares the visible buttons, lists and messages
 * with what the server was told to answer. The helpers turn the screen into plain strings, so a
 * single comparison notices missing objects as well as unexpected ones. Changes to the server's
 * data reach the client with its next request, which is why many tests press F5, open a page again
 * or run a store action after them. Faults are set before the action that sends the request, and
 * checks that nothing happened follow a wait for some sign that the response was handled.
 */
#include "../../screens/SignedIn.h"
#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "models/PlayerStatData.h"
#include "models/social/AllGuildMembersData.h"
#include "models/social/AllUserGuildData.h"
#include "store/actions/GuildActions.h"
#include "store/slices/AllGuildMembersReducer.h"
#include "ui/framework/UIHelper.h"
#include "ui/loading/EntryList.h"
#include "ui/widgets/motion/LoadingCircle.h"

namespace {

/// Mila is a member of the guild "teapot", which Otto leads. Pip has no guild.
class GuildPagesTest : public SignedIn {
protected:
    /// Opens the page of a guild, or of the player's own if `id` is empty.
    static void ShowGuild(const std::string& id = "") {
        // Waits for either outcome, the guild's sign or the button for retrying, so it also serves
        // tests in which loading fails. Other parts of the page may still arrive later.
        Show(ViewNames::Guild, {.initData = id});
        EXPECT_TRUE(RunUntil([] { return Find("sign") || Find("retry"); }));
    }
    /// Returns the names of those objects that are visible.
    static std::string SeenOf(std::initializer_list<const char*> names) {
        // Joins the names with spaces in the order in which they were passed, not in their order
        // on the screen. If just `buttonExit` and `chat` are visible, the result is "buttonExit
        // chat".
        std::string seen;
        for (const char* name : names) {
            if (Find(name)) seen += (seen.empty() ? "" : " ") + std::string(name);
        }
        return seen;
    }
    // An expected text must keep the order of this list. As the whole text is compared, a button
    // that shouldn't be there fails a test just like a missing one.
    static std::string Rights() {
        return SeenOf({"buttonJoin", "buttonJoinPass", "buttonExit", "buttonSetting", "buttonDelete", "chat",
                       "treasury", "vault"});
    }
    static std::string NameIn(SceneObject* card) {
        return UIHelper::SafeFindComponent<Label>(card, "tmpName")->GetText();
    }
    // Gives the names in the order of the list's rows. Callers that use front() first have to wait
    // until there are rows.
    static std::vector<std::string> NamesOf(const char* list) {
        std::vector<std::string> names;
        for (const auto* row : Find(list)->GetComponent<EntryList>()->GetRows<DynamicScrollerCellView>())
            names.push_back(NameIn(row->GetObject()));
        return names;
    }
    // The JSON names just the values that change and leaves the rest of the server's data alone.
    // An open page shows nothing of it until it loads again.
    void ChangeWorld(const char* json) const { server.Command("config", json); }
};

TEST_F(GuildPagesTest, ButtonsDependOnThePlayersRights) {
    ChangeWorld(R"({"guilds": {"guilds": {"moss": {"memberLimits": 1}}}})");
    // Mila may leave her guild but sees no buttons in another one, since she can't join a second.
    // Otto, as the leader, gets the settings instead of the exit. Pip, who has no guild, can join,
    // with a password where one is set.
    const struct {
        const char* player;
        const char* guild;
        const char* rights;
    } cases[] = {
        {"player@practice.test", "", "buttonExit chat treasury vault"},
        {"player@practice.test", "nappers", ""},
        {"careful@practice.test", "teapot", "buttonSetting chat treasury vault"},
        {"curious@practice.test", "nappers", "buttonJoin"},
        {"curious@practice.test", "umbrellas", "buttonJoinPass"},
        {"curious@practice.test", "moss", "buttonJoin"},
    };
    // The fixture has already signed in the first player, so the loop signs in just when the
    // player changes.
    std::string signedIn = cases[0].player;
    for (const auto& [player, guild, rights] : cases) {
        SCOPED_TRACE(std::string(player) + " looks at " + guild);
        if (signedIn != player) SignIn(player);
        signedIn = player;
        ShowGuild(guild);
        EXPECT_TRUE(RunUntil([&] { return Rights() == rights; })) << Rights();
        if (const SceneObject* join = Find("buttonJoin")) {
            // A full guild keeps its button visible but unusable, so the text from Rights() alone
            // couldn't tell the two apart.
            EXPECT_EQ(join->GetComponent<Button>()->IsUsable(), std::string(guild) != "moss")
                << "moss is full";
        }
        UIManager::Instance()->HideAll();
    }
}

TEST_F(GuildPagesTest, TheOnlineCountIsAtMostAMinuteOld) {
    // The second action loads the members of the player's own guild, so that guild has to be known
    // first. Both must finish before passTime(), which reads the members without checking that
    // they exist.
    Finish(StoreActions::Guild_CheckUserGuild(mila));
    Finish(StoreActions::Guild_GetMembers_MyGuild());
    // Makes the client's copy of the members almost 90 seconds older. Copies are distinguished by their dates
    // in whole seconds, so each call subtracts a different number.
    int age = 90'000;
    // Works on a copy, because the store's own object mustn't change unnoticed, and puts the copy
    // back with an action. The calls make it 89, 88, 87 and 86 seconds older, each more than the
    // 60 after which the members count as outdated.
    const auto passTime = [&age] {
        GuildMembersData members = *State().GetAllGuildMembers()->Get("teapot");
        age -= 1000;
        members.updatedAt.milliseconds -= age;
        // The members' own times move along, so without a reload they would seem to have been away
        // for over a minute.
        for (GuildMember& one : members.items) one.lastTimeOnline.milliseconds -= age;
        AllGuildMembersData all;
        all.map["teapot"] = std::make_shared<GuildMembersData>(members);
        GameServerAPI::DispatchNoWait(
            StoreActions::RestoreData(AllGuildMembersReducer::Name(), JsonRecord::ToText(all)));
    };
    const auto count = [] {
        return Find("tabs")->Find("members")->GetComponentInChildren<Label>()->GetText();
    };
    passTime();
    ShowGuild();
    // Ages the members once with each tab open, so the count in the tabs has to recover on both
    // pages and not just when the guild opens.
    for (const char* page : {"chat", "members"}) {
        EXPECT_TRUE(RunUntil([&] { return count() == "Members <color=positive-dark>(2)</color>"; }))
            << count();
        Tap(page);
        passTime();
    }
    EXPECT_TRUE(RunUntil([] {
        const auto* seen = UIHelper::SafeFindComponent<Label>(Find("yourView"), "tmpOnline");
        return seen->GetText().find("Online") != std::string::npos;
    }));
    EXPECT_EQ(count(), "Members <color=positive-dark>(2)</color>");

    // Waits until the last reload has arrived. Otherwise it could still be on its way when the
    // faults are set and the requests are counted.
    EXPECT_TRUE(RunUntil([] { return !State().GetAllGuildMembers()->Get("teapot")->IsOutdated(60); }));
    Break("/v1/guild/users", "status", 99);
    const long asked = CountRequests("/v1/guild/users");
    passTime();
    EXPECT_TRUE(RunUntil([&] { return CountRequests("/v1/guild/users") > asked; }));
    // Changing tabs is an occasion to check the age again. The members are still outdated, since
    // their reload failed, but that failure mustn't lead to a request with each tap.
    for (const char* page : {"chat", "members", "chat", "members"}) Tap(page);
    EXPECT_EQ(CountRequests("/v1/guild/users"), asked + 1) << "after a failure, it waits a minute";
}

TEST_F(GuildPagesTest, TheAvatarFolderMayEndInASlash) {
    const Json rules{{"guild", {{"avatarUrl", server.Address() + "/content/signs/"}}}};
    server.Command("config", Json{{"configuration", {{"config", rules}}}}.ToText());
    Finish(StoreActions::GetRemoteConfig(server.Address() + "/content/vexo-app-config-base-dev.json"));
    ChangeWorld(R"({"guilds": {"guilds": {"teapot": {"avatar": "kettle.png"}}}})");
    ShowGuild("teapot");
    // The folder ends in a slash and the file's name follows directly. Adding another slash would
    // request "signs//kettle.png", which this path doesn't match.
    EXPECT_TRUE(RunUntil([&] { return CountRequests("/content/signs/kettle.png") > 0; }));
}

TEST_F(GuildPagesTest, TheRightPasswordOpensAPrivateGuildOnce) {
    SignIn("curious@practice.test");
    ShowGuild("umbrellas");
    RunUntil([] { return Find("buttonJoinPass"); });
    Tap("buttonJoinPass");
    ASSERT_TRUE(Sees(ViewNames::CommonPromt));
    Type("hail");
    Tap("submit");
    ASSERT_TRUE(RunUntil([] { return TextOf("warningText") == "Knock again, with the right password."; }));
    // A wrong password leaves the prompt open, so the player can correct it without starting
    // again.
    EXPECT_EQ(Seen(), ViewNames::CommonPromt);

    RunUntil([] { return !EventSystem::IsPaused(); });
    // The wrong password is selected, so typing replaces it.
    Type("drizzle");
    // Remembered before tapping, because the prompt disappears once the password is accepted,
    // perhaps before the last of the three taps.
    const Vec2 submit = PlaceOf(*Find("submit"));
    for (int i = 0; i < 3; ++i) Hands::Tap(submit);
    ASSERT_TRUE(Sees(ViewNames::Guild));
    EXPECT_TRUE(RunUntil([] { return Rights() == "buttonExit chat treasury vault"; })) << Rights();
    // One request for the wrong password and one for the right one, so the extra taps sent
    // nothing.
    EXPECT_EQ(CountRequests("/v1/guilds/umbrellas/join"), 2);
}

TEST_F(GuildPagesTest, JoiningShowsTheOutcomeAfterALostResponse) {
    SignIn("curious@practice.test");
    const struct {
        const char* fault;
        const char* rights;
    } cases[] = {{"close", "buttonJoin"}, {"cut", "buttonExit chat treasury vault"}};
    // The message is the same in both cases, but with "close" the player hasn't joined and with
    // "cut" she has. The buttons must therefore come from asking the server again and not from a
    // guess. The second case leaves the player in the guild, which the steps after the loop need.
    for (const auto& [fault, rights] : cases) {
        SCOPED_TRACE(fault);
        ShowGuild("nappers");
        RunUntil([] { return Find("buttonJoin"); });
        Break("/join", fault);
        Tap("buttonJoin");
        ASSERT_TRUE(RunUntil([] { return Find("messageText"); }));
        EXPECT_TRUE(TextOf("messageText").starts_with("The server's answer got lost."));
        Tap("ok");
        EXPECT_TRUE(RunUntil([&] { return Rights() == rights; })) << Rights();
    }
    Tap("buttonExit");
    ASSERT_TRUE(RunUntil([] { return TextOf("messageText").starts_with("Your Vexos"); }));
    Tap("ok");
    EXPECT_TRUE(RunUntil([] { return Seen() != ViewNames::Guild && !Find("messageText"); }));
    // Leaving must also clear the membership in the store, not just close the page.
    EXPECT_FALSE(State().GetAllUserGuild()->Get(State().GetLoginData()->userId).HasGuild());
}

TEST_F(GuildPagesTest, AGuildThatFailsToLoadOffersRetry) {
    SignIn("curious@practice.test");
    Break("/v1/guilds/nappers", "status");
    ShowGuild("nappers");
    EXPECT_FALSE(Find("sign"));
    EXPECT_EQ(TextOf("notice"), "This guild couldn't be read.");
    // The fault applied to one request, so this attempt succeeds and the notice gives way to the
    // guild.
    Tap("retry");
    EXPECT_TRUE(RunUntil([] { return TextOf("tmpName") == "Professional Nappers"; }));
    EXPECT_FALSE(Find("retry"));
    // If a reload fails, the guild stays visible and a message appears.
    Break("/v1/guilds/nappers", "status", 2); // the second failure is for the members
    Tap("buttonRefresh");
    EXPECT_TRUE(RunUntil([] { return Toast() == "This guild couldn't be read."; }));
    EXPECT_EQ(TextOf("tmpName"), "Professional Nappers");
}

TEST_F(GuildPagesTest, RemovedMembersSeeTheGuildAsGuests) {
    // Three ways in which the server says that a player has no guild: an entry without an id, an
    // empty answer, and a 404 with this particular code in its body. A 404 without the code is an
    // ordinary error, as the next test shows.
    const std::pair<int, const char*> answers[] = {
        {200, R"({"id": null, "role": "intern"})"}, {200, "null"}, {404, R"({"_errorCode": 404220})"}};
    for (const auto& [status, answer] : answers) {
        SCOPED_TRACE(answer);
        ShowGuild();
        RunUntil([] { return Find("chat"); });
        // Opens a tab that guests don't have, so the page must also leave it when the rights are
        // lost.
        Tap("chat");
        EXPECT_FALSE(Find("vault"));
        // Setting the entry to null takes Mila out of the guild's members, so the guild and the
        // replaced answer about her agree.
        ChangeWorld(R"({"guilds": {"guilds": {"teapot": {"members": {
            "0x0000000000000000000000000000000000000a11": null}}}}})");
        server.Command("faults", Json{{"path", "/v1/guild/users/"},
                                      {"times", 9},
                                      {"do", "status"},
                                      {"status", status},
                                      {"body", Json::Parse(answer)}}
                                     .ToText());
        Press(Key::F5);
        EXPECT_TRUE(RunUntil([] { return Rights() == "buttonJoin"; })) << Rights();
        EXPECT_TRUE(Find("season")) << "the chat's tab is replaced by the overview";
        // Restores the server's data, and the action below loads Mila's membership again, because
        // the next answer has to start from a member too.
        server.Command("reset", "{}");
        UIManager::Instance()->HideAll();
        Finish(StoreActions::Guild_CheckUserGuild(mila));
    }
}

TEST_F(GuildPagesTest, ServerErrorsDontRemoveMembers) {
    ShowGuild();
    RunUntil([] { return Find("vault"); });
    for (const int status : {404, 500}) {
        server.Command("faults",
                       Json{{"path", "/v1/guild/users/"}, {"do", "status"}, {"status", status}}.ToText());
        // The action finishes even though its request fails. The guild known before must remain,
        // or a short disturbance would take away the member's tabs.
        Finish(StoreActions::Guild_CheckUserGuild(mila));
        EXPECT_EQ(State().GetAllUserGuild()->Get(mila).guildID, "teapot") << status;
        EXPECT_TRUE(Find("vault")) << status;
    }
}

TEST_F(GuildPagesTest, ATreasuryThatFailsToLoadOffersRetry) {
    Break("/v1/guild/treasury", "status");
    ShowGuild();
    // The failure is shown within the treasury's own part, while the rest of the guild has loaded.
    EXPECT_TRUE(RunUntil([] { return TextOf("treasury/failure") == "The treasury couldn't be read."; }));
    Tap("retry");
    EXPECT_TRUE(RunUntil([] { return Find("prefabTreasury(Clone)") || Find("prefabTreasury"); }));
    EXPECT_FALSE(Find("retry"));
}

/// The search finds 25 more guilds here, so it has two pages.
TEST_F(GuildPagesTest, AFailedPageIsRequestedAgain) {
    Json guilds = Json::Object();
    // All of them share the name "Den", which makes the second page easy to recognise: the first
    // one starts with "Professional Nappers".
    for (int i = 0; i < 25; ++i)
        guilds.Set("den-" + std::to_string(i),
                   Json::Parse(R"({"name": "Den", "description": "", "avatar": "default",
            "banner": "bug", "countryCode": "VN", "memberLimits": 60, "level": 1, "xps": 0, "verified": false,
            "password": "", "members": {}, "currencies": {}, "vault": [], "delegated": [], "chat": []})"));
    server.Command("config", Json{{"guilds", {{"guilds", guilds}}}}.ToText());
    SignIn("curious@practice.test");
    Show(ViewNames::GuildSearch);
    ASSERT_TRUE(RunUntil([] { return !NamesOf("list").empty(); }));
    Break("/v1/guilds/recommend", "status");
    Tap("buttonNext");
    EXPECT_TRUE(RunUntil([] { return !Toast().empty(); }));
    EXPECT_EQ(NamesOf("list").front(), "Professional Nappers") << "the old page stays visible";
    // The failed attempt mustn't have moved the page number on. If it had, this tap would ask for
    // a page after the last one and "Den" wouldn't appear.
    Tap("buttonNext");
    EXPECT_TRUE(RunUntil([] { return NamesOf("list").front() == "Den"; }));
    EXPECT_FALSE(Find("buttonNext")->GetComponent<Button>()->IsUsable());

    Tap("inputName");
    // The spaces around the name are dropped, and a part of the name in other capitals is enough
    // for a match.
    Type(" nap ");
    Tap("search");
    EXPECT_TRUE(RunUntil([] { return NamesOf("list") == std::vector<std::string>{"Professional Nappers"}; }));
    // The old results don't match the new name, so they are removed even if the search fails.
    Break("/v1/guilds/search", "status");
    Tap("inputName");
    Type("moss");
    Tap("search");
    ASSERT_TRUE(RunUntil([] { return Find("retry"); }));
    EXPECT_TRUE(NamesOf("list").empty());
    Tap("inputName");
    Type("nap");
    // Searches for the name that is in the field now, "nap", and not for "moss", whose search
    // failed. The guild opened below confirms it.
    Tap("retry");
    EXPECT_TRUE(RunUntil([] { return !NamesOf("list").empty(); }));
    Tap("entryTemplate(Clone)");
    EXPECT_TRUE(Sees(ViewNames::Guild));
    EXPECT_TRUE(RunUntil([] { return TextOf("tmpName") == "Professional Nappers"; }));

    SignIn("player@practice.test");
    Show(ViewNames::GuildSearch);
    // The word "nap" finds a single guild, so more than one row means that the new player sees the
    // unfiltered list.
    EXPECT_TRUE(RunUntil([] { return NamesOf("list").size() > 1; }))
        << "the previous player's search must be forgotten";
}

TEST_F(GuildPagesTest, TheSearchUpdatesTheMemberCountAfterJoining) {
    SignIn("curious@practice.test");
    Show(ViewNames::GuildSearch);
    ASSERT_TRUE(RunUntil([] { return !NamesOf("list").empty(); }));
    EXPECT_EQ(TextOf("tmpMembers"), "1/60");
    Tap("entryTemplate(Clone)");
    ASSERT_TRUE(RunUntil([] { return Find("buttonJoin"); }));
    Tap("buttonJoin");
    EXPECT_TRUE(RunUntil([] { return Find("buttonExit"); }));
    // Uncovers the search page, which was open all the time. Its first row has to go from 1 member
    // to 2 although the player does nothing more there.
    UIManager::Instance()->Hide(ViewNames::Guild);
    ASSERT_TRUE(Sees(ViewNames::GuildSearch));
    EXPECT_TRUE(RunUntil([] { return TextOf("tmpMembers") == "2/60"; })) << TextOf("tmpMembers");
}

TEST_F(GuildPagesTest, AnotherPlayersSearchResultsAreCleared) {
    SignIn("curious@practice.test");
    Show(ViewNames::GuildSearch);
    ASSERT_TRUE(RunUntil([] { return !NamesOf("list").empty(); }));
    SignIn("player@practice.test");
    Break("/v1/guilds/recommend", "status");
    Show(ViewNames::GuildSearch);
    ASSERT_TRUE(RunUntil([] { return Find("retry"); }));
    // Puts one guild into the store while the list itself has failed to load. The frame that
    // follows gives the page a chance to react, without which the last check would prove nothing.
    Finish(StoreActions::Guild_Get("teapot"));
    Frame::Run();
    EXPECT_TRUE(Find("retry")) << "a single guild mustn't look like the whole list";
}

TEST_F(GuildPagesTest, FailedLoadingOfAssignedVexosIsReported) {
    Finish(StoreActions::Guild_CheckUserGuild(mila));
    Object listener;
    std::string notice;
    // Listens for the signal itself, so the result doesn't depend on how or for how long the
    // notice is displayed.
    SignalHub::Bind<NoticeSignal>(&listener, [&](const NoticeSignal& one) { notice = one.message; });
    Break("/delegated-vexos", "status");
    ShowGuild();
    EXPECT_TRUE(RunUntil([&] { return !notice.empty(); })) << "otherwise 0 would look right";
}

TEST_F(GuildPagesTest, TheSeasonShowsTheGuildsRankAndReward) {
    // A negative id stands for no season. The ranking must still appear, just without a season's
    // name and timer.
    ChangeWorld(R"({"season": {"season": {"id": -1}}})");
    Show(ViewNames::GuildLeaderboard);
    ASSERT_TRUE(RunUntil([] { return Find("myGuildView"); }));
    EXPECT_FALSE(Find("tmpSeasonName")) << "no season is known";
    EXPECT_FALSE(Find("tmpTimer"));
    EXPECT_EQ(NameIn(Find("first")), "Professional Nappers");
    EXPECT_EQ(TextOf("myGuildView/tmpRank"), "2");

    // Amounts are in thousandths, so 1000 is 1 VKX. The guild's 654 points are exactly enough for
    // the second milestone and one too few for the third, which would raise the sum from 7 to 16.
    // The second one's maximum equals its amount, so it stays at 5 VKX however many guilds reach
    // it.
    ChangeWorld(R"({"season": {"season": {"id": 4}}, "guilds": {"milestones": [
        {"guildPointsFrom": 100, "reward": {"id": "mvkx", "amount": 1000, "maxAmount": 9000}},
        {"guildPointsFrom": 654, "reward": {"id": "mvkx", "amount": 5000, "maxAmount": 5000}},
        {"guildPointsFrom": 655, "reward": {"id": "mvkx", "amount": 9000, "maxAmount": 9000}}]}})");
    Press(Key::F5);
    EXPECT_TRUE(RunUntil([] { return TextOf("tmpSeasonName") == "Season 4"; }));
    Tap("rewards");
    ASSERT_TRUE(Sees(ViewNames::GuildMilestone));
    // The guild has 654 points. The first milestone pays 1 VKX for each of the two guilds that have reached
    // it, and the second one 5 VKX.
    EXPECT_TRUE(RunUntil([] { return TextOf("myGuildReward") == "7"; })) << TextOf("myGuildReward");
}

TEST_F(GuildPagesTest, TheListOfTodaysPointsEndsWithTheTotal) {
    // The day is the number of whole days, found by dividing the seconds by 86400, so the points
    // belong to today whenever the test runs.
    const Json today{{"day", Date::Now().Seconds() / 86400}, {"guildPoints", {{"battle", 3}, {"parade", 2}}}};
    server.Command("config", Json{{"players", {{mila, {{"today", today}}}}}}.ToText());
    Show(ViewNames::GPCalculation);
    ASSERT_TRUE(RunUntil([] { return Find("source"); }));
    std::string rows;
    // Writes each label's text followed by a comma, row after row. This checks the order as well
    // as the sums: 3 and 2 come first, and their total of 5 last.
    for (const auto* row : Find("list")->GetComponent<EntryList>()->GetRows<DynamicScrollerCellView>()) {
        for (const Label* text : row->GetObject()->GetComponentsInChildren<Label>())
            rows += text->GetText() + ",";
    }
    EXPECT_EQ(rows, "Battles won,3,guild.gp.source.parade,2,Total,5,")
        << "a source without a text shows its key";
}

TEST_F(GuildPagesTest, TheHomeButtonOpensTheOwnGuildOrTheSearch) {
    const struct {
        const char* player;
        const char* view;
    } cases[] = {{"player@practice.test", ViewNames::Guild},
                 {"curious@practice.test", ViewNames::GuildSearch}};
    for (const auto& [player, view] : cases) {
        SCOPED_TRACE(player);
        SignIn(player);
        Show(ViewNames::HomeCentre, {.faderAlpha = 0, .tapFaderToClose = false});
        // Taken while the home is visible, because the page that opens covers the button during
        // the repeated taps.
        const Vec2 button = PlaceOf(*Find("guild"));
        // Without an answer it isn't known which of the two pages is right, so the first tap must
        // give a message and open neither. The next taps then succeed, and doing so three times
        // quickly must still end on the right page.
        Break("/v1/guild/users/", "status");
        Tap("guild");
        EXPECT_TRUE(RunUntil([] { return Toast() == "This guild couldn't be read."; }));
        for (int i = 0; i < 3; ++i) Hands::Tap(button);
        EXPECT_TRUE(Sees(view)) << Seen();
        UIManager::Instance()->HideAll(true);
    }
}

TEST_F(GuildPagesTest, ALateResponseDoesntOpenTheGuildOverAnotherPage) {
    Show(ViewNames::HomeCentre, {.faderAlpha = 0, .tapFaderToClose = false});
    Break("/v1/guild/users/", "hold");
    Tap("guild");
    Show(ViewNames::MyTeams);
    server.Command("release", "{}");
    // Looks in the whole scene and among inactive objects, since the home is covered by now and
    // Find() returns what is visible.
    SceneObject* circle = Scenes::Find("guild")->GetComponentInChildren<LoadingCircle>(true)->GetObject();
    // The circle stops when the held response has been handled. Checking the page before that
    // could succeed too early.
    EXPECT_TRUE(RunUntil([&] { return !circle->IsActive(); }));
    EXPECT_EQ(Seen(), ViewNames::MyTeams);
}

TEST_F(GuildPagesTest, AFrozenGuildPageOpensTheSearchOnlyOnceItIsBack) {
    SignIn("curious@practice.test");
    Break("/v1/guild/users/", "hold");
    // Opened directly, because ShowGuild() would wait for the sign or the retry button, and
    // neither can appear while the answer is held.
    UIManager::Instance()->Show(ViewNames::Guild);
    Show(ViewNames::Settings, {.queueType = LayerQueueType::FreezeAllOthers});
    server.Command("release", "{}");
    // Runs up to half a second of frames, so the released answer can arrive. Nothing on the screen
    // would announce it, as the frozen page has to stay quiet.
    for (int i = 0; i < 50; ++i) {
        MainThread::WaitForPost(0.01);
        Frame::Run(0.01);
    }
    EXPECT_EQ(Seen(), ViewNames::Settings);
    UIManager::Instance()->Hide(ViewNames::Settings);
    // The answer mustn't be lost either: once the guild page is back, it passes a player without a
    // guild on to the search.
    EXPECT_TRUE(Sees(ViewNames::GuildSearch));
}

/// Links can open these pages for any player.
TEST_F(GuildPagesTest, PlayersWithoutAWalletDontSeeGuilds) {
    SignIn("newcomer@practice.test");
    Show(ViewNames::HomeCentre, {.faderAlpha = 0, .tapFaderToClose = false});
    // Loaded after the home has opened, so the button is there at first and has to be removed when
    // the account's type becomes known.
    Finish(StoreActions::GetPlayerStats());
    ASSERT_TRUE(State().GetPlayerStat()->isWeb2Mode);
    EXPECT_TRUE(RunUntil([] { return !Find("guild"); }))
        << "the account's type may arrive after the home has opened";
    for (const char* page : {ViewNames::Guild, ViewNames::GuildSearch, ViewNames::GuildLeaderboard}) {
        // Opens each page the way a link would, without the button that is now hidden. The pages
        // themselves have to refuse, even when a valid guild is named.
        UIManager::Instance()->Show(page, {.initData = std::string("teapot")});
        EXPECT_EQ(Seen(), ViewNames::HomeCentre) << page;
    }
}

} // namespace
