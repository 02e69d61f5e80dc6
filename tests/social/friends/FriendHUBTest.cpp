/*
 * Drives the friends page by tapping what is visible, then compares its labels, its buttons and
 * the store's state. Before a test body runs, the fixture installs a fake matchmaking client and
 * loads the friends with their names, because rows are looked up by the name they display. Tests
 * change the server's data or make chosen requests fail or hang, and wait with RunUntil until the
 * page has followed. A fault must be set before the tap whose request it is meant for, and a check
 * that nothing happened needs some other event or a delay to wait for first.
 */
#include "social/friends/FriendHUB.h"

#include "SignedIn.h"
#include "app/HomeEvents.h"
#include "app/util/LayoutUtil.h"
#include "engine/platform/Clipboard.h"
#include "engine/ui/InputField.h"
#include "models/GameProfilesData.h"
#include "models/modes/LeaderboardDataV2.h"
#include "models/social/FriendBlockedData.h"
#include "models/social/FriendData.h"
#include "social/friends/PlayerView.h"
#include "store/actions/FriendActions.h"
#include "ui/widgets/choices/RowMenu.h"

#include <set>

namespace {

/// Mila's friends are Otto, Pip and Greta. She has sent a request to Nora, and has two from Basil and Ines.
class FriendHUBTest : public SignedIn {
protected:
    // The store and the server's paths identify players by these ids, while rows are found by
    // display name, so many tests need both forms for the same player.
    static inline const std::string pip = "0x0000000000000000000000000000000000000c33",
                                    greta = "0x0000000000000000000000000000000000001001",
                                    basil = "0x0000000000000000000000000000000000001002",
                                    ines = "0x0000000000000000000000000000000000001005",
                                    wilbur = "0x0000000000000000000000000000000000001006";

    /// A fake client for matchmaking, which reports these states of friends.
    struct Friends : Client {
        // The set starts empty, so everybody is offline until a test fills it.
        bool IsPlayerOnline(const std::string& player) const override { return online.contains(player); }
        // Works by exclusion: a player is available unless listed in `busy`, even one who is
        // offline.
        bool IsPlayerAvailable(const std::string& player) const override { return !busy.contains(player); }
        bool IsPlayerInPvPBattle(const std::string& player) const override { return player == battling; }
        // Changes no state. A test edits the sets itself and then emits the event that makes the
        // page read them again.
        void ForceCheckFriendStates() override { ++checks; }

        std::set<std::string> online, busy;
        std::string battling;
        int checks = 0;
    };

    // The order matters: GetNames() takes its ids from the friends that the line before it has
    // loaded. `friends` is declared further down but already exists here, since members are
    // initialised before the constructor's body runs.
    FriendHUBTest() {
        Locator<IPlayerStateClient>::Set(std::shared_ptr<IPlayerStateClient>(friends));
        Finish(StoreActions::GetFriends(0, 20));
        GetNames();
    }

    /// Loads the names of all friends, so that rows can be found by name.
    void GetNames() {
        // The entries include requests as well as friends, so Nora, Basil and Ines get their names
        // here too.
        std::vector<std::string> ids;
        for (const FriendEntry& entry : State().GetFriends()->entries) ids.push_back(entry.clientId);
        Finish(StoreActions::GetGameProfiles(ids));
    }

    // Returns the first row whose label equals the name exactly, or null if there is none, so it
    // can serve directly as a condition for RunUntil.
    static SceneObject* Row(const std::string& name) {
        for (const PlayerView* row : Scenes::FindComponents<PlayerView>()) {
            if (row->GetObject()->Find("textName")->GetComponent<Label>()->GetText() == name)
                return row->GetObject();
        }
        return nullptr;
    }
    // Null means that the row is missing, that it has no such part, or that the part or one of its
    // parents is inactive. A test that expects a hidden part should therefore first make sure that
    // the row itself exists.
    static SceneObject* In(const std::string& name, const char* part) {
        SceneObject* row = Row(name);
        SceneObject* found = row ? LayoutUtil::FindDeep(row, part) : nullptr;
        return found && found->IsActiveInTree() ? found : nullptr;
    }
    // Waits until taps are accepted again, since one made during a pause would be lost. The ASSERT
    // leaves just this helper, so after a failure the calling test continues.
    static void TapIn(const std::string& name, const char* part) {
        RunUntil([] { return !EventSystem::IsPaused(); });
        const SceneObject* found = In(name, part);
        ASSERT_TRUE(found) << name << ": " << part;
        Hands::Tap(PlaceOf(*found));
    }

