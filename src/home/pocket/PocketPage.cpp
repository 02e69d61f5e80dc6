/*
 * Lets programs build and change a page of interface elements that they know only by string ids.
 * OrvoCreatePopup has to come first, as it makes the page that the other elements end up in. Each
 * creating function then clears its id, resolves the parent, builds the object with TemplateKit
 * and registers it in elementsById, and some move it into a group. Clicks go back out through
 * onButton and onTab. Wrong ids are mostly tolerated, while bad lengths, excessive depth and
 * exceeded totals throw, so callers have to expect exceptions.
 */
#include "home/pocket/PocketPage.h"

#include "app/constants/GameColors.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "ui/template/TemplateComponents.h"
#include "ui/template/TemplateImages.h"
#include "ui/template/TemplateKit.h"
#include "ui/template/TemplateLayout.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <stdexcept>

// The names follow the order of the C++ parameters, so a change to one list has to be made in the
// other too.
REFLECT(PocketPage, Object) {
    METHOD(OrvoCreatePopup).Named("id, width, height").Open();
    METHOD(OrvoCreateComponent).Named("id, parentId, groupId, width, height").Open();
    METHOD(OrvoCreateVericalScrollView).Named("id, parentId, width, height").Open();
    METHOD(OrvoCreateHorizontalScrollView).Named("id, parentId, width, height").Open();
    METHOD(OrvoCreateVerticalGroup).Named("id, parentId, groupId, gap").Open();
    METHOD(OrvoCreateHorizontalGroup).Named("id, parentId, groupId, gap").Open();
    METHOD(OrvoCreateText).Named("id, parentId, groupId, text, width, height, size").Open();
    METHOD(OrvoCreateTextInput).Named("id, parentId, groupId, width, height, size").Open();
    METHOD(OrvoCreateImage).Named("id, parentId, groupId, imageName, width, height").Open();
    METHOD(OrvoCreateRemoteImage).Named("id, parentId, groupId, url, width, height").Open();
    METHOD(OrvoCreateGraph).Named("id, parentId, groupId, width, height, color, corner").Open();
    METHOD(OrvoCreateButton).Named("id, parentId, groupId, width, height").Open();
    METHOD(OrvoCreateIconButton).Named("id, parentId, groupId, imageName, width, height").Open();
    METHOD(OrvoCreatePresetButton).Named("id, parentId, groupId, style, sizeIndex, label").Open();
    METHOD(OrvoCreateNewsTabButton)
        .Named("id, parentId, groupId, label, imageName, selectedImageName, width, height")
        .Open();
    METHOD(OrvoCreateNewsTabGroup).Named("id, parentId, groupId, labels, height, gap").Open();
    METHOD(OrvoCreateNewsTabIconGroup).Named("id, parentId, groupId, count, gap").Open();
    METHOD(OrvoGroupUpHzTab).Named("tabGroupId, parentId, buttonIds, gap, offsetX, offsetY").Open();
    METHOD(OrvoSetVisible).Named("id, visible").Open();
    METHOD(OrvoGAlign).Named("id, anchor").Open();
    METHOD(OrvoGetText).Named("id").Open();
    METHOD(OrvoSetText).Named("id, text").Open();
}

