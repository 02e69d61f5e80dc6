/*
 * Builds the elements of template pages, from plain containers to dropdowns. Create makes bare
 * elements and CreateFromLayout those with a layout; both put them into the container's content
 * area, in the upper left corner. The larger controls are assembled from CreateLoader, CreateText
 * and CreateGroup. Buttons drive their pictures through page names: FollowState applies the
 * current page at once and later ones as they are reported. SetGroup gives an element a new parent
 * but records the first one, which SetupTabGroup needs to check that the tabs belong together.
 */
#include "ui/template/TemplateKit.h"

#include "app/kit/Locator.h"
#include "config/EnvironmentConfig.h"
#include "content/DataHub.h"
#include "content/sprites/ISpriteSheetCache.h"
#include "engine/animation/Tween.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/data/Letters.h"
#include "engine/data/Regex.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/InputView.h"
#include "engine/ui/Label.h"
#include "engine/ui/LineGroup.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/SizeFitter.h"
#include "models/creatures/VexoGxpListData.h"
#include "ui/creatures/CommonVexoAvatar.h"
#include "ui/framework/Follow.h"
#include "ui/framework/UIHelper.h"
#include "ui/loading/RemoteSprite.h"
#include "ui/template/RoundedShape.h"
#include "ui/template/TemplateComponents.h"
#include "ui/template/TemplateElement.h"
#include "ui/template/TemplateImages.h"
#include "ui/template/TemplateLayout.h"

#include <fmt/format.h>

#include <algorithm>

/// Keeps one button of a group selected.
class TabController : public Component {
public:
    // Turns the buttons into radio buttons and selects the first, which agrees with `chosen`
    // starting at 0. The callback isn't called for this first tab, only when a click changes the
    // tab.
    void Setup(const std::vector<BtnBase*>& all, Callback<const std::string&> onPage) {
        buttons.assign(all.begin(), all.end());
        for (std::size_t i = 0; i < buttons.size(); ++i) {
            buttons[i]->mode = BtnBase::Mode::Radio;
            buttons[i]->SetSelected(i == 0);
            buttons[i]->onClick.Add(this, [this, i] { Choose(i); });
        }
        callback = std::move(onPage);
    }

private:
    void Choose(std::size_t index) {
        // A click on the tab that is already open doesn't call the callback again.
        if (chosen == index) return;
        chosen = index;
        // A radio button only selects itself on a click, so the others are deselected here.
        // SetSelected ignores an unchanged value, so it doesn't matter which of the two click
        // handlers runs first.
        for (std::size_t i = 0; i < buttons.size(); ++i) {
            if (buttons[i]) buttons[i]->SetSelected(i == index);
        }
        // Tabs count from 1 for the callback: the third button has index 2 and reports "tab-3".
        callback(fmt::format("tab-{}", index + 1));
    }

    std::vector<Ref<BtnBase>> buttons;
    std::size_t chosen = 0;
    Callback<const std::string&> callback;
};
REFLECT(TabController, Component) {}

