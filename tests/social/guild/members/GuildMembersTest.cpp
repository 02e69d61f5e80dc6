/*
 * Tests the views that list a guild's members: the member list with its menu, gifts, the treasury,
 * and the assignment of vexos. The helpers find rows in the scene, tap them and read their labels,
 * while others ask the server directly, so a test can compare what is shown with what was really
 * stored. Changes made on the server behind the client's back imitate other players. The client
 * learns of them through a refresh or a refused request. Rows exist just for the visible part of a
 * list and can be given to another member, so they are looked up again for each step.
 */
#include "SignedIn.h"
#include "engine/data/JsonRecord.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"
#include "models/economy/CurrencyData.h"
#include "models/social/GuildDelegatedVexosData.h"
#include "social/guild/GuildTreasuryViewData.h"
#include "social/guild/members/GuildMemberView.h"
#include "social/guild/members/GuildMembersView.h"
#include "store/actions/GuildActions.h"
#include "ui/framework/UIHelper.h"
#include "ui/people/ProfileViewData.h"
#include "ui/widgets/choices/RowMenu.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

namespace {

/// Otto owns the guild "teapot", Greta is commander, Mila and Hugo are members, Basil is a muted recruit.
class GuildMembersTest : public SignedIn {
protected:
    // RowOf compares these with a row's id character by character, so they need the same spelling,
    // in lower case.
    static inline const std::string greta = "0x0000000000000000000000000000000000001001";
    static inline const std::string basil = "0x0000000000000000000000000000000000001002";
    static inline const std::string hugo = "0x0000000000000000000000000000000000001004";

    // The guild is looked up after signing in, because the answer belongs to the player who is
    // signed in at that time.
    void Lead() {
        SignIn("careful@practice.test");
        FindGuild();
    }
    void FindGuild() {
        bool isFound = false;
        // The answer's content is ignored, so the wait also ends if the player turns out to have
        // no guild. The flag is a local variable, which is why the function stays until the
        // callback has run.
        GuildService::CheckMyGuild(Callback<const UserGuild&>([&](const UserGuild&) { isFound = true; }),
                                   true);
        EXPECT_TRUE(RunUntil([&] { return isFound; }));
    }
    /// Shows the list of members without the guild's page.
    GuildMembersView& ShowPanel(const std::string& guild = "teapot") {
        auto* panel =
            UIHelper::New<GuildMembersView>("Components/GuildMembers", UIManager::Instance()->GetObject());
        panel->Setup(guild);
        // A row shows the member's address until the name is loaded. Waiting for the first real
        // name keeps tests from comparing addresses. A test in which names never arrive can't use
        // this helper.
        EXPECT_TRUE(RunUntil([] { return !Names().empty() && !Names().front().starts_with("0x"); }));
        return *panel;
    }