namespace {

// Totals since the last Clear or ResetCounts. Reaching a limit exactly is allowed; the next
// addition throws.
constexpr int maxElements = 10'000;
// Counts what std::string::size returns, so bytes rather than visible characters. Ids count as
// well as texts.
constexpr std::size_t maxLetters = 200'000;
constexpr int maxDepth = 100;

/// Returns the length, or throws if it is infinite or too large to be drawn.
float CheckLength(float length) {
    constexpr float longest = 100'000;
    // Negative values pass, since gaps and offsets are checked here too: -100000 is accepted,
    // 100001 and NaN are not.
    if (std::isfinite(length) && std::abs(length) <= longest) return length;
    throw std::invalid_argument("an element's length is out of range");
}

/// Returns `parent`, or throws if adding this many levels below it would make the tree too deep. The depth
/// has to be limited, since trees are drawn and destroyed recursively.
SceneObject& CheckDepth(SceneObject& parent, int levelsBelow = 0) {
    // Counts the parent itself and everything above it, including what lies above the page. A
    // parent at level 98 passes with two levels below it, but throws with three.
    int levels = levelsBelow;
    for (const SceneObject* above = &parent; above; above = above->GetParent()) ++levels;
    if (levels > maxDepth) throw std::runtime_error("elements are nested too deeply");
    return parent;
}

/// Returns the number of levels in the element's tree; 1 if it has no children.
int CountLevels(const SceneObject& element) {
    int below = 0;
    // An element whose only child has no children gives 2. The recursion is bounded in practice by
    // the depth that CheckDepth allows.
    for (const SceneObject* child : element.GetChildren()) below = std::max(below, CountLevels(*child));
    return below + 1;
}

float ParseFontSize(const std::string& name) {
    constexpr std::pair<std::string_view, float> sizes[] = {
        {"extrasmall", 12}, {"small", 16}, {"medium", 24}, {"large", 32}, {"extralarge", 48}};
    for (const auto& [known, size] : sizes) {
        // "LARGE" gives 32 like "large". An unknown or empty name gets the medium size below
        // instead of an error.
        if (Letters::EqualIgnoringCase(known, name)) return size;
    }
    return 24;
}

/// Describes a centred text that shrinks if it's too long for its area. `text` may be a localization key.
TextParam MakeText(const std::string& text, float width, float height, float size) {
    return {.width = width,
            .height = height,
            .content = LocText::Get(text),
            .formatParam = {.fontSize = size,
                            .textColor = TemplateImages::GetColor(1),
                            .autoSize = TemplateAutoSize::Shrink,
                            .alignHZ = TemplateAlign::Center,
                            .alignVT = TemplateVertAlign::Middle}};
}

std::string FindImage(const std::string& name) {
    // An empty name stays empty and means no image, so it isn't looked up.
    return name.empty() ? name : TemplateImages::GetImgUrlName(name);
}

} // namespace

// Elements

void PocketPage::CountTowardsLimits(const Amount& added) {
    // The amounts are added before the check and not taken back, so after a failure further
    // additions fail as well, until Clear or ResetCounts lowers the totals.
    elementCount += added.elements;
    letterCount += added.letters;
    if (elementCount > maxElements || letterCount > maxLetters)
        throw std::runtime_error("the page has too many elements or too much text");
}

// Has to run before an element is created. It returns false for an empty id, and the caller then
// creates nothing. Otherwise it frees the id by destroying the element that had it, so using an id
// again replaces the old element. That happens before the new element's parent and lengths are
// checked: if one of those checks throws, the old element is already gone.
bool PocketPage::PrepareElementId(const std::string& id) {
    if (id.empty()) return false;
    // Counting comes first, so that a page at its limit keeps the old element. A replacement
    // counts again, as the old element's share isn't given back.
    CountTowardsLimits({.elements = 1, .letters = id.size()});
    const auto old = elementsById.find(id);
    if (old == elementsById.end()) return true;
    // The object may be gone already, for instance when its parent was destroyed, while its entry
    // remains here until the id is used again or ResetCounts runs.
    if (old->second.object) old->second.object->DestroyNow();
    elementsById.erase(id);
    return true;
}

// For elements that can't be used as a parent: ResolveContainer passes over them and
// OrvoSetVisible ignores them. Find still returns them, so they can be aligned, read or used as a
// group.
void PocketPage::RegisterElement(const std::string& id, SceneObject& element) {
    element.name = id;
    elementsById[id] = {.object = &element, .isContainer = false};
}

// For elements that others may name as their parentId, and that OrvoSetVisible can show and hide.
void PocketPage::RegisterContainer(const std::string& id, SceneObject& element) {
    element.name = id;
    elementsById[id] = {.object = &element, .isContainer = true};
}