namespace {

// The size of a bare element on an axis for which the caller gives none: a width of -1 and a
// height of 40 make it 100 by 40.
constexpr Vec2 unknownSize{100, 100};

/// Places a new element in the upper left corner. Negative sizes leave its own size unchanged.
SceneObject& PlaceInCorner(SceneObject& element, float width, float height) {
    element.GetRectTransform()->SetPivot({0, 1}); // so that it grows to the right and downwards
    // Each axis falls back on its own, so a given width can go with the height that the layout
    // defines.
    const Vec2 size = element.GetRectTransform()->GetSize();
    TemplateLayout::SetRect(element, {0, 0, width < 0 ? size.x : width, height < 0 ? size.y : height});
    return element;
}

// Returns the object to which a container's children belong. On a scroll page that is the content
// area, because TemplateScrollPage measures only the children found there.
SceneObject& FindContent(SceneObject& container) {
    const auto* page = container.GetComponent<TemplateScrollPage>();
    return page ? *page->content : container;
}

SceneObject& Create(const char* name, SceneObject& container, float width, float height) {
    SceneObject& element = *SceneObject::CreateRect(name, &FindContent(container));
    element.GetRectTransform()->SetSize(unknownSize);
    return PlaceInCorner(element, width, height);
}

SceneObject& CreateFromLayout(const char* layout, SceneObject& container, float width, float height) {
    return PlaceInCorner(*UIHelper::New(layout, &FindContent(container)), width, height);
}

/// Converts markup such as "[color=#cbab79]" to our form, "<color=#cbab79>".
std::string ConvertMarkup(const std::string& text) {
    // The group takes in a closing slash and a value, so "[/b]" becomes "</b>". Brackets around
    // anything else, such as "[1]", stay in the text.
    static const Regex mark(R"(\[(/?(?:b|i|u|color|size)(?:=[^\]]*)?)\])");
    return mark.Replace(text, [](const Regex::Match& match) { return fmt::format("<{}>", match.groups[1]); });
}

void Format(Label& label, const TextFormatParam& format) {
    // The enum values of the format are used as indices, so these arrays must keep the order of
    // the enums.
    constexpr TextAlign aligns[] = {TextAlign::Left, TextAlign::Center, TextAlign::Right};
    constexpr TextVerticalAlign verticals[] = {TextVerticalAlign::Top, TextVerticalAlign::Middle,
                                               TextVerticalAlign::Bottom};
    if (!format.font.empty()) label.SetFont(format.font);
    label.Set<&TextStyle::bold>(format.font.empty()); // the default font is set in bold
    label.SetColor(format.textColor);
    label.Set<&TextStyle::size>(format.fontSize);
    label.Set<&TextStyle::align>(aligns[static_cast<std::size_t>(format.alignHZ)]);
    label.Set<&TextStyle::vertical>(verticals[static_cast<std::size_t>(format.alignVT)]);
    label.Set<&TextStyle::markup>(format.enableUbb);
    const bool isWide = format.autoSize == TemplateAutoSize::Both;
    const bool shrinks = format.autoSize == TemplateAutoSize::Shrink;
    // A text that fits both axes must not wrap, as its width is to follow from its lines. A
    // shrinking text stays unwrapped in its box. The other modes wrap at the given width; unless
    // the mode is None, the height then follows the text.
    label.Set<&TextStyle::wrap>(!isWide && !shrinks);
    if (shrinks) {
        // The wanted font size becomes the upper limit, so the best fit can make the text smaller
        // but not larger than asked.
        label.Set<&TextStyle::maxSize>(format.fontSize);
        label.Set<&TextStyle::bestFit>(true);
    } else if (format.autoSize != TemplateAutoSize::None) {
        auto* fitter = label.GetObject()->AddComponent<SizeFitter>();
        constexpr int width = 0, height = 1;
        if (isWide) fitter->SetFit(width, SizeFitter::Fit::Preferred);
        fitter->SetFit(height, SizeFitter::Fit::Preferred);
    }
}

/// Returns the ID in the address of a creature's picture, or an empty string for other addresses.
std::string FindVexoId(const std::string& url) {
    // The configured pattern has "{0}" in place of the ID. With the pattern "a/{0}.png", the
    // address "a/27.png" matches up to position 2, the rest is "27.png", and its leading digits
    // give "27". A pattern without the placeholder matches nothing.
    const std::string& pattern = EnvironmentConfig::VexoAvatarPrefix;
    const std::size_t place = pattern.find("{0}");
    if (place == pattern.npos || !url.starts_with(pattern.substr(0, place))) return {};
    const std::string rest = url.substr(place);
    return rest.substr(0, rest.find_first_not_of("0123456789"));
}

void ShowVexo(SceneObject& loader, const std::string& id) {
    auto* avatar = UIHelper::New<CommonVexoAvatar>("Components/CommonVexoAvatar", &loader);
    if (!avatar) return;
    const Vec2 size = avatar->GetRectTransform()->GetSize();
    const Vec2 room = loader.GetRectTransform()->GetSize();
    // The smaller ratio keeps the whole avatar inside the loader without distortion: 200 by 200 in
    // a room of 100 by 50 gives 0.5 and 0.25, so it is shown at 50 by 50.
    const float scale = std::min(room.x / size.x, room.y / size.y);
    UIHelper::AlignCenter(avatar->GetObject());
    avatar->GetTransform()->SetLocalScale({scale, scale});
    avatar->SetInfo(id);
    Follow<VexoGxpListData>(avatar, &CommonVexoAvatar::UpdateLevelFromStore);
}

/// Finds "spritesheet://<sheet>/<folders>/<name>.png" in the content packs' sheets.
std::shared_ptr<const Sprite> FindInSheets(std::string_view url) {
    constexpr std::string_view scheme = "spritesheet://";
    const auto* sheets = Locator<ISpriteSheetCache>::Instance();
    if (!sheets || !url.starts_with(scheme)) return nullptr;
    // Only the first and last parts of the path count; folders between them are skipped.
    // "icons/a/b/gold.png" asks the sheet "icons" for "gold".
    const std::string_view path = url.substr(scheme.size());
    const std::string_view sheet = path.substr(0, path.find('/'));
    const std::string_view file = path.substr(path.rfind('/') + 1);
    return sheets->GetSprite(sheet, file.substr(0, file.rfind('.')));
}

/// Returns whether a server's script may load this address. The player's own files are off limits.
bool IsAllowedInScripts(std::string_view url) {
    constexpr std::string_view schemes[] = {"https://", "http://", "resources://", "addressable://",
                                            "dynamic-config://"};
    return std::ranges::any_of(schemes, [=](std::string_view scheme) { return url.starts_with(scheme); });
}

void LoadRemote(SceneObject& loader, Image& image, const std::string& url) {
    const std::string vexoId = FindVexoId(url);
    if (!vexoId.empty()) {
        image.SetColor({1, 1, 1, 0}); // transparent
        ShowVexo(loader, vexoId);
        return;
    }
    if (const auto sprite = FindInSheets(url)) return image.SetSprite(sprite);
    if (!IsAllowedInScripts(url)) return RemoteSprite::Show(&image, nullptr);
    // Pictures from the web are shared with other views. Other addresses lead to the client's files or packs.
    if (url.starts_with("http")) return RemoteSprite::Load(&image, url, RemoteFileLoader::Copy::Use);
    // Empties the image until `show` receives the texture.
    RemoteSprite::Show(&image, nullptr);
    const auto show = [&image](const std::shared_ptr<Texture>& picture) {
        RemoteSprite::Show(&image, Sprite::Whole(picture));
    };
    constexpr bool isCache = true;
    DataHub::LoadData<Texture>(url, isCache, {&image, show});
}

/// Returns the container in which the element was created, even if it has joined a group since.
SceneObject* GetContainer(const SceneObject& element) {
    const auto* own = element.GetComponent<TemplateElement>();
    // SetGroup is what records a container, so for an element that never joined a group the parent
    // is the answer.
    return own && own->container ? own->container.Get() : element.GetParent();
}

bool IsSelected(std::string_view state) {
    return state == "down" || state == "selectedOver";
}

/// Calls `show` with the button's state (see BtnBase), now and whenever it changes.
void FollowState(BtnBase& button, std::function<void(std::string_view state)> show) {
    // onPageChanged only reports later changes, so without this call the pictures of all states
    // would be visible together at first. It also has to come before `show` is moved away.
    show(button.GetPage());
    button.onPageChanged.Add(&button, std::move(show));
}

} // namespace