    static std::vector<GuildMemberView*> Rows() {
        std::vector<GuildMemberView*> rows;
        const SceneObject* list = Find("list");
        if (list) rows = list->GetComponentsInChildren<GuildMemberView>();
        // The order of the objects in the scene needn't be the order on the screen, so the rows
        // are sorted by their position in the data. Without a list the result is empty.
        std::ranges::sort(rows, {}, &GuildMemberView::dataIndex);
        return rows;
    }
    static SceneObject* PartOf(const GuildMemberView& row, const char* name) {
        return LayoutUtil::FindDeep(row.GetObject(), name);
    }
    static std::string In(const GuildMemberView& row, const char* name) {
        // A missing part gives an empty text, which lets conditions be polled while the view is
        // still being built. A part that exists must contain a label.
        const SceneObject* part = PartOf(row, name);
        return part ? part->GetComponentInChildren<Label>(true)->GetText() : "";
    }
    static std::vector<std::string> Names() {
        std::vector<std::string> names;
        for (const GuildMemberView* row : Rows()) names.push_back(In(*row, "tmpName"));
        return names;
    }
    // Returns null for a member whose row is scrolled out of view or filtered out, not just for
    // one who has left. Don't keep the pointer across a refresh, since the row may then show
    // someone else.
    static GuildMemberView* RowOf(const std::string& id) {
        for (GuildMemberView* row : Rows()) {
            if (row->GetId() == id) return row;
        }
        return nullptr;
    }
    /// Taps a member's row, or a part of it.
    static void TapRow(const std::string& id, const char* part = nullptr) {
        // Taps made while events are paused would be lost, so this waits until they are accepted
        // and the row exists. If that fails, the test is marked as failed and nothing is tapped.
        EXPECT_TRUE(RunUntil([&] { return !EventSystem::IsPaused() && RowOf(id); })) << id;
        const GuildMemberView* row = RowOf(id);
        if (!row) return;
        const SceneObject* place = part ? PartOf(*row, part) : row->GetObject();
        Hands::Tap(PlaceOf(*place));
        Frame::Run(0.01);
    }
    static std::vector<std::string> Menu() {
        std::vector<std::string> entries;
        const SceneObject* menu = Find("menu");
        // An empty result means that no menu is open, and tests use it to check that a menu was
        // closed.
        if (!menu) return entries;
        for (const Button* entry : menu->GetComponentsInChildren<Button>())
            entries.push_back(entry->GetComponentInChildren<Label>()->GetText());
        return entries;
    }
    // The menu has to be open already. The function returns after the first entry with this text,
    // because the tap may close the menu and destroy the remaining buttons.
    static void Choose(const std::string& entry) {
        for (const Button* one : Find("menu")->GetComponentsInChildren<Button>()) {
            if (one->GetComponentInChildren<Label>()->GetText() == entry)
                return Hands::Tap(PlaceOf(*one->GetObject()));
        }
        ADD_FAILURE() << entry << " isn't offered";
    }

    /// Returns the member as the server has it now; empty if they have left.
    std::optional<GuildMember> Known(const std::string& id) {
        // Fetches the list again before reading it, since the store may be older than the server.
        // The player who is signed in must be in "teapot". The member is returned as a copy, so a
        // later update of the store can't change or free it.
        Finish(StoreActions::Guild_GetMembers_MyGuild());
        const GuildMember* member = State().GetAllGuildMembers()->Get("teapot")->Get(id);
        return member ? std::optional(*member) : std::nullopt;
    }
    int BalanceOf(const std::string& id, const std::string& currency) const {
        // Reads the server's number without touching the store, so the client's own balance can be
        // checked separately.
        const Json all = Json::Parse(server.Ask("/v1/players/" + id + "/currencies").body);
        return CurrencyData::FromJson(all)->GetAmountInt(currency);
    }
    CurrencyAmount Treasury(const std::string& currency) {
        const ActionPtr answer = Finish(StoreActions::Guild_GetTreasury());
        const auto treasury = JsonRecord::Read<GuildTreasury>(answer->answer);
        // The treasury must contain the currency, as the result of the search is dereferenced.
        return *std::ranges::find(treasury->items, currency, &CurrencyAmount::id);
    }
    /// Changes the member on the server. The client isn't notified.
    void Change(const std::string& id, const std::string& member) const {
        // The member's text is put into the JSON as it is, so it has to be valid JSON itself. For
        // Hugo, "null" gives {"members": {"0x…1004": null}}, which removes him and leaves the
        // others alone, while an object changes just the fields it names.
        server.Command("config",
                       R"({"guilds": {"guilds": {"teapot": {"members": {")" + id + "\": " + member + "}}}}}");
    }
    void Leave(const std::string& id) const { Change(id, "null"); }
};