// Finds both kinds of elements. The result is null for an unknown id and also for an element that
// has been destroyed.
SceneObject* PocketPage::Find(const std::string& id) const {
    const auto found = elementsById.find(id);
    return found == elementsById.end() ? nullptr : found->second.object.Get();
}

bool PocketPage::IsVisible(const std::string& id) const {
    const SceneObject* element = Find(id);
    return element && element->IsActiveInTree();
}

// Returns the parent for a new element. An id that is unknown, destroyed or not a container leads
// to the page itself, so an element with the id of a text as its parentId appears directly on the
// page. Without a page it throws, which is why OrvoCreatePopup must come before the other creating
// functions.
SceneObject& PocketPage::ResolveContainer(const std::string& id) const {
    const auto found = elementsById.find(id);
    if (found != elementsById.end() && found->second.isContainer && found->second.object)
        return CheckDepth(*found->second.object);
    if (!mainPage) throw std::logic_error("no page has been created yet");
    return *mainPage;
}

void PocketPage::AssignGroup(SceneObject& element, const std::string& groupId) const {
    // An empty or unknown groupId leaves the element with its parent. The group is looked up with
    // Find and not ResolveContainer, because groups aren't registered as containers.
    if (SceneObject* group = Find(groupId)) TemplateKit::SetGroup(element, CheckDepth(*group));
}

// Null if the id is unknown or belongs to something other than a button.
BtnBase* PocketPage::FindButton(const std::string& id) const {
    const SceneObject* found = Find(id);
    return found ? found->GetComponent<BtnBase>() : nullptr;
}

void PocketPage::Clear() {
    // Destroying the page takes its elements along, so their entries are dropped together. With
    // mainPage null, OrvoCreatePopup can make a new page.
    if (mainPage) mainPage->DestroyNow();
    mainPage = nullptr;
    elementsById.clear();
    elementCount = 0;
    letterCount = 0;
}

// Starts the totals anew while the page stays. Entries of destroyed elements are removed first, so
// that elementCount covers the registered elements that still exist. The groups made by
// OrvoGroupUpHzTab have no entry and therefore stop counting here, and letters already on the page
// are no longer counted either.
void PocketPage::ResetCounts() {
    std::erase_if(elementsById, [](const auto& known) { return !known.second.object; });
    elementCount = static_cast<int>(elementsById.size());
    letterCount = 0;
}

void PocketPage::ForwardClicks(BtnBase& button, const std::string& id) {
    // The id is captured by value, since the caller's string may not live as long as the button.
    button.onClick.Add(this, [this, id] { onButton(id); });
}

// Functions with which programs create elements

void PocketPage::OrvoCreatePopup(const std::string&, float, float) {
    // Only the first call makes a page; later ones keep it, with its elements, until Clear. The id
    // and the size are ignored, as the page fills its container. Without a container no page is
    // made, and elements created afterwards throw in ResolveContainer.
    if (mainPage || !container) return;
    mainPage = SceneObject::CreateRect("page", container);
    mainPage->GetRectTransform()->Read("fill");
}

void PocketPage::OrvoCreateComponent(const std::string& id, const std::string& parentId,
                                     const std::string& groupId, float width, float height) {
    if (!PrepareElementId(id)) return;
    // The parent and the lengths are checked while the arguments are evaluated, so a bad value
    // throws before any object is created. The other creating functions keep this order.
    SceneObject& element =
        TemplateKit::CreateComponent(ResolveContainer(parentId), CheckLength(width), CheckLength(height));
    // Registered before AssignGroup: if the group turns out to be too deep and that call throws,
    // the element is already known by its id and can be replaced.
    RegisterContainer(id, element);
    AssignGroup(element, groupId);
}