SceneObject& TemplateKit::CreateComponent(SceneObject& container, float width, float height) {
    return Create("component", container, width, height);
}

// Creates the element whose URL constant equals the given one. The whole URL must match; for
// others the result is null, which callers have to check.
SceneObject* TemplateKit::CreateByUrl(SceneObject& container, std::string_view url) {
    constexpr std::pair<std::string_view, const char*> layouts[] = {
        {ProgressBarBase::URL, "Template/progressBar"},
        {TemplatePlainComponent::URL, "Template/plain"},
        {TemplateListA::URL, "Template/listA"},
        {TemplateBgItem::URL, "Template/bgItem"},
        {BtnBase::URL, "Template/btn_base"},
        {ComboBoxBase::URL, "Template/comboBox_base"},
        {TemplateListB::URL, "Template/listB"}};
    constexpr float layoutSize = -1; // keeps the size that the layout defines
    for (const auto& [known, layout] : layouts) {
        if (known == url) return &CreateFromLayout(layout, container, layoutSize, layoutSize);
    }
    return nullptr;
}

BtnBase& TemplateKit::CreateBaseButton(SceneObject& container, float width, float height) {
    return *CreateFromLayout("Template/btn_base", container, width, height).GetComponent<BtnBase>();
}

BtnBase& TemplateKit::CreateButton(SceneObject& container, const ButtonParam& param) {
    BtnBase& button = CreateBaseButton(container, param.width, param.height);
    AddBasicButtonBg(button, param.deafultBgUrl, param.selectedBgUrl);
    return button;
}