TEST_F(GuildMembersTest, MembersCanBeSortedAndFoundByName) {
    FindGuild();
    ShowPanel();
    EXPECT_EQ(TextOf("tmpTitle"), "Members (5/60)");
    EXPECT_EQ(Names().front(), "Otto Quill");
    // The list starts with the most points on top, so tapping this heading reverses it and Basil
    // comes first.
    Tap("GP");
    EXPECT_EQ(Names().front(), "Basil Bramble");
    Tap("Name");
    EXPECT_TRUE(RunUntil(
        [] { return fmt::format("{}", fmt::join(Names(), ", ")).starts_with("Basil Bramble, Greta"); }));
    Tap("inputSearch");
    Type("GRAVEL");
    EXPECT_TRUE(RunUntil([] { return Names() == std::vector<std::string>{"Greta Gravel"}; }));
    // Greta keeps her rank from the whole list, although she is the one row left by the search.
    // The search also ignores upper and lower case.
    EXPECT_EQ(In(*Rows().front(), "tmpRank"), "2");
    // The player's own row is always visible.
    EXPECT_EQ(In(*Find("yourView")->GetComponent<GuildMemberView>(), "tmpName"), "Mila Marrow");
}

TEST_F(GuildMembersTest, ServersMayWriteIdsWithCapitals) {
    FindGuild();
    const std::string otto = "0x0000000000000000000000000000000000000B22";
    const Json all = Json::List({Json{{"clientID", otto}, {"role", "owner"}},
                                 Json{{"clientID", "0x0000000000000000000000000000000000000A11"}}});
    // A fault with status 200 acts as a successful answer with a body of the test's choice. Here
    // it is a list of two members whose ids have capitals, and both the player's own row and the
    // role on the profile must still be found.
    server.Command(
        "faults",
        Json{{"path", "/v1/guild/users"}, {"do", "status"}, {"status", 200}, {"body", {{"items", all}}}}
            .ToText());
    Finish(StoreActions::Guild_GetMembers_MyGuild());
    ShowPanel();
    EXPECT_TRUE(RunUntil(
        [] { return In(*Find("yourView")->GetComponent<GuildMemberView>(), "tmpName") == "Mila Marrow"; }));
    Show(ViewNames::Profile, {.initData = ProfileViewData{otto}});
    EXPECT_TRUE(RunUntil([] { return TextOf("textRole") == "Leader"; }));
}

TEST_F(GuildMembersTest, MissingNamesArentRequestedForever) {
    // The answer succeeds but contains no profiles, so the names stay unknown however often the
    // client asks.
    server.Command("faults", R"({"path": "/players/profile", "times": 1000, "do": "status", "status": 200,
        "body": {"items": []}})");
    FindGuild();
    // ShowPanel would wait for a real name here, so the panel is created by hand and the test
    // waits for any row at all.
    UIHelper::New<GuildMembersView>("Components/GuildMembers", UIManager::Instance()->GetObject())
        ->Setup("teapot");
    EXPECT_TRUE(RunUntil([] { return !Names().empty(); }));
    Tap("Name");
    // Thirty steps of 0.3 seconds give the client time for many retries, and the short wait in
    // each lets answers come in. At most two requests may have been sent by then.
    for (int i = 0; i < 30; ++i) {
        Frame::Run(0.3);
        MainThread::WaitForPost(0.02);
    }
    EXPECT_LE(CountRequests("/v1/players/profile"), 2);
}

TEST_F(GuildMembersTest, TheMenuDependsOnThePlayersRole) {
    FindGuild();
    GuildMembersView& panel = ShowPanel();
    using Entries = std::vector<std::string>;
    TapRow(greta);
    EXPECT_EQ(Menu(), Entries{"Profile"});

    Lead();
    // The panel was set up for Mila. Setting it up again makes it follow the new player, who may
    // change Greta's role, mute her and remove her.
    panel.Setup("teapot");
    TapRow(greta);
    EXPECT_EQ(Menu(), (Entries{"Profile", "Change role", "Mute", "Remove"}));
    Tap("tmpTitle"); // a tap elsewhere closes the menu
    EXPECT_TRUE(Menu().empty());
    // Otto's own row offers him nothing but the profile, as he can't act on himself.
    TapRow(otto);
    EXPECT_EQ(Menu(), Entries{"Profile"});
}