void PocketPage::CreateScroll(const std::string& id, const std::string& parentId, float width, float height,
                              bool isVertical) {
    if (!PrepareElementId(id)) return;
    SceneObject& parent = ResolveContainer(parentId);
    // A container, so programs fill the scroll view by passing its id as parentId.
    RegisterContainer(
        id, TemplateKit::CreateScrollPage(parent, CheckLength(width), CheckLength(height), isVertical));
}

void PocketPage::OrvoCreateVericalScrollView(const std::string& id, const std::string& parentId, float width,
                                             float height) {
    CreateScroll(id, parentId, width, height, true);
}

void PocketPage::OrvoCreateHorizontalScrollView(const std::string& id, const std::string& parentId,
                                                float width, float height) {
    CreateScroll(id, parentId, width, height, false);
}

void PocketPage::CreateGroup(const std::string& id, const std::string& parentId, const std::string& groupId,
                             int gap, bool isVertical) {
    if (!PrepareElementId(id)) return;
    // Called just for its exception; the group takes the gap as an integer.
    CheckLength(static_cast<float>(gap));
    SceneObject& element = TemplateKit::CreateGroup(ResolveContainer(parentId), isVertical, gap);
    // Not a container: elements join the group by groupId. One that names the group as its
    // parentId lands on the page instead.
    RegisterElement(id, element);
    AssignGroup(element, groupId);
}

void PocketPage::OrvoCreateVerticalGroup(const std::string& id, const std::string& parentId,
                                         const std::string& groupId, int gap) {
    CreateGroup(id, parentId, groupId, gap, true);
}

void PocketPage::OrvoCreateHorizontalGroup(const std::string& id, const std::string& parentId,
                                           const std::string& groupId, int gap) {
    CreateGroup(id, parentId, groupId, gap, false);
}

// The unnamed parameter is the groupId, which isn't used here: a text stays with its parent even
// if the program names a group. The same holds for text inputs, remote images and plain buttons.
void PocketPage::OrvoCreateText(const std::string& id, const std::string& parentId, const std::string&,
                                const std::string& text, float width, float height, const std::string& size) {
    if (!PrepareElementId(id)) return;
    // Counts the text as the program passed it, before MakeText looks it up as a localization key.
    CountTowardsLimits({.letters = text.size()});
    const TextParam param = MakeText(text, CheckLength(width), CheckLength(height), ParseFontSize(size));
    RegisterElement(id, *TemplateKit::CreateText(ResolveContainer(parentId), param).GetObject());
}

void PocketPage::OrvoCreateTextInput(const std::string& id, const std::string& parentId, const std::string&,
                                     float width, float height, const std::string& size) {
    if (!PrepareElementId(id)) return;
    static constexpr LocText::Text prompt{"locid.pocket.prompt", "Enter Text"};
    // The prompt carries its style in tags, which need enableUbb below to take effect.
    const TextInputParam param{.width = CheckLength(width),
                               .height = CheckLength(height),
                               .prompt = "[i][color=#cbab79]" + prompt() + "[/color][/i]",
                               .formatParam = {.fontSize = ParseFontSize(size),
                                               .textColor = TemplateImages::GetColor(0),
                                               .autoSize = TemplateAutoSize::Shrink,
                                               .alignVT = TemplateVertAlign::Middle, // like the prompt
                                               .enableUbb = true}};
    RegisterElement(id, *TemplateKit::CreateTextInput(ResolveContainer(parentId), param).GetObject());
}

void PocketPage::OrvoCreateImage(const std::string& id, const std::string& parentId,
                                 const std::string& groupId, const std::string& imageName, float width,
                                 float height) {
    if (!PrepareElementId(id)) return;
    // The image is given by name and resolved by FindImage, unlike in OrvoCreateRemoteImage, which
    // passes its address on unchanged.
    const LoaderParam param{.url = FindImage(imageName),
                            .width = CheckLength(width),
                            .height = CheckLength(height),
                            .fillType = TemplateFill::ScaleFree};
    SceneObject& element = TemplateKit::CreateLoader(ResolveContainer(parentId), param);
    RegisterElement(id, element);
    AssignGroup(element, groupId);
}

