/*
 * Drives the page of the player's Vexos by taps and typing, and judges it by the number in the
 * detail panel and by toasts. Open shows the page and waits for its first content; Search enters a
 * number, after which Shown or Says tells what came of it. Lookups and page loads take several
 * frames, so their results are awaited with RunUntil, while the effects of plain taps are read at
 * once.
 */
#include "roster/HomeMyVexoView.h"

#include "SignedIn.h"
#include "app/HomeEvents.h"
#include "engine/data/JsonRecord.h"
#include "models/creatures/GenesData.h"
#include "models/creatures/MyVexosData.h"
#include "store/actions/CreatureActions.h"
#include "store/slices/GenesStateReducer.h"
#include "ui/creatures/MyVexosArgs.h"

namespace {

class HomeMyVexoViewTest : public SignedIn {
protected:
    static void Open(const MyVexosArgs& args = {}) {
        Show(ViewNames::MyVexos, {.initData = args});
        // Either a listed Vexo or a filled detail panel will do, since either shows that the page
        // has loaded something.
        EXPECT_TRUE(RunUntil([] { return Find("CommonVexoAvatar") || !Shown().empty(); }));
    }
    /// The number of the Vexo in the detail panel, such as "#101".
    static std::string Shown() {
        const SceneObject* detail = Find("vexoDetail");
        const SceneObject* content = detail ? detail->Find("content") : nullptr;
        return content && content->IsActive() ? content->Find("idText")->GetComponent<Label>()->GetText()
                                              : "";
    }
    static std::string Search(const std::string& text) {
        Tap("inputSearch");
        // Clears the last search. The longest one in these tests, "77777777", has 8 characters, so
        // 12 presses are enough.
        for (int i = 0; i < 12; ++i) Press(Key::Backspace);
        Type(text);
        // The refusal of a word such as "sun" is part of the text returned here. Answers about
        // numbers come later, as toasts.
        return Tap("buttonSearch");
    }
    static bool Says(const std::string& words) {
        return RunUntil([&] { return TextOf("Toast").find(words) != std::string::npos; });
    }
};

TEST_F(HomeMyVexoViewTest, FindsVexosByNumberAndResetsWhenEmptied) {
    Open();
    EXPECT_EQ(Shown(), "#101");
    EXPECT_NE(Search("sun").find("Type the number"), std::string::npos);
    Search("#105");
    EXPECT_TRUE(RunUntil([] { return Shown() == "#105"; }));
    Search("77777777");
    EXPECT_TRUE(Says("There is no Vexo #77777777"));
    Search("");
    EXPECT_TRUE(RunUntil([] { return Shown() == "#101"; }));
}

TEST_F(HomeMyVexoViewTest, OnlyUsableVexosCanBePicked) {
    std::string picked;
    // With #101 and #102 ignored, the page must open on #103, the first that can be picked. The
    // callback writes to a local variable, so that must outlive the page's use of it.
    Open({.ignoreIds = {"101", "102"}, .onSelect = [&](const std::string& id) { picked = id; }});
    EXPECT_EQ(Shown(), "#103");
    Search("102");
    EXPECT_TRUE(Says("#102 is chosen already"));
    Search("201"); // belongs to Otto
    EXPECT_TRUE(Says("#201 isn't yours"));
    Search("106");
    EXPECT_TRUE(RunUntil([] { return Shown() == "#106"; }));
    Tap("buttonSelect");
    // Read without waiting, so the callback must run during the tap.
    EXPECT_EQ(picked, "106");
}

TEST_F(HomeMyVexoViewTest, BorrowedVexosCanBePickedUntilTakenBack) {
    // Borrowed Vexos must be in the store before the page opens. The assertion below makes sure
    // that #415 is really there.
    Finish(StoreActions::GetDelegatedVexos(0, 100));
    Open({.onSelect = [](const std::string&) {}});
    ASSERT_TRUE(State().GetMyVexos()->FindById(415));
    Search("415");
    EXPECT_TRUE(RunUntil([] { return Shown() == "#415"; }));

    // Changing the server alone leaves the store as it is. The second fetch is what removes #415
    // from it.
    server.Command("config", Json{{"players", {{mila, {{"delegated", Json::List()}}}}}}.ToText());
    Finish(StoreActions::GetDelegatedVexos(0, 100));
    Search("415");
    EXPECT_TRUE(Says("#415 isn't yours"));
}

TEST_F(HomeMyVexoViewTest, ArrowsStopAtTheEndsOfTheList) {
    const auto isOpen = [](const char* arrow) {
        return Find(arrow)->GetComponent<Button>()->IsInteractable();
    };
    // These Vexos need no genes, as the test looks at nothing but their numbers and order.
    Open({.vexos = {VexoData::FromGenes("", 101), VexoData::FromGenes("", 102)}});
    EXPECT_FALSE(isOpen("arrowLeft"));
    Tap("arrowRight");
    EXPECT_EQ(Shown(), "#102");
    EXPECT_TRUE(isOpen("arrowLeft"));
    EXPECT_FALSE(isOpen("arrowRight"));
    // The event asks for the next Vexo without the arrow, whose button is disabled by now. The
    // page must refuse to go past the end by itself.
    HomeEvents::Emit(HomeEventId::OnMyVexosSwitchVexo, 1);
    EXPECT_EQ(Shown(), "#102");
}

TEST_F(HomeMyVexoViewTest, DetailsUpdateWhenTheGenesChange) {
    Open();
    const std::string before = TextOf("hpText");
    GenesData genes;
    // Gives #101 the genes of #104. The assertion below requires different health, since otherwise
    // there would be no change to wait for.
    genes.vexos[101] = State().GetGenes()->GetVexoGenes(104);
    const int hp = VexoData::FromGenes(genes.vexos[101]).hp;
    ASSERT_NE(before, std::to_string(hp));
    GameServerAPI::DispatchNoWait(
        StoreActions::RestoreData(GenesStateReducer::Name(), JsonRecord::ToText(genes)));
    EXPECT_TRUE(RunUntil([&] { return TextOf("hpText") == std::to_string(hp); }));
    // The same Vexo must stay open: its figures change, not the selection.
    EXPECT_EQ(Shown(), "#101");
}

TEST_F(HomeMyVexoViewTest, PlayersOnlySeeTheirOwnVexos) {
    Open();
    EXPECT_EQ(Shown(), "#101");
    // Another player signs in while the page is open. It must close, and then open with Otto's
    // first Vexo instead of Mila's.
    SignIn("careful@practice.test");
    EXPECT_TRUE(RunUntil([] { return Seen() != ViewNames::MyVexos; }));
    Show(ViewNames::MyVexos);
    EXPECT_TRUE(RunUntil([] { return Shown() == "#201"; })) << Shown();
}

TEST_F(HomeMyVexoViewTest, ExplainsHowToGetTheFirstVexo) {
    SignIn("newcomer@practice.test");
    server.Command("config", R"({"players": {"0x0000000000000000000000000000000000000f66":
        {"stats": {"isWeb2Mode": false}}}})");
    // The page reads the mode from the store, so the changed stats are fetched before it opens.
    Finish(StoreActions::GetPlayerStats());
    Show(ViewNames::MyVexos);
    EXPECT_TRUE(RunUntil([] { return TextOf("message").starts_with("Your own Vexos"); }));
}

TEST_F(HomeMyVexoViewTest, FailedPagesCanBeRetried) {
    // The connection fails once, so that the retry can succeed.
    Break("/v1/vexos", "close", 1);
    Show(ViewNames::MyVexos);
    EXPECT_TRUE(RunUntil([] { return Find("retry"); }));
    EXPECT_EQ(Shown(), "");
    Tap("retry");
    EXPECT_TRUE(RunUntil([] { return Shown() == "#101"; }));
}

} // namespace