TEST_F(GuildMembersTest, LeadersMuteRemoveAndChangeRoles) {
    Lead();
    ShowPanel();
    TapRow(hugo);
    Choose("Mute");
    EXPECT_TRUE(RunUntil([] { return Toast() == "Mute Success!"; }));
    // Known asks the server again, so this checks the stored state and not just the message on the
    // screen.
    EXPECT_TRUE(Known(hugo)->IsMuted());
    TapRow(hugo);
    Choose("Unmute");
    EXPECT_TRUE(RunUntil([] { return Toast() == "Unmute Success!"; }));
    EXPECT_FALSE(Known(hugo)->IsMuted());

    TapRow(greta);
    Choose("Change role");
    EXPECT_TRUE(Sees(ViewNames::GuildChangeRole));
    // No role is chosen yet, so there is nothing to submit. Greta's present role isn't offered, as
    // choosing it would change nothing.
    EXPECT_FALSE(Find("buttonSubmit")->GetComponent<Button>()->IsInteractable());
    EXPECT_FALSE(Find("commander"));
    Tap("intern");
    Tap("buttonSubmit");
    EXPECT_TRUE(RunUntil([] { return Seen() != ViewNames::GuildChangeRole; }));
    EXPECT_EQ(Known(greta)->role, "intern");

    TapRow(greta);
    Choose("Remove");
    EXPECT_TRUE(RunUntil([] { return Find("ok"); }));
    Tap("ok");
    // The test doesn't refresh the panel here, so the row has to vanish as a result of the removal
    // itself.
    EXPECT_TRUE(RunUntil([] { return !RowOf(greta); }));
    EXPECT_FALSE(Known(greta));
}

TEST_F(GuildMembersTest, AServersTextMayHaveAPlaceholderForTheRole) {
    const auto withOwnWords = [] {
        auto tables = LocalizationManager::GetPackagedTables();
        // The packaged tables are kept and this one is added after them, so the view's other texts
        // still exist while this id gets the new text. The {n} must be filled in before the text
        // is shown.
        tables.emplace_back("id,en\nguild.change_role_msg,Change the {n} role?\n");
        return tables;
    };
    LocalizationManager::Init(withOwnWords, "en");
    Lead();
    Show(ViewNames::GuildChangeRole, {.initData = *Known(greta)});
    EXPECT_EQ(TextOf("tmpSubtitle"), "Change the member role?");
}

TEST_F(GuildMembersTest, MenusAndQuestionsEndWhenTheMemberLeaves) {
    Lead();
    GuildMembersView& panel = ShowPanel();
    TapRow(hugo);
    EXPECT_FALSE(Menu().empty());
    Leave(hugo);
    // The client doesn't know that Hugo has left until this refresh, which then has to close the
    // menu that belonged to him.
    panel.ForceRefresh();
    EXPECT_TRUE(RunUntil([] { return Menu().empty(); }));

    // With more points, Mila moves into Greta's row.
    TapRow(greta);
    EXPECT_FALSE(Menu().empty());
    // If the menu stayed open, it would seem to belong to Mila, who now has the row it was opened
    // on, while its entries were meant for Greta.
    Change(mila, R"({"guildPoints": 900})");
    panel.ForceRefresh();
    EXPECT_TRUE(RunUntil([] { return Menu().empty(); }));

    TapRow(greta);
    Choose("Remove");
    // The question must be open and accept events before Greta leaves, so that the refresh meets a
    // finished popup.
    EXPECT_TRUE(RunUntil([] { return Find("ok") && !EventSystem::IsPaused(); }));
    Leave(greta);
    panel.ForceRefresh();
    EXPECT_TRUE(RunUntil([] { return !Find("ok"); }));
}

