/*
 * Builds a whole page in code with TemplateKit, in six rows of buttons, tabs, texts, switches,
 * shapes and mixed elements. CreateRow makes a strip with a group inside it. The Add methods
 * create their elements on the strip and pass them to Join, which puts them into the group so that
 * they are laid out side by side. The order of the calls is thus the order on the page. Sizes are
 * fixed, and the contents of a row have to fit its width.
 */
#include "config/EnvironmentConfig.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "ui/template/TemplateComponents.h"
#include "ui/template/TemplateElement.h"
#include "ui/template/TemplateImages.h"
#include "ui/template/TemplateKit.h"
#include "ui/template/TemplateLayout.h"

#include <fmt/format.h>

/// The Widgets scene's page with everything that TemplateKit can build.
class TemplateSample : public Component {
protected:
    void OnFirstFrame() override {
        AddButtons(CreateRow(0));
        AddTabs(CreateRow(1));
        AddTexts(CreateRow(2));
        AddSwitches(CreateRow(3));
        AddShapes(CreateRow(4));
        // The last row is shared by five methods, and each adds its elements after those of the
        // one before.
        SceneObject& last = CreateRow(5);
        AddColumn(last);
        AddRadioButtons(last);
        AddVerticalProgress(last);
        AddVexoPicture(last);
        AddComponentsByUrl(last);
    }

private:
    /// Creates a row of the page. Elements that join its group are placed side by side.
    SceneObject& CreateRow(int number) {
        // The width limits what a row can hold. The buttons, for example, take 5 * 220 + 5 * 88
        // and nine gaps of 20, which is 1720 of the 1780.
        SceneObject& strip = TemplateKit::CreateComponent(*GetObject(), 1780, 150);
        // Rows are 154 apart and 150 high, which leaves 4 between them. Row 0 is at 20 and row 5
        // at 790.
        TemplateLayout::Align(strip, TemplateAnchor::TopMid, 0, 20 + 154.0f * static_cast<float>(number));
        SceneObject& group = TemplateKit::CreateGroup(strip, false, 20);
        // Join finds the group by this name, so the two must match.
        group.name = "group";
        // Returns the strip and not the group, because elements are created on the strip first and
        // join the group afterwards.
        return strip;
    }
    static void Join(SceneObject& row, SceneObject& element) {
        // The row must come from CreateRow, as the group is used without a check.
        TemplateKit::SetGroup(element, *row.Find("group"));
    }
    // Centres a text both ways and turns on UBB, the markup with tags in square brackets that
    // AddTexts uses. The colour is a number that TemplateImages translates.
    static TextFormatParam Format(float size, int color) {
        return {.fontSize = size,
                .textColor = TemplateImages::GetColor(color),
                .alignHZ = TemplateAlign::Center,
                .alignVT = TemplateVertAlign::Middle,
                .enableUbb = true};
    }

    static void AddButtons(SceneObject& row) {
        for (const char* style : {"action", "confirm", "info", "cancel", "give"}) {
            const std::string image = TemplateImages::GetImgUrlName(std::string(style) + "-big");
            BtnBase& button =
                TemplateKit::CreateButton(row, {.width = 220, .height = 96, .deafultBgUrl = image});
            // The label is created on the button, so it moves along with it and doesn't join the
            // row itself.
            TemplateKit::CreateText(
                *button.GetObject(),
                {.width = 220, .height = 88, .content = style, .formatParam = Format(40, 1)});
            Join(row, *button.GetObject());
        }
        for (const char* icon : {"close-circle-med", "back-flag-big", "home-flag-big", "copy-square-small",
                                 "heart-square-pink-med"}) {
            const ButtonParam param{
                .width = 88, .height = 88, .deafultBgUrl = TemplateImages::GetImgUrlName(icon)};
            Join(row, *TemplateKit::CreateButton(row, param).GetObject());
        }
    }

    static void AddTabs(SceneObject& row) {
        std::vector<BtnBase*> tabs;
        for (const char* color : {"brown", "purple", "yellow"}) {
            // Builds names such as "tab-brown-default" and "tab-brown-active", so both states of a
            // tab come from one colour.
            const auto image = [=](const char* state) {
                return TemplateImages::GetImgUrlName(fmt::format("tab-{}-{}", color, state));
            };
            tabs.push_back(&TemplateKit::CreateButton(row, {.width = 300,
                                                            .height = 120,
                                                            .deafultBgUrl = image("default"),
                                                            .selectedBgUrl = image("active")}));
            Join(row, *tabs.back()->GetObject());
        }
        // Shows "tab-1" until the group's callback below replaces it with the tab it is given.
        Label& open = TemplateKit::CreateText(
            row, {.width = 300, .height = 120, .content = "tab-1", .formatParam = Format(40, 3)});
        Join(row, *open.GetObject());
        // The buttons are independent until this call makes them one group, so it comes after the
        // last of them is created.
        TemplateKit::SetupTabGroup(row, tabs,
                                   {&open, [&open](const std::string& tab) { open.SetText(tab); }});
    }