void PocketPage::OrvoCreateRemoteImage(const std::string& id, const std::string& parentId, const std::string&,
                                       const std::string& url, float width, float height) {
    if (!PrepareElementId(id)) return;
    const LoaderParam param{.url = url,
                            .width = CheckLength(width),
                            .height = CheckLength(height),
                            .fillType = TemplateFill::ScaleMatchHeight};
    // Tells the loader that the address comes from the program and isn't one of the template's own
    // images.
    constexpr bool isRemote = true;
    RegisterElement(id, TemplateKit::CreateLoader(ResolveContainer(parentId), param, isRemote));
}

void PocketPage::OrvoCreateGraph(const std::string& id, const std::string& parentId,
                                 const std::string& groupId, float width, float height,
                                 const std::string& color, float corner) {
    if (!PrepareElementId(id)) return;
    // A color that doesn't start with '#' gives the default Color instead of being parsed. The
    // corner is subject to the same range as the lengths.
    const GraphParam param{.width = CheckLength(width),
                           .height = CheckLength(height),
                           .color = color.starts_with('#') ? GameColors::FromHex(color) : Color(),
                           .corner = CheckLength(corner)};
    SceneObject& element = TemplateKit::CreateGraph(ResolveContainer(parentId), param);
    RegisterElement(id, element);
    AssignGroup(element, groupId);
}

void PocketPage::OrvoCreateButton(const std::string& id, const std::string& parentId, const std::string&,
                                  float width, float height) {
    if (!PrepareElementId(id)) return;
    BtnBase& button =
        TemplateKit::CreateBaseButton(ResolveContainer(parentId), CheckLength(width), CheckLength(height));
    // The click handler reports the program's id, so onButton receives the same text that the
    // program chose.
    ForwardClicks(button, id);
    // As a container, the button can hold texts and images that the program adds to it.
    RegisterContainer(id, *button.GetObject());
}

void PocketPage::OrvoCreateIconButton(const std::string& id, const std::string& parentId,
                                      const std::string& groupId, const std::string& imageName, float width,
                                      float height) {
    if (!PrepareElementId(id)) return;
    const ButtonParam param{
        .width = CheckLength(width), .height = CheckLength(height), .deafultBgUrl = FindImage(imageName)};
    BtnBase& button = TemplateKit::CreateButton(ResolveContainer(parentId), param);
    ForwardClicks(button, id);
    RegisterContainer(id, *button.GetObject());
    AssignGroup(*button.GetObject(), groupId);
}

// Creates a button from fixed tables. Style 1 with sizeIndex 0 uses the image name "confirm-big",
// measures 300 by 100 and has a label of font size 48 in an area 264 wide. The order of both
// tables is part of what programs rely on, since they pass plain indices.
void PocketPage::OrvoCreatePresetButton(const std::string& id, const std::string& parentId,
                                        const std::string& groupId, int style, int sizeIndex,
                                        const std::string& label) {
    constexpr const char* styles[] = {"action", "confirm", "info", "cancel", "give"};
    struct Size {
        const char* name;
        float width, height, font;
    };
    constexpr Size sizes[] = {{"big", 300, 100, 48}, {"med", 160, 60, 32}, {"small", 120, 45, 24}};
    if (!PrepareElementId(id)) return;
    CountTowardsLimits({.letters = label.size()});
    const bool isKnownSize = sizeIndex >= 0 && sizeIndex < std::ssize(sizes);
    // An index out of range gets the small size.
    const Size& size = isKnownSize ? sizes[sizeIndex] : sizes[2];
    // An unknown style leaves this part of the image name empty, so with the medium size the name
    // is "-med".
    const std::string look = style >= 0 && style < std::ssize(styles) ? styles[style] : "";
    const ButtonParam param{.width = size.width,
                            .height = size.height,
                            .deafultBgUrl = FindImage(fmt::format("{}-{}", look, size.name))};
    BtnBase& button = TemplateKit::CreateButton(ResolveContainer(parentId), param);
    SceneObject& object = *button.GetObject();
    const float textWidth = size.width * 0.88f; // leaves a margin at both sides
    // The label is a child of the button without an id of its own. Programs can't reach it with
    // OrvoSetText, and it goes away with the button.
    Label& text = TemplateKit::CreateText(object, MakeText(label, textWidth, size.height, size.font));
    TemplateLayout::Align(*text.GetObject(), TemplateAnchor::Center, 0, -3);
    ForwardClicks(button, id);
    RegisterContainer(id, object);
    AssignGroup(object, groupId);
}