    // Returns right after the tap, because the tap may close the menu whose buttons the loop is
    // still going through. Reaching the end of the loop means that no button had this text.
    static void TapMenu(const std::string& entry) {
        for (const Button* button : Find("menu")->GetComponentsInChildren<Button>()) {
            if (button->GetComponentInChildren<Label>()->GetText() == entry)
                return Hands::Tap(PlaceOf(*button->GetObject()));
        }
        ADD_FAILURE() << "The menu has no " << entry;
    }

    // Shared with the locator, so a test can still change the states after the page has opened.
    std::shared_ptr<Friends> friends = std::make_shared<Friends>();
};

// The states are set before the page opens, so its first rows already depend on them. Later
// changes are announced with an event.
TEST_F(FriendHUBTest, ButtonsDependOnTheFriendsState) {
    friends->online = {otto, pip, greta};
    friends->busy = {pip};
    friends->battling = greta;
    Show(ViewNames::Friends);
    EXPECT_EQ(TextOf("badgeRequest"), "2");
    // The four are Otto, Pip, Greta and Nora, whose answer is still awaited. Basil and Ines count
    // towards the badge instead.
    EXPECT_EQ(TextOf("textTotal"), "Friends <color=accent-dark>(4)</color>");
    struct Case {
        const char *name, *state;
        bool isOnline, canChallenge, canWatch;
    };
    // Pip is busy without being in a PvP battle, so there is nothing to watch. Greta isn't in
    // `busy`, yet her PvP battle alone gives her the same text, hides the challenge and offers
    // watching. Nora has no online state to show until she accepts.
    for (const Case& one : {Case{"Otto Quill", "Online", true, true, false},
                            Case{"Pip Lantern", "In battle", true, false, false},
                            Case{"Greta Gravel", "In battle", true, false, true},
                            Case{"Nora Nightcap", "Waiting", false, false, false}}) {
        SCOPED_TRACE(one.name);
        // Stops the test before the next line uses the label, and proves that the row exists,
        // without which the checks for hidden buttons would mean nothing.
        ASSERT_TRUE(In(one.name, "textOnline"));
        EXPECT_EQ(In(one.name, "textOnline")->GetComponent<Label>()->GetText(), one.state);
        EXPECT_EQ(In(one.name, "objOnline") != nullptr, one.isOnline);
        EXPECT_EQ(In(one.name, "objOffline") == nullptr, one.isOnline);
        EXPECT_EQ(In(one.name, "buttonChallenge") != nullptr, one.canChallenge);
        EXPECT_EQ(In(one.name, "buttonWatch") != nullptr, one.canWatch);
    }
    // Changes the fake behind the open page in both directions, so the button has to vanish and
    // come back without the page being reopened.
    friends->online.clear();
    HomeEvents::Emit(HomeEventId::OnOnlineUsersChanged);
    EXPECT_TRUE(RunUntil([] { return !In("Otto Quill", "buttonChallenge"); }));
    friends->online = {otto};
    HomeEvents::Emit(HomeEventId::OnOnlineUsersChanged);
    EXPECT_TRUE(RunUntil([] { return In("Otto Quill", "buttonChallenge"); }));

    // The team is looked up at the time of the tap: the same button first gives a message and
    // then, with the page still open, the popup.
    Profile().SetDefaultTeam("");
    TapIn("Otto Quill", "buttonChallenge");
    EXPECT_TRUE(RunUntil([] { return Toast() == "You need a team to battle. Choose one first."; }));
    Profile().SetDefaultTeam("1");
    TapIn("Otto Quill", "buttonChallenge");
    EXPECT_TRUE(Sees(ViewNames::ChallengeFriendPopup));
}

TEST_F(FriendHUBTest, RowsShowTheNewName) {
    Show(ViewNames::Friends);
    ASSERT_TRUE(RunUntil([] { return Row("Pip Lantern"); }));
    // Changes the name on the server and loads the profiles again. The page isn't reopened, so its
    // row has to follow the store.
    const auto rename = [this](const std::string& name) {
        server.Command("config",
                       R"({"players": {")" + pip + R"(": {"profile": {"name": ")" + name + "\"}}}}");
        GetNames();
    };
    rename("Pip the Second");
    EXPECT_TRUE(RunUntil([] { return Row("Pip the Second"); }));
    // Row() compares whole texts, so this also shows that the id appears in full and isn't
    // shortened.
    rename(" ");
    EXPECT_TRUE(RunUntil([] { return Row(pip); })) << "a blank name is replaced by the id";
}