// Lays three pictures over each other and shows one at a time: the normal one for "up", a slightly
// darker one for "over", and the selected one for "down" and "selectedOver". Without a picture for
// the selected state, the default one is used at 80% brightness.
void TemplateKit::AddBasicButtonBg(BtnBase& button, const std::string& defaultUrl,
                                   const std::string& selectedUrl) {
    const auto add = [&](const std::string& url, Color tint) {
        const Vec2 size = button.GetRectTransform()->GetSize();
        SceneObject& picture = CreateLoader(*button.GetObject(), {.url = url,
                                                                  .color = tint,
                                                                  .width = size.x,
                                                                  .height = size.y,
                                                                  .fillType = TemplateFill::ScaleFree});
        // Has to follow CreateLoader, which has just given the picture a fixed place in the
        // corner.
        picture.GetRectTransform()->Read("fill");
        return Ref<SceneObject>(&picture);
    };
    constexpr Color unchanged; // white
    constexpr Color over{0.961f, 0.961f, 0.961f, 1};
    constexpr Color darker{0.8f, 0.8f, 0.8f, 1};
    const Ref<SceneObject> normal = add(defaultUrl, unchanged);
    const Ref<SceneObject> hovered = add(defaultUrl, over);
    const Ref<SceneObject> selected =
        selectedUrl.empty() ? add(defaultUrl, darker) : add(selectedUrl, unchanged);
    // The references are captured by value, because the handler lives on after this method has
    // returned.
    FollowState(button, [=](std::string_view state) {
        normal->SetActive(state == "up");
        hovered->SetActive(state == "over");
        selected->SetActive(IsSelected(state));
    });
}

// Creates a picture. For a remote one, LoadRemote interprets the address; otherwise a texture in
// the parameters takes precedence over the name in `url`. ScaleFree is the one fill type that lets
// the picture be distorted to fill its rectangle.
SceneObject& TemplateKit::CreateLoader(SceneObject& container, const LoaderParam& param, bool isRemote) {
    SceneObject& loader = Create("loader", container, param.width, param.height);
    auto& image = *loader.AddComponent<Image>();
    image.SetColor(param.color);
    image.SetKeepsAspect(param.fillType != TemplateFill::ScaleFree);
    if (isRemote) {
        LoadRemote(loader, image, param.url);
        return loader;
    }
    const auto sprite = param.texture ? param.texture : TemplateImages::FindSprite(param.url);
    if (sprite) {
        image.SetSprite(sprite);
        // Otherwise the image would keep the 100 by 100 that Create gives to elements of unknown
        // size.
        if (param.width < 0) image.SetNativeSize(); // no size was given
    } else {
        // The element stays and keeps its size, so others can still be aligned to it, but the
        // requested colour is dropped, or it would show as a plain rectangle.
        image.SetColor({1, 1, 1, 0}); // transparent
    }
    return loader;
}

Label& TemplateKit::CreateText(SceneObject& container, const TextParam& param) {
    auto& label = *Create("text", container, param.width, param.height).AddComponent<Label>();
    Format(label, param.formatParam);
    // Without markup the label wouldn't interpret the converted tags, so the text is left as it
    // came.
    label.SetText(param.formatParam.enableUbb ? ConvertMarkup(param.content) : param.content);
    return label;
}

InputField& TemplateKit::CreateTextInput(SceneObject& container, const TextInputParam& param) {
    auto& input =
        *CreateFromLayout("Template/input", container, param.width, param.height).GetComponent<InputField>();
    Format(*input.view->label, param.formatParam);
    // Must come after Format, which sets the same property from enableUbb. The prompt is converted
    // below whatever that setting is.
    input.view->label->Set<&TextStyle::markup>(false); // players can't type markup
    input.SetSize(param.formatParam.fontSize);
    input.SetPlaceholder(ConvertMarkup(param.prompt));
    if (param.isPassword) input.SetContentType(InputRules::ContentType::Password);
    return input;
}