// Unlike the other buttons, this one doesn't forward its clicks to onButton. It reports through
// onTab once OrvoGroupUpHzTab has made it part of a tab group.
void PocketPage::OrvoCreateNewsTabButton(const std::string& id, const std::string& parentId,
                                         const std::string& groupId, const std::string& label,
                                         const std::string& imageName, const std::string& selectedImageName,
                                         float width, float height) {
    if (!PrepareElementId(id)) return;
    const ButtonParam param{.width = CheckLength(width),
                            .height = CheckLength(height),
                            .deafultBgUrl = FindImage(imageName),
                            .selectedBgUrl = FindImage(selectedImageName)};
    SceneObject& button = *TemplateKit::CreateButton(ResolveContainer(parentId), param).GetObject();
    // Icon tabs pass an empty label and get no text object.
    if (!label.empty()) {
        CountTowardsLimits({.letters = label.size()});
        constexpr float fontSize = 48;
        // Width and height were already checked for the button itself.
        Label& text = TemplateKit::CreateText(button, MakeText(label, width, height, fontSize));
        TemplateLayout::Align(*text.GetObject(), TemplateAnchor::TopMid, 0, 10);
    }
    RegisterContainer(id, button);
    AssignGroup(button, groupId);
}

void PocketPage::OrvoCreateNewsTabGroup(const std::string& id, const std::string& parentId,
                                        const std::string& groupId, const std::vector<std::string>& labels,
                                        float height, int gap) {
    constexpr float buttonWidth = 441;
    constexpr float buttonHeight = 149;
    const auto count = static_cast<float>(labels.size());
    // There is one gap fewer than there are buttons: three labels with a gap of 10 need 3 * 441 +
    // 2 * 10 = 1343.
    const float width = count * buttonWidth + static_cast<float>(gap) * (count - 1);
    // The component has to exist before the buttons, which name it as their parent.
    OrvoCreateComponent(id, parentId, groupId, width, height);
    std::vector<std::string> buttons;
    for (std::size_t i = 0; i < labels.size(); ++i) {
        // The numbers start at 1, so a group "menu" has the buttons "btn-menu-1", "btn-menu-2" and
        // so on. Programs can use these ids, and onTab reports the group as "tabgroup-menu".
        buttons.push_back(fmt::format("btn-{}-{}", id, i + 1));
        OrvoCreateNewsTabButton(buttons.back(), id, "", labels[i], "tab-brown-default", "tab-brown-active",
                                buttonWidth, buttonHeight);
    }
    OrvoGroupUpHzTab("tabgroup-" + id, id, buttons, gap, 0, 0);
}

void PocketPage::OrvoCreateNewsTabIconGroup(const std::string& id, const std::string& parentId,
                                            const std::string& groupId, int count, int gap) {
    constexpr float buttonWidth = 49;
    constexpr float height = 55;
    count = std::min(count, maxElements);
    // Four buttons with a gap of 10 give 30 for the gaps and 4 * 49 + 30 = 226 in total.
    const float gaps = static_cast<float>(gap) * static_cast<float>(count - 1);
    OrvoCreateComponent(id, parentId, groupId, static_cast<float>(count) * buttonWidth + gaps, height);
    std::vector<std::string> buttons;
    for (int i = 1; i <= count; ++i) {
        buttons.push_back(fmt::format("btn-{}-{}", id, i));
        OrvoCreateNewsTabButton(buttons.back(), id, "", "", "tab-yellow-default", "tab-yellow-active",
                                buttonWidth, height);
    }
    OrvoGroupUpHzTab("tabgroup-" + id, id, buttons, gap, 0, 0);
}