TEST_F(FriendHUBTest, TheCountIsUnknownUntilTheListHasLoaded) {
    // The fixture has already loaded Mila's friends, so a list that is still unknown needs another
    // player.
    SignIn("careful@practice.test");
    // The last argument is the number of requests that the fault applies to. Several are held, so
    // a repeated request can't reveal the count early.
    Break("/me/friends", "hold", 9);
    Show(ViewNames::Friends);
    // Compares just the end of the text, because the title before the count differs between the
    // friends and the block list.
    const auto counts = [](const std::string& text) {
        return RunUntil([&] { return TextOf("textTotal").ends_with("(" + text + ")</color>"); });
    };
    EXPECT_TRUE(counts("…")) << TextOf("textTotal");
    Tap("blocked");
    ASSERT_TRUE(Sees(ViewNames::BlockList));
    EXPECT_TRUE(counts("…")) << TextOf("textTotal");
    server.Command("release", "{}");
    // A list that has loaded and is empty shows 0, which must differ from the "…" of one that is
    // still loading.
    EXPECT_TRUE(counts("0")) << TextOf("textTotal");
    UIManager::Instance()->Hide(ViewNames::BlockList);
    ASSERT_TRUE(Sees(ViewNames::Friends));
    EXPECT_TRUE(counts("3")) << TextOf("textTotal");
}

TEST_F(FriendHUBTest, TheMenuClosesWhenItsFriendIsRemoved) {
    Show(ViewNames::Friends);
    const auto isOpen = [] { return Find("menu") != nullptr; };
    TapIn("Pip Lantern", "textName");
    ASSERT_TRUE(isOpen());
    EXPECT_EQ(Find("menu")->GetComponent<RowMenu>()->GetId(), pip);
    TapIn("Pip Lantern", "textName");
    EXPECT_FALSE(isOpen()) << "the tap that closes it mustn't open it again";
    TapIn("Pip Lantern", "textName");
    // Escape must close the menu alone and leave the page below it open, as the last check of this
    // part confirms.
    Press(Key::Escape);
    EXPECT_FALSE(isOpen());
    EXPECT_EQ(Seen(), ViewNames::Friends);

    TapIn("Otto Quill", "textName");
    EXPECT_TRUE(isOpen());
    // Removes Otto through the store and not through the menu, as if the change had come from
    // elsewhere while his menu was open. An open menu would otherwise belong to whoever has moved
    // into his row.
    Finish(StoreActions::RemoveFriend(otto));
    EXPECT_TRUE(RunUntil([&] { return !isOpen(); })) << "the row shows another friend now";

    TapIn("Pip Lantern", "textName");
    ASSERT_TRUE(isOpen());
    TapMenu("Remove");
    EXPECT_TRUE(RunUntil([] { return TextOf("messageText") == "Remove Pip Lantern from your friends?"; }));
    Tap("ok");
    EXPECT_TRUE(RunUntil([] { return !Row("Pip Lantern"); }));
    // Loads the list again, so the check covers what the server has stored and not just the
    // client's own update.
    Finish(StoreActions::GetFriends(0, 20));
    EXPECT_FALSE(State().GetFriends()->Contains(pip));
}

