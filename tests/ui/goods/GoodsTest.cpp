/*
 * Creates single price, reward, gear and choice widgets from their layouts, hands them raw amounts
 * and ids, and compares the texts, icons and tips that a player would see. Most expectations are
 * about conversion: ids select a unit, an icon and a name, and amounts are scaled, grouped or
 * shortened. The language tables are shared by the whole program, so a change of language in one
 * place affects every text that is read afterwards.
 */
#include "../framework/UITest.h"
#include "WidgetsPage.h"
#include "engine/core/Scenes.h"
#include "engine/data/NumberText.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "localization/LocalizationManager.h"
#include "store/config/GearConfig.h"
#include "ui/framework/TooltipSource.h"
#include "ui/framework/UIHelper.h"
#include "ui/goods/BaseGearView.h"
#include "ui/goods/CurrencyAmountSelector.h"
#include "ui/goods/CurrencyView.h"
#include "ui/goods/RewardItemView.h"
#include "ui/goods/VintrelTooltipProvider.h"
#include "ui/widgets/choices/CustomDropdown.h"
#include "ui/widgets/choices/CustomDropdownItem.h"
#include "ui/widgets/texts/BalloonTextController.h"

namespace {

/// Prices, rewards, and the small widgets around them.
class GoodsTest : public UITest {
protected:
    // Puts the widget below the manager's object, so it lives in the scene that UITest has
    // prepared.
    template <class T>
    T* Make(const char* layout) {
        return UIHelper::New<T>(std::string("Components/") + layout, Manager().GetObject());
    }
    // Returns the first tip, or an empty text if there is none. The view needs a TooltipSource on
    // its own object, as the pointer is used unchecked.
    static std::string Tip(const Component* view) {
        const auto lines = VintrelTooltipProvider().GetTooltips(*view->GetComponent<TooltipSource>());
        return lines.empty() ? "" : lines[0];
    }
};

TEST_F(GoodsTest, CurrenciesAreShownInPlayersUnits) {
    auto* view = Make<CurrencyView>("CurrencyView");
    view->prefix = "-";
    // This currency is counted in thousandths: 1500 becomes 1.50, and the prefix goes in front of
    // the finished number.
    view->Setup("mvkx_in", 1500);
    EXPECT_EQ(view->amount->GetText(), "-1.50");
    EXPECT_EQ(view->title->GetText(), "VKX");
    EXPECT_EQ(view->icon->GetSprite()->name, "items/vkx");
    EXPECT_EQ(Tip(view), "1.50 vkx");
    // Without an amount, the tip is the bare name.
    view->Setup("gold", 0);
    EXPECT_EQ(Tip(view), "GOLD");
    LocalizationManager::Init(&LocalizationManager::GetPackagedTables, "es");
    view->Setup("gold", 1200);
    EXPECT_EQ(view->title->GetText(), "ORO");
    EXPECT_EQ(Tip(view), "1,200 oro");
    // The remaining checks expect English, and the chosen language would otherwise stay in force.
    LocalizationManager::SwitchLanguage("en");
    // An unknown id gets the empty icon instead of failing. Large amounts are cut to whole
    // millions, so 12,345,678 becomes 12M.
    view->Setup("none", 12'345'678);
    EXPECT_EQ(view->amount->GetText(), "-12M");
    EXPECT_EQ(view->icon->GetSprite()->name, "ui/empty");
}

TEST_F(GoodsTest, RewardsShowAmountIconAndTip) {
    auto* view = Make<RewardItemView>("RewardItemView");
    // Joins amount, icon and tip into one text, so that a single comparison covers a whole reward.
    // Where the end of a tip doesn't matter, the checks cut the text with substr.
    const auto show = [&](const char* type, const char* id, int amount) {
        view->Setup(RewardInfo{type, {id, amount}});
        return view->amountText->GetText() + " " + view->iconImage->GetSprite()->name + " " + Tip(view);
    };
    EXPECT_EQ(show("currency", "mvkx", 2500), "×2.50 items/vkx 2.50 vkx");
    // The type is case-sensitive: "Currency" leaves the 2500 unconverted, though the icon is still
    // found by the id.
    EXPECT_EQ(show("Currency", "mvkx", 2500).substr(0, 17), "×2,500 items/vkx");
    EXPECT_EQ(show("artifact", "plant", 1).substr(0, 27), "×1 items/artifact/plant-1 ");
    EXPECT_EQ(show("gear", "hp_3", 1), "×1 items/gear/hp-3 1 Warm Scarf");
    // The id can outweigh the type: a chest filed under "currency" still gets the chest's icon and
    // name.
    EXPECT_EQ(show("currency", "zlt_chest", 1), "×1 items/chest 1 ZLT Chest");
    EXPECT_EQ(show("artifact", "ticket", 1).substr(0, 17), "×1 items/ticket ");
    // An unknown id is turned into a readable name, "no_such" into "No Such". A known type still
    // supplies an icon, and an unknown one leaves it empty.
    EXPECT_EQ(show("chest", "no_such", 15'000'000), "×15M items/chest 15M No Such");
    EXPECT_EQ(show("riddle", "no_such", 1), "×1 ui/empty 1 No Such");
}

TEST_F(GoodsTest, GearTipsListStatChanges) {
    auto* view = Make<BaseGearView>("GearBadge");
    view->Setup(GearRecord{.type = "hp", .level = 2});
    EXPECT_EQ(Tip(view),
              "Warm Scarf, level 2\n<color=danger>-4</color> Skill\n<color=positive>+24</color> HP\n");
    EXPECT_EQ(GearConfig::StatChange{}.GetText(), "0");
    // Adds a text for exactly this gear, type "hp" at level 2. It replaces the line with name and
    // level. The view isn't set up again, so the tip must be composed when it is asked for.
    const auto withTips = [] {
        std::vector<std::string> tables = LocalizationManager::GetPackagedTables();
        tables.emplace_back("id,en\ntooltip.gear.hp.2,Granny's best");
        return tables;
    };
    LocalizationManager::Init(withTips, "en");
    EXPECT_TRUE(Tip(view).starts_with("Granny's best\n")) << Tip(view);
}

TEST_F(GoodsTest, TheFieldShowsTheExactAmount) {
    auto* selector = Make<CurrencyAmountSelector>("CurrencyAmountSelector");
    auto& field = *selector->GetComponentInChildren<InputField>();
    // Enters the text letter by letter, as a player would, so the selector also sees each
    // unfinished number. Every step reads the field back, which keeps whatever the selector has
    // changed in it.
    const auto type = [&](const char* text) {
        field.SetText("");
        for (const char* letter = text; *letter; ++letter) field.SetText(field.GetText() + *letter);
        field.onEndEdit(field.GetText());
        return field.GetText() + " is " + NumberText::Plain(selector->GetValue().amount);
    };
    selector->Setup({"mvkx_ex", 12'345});
    EXPECT_EQ(type("1.5"), "1.5 is 1500");
    EXPECT_EQ(type("12.345"), "12.345 is 12345");
    EXPECT_EQ(type("9"), "9 is 9000");
    // One click adds the smallest unit, a thousandth here: 9000 becomes 9001, shown as 9.001.
    selector->ClickIncrease();
    EXPECT_EQ(field.GetText(), "9.001");
    EXPECT_EQ(type("99"), "12.345 is 12345"); // more than the player has
    selector->ClickIncrease();
    EXPECT_EQ(field.GetText(), "12.345");

    // This currency has no fractions, so 3.5 is rounded to 4, and 0 is raised to the 1 passed
    // here. The balance is 2^25 + 1, which a float would turn into 33,554,432.
    selector->Setup({"zlt_in", 33'554'433}, 1);
    EXPECT_EQ(type("3.5"), "4 is 4");
    EXPECT_EQ(type("0"), "1 is 1");
    selector->ClickMax(); // more than a float can represent exactly
    EXPECT_EQ(selector->GetValue().amount, 33'554'433);
    selector->ClickDecrease();
    EXPECT_EQ(field.GetText(), "33554432");
}

TEST_F(GoodsTest, DropdownHeadersShowTheChoice) {
    OpenWidgetsPage("Choices");
    auto* choice = Scenes::Find("choice")->GetComponent<CustomDropdown>();
    std::vector<int> told;
    choice->onSelect.Add(Callback<int>([&](int index) { told.push_back(index); }));
    const SceneObject* list = choice->itemHolder->GetObject();
    EXPECT_FALSE(list->IsActive());
    Tap(PlaceOf(*choice->headerEntry->GetObject()));
    EXPECT_TRUE(list->IsActive());
    Run(0.3);
    // The second entry has index 1, which is what the listener is told. Choosing it also closes
    // the list.
    Tap(PlaceOf(*choice->items[1]->GetObject()));
    EXPECT_FALSE(list->IsActive());
    EXPECT_EQ(choice->headerEntry->GetText(), "locid.class.2");
    // An index out of range falls back to the first entry, and listeners hear the corrected 0
    // instead of -1. With no entries left, 5 is reported as 0, too.
    choice->OnClassItemSelected(-1);
    EXPECT_EQ(choice->headerEntry->GetText(), "locid.class.0");
    choice->items.clear();
    choice->OnClassItemSelected(5);
    EXPECT_EQ(told, (std::vector{1, 0, 0}));
}

TEST_F(GoodsTest, BalloonTextsLastTwoSeconds) {
    SceneObject* object = SceneObject::CreateRect("balloon", Manager().GetObject());
    object->AddComponent<Label>();
    auto* balloon = object->AddComponent<BalloonTextController>();
    const auto size = [&] { return object->GetTransform()->GetLocalScale().x; };
    balloon->SetText("9");
    Run(1);
    // A new text starts the two seconds again. The balloon is still visible 1.9 seconds after the
    // "8", though 2.9 after the "9", and has vanished at 2.1.
    balloon->SetText("8");
    Run(0.4);
    EXPECT_NEAR(size(), 1.1f, 0.03f);
    Run(1.5);
    EXPECT_GT(size(), 0);
    Run(0.2);
    EXPECT_NEAR(size(), 0, 0.001f);
    EXPECT_FALSE(balloon->IsEnabled());
}

} // namespace