SceneObject& TemplateKit::CreateGraph(SceneObject& container, const GraphParam& param) {
    SceneObject& graph = Create("graph", container, param.width, param.height);
    auto* shape = graph.AddComponent<RoundedShape>();
    shape->SetColor(param.color);
    // An outline has square corners here, and a filled shape ignores the line size. An outline
    // with a line size of 0 is drawn filled, because RoundedShape takes 0 to mean that.
    const float radius = param.outlineOnly ? 0 : param.corner;
    const float outline = param.outlineOnly ? param.lineSize : 0;
    shape->Set(radius, outline);
    return graph;
}

SceneObject& TemplateKit::CreateGroup(SceneObject& container, bool isVertical, int gap) {
    // The group starts without a size, and its fitter then derives both axes from the elements in
    // it.
    SceneObject& group = Create("group", container, 0, 0);
    // The cast gives both branches a common type, which the conditional operator needs.
    LineGroup* line = isVertical ? static_cast<LineGroup*>(group.AddComponent<VerticalGroup>())
                                 : group.AddComponent<HorizontalGroup>();
    line->spacing = static_cast<float>(std::max(gap, 0));
    auto* fitter = group.AddComponent<SizeFitter>();
    for (const int axis : {0, 1}) fitter->SetFit(axis, SizeFitter::Fit::Preferred);
    return group;
}

void TemplateKit::SetGroup(SceneObject& element, SceneObject& group) {
    // An object without a LineGroup couldn't arrange the element, so the element stays where it
    // is.
    if (!group.GetComponent<LineGroup>()) return;
    Ref<SceneObject>& container = TemplateElement::Of(element).container;
    // Recorded before the parent changes, and just once: an element that moves on to a second
    // group still knows the container in which it was created.
    if (!container) container = element.GetParent();
    element.SetParent(&group, false);
}

SceneObject& TemplateKit::CreateScrollPage(SceneObject& container, float width, float height,
                                           bool isVertical) {
    return CreateFromLayout(isVertical ? "Template/ScrollVTPage" : "Template/ScrollHZPage", container, width,
                            height);
}

void TemplateKit::SetupTabGroup(SceneObject& container, const std::vector<BtnBase*>& buttons,
                                Callback<const std::string&> callback) {
    // A container has one tab group at a time; a repeated call replaces the former one.
    if (auto* old = container.GetComponent<TabController>()) SceneObject::DestroyNow(old);
    auto* tabs = container.AddComponent<TabController>();
    // Buttons on a scroll page are children of its content area, hence FindContent, and those
    // moved into a group are recognised by their recorded container. One button from elsewhere
    // ends the setup before any mode or selection is changed.
    for (const BtnBase* button : buttons) {
        if (GetContainer(*button->GetObject()) != &FindContent(container))
            return Log::Error("Button must be have same parent");
    }
    tabs->Setup(buttons, std::move(callback));
}

// Creates a check box or radio button: a background, a tick that is visible while the button is
// selected and, if a text format is given, a text beside it.
BtnBase& TemplateKit::CreateTickButton(SceneObject& container, bool isRadio, const TickButtonParam& param) {
    BtnBase& button = CreateBaseButton(container, param.width, param.height);
    button.mode = isRadio ? BtnBase::Mode::Radio : BtnBase::Mode::Check;
    SceneObject& object = *button.GetObject();
    SceneObject& back = CreateLoader(object, param.tickBgParam);
    // The tick is a child of the background, so it comes along when the background moves into the
    // group below.
    SceneObject& tick = CreateLoader(back, param.tickIconParam);
    TemplateLayout::Align(tick, TemplateAnchor::Center, param.tickIconPosOffset.x, param.tickIconPosOffset.y);
    TemplateLayout::AddRelation(tick, back, TemplateRelation::StayCenter);
    TemplateLayout::AddRelation(tick, back, TemplateRelation::StayMiddle);
    FollowState(button,
                [shown = Ref(&tick)](std::string_view state) { shown->SetActive(IsSelected(state)); });
    if (!param.tfParam) return button;
    constexpr bool isVertical = false;
    constexpr int gap = 10;
    SceneObject& group = CreateGroup(object, isVertical, gap);
    SceneObject& text = *CreateText(object, *param.tfParam).GetObject();
    // The first element of a group is on the left.
    SetGroup(param.isIconLeftSide ? back : text, group);
    // Moving the background here changes its parent but not the tick's, and FollowState keeps
    // working because it refers to the tick itself.
    SetGroup(param.isIconLeftSide ? text : back, group);
    constexpr bool asAnchor = false;
    // With its pivot at the anchor, the group stays aligned when its fitter changes its size.
    TemplateLayout::SetPivot(group, param.textNIconGroupAnchor, asAnchor);
    TemplateLayout::Align(group, param.textNIconGroupAnchor, 0, 0);
    return button;
}