TEST_F(FriendHUBTest, APendingAnswerDoesntBlockOtherRequests) {
    Show(ViewNames::Friends);
    Tap("Requests");
    ASSERT_TRUE(RunUntil([] { return In("Basil Bramble", "accept"); }));
    // The path contains Basil's id, so the answer for Ines isn't held and can overtake his.
    Break("/friends/" + basil, "hold");
    TapIn("Basil Bramble", "accept");
    EXPECT_TRUE(In("Basil Bramble", "waiting"));
    EXPECT_FALSE(In("Basil Bramble", "accept"));
    TapIn("Ines Inkwell", "accept");
    // Rows may have moved, but the loading circle must still be in Basil's.
    EXPECT_TRUE(RunUntil([this] { return !Row("Ines Inkwell"); }));
    EXPECT_TRUE(In("Basil Bramble", "waiting"));
    server.Command("release", "{}");
    EXPECT_TRUE(RunUntil([] { return !Row("Basil Bramble"); }));
    // Accepting Ines and redrawing the rows mustn't send Basil's answer a second time. With both
    // requests answered, the badge disappears instead of showing 0.
    EXPECT_EQ(CountRequests("/v1/players/me/friends/" + basil), 1);
    EXPECT_FALSE(Find("badgeRequest"));
}

TEST_F(FriendHUBTest, ADoubleTapAnswersOnlyOneRequest) {
    for (const char* answer : {"accept", "reject"}) {
        SCOPED_TRACE(answer);
        // The first pass has used up Basil's request, so the second needs the original data on the
        // server and in the client.
        server.Command("reset", "{}");
        Finish(StoreActions::GetFriends(0, 20));
        Show(ViewNames::Friends);
        Tap("Requests");
        ASSERT_TRUE(RunUntil([&] { return In("Basil Bramble", answer); }));
        // The response arrives after the time in which taps are ignored.
        server.Command("faults", R"({"path": "/friends/)" + basil + R"(", "do": "delay", "seconds": 0.5})");
        // Remembered before the first tap, which removes the button. The later taps then hit
        // whatever has taken its place.
        const Vec2 place = PlaceOf(*In("Basil Bramble", answer));
        Hands::Tap(place);
        Hands::Tap(place); // where the button was
        ASSERT_TRUE(RunUntil([] { return !Row("Basil Bramble"); }));
        Hands::Tap(place); // where the next row is now
        // An answer sent to Ines by mistake would need time to arrive, and its absence gives no
        // signal to wait for, so the test lets half a second pass.
        RunUntil([until = Clock::RealTime() + 0.5] { return Clock::RealTime() > until; });
        ASSERT_TRUE(State().GetFriends()->Get(ines));
        EXPECT_TRUE(State().GetFriends()->Get(ines)->IsReceivedRequest());
        EXPECT_TRUE(Sees(ViewNames::Friends)) << "a tap on the row itself would have opened a profile";
    }
}

TEST_F(FriendHUBTest, AcceptAllContinuesAfterAFailure) {
    Show(ViewNames::Friends);
    Tap("Requests");
    ASSERT_TRUE(RunUntil([] { return Row("Basil Bramble"); }));
    Break("/friends/" + basil, "status");
    Tap("buttonAcceptAll");
    EXPECT_TRUE(RunUntil([] { return Toast() == "Some requests couldn't be answered. Please try again."; }));
    // One failed answer mustn't hold back the others: Ines becomes a friend, while Basil's row
    // stays so that he can be answered later.
    EXPECT_TRUE(State().GetFriends()->Get(ines)->IsFriend());
    EXPECT_TRUE(Row("Basil Bramble"));

    // Rejecting all asks for confirmation first, which accepting all doesn't. The fault applied to
    // one request, so Basil's answer succeeds this time.
    Tap("buttonRejectAll");
    Tap("ok");
    EXPECT_TRUE(RunUntil([] { return !Row("Basil Bramble"); }));
    EXPECT_TRUE(RunUntil([] { return !Find("buttonAcceptAll")->GetComponent<Button>()->IsInteractable(); }));
}

