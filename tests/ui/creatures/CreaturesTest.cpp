/*
 * Puts JSON into the game's store as if it were restored data, runs frames, and reads from the
 * avatars what they show. Labels and icons can change as soon as the store does, but figures are
 * built while frames run, so the tests wait before they expect one. Genes, experience and
 * ownership sit in separate slices, which lets a test deliver them one at a time and in the order
 * it wants. Files go to a temporary folder that belongs to one test.
 */
#include "OnCanvasTest.h"
#include "app/kit/Locator.h"
#include "content/creatures/GenesFetcher.h"
#include "content/sprites/LocalSpriteSheetCache.h"
#include "engine/core/Frame.h"
#include "engine/core/Resources.h"
#include "engine/data/JsonRecord.h"
#include "engine/graphics/Sprite.h"
#include "engine/platform/DataFolder.h"
#include "engine/platform/Files.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/SkeletonGraphic.h"
#include "localization/LocalizationManager.h"
#include "mixer/Mixer.h"
#include "models/creatures/GenesData.h"
#include "models/creatures/GenesEncoder.h"
#include "models/creatures/VexoGxpListData.h"
#include "store/GameServerAPI.h"
#include "store/actions/StoreActions.h"
#include "store/slices/GenesStateReducer.h"
#include "store/slices/GuildDelegatedVexosReducer.h"
#include "store/slices/GuildVexosStateReducer.h"
#include "store/slices/LoginStateReducer.h"
#include "store/slices/MyVexosReducer.h"
#include "store/slices/VexoGxpStateReducer.h"
#include "ui/creatures/CommonVexoAvatar.h"
#include "ui/creatures/FullVexoAvatar.h"
#include "ui/creatures/HomeVexoGxpBar.h"
#include "ui/creatures/Vexo2dSkeletonGraphic.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"

#include <filesystem>

namespace {

/// Creatures whose genes are only known once a test stores them. There is no server.
class CreaturesTest : public OnCanvasTest {
protected:
    void SetUp() override {
        folder = (std::filesystem::temp_directory_path() / "creatures-XXXXXX").string();
        // mkdtemp replaces the X characters in place, so from here on folder holds the real name.
        ASSERT_TRUE(mkdtemp(folder.data()));
        // Chosen before the base class sets itself up, so that files written from then on land in
        // the temporary folder.
        DataFolder::Use(folder);
        OnCanvasTest::SetUp();
        Mixer::Init();
        Locator<GenesFetcher>::Set(std::make_shared<GenesFetcher>());
    }
    void TearDown() override {
        Locator<GenesFetcher>::Set(nullptr);
        OnCanvasTest::TearDown();
        // Without this wait, a late write could fail or put files back while the folder is being
        // removed.
        Files::List(folder); // waits until all files are written
        DataFolder::Use("");
        std::filesystem::remove_all(folder);
    }

    template <class T>
    T* Make(const char* layout) {
        return UIHelper::New<T>(std::string("Components/") + layout, canvas);
    }
    CommonVexoAvatar* MakeAvatar() { return Make<CommonVexoAvatar>("CommonVexoAvatar"); }

    // The reducer's name selects the slice that takes the text. Restoring a slice again replaces
    // what a test stored in it earlier, as the owner and accessory tests need.
    template <class Reducer>
    static void Store(std::string text) {
        GameServerAPI::DispatchNoWait(StoreActions::RestoreData(Reducer::Name(), std::move(text)));
    }
    /// Stores the genes of these creatures, which all look different.
    static void BringGenes(std::initializer_list<int> ids, const AccessoryEquipmentsData& worn = {}) {
        GenesData data;
        for (const int id : ids) {
            VexoBodyStructure body;
            body.characterClass = CharacterClass::bird;
            // The first color is all that differs, and it repeats after five ids: 21, 22 and 23
            // give 1, 2 and 3, but 26 would look like 21. Ids in one test have to differ modulo
            // five if their looks matter.
            body.primaryColors[0] = id % 5;
            for (VexoPartStructure& part : body.parts) part.groups[0] = {CharacterClass::bird, 2};
            data.vexos[id] = GenesEncoder::Write(body);
            // All creatures of one call wear the same accessories, by default none.
            data.equipmentInstances[id] = worn;
        }
        Store<GenesStateReducer>(JsonRecord::ToText(data));
    }

    static void BringExperience(int id, int level) {
        VexoGxpListData data;
        data.entries[id] = {.vexoId = id, .level = level};
        Store<VexoGxpStateReducer>(JsonRecord::ToText(data));
    }