TEST_F(GuildMembersTest, AListThatFailsToLoadShowsANotice) {
    FindGuild();
    // The first load fails and the refresh below succeeds, so the notice has to give way to the
    // list.
    Break("/guilds/nappers/users", "status");
    auto* panel =
        UIHelper::New<GuildMembersView>("Components/GuildMembers", UIManager::Instance()->GetObject());
    panel->Setup("nappers");
    EXPECT_TRUE(RunUntil([] { return Find("ListNotice"); }));
    EXPECT_TRUE(Names().empty());
    panel->ForceRefresh();
    EXPECT_TRUE(RunUntil([] { return Names().size() == 1; }));
    // Mila isn't a member of "nappers", so there is no row of her own to show.
    EXPECT_FALSE(Find("yourView"));
}

TEST_F(GuildMembersTest, GiftsStopAtTheDailyLimit) {
    FindGuild();
    Finish(StoreActions::GetCurrencies());
    // Taken from the server before any gift. The last two checks compare with these numbers, so
    // they hold whatever the players own at the start.
    const int mine = BalanceOf(mila, "gold"), his = BalanceOf(hugo, "gold");
    Show(ViewNames::GuildDonation);
    EXPECT_TRUE(RunUntil([] { return RowOf(hugo) && In(*RowOf(hugo), "tmpCap") == "0/150"; }));
    EXPECT_EQ(Rows().front()->GetId(), mila);
    // The player's own row comes first and has no button, since nobody gives to themselves.
    EXPECT_FALSE(PartOf(*Rows().front(), "buttonDonate")->IsActive());

    // A double tap sends only one gift.
    const Vec2 place = PlaceOf(*PartOf(*RowOf(hugo), "buttonDonate"));
    Hands::Tap(place);
    Hands::Tap(place);
    EXPECT_TRUE(RunUntil([] { return In(*RowOf(hugo), "tmpCap") == "10/150"; }));
    EXPECT_EQ(CountRequests("/v1/players/me/donate-currency"), 1);

    // This gift is refused and not counted, so the row must go back to 10/150 after the message is
    // closed.
    Break("/players/me/donate-currency", "status");
    TapRow(hugo, "buttonDonateMax");
    EXPECT_TRUE(RunUntil([] { return Find("messageText"); }));
    Tap("ok");
    EXPECT_EQ(In(*RowOf(hugo), "tmpCap"), "10/150");

    // After a lost response, the client shows what the server has counted, and doesn't give again.
    Break("/players/me/donate-currency", "cut");
    TapRow(hugo, "buttonDonateMax");
    EXPECT_TRUE(RunUntil([] { return In(*RowOf(hugo), "tmpCap") == "150/150"; }));
    EXPECT_FALSE(PartOf(*RowOf(hugo), "buttonDonateMax")->IsActive());
    // One gift of 10 and one of the remaining 140 make 150. The refused gift costs nothing, and
    // the one whose answer was lost is paid once.
    EXPECT_EQ(BalanceOf(mila, "gold"), mine - 150);
    EXPECT_EQ(BalanceOf(hugo, "gold"), his + 150);
}