TEST_F(FriendHUBTest, SearchingForAnAddressOpensTheProfile) {
    Show(ViewNames::Friends);
    Tap("Find");
    const auto search = [](const std::string& text) {
        Find("inputSearch")->GetComponent<InputField>()->SetText(text);
        Tap("find");
    };
    // Blank input is ignored: no message appears and the page stays.
    search("  ");
    EXPECT_EQ(Seen(), ViewNames::Friends);
    // A name, an address that is one digit short, and one of full length with the wrong prefix.
    // Each is refused with its own message box, which has to be closed before the next search.
    for (const char* wrong : {"Otto", "0x000000000000000000000000000000000000b22",
                              "1x000000000000000000000000000000000000b220"}) {
        search(wrong);
        EXPECT_EQ(TextOf("messageText"), "Invalid address!") << wrong;
        Tap("ok");
    }

    // Well formed but unknown, so the search gets past the format check and reports a different
    // message.
    const std::string stranger = "0x00000000000000000000000000000000000000ff";
    search(stranger);
    EXPECT_TRUE(RunUntil([] { return TextOf("messageText") == "Not found!"; }));
    Tap("ok");
    // A single error status is reported at once. The closed connection is set for up to five
    // requests, so that further attempts at the same search would fail too.
    const struct {
        const char *trouble, *told;
        int times;
    } cases[] = {{"status", "Something went wrong on our side", 1},
                 {"close", "We can't reach the server", 5}};
    for (const auto& [trouble, told, times] : cases) {
        Break("/players/profile", trouble, times);
        search(stranger);
        EXPECT_TRUE(RunUntil([&] { return TextOf("messageText").starts_with(told); })) << trouble;
        Tap("ok");
    }
    // Otto's profile has loaded already, so the search finds him by his second wallet.
    search(" 0X000000000000000000000000000000000000B220 ");
    // Spaces around the address and capital letters, even in the prefix, make no difference to the
    // search. Either outcome proves that Otto was found.
    EXPECT_TRUE(RunUntil([] { return Seen() == ViewNames::Profile || Toast() == "Opens soon!"; }));
}

/// A link can open another page at any moment.
TEST_F(FriendHUBTest, AFoundProfileDoesntCoverAnotherPage) {
    // Wilbur must be unknown at first. A profile that has loaded already would be found without
    // the held request, and nothing would arrive late.
    const auto isKnown = [] { return State().GetGameProfiles()->Get(wilbur) != nullptr; };
    ASSERT_FALSE(isKnown());
    Break("/players/profile", "hold", 9);
    Show(ViewNames::Friends);
    Tap("Find");
    Find("inputSearch")->GetComponent<InputField>()->SetText(wilbur);
    Tap("find");
    UIManager::Instance()->Show(ViewNames::Settings, {.queueType = LayerQueueType::FreezeAllOthers});
    server.Command("release", "{}");
    // The loading layer empties when the search has ended. Without this wait, the check for the
    // settings page could pass before the response had any chance to open the profile.
    ASSERT_TRUE(RunUntil([] { return UIManager::Instance()->GetTopView(LayerType::Loading).empty(); }));
    ASSERT_TRUE(isKnown());
    EXPECT_EQ(Seen(), ViewNames::Settings);
    UIManager::Instance()->Hide(ViewNames::Settings);
    Tap("find");
    EXPECT_TRUE(Sees(ViewNames::Profile));
}

TEST_F(FriendHUBTest, SuggestedPlayersStayInPlaceAfterARequest) {
    Show(ViewNames::Friends);
    Tap("Find");
    ASSERT_TRUE(RunUntil([] { return In("Clara Clockwork", "buttonAddFriend"); }));
    // Leaves out the player herself, a friend, and somebody whose request is waiting for her
    // answer.
    for (const char* known : {"Mila Marrow", "Otto Quill", "Basil Bramble"})
        EXPECT_FALSE(Row(known)) << known;
    TapIn("Clara Clockwork", "buttonAddFriend");
    EXPECT_TRUE(RunUntil([] { return In("Clara Clockwork", "requestSent"); }));
    // Mila has no opponents yet. The response updates the list, which mustn't request them again.
    EXPECT_EQ(CountRequests("/v1/users/me/battle-histories"), 1);
}