    static void AddTexts(SceneObject& row) {
        for (int color = 1; color <= 6; ++color) {
            // The first text is "[b]Colour[/b] [i]1[/i]". Its tags need the UBB setting from
            // Format.
            const std::string words = fmt::format("[b]Colour[/b] [i]{}[/i]", color);
            const TextParam param{
                .width = 160, .height = 100, .content = words, .formatParam = Format(32, color)};
            Join(row, *TemplateKit::CreateText(row, param).GetObject());
        }
        Join(row, *TemplateKit::CreateTextInput(row, {.width = 320, .height = 88}).GetObject());
        const ComboBoxParam box{.width = 260, .height = 88, .bgUrlName = "frame_check_bg"};
        auto& combo = TemplateKit::CreateComboBox(row, box);
        combo.SetOptions({"Frog", "Toad", "Newt"});
        Join(row, *combo.GetObject());
    }

    static void AddSwitches(SceneObject& row) {
        const LoaderParam back{
            .url = "frame_check_bg", .width = 72, .height = 72, .fillType = TemplateFill::ScaleFree};
        const LoaderParam tick{.url = "icon_tick", .width = 52, .height = 52};
        const TextParam words{.width = 200, .height = 72, .content = "Tick me", .formatParam = Format(32, 3)};
        // The same kind of button serves as a checkbox here and as a radio button in
        // AddRadioButtons, depending on this flag.
        constexpr bool isRadio = false;
        auto& tickButton = TemplateKit::CreateTickButton(
            row, isRadio,
            {.width = 300, .height = 88, .tickBgParam = back, .tickIconParam = tick, .tfParam = words});
        Join(row, *tickButton.GetObject());
        const SwitchButtonParam switchParam{
            .width = 160, .height = 88, .onBgUrlName = "btn_switch_on", .offBgUrlName = "btn_switch_off"};
        Join(row, *TemplateKit::CreateSwitchButton(row, switchParam).GetObject());
        // The type of the parameter tells the two switches apart: the one above has a picture for
        // on and one for off, and this one a background with a slider.
        const SlideSwitchParam slideParam{.width = 200,
                                          .height = 80,
                                          .bgUrlName = "frame_check_bg",
                                          .slideUrlName = "btn0_green",
                                          .sliderSizeOffset = {-12, -12}};
        Join(row, *TemplateKit::CreateSwitchButton(row, slideParam).GetObject());
        const LoaderParam track{.url = "frame_scrollbar_hz"};
        // The fill is described at its full size, the same as the bar's. The value set below is a
        // share of it: 0.6 of 400 is 240.
        const LoaderParam fill{.url = "frame_scrollbar_hz_fill", .width = 400, .height = 32};
        auto& progress = TemplateKit::CreateProgressBar(
            row,
            {.width = 400, .height = 32, .bgParam = track, .fillParam = fill, .formatParam = Format(24, 1)});
        progress.SetValue(0.6f);
        Join(row, *progress.GetObject());
    }

    static void AddShapes(SceneObject& row) {
        SceneObject& filled = TemplateKit::CreateGraph(
            row, {.width = 220, .height = 130, .color = {0.2f, 0.5f, 0.6f, 1}, .corner = 40});
        Join(row, filled);
        // Unlike the shape before it, this one is drawn as a line of 6 without a filling.
        SceneObject& outline = TemplateKit::CreateGraph(row, {.width = 220,
                                                              .height = 130,
                                                              .color = {0.7f, 0.3f, 0.3f, 1},
                                                              .lineSize = 6,
                                                              .outlineOnly = true});
        Join(row, outline);
        for (const char* currency : {"vkx", "vnt", "zlt", "usdc", "weth"}) {
            const LoaderParam icon{.url = TemplateImages::GetImgUrlName(currency), .width = 88, .height = 88};
            Join(row, TemplateKit::CreateLoader(row, icon));
        }
        constexpr bool isVertical = false;
        // The page is 500 wide and its contents are wider, so it can be scrolled sideways.
        SceneObject& page = TemplateKit::CreateScrollPage(row, 500, 140, isVertical);
        for (int i = 0; i < 8; ++i) {
            SceneObject& panel = TemplateKit::CreateLoader(page, {.url = "frame_news_pannel2",
                                                                  .width = 160,
                                                                  .height = 130,
                                                                  .fillType = TemplateFill::ScaleFree});
            // Panels are placed by hand here, not by a group. Each starts 172 after the one
            // before, which leaves gaps of 12, and the last ends at 7 * 172 + 160 = 1364.
            TemplateLayout::SetRect(panel, {static_cast<float>(i) * 172, 0, 160, 130});
        }
        Join(row, page);
    }

