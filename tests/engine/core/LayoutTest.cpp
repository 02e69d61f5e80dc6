/*
 * Writes XML files to a temporary folder, has them built into scene objects and checks the fields,
 * references and event listeners that result, along with copies, error messages and the loading of
 * scenes. The REFLECT blocks provide the names by which the XML reaches C++ fields and methods, so
 * a member that is missing there can't be bound. Layout cache, resource folders and scene are
 * shared by the whole process, which is why the fixture resets them after each test.
 */
#include "engine/core/Layout.h"

#include "engine/core/Frame.h"
#include "engine/core/Reflect.h"
#include "engine/core/Resources.h"
#include "engine/core/Scenes.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

namespace {

enum class Look { Flat, Round };

class Switch : public Component {
public:
    Look GetLook() const { return look; }
    void SetLook(Look value) {
        // Lets a test see how an exception from a setter is reported.
        if (value == Look::Round) throw std::logic_error("it has no rounding");
        look = value;
    }

    Event<bool> onFlip;
    int size = 1;

private:
    Look look = Look::Flat;
};

struct Deal {
    int days = 0;
};

struct Price {
    std::string currency;
    int amount = 0;
    // A reference inside a record inside a list, which must be redirected as well when a layout is
    // instantiated.
    Ref<Switch> payWith;
    std::vector<Deal> deals;
};

class ShopScreen : public Component {
public:
    void OnBuy(bool isCheap) { bought.emplace_back(isCheap ? "cheap" : "dear"); }
    // Records both arguments, so a test can tell that the number and the object came from the
    // layout's text and not from the event.
    void Pick(int index, Component* row) { bought.push_back(std::to_string(index) + row->GetObject()->name); }

    Ref<Switch> buyButton;
    Ref<SceneObject> window;
    Ref<Switch> missing;
    Ref<Component> later;
    std::vector<Ref<Switch>> tabs;
    std::vector<Price> prices;
    Price best;
    std::string title;
    std::vector<std::string> bought;
};

} // namespace

REFLECT(Look) {
    VALUES(Flat, Round);
}
REFLECT(Switch, Component) {
    FIELDS(onFlip, size);
    // Values go through the setter, so its exception can reach the loader, which adds file and
    // line.
    PROPERTY(look, GetLook, SetLook);
}
REFLECT(Deal) {
    FIELDS(days);
}
REFLECT(Price) {
    FIELDS(currency, amount, payWith, deals);
}
REFLECT(ShopScreen, Component) {
    FIELDS(buyButton, window, missing, tabs, prices, best, title);
    // Unlike the fields above, this one may stay unbound without a message in the log.
    OPTIONAL(later);
    METHODS(OnBuy, Pick);
}

namespace {

namespace fs = std::filesystem;

// Makes `<switch>` create an object with a Switch. The layouts below depend on it.
const LayoutTag switchTag("switch", "Switch");

class LayoutTest : public testing::Test {
protected:
    void SetUp() override {
        // The process id keeps test runs at the same time out of each other's files.
        folder = fs::temp_directory_path() / ("layouts" + std::to_string(getpid()));
        fs::create_directories(folder / "views");
        Resources::AddFolder(folder);
    }
    void TearDown() override {
        Frame::Shutdown();
        // The tests reuse names such as views/Shop, so a cached layout would hide the file that
        // the next test writes.
        Layout::ClearCache();
        Resources::ClearFolders();
        fs::remove_all(folder);
    }
    void Write(const std::string& name, const std::string& text) const {
        std::ofstream(folder / name) << text;
    }