// Moves existing buttons into a new horizontal row and links them as tabs. The buttons must have
// been created before. The tabGroupId isn't registered as an element: it only tells onTab which
// group a choice belongs to, so Find doesn't know it.
void PocketPage::OrvoGroupUpHzTab(const std::string& tabGroupId, const std::string& parentId,
                                  const std::vector<std::string>& buttonIds, int gap, float offsetX,
                                  float offsetY) {
    // The row doesn't pass through PrepareElementId, so it is counted here.
    CountTowardsLimits({.elements = 1});
    CheckLength(static_cast<float>(gap)); // throws if it's out of range
    SceneObject& parent = ResolveContainer(parentId);
    constexpr bool isVertical = false;
    SceneObject& group = TemplateKit::CreateGroup(parent, isVertical, gap);
    std::vector<BtnBase*> buttons;
    for (const std::string& id : buttonIds) {
        BtnBase* button = FindButton(id);
        // Ids that are unknown or aren't buttons are skipped, and the remaining buttons form the
        // group.
        if (!button) continue;
        SceneObject& object = *button->GetObject();
        // A button may already hold other elements, and its whole tree moves along, so all of its
        // levels are checked against the depth limit and not just the row's.
        TemplateKit::SetGroup(object, CheckDepth(group, CountLevels(object)));
        buttons.push_back(button);
    }
    constexpr bool asAnchor = false;
    TemplateLayout::SetPivot(group, TemplateAnchor::TopMid, asAnchor);
    TemplateLayout::Align(group, TemplateAnchor::TopMid, CheckLength(offsetX), CheckLength(offsetY));
    // The tabGroupId is copied into the handler, which outlives this call.
    TemplateKit::SetupTabGroup(
        parent, buttons, {this, [this, tabGroupId](const std::string& tab) { onTab(tabGroupId, tab); }});
}

// Functions with which programs read and change elements

void PocketPage::OrvoSetVisible(const std::string& id, bool visible) {
    const auto found = elementsById.find(id);
    // Works for containers only. To hide a text, an image or a group, a program can put it into a
    // component and hide that.
    if (found != elementsById.end() && found->second.isContainer && found->second.object)
        found->second.object->SetActive(visible);
}

// The anchor is the number of a TemplateAnchor. The element is placed there without an offset, and
// an unknown id is ignored.
void PocketPage::OrvoGAlign(const std::string& id, int anchor) {
    if (SceneObject* element = Find(id))
        TemplateLayout::Align(*element, static_cast<TemplateAnchor>(anchor), 0, 0);
}

std::string PocketPage::OrvoGetText(const std::string& id) {
    const SceneObject* element = Find(id);
    if (!element) return {};
    // An input field takes precedence over a label on the same object, here and in OrvoSetText.
    // Anything else, like an unknown id, yields an empty text.
    if (const auto* field = element->GetComponent<InputField>()) return field->GetText();
    const auto* label = element->GetComponent<Label>();
    return label ? label->GetText() : "";
}

void PocketPage::OrvoSetText(const std::string& id, const std::string& text) {
    const SceneObject* element = Find(id);
    if (!element) return;
    // Each call counts in full, even though the new text replaces the old one. Setting 200 letters
    // 1,000 times adds 200,000, so programs that update a text often depend on ResetCounts being
    // called in between.
    CountTowardsLimits({.letters = text.size()});
    if (auto* field = element->GetComponent<InputField>()) return field->SetText(text);
    if (auto* label = element->GetComponent<Label>()) label->SetText(text);
}