TEST_F(GuildMembersTest, APendingGiftDoesntBlockOthers) {
    FindGuild();
    Finish(StoreActions::GetCurrencies());
    Show(ViewNames::GuildDonation);
    EXPECT_TRUE(RunUntil([] { return RowOf(hugo) && In(*RowOf(hugo), "tmpCap") == "0/150"; }));
    // The answer never comes during this test, so Hugo's row stays in its waiting state to the
    // end.
    Break("/players/me/donate-currency", "hang");
    TapRow(hugo, "buttonDonate");
    EXPECT_TRUE(PartOf(*RowOf(hugo), "waiting")->IsActive());
    EXPECT_FALSE(PartOf(*RowOf(hugo), "buttonDonateMax")->IsActive());
    TapRow(greta, "buttonDonate");
    EXPECT_TRUE(RunUntil([] { return In(*RowOf(greta), "tmpCap") == "10/150"; }));
    // Greta's button is back as soon as her gift is counted, while Hugo's row still waits. The
    // state is kept for each row and not for the whole view.
    EXPECT_TRUE(PartOf(*RowOf(greta), "buttonDonate")->IsActive());
    EXPECT_TRUE(PartOf(*RowOf(hugo), "waiting")->IsActive());

    // The next gift can also be sent while the client still checks the outcome of the previous one.
    Break("/players/me/donate-currency", "cut");
    // The gift's answer is lost, so the client asks for the status to learn the outcome. Holding
    // that request back keeps the check open while Greta gets her second gift.
    Break("/donate-currency-status", "hold", 9);
    const long before = CountRequests("/v1/players/me/donate-currency");
    TapRow(basil, "buttonDonate");
    EXPECT_TRUE(RunUntil([&] { return CountRequests("/v1/players/me/donate-currency") > before; }));
    // There is no visible sign that the check has begun, so this lets 0.3 seconds of real time
    // pass. The end is computed once, when the lambda is created.
    RunUntil([end = Clock::RealTime() + 0.3] { return Clock::RealTime() > end; });
    TapRow(greta, "buttonDonate");
    EXPECT_TRUE(RunUntil([] { return In(*RowOf(greta), "tmpCap") == "20/150"; }));
    EXPECT_TRUE(PartOf(*RowOf(basil), "waiting")->IsActive());
}

TEST_F(GuildMembersTest, ARefusedChangeClosesTheViewsOfRemovedMembers) {
    FindGuild();
    Finish(StoreActions::GetCurrencies());
    Show(ViewNames::GuildDonation);
    EXPECT_TRUE(RunUntil([] { return RowOf(hugo) && In(*RowOf(hugo), "tmpCap") == "0/150"; }));
    // The client still believes that Mila is a member, so it sends the gift and learns the truth
    // from the refusal. The message comes first, and the view closes after it.
    Leave(mila);
    TapRow(hugo, "buttonDonate");
    EXPECT_TRUE(RunUntil([] { return TextOf("messageText") == "You have no guild."; }));
    Tap("ok");
    EXPECT_TRUE(RunUntil([] { return Seen() != ViewNames::GuildDonation; }));
}

TEST_F(GuildMembersTest, ARefreshClosesTheViewsOfRemovedMembers) {
    for (const char* page : {ViewNames::GuildDonation, ViewNames::GuildTreasury}) {
        FindGuild();
        Show(page, {.initData = GuildTreasuryViewData{{"gold", 5200}}});
        EXPECT_TRUE(RunUntil([] { return RowOf(hugo); })) << page;
        Leave(mila);
        Press(Key::F5);
        EXPECT_TRUE(RunUntil([&] { return Seen() != page; })) << page;
        // Mila was removed in this round. The reset brings her back on the server, and FindGuild
        // at the top of the loop loads the guild again for the next page.
        server.Command("reset", "{}");
    }
}