    fs::path folder;
};

TEST_F(LayoutTest, BuildsAndBindsAView) {
    Write("views/Row.xml", R"xml(<switch id="row" size="7"/>)xml");
    // Attributes with hyphens stand for fields in camel case: `pay-with` sets `payWith`. A field
    // is also bound by an object whose id is the field's name, as with `window` and `buyButton`. A
    // list takes the matching children of such an object, so `tabs` gets `a` and `b` but not
    // `note`, which has no Switch.
    Write("views/Shop.xml", R"xml(<view type="ShopScreen" rect="fill" title="Shop">
  <rect id="window" rect="center 900x560">
    <switch id="buyButton" size="3" on-flip="OnBuy"/>
    <rect id="tabs"><switch id="a"/><rect id="note"/><switch id="b" on-flip="view.Pick(4, #window/a2)"/></rect>
    <switch id="a2"/>
    <use layout="views/Row" id="used"/>
  </rect>
  <set field="prices"><item currency="gold" amount="5" pay-with="used"/><item/></set>
  <set field="best" amount="3"><set field="deals"><item/><item days="2"/></set></set>
</view>)xml");
    const Log::Capture log;
    const auto layout = Layout::Get("views/Shop");
    ASSERT_TRUE(layout);
    // `later` is unbound too, but optional, so only `missing` is reported.
    EXPECT_EQ(log.Text(), "views/Shop.xml: ShopScreen.missing of view is unbound\n");

    // The layout is instantiated twice and the second copy is examined, so a reference that still
    // led to the first copy or to the layout itself would be noticed.
    SceneObject* first = layout->Create(SceneObject::Create("Canvas"));
    SceneObject* second = layout->Create(first->GetParent());
    auto& shop = *second->GetComponent<ShopScreen>();
    EXPECT_EQ(shop.title, "Shop");
    EXPECT_EQ(shop.buyButton->size, 3);
    EXPECT_EQ(shop.buyButton->GetObject()->GetParent(), shop.window);
    EXPECT_EQ(shop.tabs.size(), 2u);
    ASSERT_EQ(shop.prices.size(), 2u);
    // The id of `<use>` names the root of the inserted layout, whose switch has size 7.
    EXPECT_EQ(shop.prices[0].payWith->size, 7);
    EXPECT_TRUE(shop.prices[0].payWith->GetObject()->IsBelow(second))
        << "references in records point into the copy, too";
    EXPECT_EQ(shop.best.amount, 3);
    ASSERT_EQ(shop.best.deals.size(), 2u);
    EXPECT_EQ(shop.best.deals[1].days, 2);

    shop.buyButton->onFlip(true);
    shop.tabs[1]->onFlip(true);
    // The first listener gets the event's own value, and true means "cheap". The second has its
    // arguments in the layout, 4 and the object `a2` below `window`, so the event's value isn't
    // used.
    EXPECT_THAT(shop.bought, testing::ElementsAre("cheap", "4a2"));
    EXPECT_TRUE(first->GetComponent<ShopScreen>()->bought.empty());
}

TEST_F(LayoutTest, EnabledAppliesToTheFirstComponent) {
    Write("views/Shop.xml", R"xml(<view type="ShopScreen, Switch" enabled="false">
  <switch id="buyButton" enabled="false"/><object id="missing" type="Switch"/><switch id="window"/>
</view>)xml");
    SceneObject* view = Layout::Get("views/Shop")->Create(SceneObject::Create("Canvas"));
    // `enabled` reaches ShopScreen, the first type listed, but neither the second one nor the
    // transform.
    EXPECT_FALSE(view->GetComponent<ShopScreen>()->IsEnabled());
    EXPECT_TRUE(view->GetComponent<Switch>()->IsEnabled());
    EXPECT_TRUE(view->GetTransform()->IsEnabled());
    EXPECT_FALSE(view->Find("buyButton")->GetComponent<Switch>()->IsEnabled());
    EXPECT_TRUE(view->Find("missing")->GetRectTransform()) << "like every object below a rectangle";
}

TEST_F(LayoutTest, CopiesLiveObjects) {
    SceneObject* outer = SceneObject::Create("outer");
    auto* outside = outer->AddComponent<Switch>();
    SceneObject* entry = SceneObject::CreateRect("entry", outer);
    auto* screen = entry->AddComponent<ShopScreen>();
    auto* inside = SceneObject::Create("child", entry)->AddComponent<Switch>();
    // `inside` lies below the copied object and `outside` doesn't. A copy must redirect the first
    // reference to its own child and keep the second as it is.
    screen->buyButton = inside;
    screen->missing = outside;
    screen->later = inside;
    // Binds by the method's name, as a layout does, so the copy can bind the same method of its
    // own screen.
    TypeOf<Event<bool>>().AsEvent()->Bind(&inside->onFlip, {screen, "OnBuy", {}});
    // A lambda has captured the original, so it must not be carried over: the title would change
    // if the copy's event called it.
    inside->onFlip.Add(screen, [&](bool) { screen->title = "heard by the original only"; });
    entry->SetActive(false);

    SceneObject* copy = entry->Copy(outer);
    EXPECT_EQ(copy->name, "entry(Clone)");
    EXPECT_FALSE(copy->IsActive());
    auto& copied = *copy->GetComponent<ShopScreen>();
    EXPECT_EQ(copied.buyButton, copy->GetChildren()[0]->GetComponent<Switch>());
    EXPECT_EQ(copied.missing, outside);
    copied.buyButton->onFlip(false);
    EXPECT_THAT(copied.bought, testing::ElementsAre("dear"));
    EXPECT_EQ(screen->title, "");
}

TEST_F(LayoutTest, ErrorsNameFileLineAndCause) {
    struct Case {
        const char* text;
        const char* message;
    };
    const Case cases[] = {
        {"<view>\n  <swich/>\n</view>", "views/Bad.xml:2: unknown tag <swich>"},
        {"<view>\n\n  <switch size='big'/></view>", "views/Bad.xml:3: size=\"big\" isn't of type int"},
        {"<view>\n<switch look='Square'/></view>",
         "views/Bad.xml:2: look=\"Square\" isn't one of Flat, Round"},
        {"<view>\n<switch look='Round'/></view>",
         "views/Bad.xml:2: look=\"Round\" failed: it has no rounding"},
        {"<view color='red'/>", "views/Bad.xml:1: no field color in RectTransform"},
        {"<view type='Shop'/>", "views/Bad.xml:1: unknown component Shop"},
        {"<view enabled='false'/>", "views/Bad.xml:1: there's no component that \"enabled\" could apply to"},
        {"<view rect='middle'/>", "views/Bad.xml:1: rect=\"middle\" should read like"},
        {"<view><switch on-flip='Sing'/></view>", "no component here or above has an operation Sing"},
        {"<view type='ShopScreen'><switch on-flip='view.Pick(1)'/></view>", "needs 2 arguments, not 1"},
        {"<view type='ShopScreen' buy-button='nobody'/>", "buyButton=\"nobody\": found no object for Ref<"},
        {"<view><use layout='views/Bad'/></view>", "views/Bad.xml contains itself"},
        {"<view>\n<switch>\n</view>", "views/Bad.xml:3: Start-end tags mismatch"},
        {"", "views/Bad.xml:1: No document element found"},
    };
    for (const Case& one : cases) {
        // All cases overwrite one file. This works because a failed layout isn't cached, so each
        // Get reads the new text.
        Write("views/Bad.xml", one.text);
        const Log::Capture log;
        EXPECT_FALSE(Layout::Get("views/Bad")) << one.text;
        EXPECT_TRUE(log.Contains(one.message)) << log.Text();
    }
    const Log::Capture log;
    // Both must be null: a path that leads out of the folder and a file that doesn't exist.
    EXPECT_FALSE(Layout::Get("../views/Bad") || Layout::Get("views/None"));
}

TEST_F(LayoutTest, BuildsScenesFromFiles) {
    fs::create_directories(folder / "scenes");
    Write("views/Row.xml", R"xml(<switch id="row"/>)xml");
    Write(
        "scenes/Home.xml",
        R"xml(<scene><object id="Light"/><object id="Canvas"><use layout="views/Row"/></object></scene>)xml");
    const auto load = Scenes::LoadAsync("Home");
    ASSERT_TRUE(load);
    std::vector<float> progress;
    // Loading advances only with the frames, so the loop has to run them itself.
    while (!load->IsDone()) {
        Frame::Run(0.1);
        progress.push_back(load->GetProgress());
    }
    // The scene takes three frames. Progress reaches 1 only in the last of them, when the load is
    // done.
    EXPECT_THAT(progress, testing::ElementsAre(0.45f, 0.9f, 1.0f));
    EXPECT_TRUE(Scenes::Find("Canvas/row"));
    EXPECT_EQ(Scenes::GetActive().GetRoots().size(), 2u);
}

TEST_F(LayoutTest, KeepsTheSceneIfTheNextIsBroken) {
    fs::create_directories(folder / "scenes");
    Write("scenes/Home.xml", "<scene><object id='Light'/></scene>");
    Write("scenes/Bad.xml", "<scene>\n<swich/></scene>");
    Scenes::Start("Home");
    const Log::Capture log;
    const auto load = Scenes::LoadAsync("Bad");
    // Even a broken scene gives a load to wait for. The error shows in the log, not in a null
    // result.
    ASSERT_TRUE(load);
    // As many frames as the intact scene above needs.
    for (int i = 0; i < 3; ++i) Frame::Run(0.1);
    EXPECT_TRUE(load->IsDone()) << "or callers would wait for it forever";
    // The old scene may be given up only once the next has been built, or the error would leave
    // the game with no scene at all.
    EXPECT_EQ(Scenes::GetActiveName(), "Home");
    EXPECT_TRUE(Scenes::Find("Light"));
    EXPECT_TRUE(log.Contains("scenes/Bad.xml:2: unknown tag <swich>")) << log.Text();
}

} // namespace