    static void AddColumn(SceneObject& row) {
        const LoaderParam panel{
            .url = "frame_news_pannel1", .width = 180, .height = 60, .fillType = TemplateFill::ScaleFree};
        constexpr bool isVertical = true;
        constexpr int gap = 8;
        SceneObject& page = TemplateKit::CreateScrollPage(row, 180, 140, isVertical);
        SceneObject& column = TemplateKit::CreateGroup(page, isVertical, gap);
        // The panels are created on the page and then put into the column, as with a row and its
        // group. Six of 60 with five gaps of 8 make 400, more than the 140 that the page shows.
        for (int i = 0; i < 6; ++i) TemplateKit::SetGroup(TemplateKit::CreateLoader(page, panel), column);
        Join(row, page);
    }

    static void AddRadioButtons(SceneObject& row) {
        const LoaderParam tick{.url = "icon_selected", .width = 40, .height = 40};
        const LoaderParam back{
            .url = "frame_check_bg", .width = 60, .height = 60, .fillType = TemplateFill::ScaleFree};
        constexpr bool isRadio = true;
        std::vector<BtnBase*> choices;
        for (const char* name : {"One", "Two"}) {
            const TextParam words{.width = 80, .height = 60, .content = name, .formatParam = Format(32, 3)};
            choices.push_back(&TemplateKit::CreateTickButton(
                row, isRadio,
                {.width = 160, .height = 60, .tickBgParam = back, .tickIconParam = tick, .tfParam = words}));
            Join(row, *choices.back()->GetObject());
        }
        // Ties the choices together, as for the tabs. The empty callback means that nothing else
        // is told about a change.
        TemplateKit::SetupTabGroup(row, choices, {});
    }

    static void AddVerticalProgress(SceneObject& row) {
        const LoaderParam track{.url = "frame_scrollbar_vt"};
        const LoaderParam fill{.url = "frame_scrollbar_vt_fill", .width = 32, .height = 140};
        // The value of `type` for an upright bar. The fill's full size is then its height, so 0.4
        // of 140 is 56.
        constexpr int vertical = 1;
        auto& progress = TemplateKit::CreateProgressBar(
            row, {.width = 32, .height = 140, .type = vertical, .bgParam = track, .fillParam = fill});
        progress.SetValue(0.4f);
        Join(row, *progress.GetObject());
    }

    static void AddVexoPicture(SceneObject& row) {
        // A copy, because the placeholder is replaced in it.
        std::string address = EnvironmentConfig::VexoAvatarPrefix;
        constexpr std::string_view placeholder = "{0}";
        const std::size_t id = address.find(placeholder);
        // Without the placeholder there is no place for the id, so the row gets no picture.
        if (id == address.npos) return;
        // Puts the creature's id where the placeholder was: "a/{0}.png" would become "a/108.png".
        address.replace(id, placeholder.size(), "108");
        const LoaderParam picture{.url = address, .width = 140, .height = 140};
        // Tells the loader that the URL is an address to load from, unlike the names of pictures
        // used elsewhere on this page.
        constexpr bool isRemote = true;
        Join(row, TemplateKit::CreateLoader(row, picture, isRemote));
    }

    /// Adds the components that servers can request by their URLs.
    static void AddComponentsByUrl(SceneObject& row) {
        const LoaderParam coin{.url = "icon_currency_vkx", .width = 56, .height = 56};
        for (const std::string_view url :
             {TemplateListA::URL, TemplateListB::URL, TemplateBgItem::URL, TemplatePlainComponent::URL}) {
            // The result is used without a check, so all four URLs must be known to TemplateKit by
            // now.
            SceneObject& component = *TemplateKit::CreateByUrl(row, url);
            TemplateLayout::SetSize(component, 140, 140);
            // Components with a child named "list" get two coins in it, and the others stay as
            // they were created.
            if (SceneObject* list = component.Find("list")) {
                for (int i = 0; i < 2; ++i) TemplateKit::CreateLoader(*list, coin);
            }
            Join(row, component);
        }
    }
};

// Has no fields to list, since the page creates all its elements itself.
REFLECT(TemplateSample, Component) {}