TEST_F(GuildMembersTest, TheTreasuryIsSharedInWholeUnits) {
    Lead();
    for (const char* currency : {"gold", "zlt", "mvkx"}) {
        const CurrencyAmount before = Treasury(currency);
        const int hers = BalanceOf(greta, currency), mine = BalanceOf(otto, currency);
        // Stays empty until the view reports the new treasury, which is how the test knows that
        // the transfer has finished.
        GuildTreasury told;
        Show(ViewNames::GuildTreasury,
             {.initData = GuildTreasuryViewData{
                  before, Callback<const GuildTreasury&>([&](const GuildTreasury& now) { told = now; })}});
        EXPECT_TRUE(RunUntil([] { return RowOf(greta); }));
        EXPECT_FALSE(Find("buttonTransfer")->GetComponent<Button>()->IsInteractable());
        TapRow(greta);
        // Tapping the toggle selects a member just as tapping the row does. Leaders can give
        // themselves a share, too, which the check of Otto's balance relies on.
        TapRow(otto, "isSelected");
        TapRow(hugo);
        Tap("inputAmount");
        Type("10");
        const bool isVkx = currency == std::string("mvkx");
        EXPECT_EQ(TextOf("tmpSelected"), "Selected: 3/5");
        EXPECT_NE(TextOf("tmpEachReceive").find(isVkx ? "3.333 VKX" : "3 "), std::string::npos);

        Tap("buttonTransfer");
        EXPECT_TRUE(RunUntil([] { return Find("ok"); }));
        Tap("ok");
        EXPECT_TRUE(RunUntil([&] { return !told.items.empty(); }));
        // An amount of 10 for three members gives 3 each, and 1 stays in the treasury. For VKX the
        // smallest unit is a thousandth, so 10,000 is split into 3,333 each and 1 is left over.
        const int share = isVkx ? 3333 : 3;
        EXPECT_EQ(Treasury(currency).amount, before.amount - 3 * share);
        EXPECT_EQ(BalanceOf(greta, currency), hers + share);
        // The client's own balance has to follow without a request from the test. It may arrive
        // after the treasury, hence the wait.
        EXPECT_TRUE(
            RunUntil([&] { return State().GetCurrencies()->GetAmountInt(currency) == mine + share; }));
        // The members stay selected.
        EXPECT_TRUE(RowOf(greta)->GetComponentInChildren<Toggle>()->GetValue());
        UIManager::Instance()->Hide(ViewNames::GuildTreasury);
        EXPECT_TRUE(RunUntil([] { return Seen() != ViewNames::GuildTreasury; }));
    }
}

TEST_F(GuildMembersTest, AFailedTransferKeepsWhatWasEntered) {
    Lead();
    Show(ViewNames::GuildTreasury, {.initData = GuildTreasuryViewData{Treasury("gold")}});
    TapRow(greta);
    Tap("inputAmount");
    Type("10");
    // The connection is closed without an answer, so the client can't know whether the transfer
    // took place and has to ask for the treasury again.
    Break("/guild/treasury/transfer", "close");
    Tap("buttonTransfer");
    EXPECT_TRUE(RunUntil([] { return Find("ok"); }));
    // Counted before the confirming tap, so the two further requests expected below must come
    // after it.
    const long before = CountRequests("/v1/guild/treasury");
    Tap("ok");
    EXPECT_TRUE(RunUntil([&] { return TextOf("messageText").starts_with("The server's answer got lost."); }));
    EXPECT_TRUE(RunUntil([&] { return CountRequests("/v1/guild/treasury") >= before + 2; }));
    Tap("ok");
    EXPECT_EQ(TextOf("tmpSelected"), "Selected: 1/5");
    EXPECT_NE(TextOf("tmpEachReceive").find("10 "), std::string::npos);
}

TEST_F(GuildMembersTest, MembersHiddenByTheSearchGetNothing) {
    Lead();
    // The treasury holds 5e9 thousandths, which is 5,000,000 VKX. Shared by five members, that is
    // 1,000,000 VKX each.
    Show(ViewNames::GuildTreasury, {.initData = GuildTreasuryViewData{{"mvkx", 5e9}}});
    EXPECT_TRUE(RunUntil([] { return RowOf(greta); }));
    Tap("toggleAll");
    Tap("inputAmount");
    Type("5000000");
    EXPECT_EQ(TextOf("tmpSelected"), "Selected: 5/5");
    EXPECT_THAT(TextOf("tmpEachReceive"), testing::HasSubstr("1,000,000 VKX"));
    Tap("inputSearch");
    Type("greta");
    EXPECT_TRUE(RunUntil([] { return Rows().size() == 1; }));
    EXPECT_EQ(TextOf("tmpSelected"), "Selected: 1/1");
    // Greta alone would get the full 5,000,000 VKX, or 5,000,000,000 in the smallest unit. That
    // exceeds 2,147,483,647, the largest signed 32-bit number, so the share is cut to this value.
    EXPECT_THAT(TextOf("tmpEachReceive"), testing::HasSubstr("2,147,483.647 VKX"))
        << "the largest amount per request";
    Tap("GP"); // sorting doesn't change the selection
    EXPECT_EQ(TextOf("tmpSelected"), "Selected: 1/1");
}