BtnBase& TemplateKit::CreateSwitchButton(SceneObject& container, const SwitchButtonParam& param) {
    BtnBase& button = CreateBaseButton(container, param.width, param.height);
    button.mode = BtnBase::Mode::Check;
    const auto add = [&](const std::string& url) {
        SceneObject& picture =
            CreateLoader(*button.GetObject(), {.url = url, .fillType = TemplateFill::ScaleFree});
        picture.GetRectTransform()->Read("fill");
        return Ref<SceneObject>(&picture);
    };
    const Ref<SceneObject> off = add(param.offBgUrlName);
    const Ref<SceneObject> on = add(param.onBgUrlName);
    // The two pictures are exact opposites, so hovering, which changes the page but not the
    // selection, leaves the same one visible.
    FollowState(button, [=](std::string_view state) {
        off->SetActive(!IsSelected(state));
        on->SetActive(IsSelected(state));
    });
    return button;
}

BtnBase& TemplateKit::CreateSwitchButton(SceneObject& container, const SlideSwitchParam& param) {
    BtnBase& button = CreateBaseButton(container, param.width, param.height);
    button.mode = BtnBase::Mode::Check;
    SceneObject& object = *button.GetObject();
    SceneObject& background =
        CreateLoader(object, {.url = param.bgUrlName, .fillType = TemplateFill::ScaleFree});
    background.GetRectTransform()->Read("fill");
    const Vec2 size = object.GetRectTransform()->GetSize();
    // The slider is an invisible half of the button, and the knob is centred in it with its own
    // offsets. For a button of 120 by 40 and a size offset of -4 on both axes, the slider is 60 by
    // 40 and the knob 56 by 36. Only the slider moves, so the offsets hold at both ends.
    SceneObject& slider = CreateComponent(object, size.x / 2, size.y);
    SceneObject& knob = CreateLoader(slider, {.url = param.slideUrlName,
                                              .width = size.x / 2 + param.sliderSizeOffset.x,
                                              .height = size.y + param.sliderSizeOffset.y,
                                              .fillType = TemplateFill::ScaleFree});
    TemplateLayout::Align(knob, TemplateAnchor::Center, param.sliderPosOffset.x, param.sliderPosOffset.y);
    // Moves the slider to both ends to learn their positions. It starts on the left.
    const float right = TemplateLayout::Align(slider, TemplateAnchor::RightMid, 0, 0).x;
    const float left = TemplateLayout::Align(slider, TemplateAnchor::LeftMid, 0, 0).x;
    // FollowState isn't used, as its immediate call would start an animation when the button is
    // created. The slider already stands at the unselected end.
    button.onPageChanged.Add(&button, [=, moved = Ref(&slider)](std::string_view state) {
        const float to = IsSelected(state) ? right : left;
        // The position is read at each page change, so the movement starts from where the slider
        // is now, even between the ends.
        const Rect rect = TemplateLayout::GetRect(*moved);
        Tween::Value(moved->GetRectTransform(), rect.x, to, 0.1f, [=](float x) {
            TemplateLayout::SetRect(*moved, {x, rect.y, rect.width, rect.height});
        });
    });
    return button;
}