    static std::string Text(const Component* view, const char* name) {
        return UIHelper::SafeFindComponent<Label>(view->GetObject(), name)->GetText();
    }
    static std::string Picture(const Component* view, const char* name) {
        return UIHelper::SafeFindComponent<Image>(view->GetObject(), name)->GetSprite()->name;
    }
    // Gives "figure", "circle", both words joined, or nothing if neither is visible, so one
    // comparison also catches a circle left on top of a figure.
    static std::string Seen(const Component* view) {
        const auto isOn = [&](const char* name) {
            return LayoutUtil::FindDeep(view->GetObject(), name)->IsActive();
        };
        return std::string(isOn("skeletonGraphic") ? "figure" : "") + (isOn("loadingCircle") ? "circle" : "");
    }

    std::string folder;
};

TEST_F(CreaturesTest, AvatarsKeepTheirLevelWhenGenesArrive) {
    const DefaultAssets& assets = UIHelper::Assets();
    assets.classIcons->AddRemoteSprite(assets.favoriteOnSprite, "none");
    CommonVexoAvatar* forced = MakeAvatar();
    CommonVexoAvatar* asked = MakeAvatar();
    // This avatar is told the class and level, while the other one knows just the id and has to
    // fall back to level 1 and an empty class icon.
    forced->ForceInfo("7", CharacterClass::dusk, 30);
    asked->SetInfo("7");
    Run(0.1);
    // The parts are joined: "circle", level "30" and id "#7".
    EXPECT_EQ(Seen(forced) + Text(forced, "levelText") + Text(forced, "idText"), "circle30#7");
    EXPECT_EQ(Picture(forced, "classIcon"), "cards/class/dusk");
    EXPECT_EQ(Seen(asked) + Text(asked, "levelText"), "circle1");
    EXPECT_EQ(Picture(asked, "classIcon"), "ui/empty");
    EXPECT_EQ(UIHelper::SafeFindComponent<Image>(asked->GetObject(), "classHolder")->GetColor().a, 0);

    // The genes say bird, so they overrule the forced dusk, but they must not touch the forced
    // level.
    BringGenes({7, 8});
    Run(0.1);
    for (const CommonVexoAvatar* avatar : {forced, asked}) {
        EXPECT_EQ(Seen(avatar), "figure");
        EXPECT_EQ(Picture(avatar, "classIcon"), "cards/class/bird");
        ASSERT_TRUE(avatar->GetVexoData());
    }
    EXPECT_EQ(Text(forced, "levelText"), "30");
    EXPECT_EQ(Text(asked, "levelText"), "1");

    // A forced level belongs to one creature and is dropped with it.
    forced->SetInfo("8");
    EXPECT_EQ(Text(forced, "levelText"), "1") << "another creature";
    // Level 0 is shown as 1; from 1 on the number appears as it is.
    for (const auto& [level, shown] : {std::pair(0, "1"), {1, "1"}, {2, "2"}}) {
        forced->ForceInfo("8", CharacterClass::none, level);
        EXPECT_EQ(Text(forced, "levelText"), shown);
    }
}

TEST_F(CreaturesTest, ReusedCellsDontShowTheLastCreature) {
    BringGenes({11});
    CommonVexoAvatar* cell = MakeAvatar();
    cell->SetInfo("11");
    Run(0.1);
    ASSERT_EQ(Seen(cell), "figure");
    cell->SetInfo("999");
    // Checked without running a frame: the old figure has to vanish in the call itself, or a
    // recycled cell would briefly show the wrong creature.
    EXPECT_EQ(Seen(cell) + Text(cell, "idText"), "circle#999");
    EXPECT_FALSE(cell->GetVexoData());
    // A long wait without an answer must neither end the loading circle nor bring the old figure
    // back.
    Run(16);
    EXPECT_EQ(Seen(cell), "circle") << "its genes never come";

    // The second call follows while the first creature is still awaited, and has to cancel that
    // wait so that no circle appears later.
    cell->SetInfo("998");
    cell->SetInfo("");
    EXPECT_EQ(Seen(cell), "");
    Run(16);
    EXPECT_EQ(Seen(cell), "") << "nothing is being loaded";
}

TEST_F(CreaturesTest, FiguresAreBuiltOverSeveralFrames) {
    BringGenes({21, 22, 23});
    std::vector<CommonVexoAvatar*> avatars;
    // Four avatars but three different looks, since the last one repeats 21.
    for (const char* id : {"21", "22", "23", "21"}) {
        avatars.push_back(MakeAvatar());
        avatars.back()->SetInfo(id);
    }
    const auto count = [&] {
        return std::ranges::count_if(avatars, [](const auto* one) { return Seen(one) == "figure"; });
    };
    EXPECT_EQ(count(), 0) << "they are built while the frame is drawn";
    // One build is enough for two avatars here, because the finished figure of 21 serves the first
    // and the last.
    Frame::Run(0.02);
    EXPECT_GE(count(), 2) << "the first, and the last, which looks the same";
    // Figures 22 and 23 are all that remain, and each needs a frame at most.
    Run(0.06);
    EXPECT_EQ(count(), 4) << "at least one per frame";
    // No frame runs before the check, so the figure must come from what was built for another
    // avatar.
    avatars[0]->SetInfo("22");
    EXPECT_EQ(Seen(avatars[0]), "figure") << "one that was built before appears at once";
}

TEST_F(CreaturesTest, BackgroundShowsTheOwner) {
    // The player is "me" and owns whatever belongs to either of the two addresses.
    Store<LoginStateReducer>(R"({"userId": "me", "identityAddress": "0xa", "secondaryAddress": "0xb"})");
    Store<GuildDelegatedVexosReducer>(
        R"({"items": [{"fighterID": 1, "status": "assigned", "assignedTo": "me"},
                                                    {"fighterID": 2, "status": "assigned", "assignedTo": "you"}]})");
    Store<MyVexosReducer>(R"({"items": [{"id": 1, "owner_address": "0xc"}, {"id": 2, "owner_address": "0xc"},
                                        {"id": 3, "owner_address": "0xb"}]})");
    Store<GuildVexosStateReducer>(R"({"items": [{"fighterID": 3, "rentedBy": "you"},
                                                {"fighterID": 4, "rentedBy": "me"}]})");
    CommonVexoAvatar* avatar = MakeAvatar();
    // Creature 1 belongs to 0xc and is assigned to the player, 2 is assigned to somebody else, 3
    // belongs to the player's second address and stays plain although "you" rents it, 4 is rented
    // by the player, and 5 appears in no list.
    const std::pair<const char*, const char*> cases[] = {{"1", "ui/avatar/assigned"},
                                                         {"2", "ui/avatar/delegated"},
                                                         {"3", "ui/card"},
                                                         {"4", "ui/avatar/borrowed"},
                                                         {"5", "ui/card"}};
    for (const auto& [id, background] : cases) {
        avatar->ForceInfo(id, CharacterClass::bug, 1);
        EXPECT_EQ(Picture(avatar, "button"), background) << id;
    }
    // The owner takes the creature back while it is shown.
    avatar->ForceInfo("2", CharacterClass::bug, 1);
    Frame::Run(0.01);
    EXPECT_EQ(Picture(avatar, "button"), "ui/avatar/delegated");
    // The new list no longer has creature 2. The avatar isn't given its info again, so it has to
    // notice the change in the store by itself within two frames.
    Store<MyVexosReducer>(R"({"items": [{"id": 3, "owner_address": "0xb"}]})");
    for (int i = 0; i < 2; ++i) Frame::Run(0.01);
    EXPECT_EQ(Picture(avatar, "button"), "ui/card");
}