TEST_F(GuildMembersTest, LeadersAssignVexosToAMember) {
    Lead();
    Finish(StoreActions::Guild_GetDelegatedVexos(0, 100));
    Show(ViewNames::GuildDelegationConfirm, {.initData = std::vector<int>{403, 422}});
    // The question below names the member, so the row is tapped after the name has been loaded.
    EXPECT_TRUE(RunUntil([] { return RowOf(hugo) && In(*RowOf(hugo), "tmpName") == "Hugo Humdinger"; }));
    TapRow(hugo);
    EXPECT_TRUE(RunUntil([] { return Find("ok"); }));
    EXPECT_NE(TextOf("messageText").find("Hugo Humdinger"), std::string::npos);
    Leave(hugo); // the client isn't notified
    Tap("ok");
    EXPECT_TRUE(RunUntil([] { return TextOf("messageText") == "Nobody of that name is in the guild."; }));
    Tap("ok");
    // A refused assignment keeps the view open with its vexos, so the leader can pick somebody
    // else.
    EXPECT_TRUE(Sees(ViewNames::GuildDelegationConfirm));

    TapRow(greta);
    EXPECT_TRUE(RunUntil([] { return Find("ok"); }));
    Tap("ok");
    EXPECT_TRUE(RunUntil([] { return Seen() != ViewNames::GuildDelegationConfirm; }));
    // Both vexos passed to the view, 403 and 422, now count for Greta, and the refused attempt for
    // Hugo left nothing behind.
    EXPECT_EQ(GuildMemberView::CountAssignedVexos(greta), 2);
}

TEST_F(GuildMembersTest, ViewsCloseWhenAnotherPlayerSignsIn) {
    FindGuild();
    const struct {
        const char* name;
        Any data;
    } views[] = {{ViewNames::GuildDonation, {}},
                 {ViewNames::GuildTreasury, GuildTreasuryViewData{{"gold", 100}}},
                 {ViewNames::GuildDelegationConfirm, std::vector<int>{403}},
                 {ViewNames::GuildChangeRole, *Known(hugo)}};
    // The views are opened on top of each other without closing the previous one, so signing in
    // has to close the covered ones as well.
    for (const auto& [name, data] : views) Show(name, {.initData = data});
    SignIn("curious@practice.test");
    EXPECT_TRUE(RunUntil([] { return Seen().empty(); })) << Seen();
}

TEST_F(GuildMembersTest, OnlyVisibleRowsExist) {
    server.Command("fill", R"({"members": 300})");
    Change(greta, R"({"lastTimeOnline": "2020-01-01T00:00:00Z"})");
    FindGuild();
    // Counted before the panel opens, so the limit of two further requests covers the loading of
    // names. With 305 members, asking for them one by one would exceed it by far.
    const long before = CountRequests("/v1/players/profile");
    ShowPanel();
    EXPECT_EQ(TextOf("tmpTitle"), "Members (305/305)");
    EXPECT_LT(Rows().size(), 20U);
    EXPECT_LE(CountRequests("/v1/players/profile"), before + 2);

    const std::string bruno = "0x0000000000000000000000000000000000020001";
    Tap("inputSearch");
    Type("bruno b");
    // Bruno is one of the 300 added members and needs no row beforehand: the search works on the
    // data, and a row is then made for the match.
    EXPECT_TRUE(RunUntil([&] { return RowOf(bruno) && In(*RowOf(bruno), "tmpName") == "Bruno Barnacle"; }));
    EXPECT_EQ(In(*RowOf(bruno), "tmpOnline"), "an hour ago");
    EXPECT_TRUE(Known(greta)->IsOnline()); // computer players are always online

    Show(ViewNames::GuildDonation);
    // Even among 305 members Mila's row exists without scrolling, because the player comes first
    // in this view.
    EXPECT_TRUE(RunUntil([] { return RowOf(mila) && In(*RowOf(mila), "tmpCap") == "0/150"; }));
}

} // namespace