// Creates a picture and a text in a horizontal group and aligns the group in the container. `swap`
// puts the text first. The order of the SetGroup calls decides the places, not the order of
// creation.
SceneObject& TemplateKit::AddIconTitleGroup(SceneObject& container, const TextParam& text,
                                            const LoaderParam& icon, int gap, TemplateAnchor anchor,
                                            bool swap) {
    constexpr bool isVertical = false;
    SceneObject& group = CreateGroup(container, isVertical, gap);
    SceneObject& picture = CreateLoader(container, icon);
    SceneObject& title = *CreateText(container, text).GetObject();
    // CreateComboBox finds its new label by the name "title", so these names must be kept.
    picture.name = "icon";
    title.name = "title";
    SetGroup(swap ? title : picture, group);
    SetGroup(swap ? picture : title, group);
    constexpr bool asAnchor = false;
    TemplateLayout::SetPivot(group, anchor, asAnchor);
    TemplateLayout::Align(group, anchor, 0, 0);
    return group;
}

ComboBoxBase& TemplateKit::CreateComboBox(SceneObject& container, const ComboBoxParam& param) {
    auto& box = *CreateFromLayout("Template/comboBox_base", container, param.width, param.height)
                     .GetComponent<ComboBoxBase>();
    box.itemRenderer = param.itemRenderer;
    box.visibleEntries = param.visibleItemCount;
    auto* entries = box.list->GetComponentInChildren<ScrollView>(true);
    // The upper right offsets are negated because they count from the opposite corner: a right
    // margin of 10 becomes -10 and moves that edge inwards.
    entries->GetRectTransform()->SetOffsets({param.margin.left, param.margin.bottom},
                                            {-param.margin.right, -param.margin.top});
    // The first child of the content is the pattern for the entries. The row gap is added to its
    // height, so an entry of 40 with a gap of 5 takes up 45. The layout must contain this child.
    SceneObject& entry = *entries->content->GetObject()->GetChildren().front();
    entry.GetRectTransform()->SetSize(1, entry.GetRectTransform()->GetSize().y +
                                             static_cast<float>(param.rowGap));
    // Has to happen before `label` is changed at the end, or the new label would be hidden
    // instead.
    box.label->GetObject()->SetActive(false); // replaced by the label beside the icon below
    if (const auto sprite = TemplateImages::FindSprite(param.bgUrlName))
        box.GetComponent<Image>()->SetSprite(sprite);
    const TextFormatParam format{.fontSize = 24,
                                 .textColor = TemplateImages::GetColor(1),
                                 .autoSize = TemplateAutoSize::Both,
                                 .alignVT = TemplateVertAlign::Middle};
    const LoaderParam icon{
        .url = "icon_vexo_0", .width = 41, .height = 41, .fillType = TemplateFill::ScaleFree};
    constexpr int gap = 10;
    constexpr bool swap = false; // the icon is on the left
    SceneObject& group =
        AddIconTitleGroup(*box.GetObject(), {.width = 41, .content = "TNC", .formatParam = format}, icon, gap,
                          TemplateAnchor::Center, swap);
    // From here on, the dropdown's label is the group's text.
    box.label = group.Find("title")->GetComponent<Label>();
    return box;
}

// Creates a bar that fills horizontally for type 0 and vertically for any other type. Just one of
// the two bars is left active, and ProgressBarBase::SetValue uses that to decide which to resize.
ProgressBarBase& TemplateKit::CreateProgressBar(SceneObject& container, const ProgressBarParam& param) {
    auto& progress = *CreateFromLayout("Template/progressBar", container, param.width, param.height)
                          .GetComponent<ProgressBarBase>();
    const bool isHorizontal = param.type == 0;
    progress.bar->GetObject()->SetActive(isHorizontal);
    progress.bar_v->GetObject()->SetActive(!isHorizontal);
    Image& bar = isHorizontal ? *progress.bar : *progress.bar_v;
    bar.SetSprite(TemplateImages::FindSprite(param.fillParam.url));
    TemplateLayout::SetSize(*bar.GetObject(), param.fillParam.width, param.fillParam.height);
    TemplateLayout::Align(*bar.GetObject(), TemplateAnchor::Center, 0, 0);
    // Read after the fill has its size, since SetValue multiplies this by the share. With a fill
    // of 200 by 20, a horizontal bar at 0.5 becomes 100 by 20.
    progress.full = bar.GetRectTransform()->GetSize();
    progress.bgLoader->SetSprite(TemplateImages::FindSprite(param.bgParam.url));
    if (param.formatParam) Format(*progress.title, *param.formatParam);
    return progress;
}