TEST_F(FriendHUBTest, ListsShowOnlyTheFirstTwenty) {
    server.Command("fill", R"({"friends": 25, "requests": 25})");
    Json blocked = Json::List();
    // Pads the number to 40 hexadecimal digits, so 24 becomes 38 zeros followed by 18, and each of
    // the 25 ids is different and well formed.
    for (int i = 0; i < 25; ++i)
        blocked.Add({{"clientID", mila}, {"blockedID", fmt::format("0x{:040x}", i)}});
    server.Command("config", Json{{"friends", {{"blocked", blocked}}}}.ToText());
    Show(ViewNames::Friends);
    EXPECT_TRUE(RunUntil([] { return TextOf("textTotal") == "Friends <color=accent-dark>(20)</color>"; }))
        << TextOf("textTotal");
    const auto known = State().GetFriends();
    // The 25 new friends, the 25 new requests and the six entries from before: Otto, Pip, Greta,
    // Nora, Basil and Ines. The limit applies to what is shown, not to what is stored.
    EXPECT_EQ(known->entries.size(), 56U);
    EXPECT_EQ(TextOf("badgeRequest"), "20") << "only listed requests are counted";
    // Tells whether a player's tier was loaded. The check for the missing tier comes after the
    // wait for another one, when the tiers of the listed players have begun to arrive.
    const auto hasTier = [](const FriendEntry& one) {
        return State().GetUserTiers()->Get(one.clientId) != nullptr;
    };
    EXPECT_TRUE(RunUntil([&] { return hasTier(known->entries[20]); }));
    EXPECT_FALSE(hasTier(known->entries.back())) << "it isn't listed";

    Tap("blocked");
    EXPECT_TRUE(RunUntil([] { return TextOf("textTotal") == "Block list <color=accent-dark>(20)</color>"; }));
    EXPECT_EQ(State().GetBlockedFriends()->entries.size(), 25U);
}

TEST_F(FriendHUBTest, ALostResponseIsFollowedByAReload) {
    Show(ViewNames::Friends);
    Tap("blocked");
    ASSERT_TRUE(Sees(ViewNames::BlockList));
    ASSERT_TRUE(RunUntil([] { return In("Wilbur Waffle", "unblock"); }));
    // The request takes effect on the server and just its answer is lost, so the client can't know
    // the outcome without asking again.
    Break("/friends/unblock", "cut");
    TapIn("Wilbur Waffle", "unblock");
    EXPECT_TRUE(RunUntil([] { return TextOf("messageText").starts_with("The server's answer got lost"); }));
    // Checked while the message is still open, so the reload doesn't wait for the player to close
    // it.
    EXPECT_TRUE(RunUntil([] { return State().GetBlockedFriends()->entries.empty(); }));
    Tap("ok");
    EXPECT_TRUE(RunUntil([] { return TextOf("message") == "You haven't blocked anybody."; }));
}

TEST_F(FriendHUBTest, SigningInAsAnotherPlayerReplacesTheFriends) {
    Show(ViewNames::Friends);
    Tap("Find");
    // Leaves text in the field, which the next player mustn't find there.
    Find("inputSearch")->GetComponent<InputField>()->SetText(pip);
    SignIn("careful@practice.test");
    EXPECT_TRUE(RunUntil([] { return Seen() != ViewNames::Friends; }));
    Show(ViewNames::Friends);
    EXPECT_EQ(Find("inputSearch")->GetComponent<InputField>()->GetText(), "");
    EXPECT_EQ(TextOf("myAddress"), "0x000000000000000000000000000000000000b220");
    Tap("Friends");
    EXPECT_TRUE(RunUntil([] { return Row("Mila Marrow"); }));
    EXPECT_FALSE(Row("Greta Gravel"));
}

} // namespace