TEST_F(CreaturesTest, AvatarsTakeTapsAndLetTheirListScroll) {
    SceneObject* window = SceneObject::CreateRect("window", canvas);
    window->GetRectTransform()->SetSize({400, 400});
    auto* view = window->AddComponent<ScrollView>();
    SceneObject* content = SceneObject::CreateRect("content", window);
    content->GetRectTransform()->SetSize({400, 2000});
    view->content = content->GetRectTransform();
    CommonVexoAvatar* avatar = MakeAvatar();
    avatar->GetObject()->SetParent(content, false);
    BringGenes({31});
    avatar->SetInfo("31");
    // Halfway down, the list can move in either direction, so the drag below isn't stopped at an
    // end.
    view->SetValue({0, 0.5f});
    Run(0.1);

    int taps = 0;
    const Vec2 place = PlaceOf(*avatar->GetObject());
    // No callback is set yet, so this tap must pass without effect; the count of 1 comes from the
    // next one.
    Tap(place);
    avatar->SetActiveButton(true, [&] { ++taps; });
    Tap(place);
    EXPECT_EQ(taps, 1);
    const float before = view->GetValue().y;
    // The drag starts on the avatar, which must pass it on to the list instead of keeping it as a
    // press.
    Drag(place, place + Vec2{0, 90});
    EXPECT_NE(view->GetValue().y, before);
    EXPECT_EQ(taps, 1) << "a drag is no tap";

    avatar->SetHighlighted(true);
    // Switching the button off also removes the highlight, and the callback passed along must not
    // be called.
    avatar->SetActiveButton(false, [&] { ++taps; });
    EXPECT_FALSE(avatar->IsHighlighted());
    Tap(PlaceOf(*avatar->GetObject()));
    EXPECT_EQ(taps, 1);
}

TEST_F(CreaturesTest, AccessoriesMoveOnlyIfTheFigureDoes) {
    BringGenes({41}, {.equipments = {"air2", "neck1"}});
    auto* view = Make<Vexo2dSkeletonGraphic>("Vexo2dSkeletonGraphic");
    // The same creature is set three times, so the change from playing to still and back has to
    // reach the figures although the genes stay the same.
    for (const bool isPlaying : {true, false, true}) {
        view->SetData("41", isPlaying);
        Run(0.1);
        const auto figures = view->GetComponentsInChildren<SkeletonGraphic>();
        EXPECT_EQ(figures.size(), 3u) << "the creature and two accessories";
        for (SkeletonGraphic* figure : figures) {
            // Compares the animation time before and after some frames: it must advance if the
            // view plays and stand still otherwise, for the accessories as well as the body.
            const float time = figure->GetState().GetCurrent(0)->time;
            Run(0.1);
            EXPECT_EQ(figure->GetState().GetCurrent(0)->time != time, isPlaying) << figure->GetObject()->name;
        }
    }
}

TEST_F(CreaturesTest, AccessoriesAppearOnceTheyAreKnown) {
    // Needed before the loop, because its list reads the stored genes of 42 once, before the first
    // round.
    BringGenes({42});
    auto* view = Make<Vexo2dSkeletonGraphic>("Vexo2dSkeletonGraphic");
    const auto countFigures = [&] { return view->GetComponentsInChildren<SkeletonGraphic>().size(); };
    // The first round passes no genes and leaves the view to find them by id; the second passes
    // them directly. Accessories must arrive later in both cases.
    for (const auto& genes : {std::string(), GameServerAPI::Store()->GetGenes()->GetVexoGenes(42)}) {
        // Takes off the accessories that the previous round stored, so each round starts with one
        // figure.
        BringGenes({42});
        view->SetData("42", genes, true);
        Run(0.1);
        ASSERT_EQ(countFigures(), 1u);
        BringGenes({42}, {.equipments = {"air2", "neck1"}});
        EXPECT_EQ(Seen(view), "figure") << "it stays visible until the new one is built";
        Run(0.1);
        EXPECT_EQ(countFigures(), 3u);
    }
}

TEST_F(CreaturesTest, FullAvatarsShowIdAndLevel) {
    // The texts compared below are the English ones from the packaged tables.
    LocalizationManager::Init(&LocalizationManager::GetPackagedTables, "en");
    auto* avatar = Make<FullVexoAvatar>("FullVexoAvatar");
    avatar->ForceInfo("51", 5);
    // Without genes the id and the level stand on two lines; once the creature's own genes arrive,
    // they share one.
    EXPECT_EQ(Text(avatar, "levelText"), "#51\n<color=green>Lv. 5</color>");
    BringGenes({52});
    EXPECT_EQ(Text(avatar, "levelText"), "#51\n<color=green>Lv. 5</color>")
        << "the new genes are another creature's";
    BringGenes({51});
    // The text follows the store at once, whereas the figure below needs some frames.
    EXPECT_EQ(Text(avatar, "levelText"), "#51 · Lv. 5");
    Run(0.1);
    EXPECT_EQ(Seen(avatar), "figure");
}

TEST_F(CreaturesTest, LayoutsCanAddAnExperienceBar) {
    std::string text = *Resources::Read("views/Components/CommonVexoAvatar.xml");
    // Inserting before the last closing tag makes the bar a child of the layout's outermost
    // rectangle.
    text.insert(text.rfind("</rect>"),
                R"(<use id="gxpBar" layout="views/Components/HomeVexoGxpBar" rect="bottom 216x44"/>)");
    // The path inside the folder mirrors that of the packaged layouts, so once the folder is
    // added, Make finds the new layout by its name.
    Files::Write(folder + "/views/Components/ProudAvatar.xml", text);
    Resources::AddFolder(folder);
    BringExperience(7, 12);
    Make<CommonVexoAvatar>("ProudAvatar")->ForceInfo("7", CharacterClass::bug, 3);
    // The bar shows the level from the stored experience, 12, and not the 3 forced on the avatar.
    EXPECT_EQ(Text(canvas->GetComponentInChildren<HomeVexoGxpBar>(), "lv"), "12");
}

TEST_F(CreaturesTest, GearIconsDependOnTypeAndLevel) {
    CommonVexoAvatar* avatar = MakeAvatar();
    const struct {
        int type, level;
        const char* icon;
    } cases[] = {
        {1, 3, "items/gear/hp-3"}, {2, 1, "items/gear/speed-1"}, {2, 99, "ui/empty"}, {3, 1, "ui/empty"}};
    // Type 1 leads to the "hp" icons and type 2 to "speed". A level or type without a picture,
    // such as level 99 or type 3, gives the empty sprite.
    for (const auto& [type, level, icon] : cases) {
        avatar->SetGear(type, level);
        EXPECT_EQ(Picture(avatar, "gearIcon"), icon);
    }
}

} // namespace
