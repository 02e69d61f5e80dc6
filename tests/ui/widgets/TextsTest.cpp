/*
 * Checks the text widgets as a player meets them: a chat input that suggests names after an @
 * sign, links, decorated texts, tooltips, and widgets that react to a text, a lock or a touch.
 * Tests find objects of the Widgets scene by name, send them taps and keys, and look at what is
 * visible or was reported. The fixture starts on the page with the chat and collects the messages
 * it sends. Typing goes to the focused widget, so chat tests touch the field before they write.
 */
#include "../framework/UITest.h"
#include "WidgetsPage.h"
#include "app/kit/Locator.h"
#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "app/util/LayoutUtil.h"
#include "content/sprites/ISpriteSheetCache.h"
#include "engine/core/Frame.h"
#include "engine/core/Scenes.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/SpriteSheet.h"
#include "engine/stage/Stage.h"
#include "engine/ui/Canvas.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/InputView.h"
#include "models/creatures/PartData.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/cards/FilterPartTag.h"
#include "ui/widgets/texts/AutoSizeMultiLineInputField_Legacy.h"
#include "ui/widgets/texts/CloneToDecorateText.h"
#include "ui/widgets/texts/IfTextEmpty.h"
#include "ui/widgets/texts/LinkOpener.h"
#include "ui/widgets/texts/LinkOpener_Legacy.h"
#include "ui/widgets/texts/TaggingInputField.h"
#include "ui/widgets/texts/Text.h"
#include "ui/widgets/triggers/LockedComponent.h"
#include "ui/widgets/triggers/UIGrayScale.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// Text widgets, on the pages of the Widgets scene.
class TextsTest : public UITest {
protected:
    void SetUp() override {
        UITest::SetUp();
        OpenWidgetsPage("Inputs");
        chat = Scenes::Find("chat")->GetComponent<TaggingInputField>();
        field = chat->inputField;
        chat->submitter->onEndEdit.Add([this](const std::string& text) { sent.push_back(text); });
    }

    static void Touch(const SceneObject& object) {
        Tap(PlaceOf(object));
        Run(0.1);
    }
    std::vector<std::string> Suggested() const {
        std::vector<std::string> names;
        if (!chat->suggestionPanel->IsActiveInTree()) return names;
        for (const Text* line : chat->suggestionPanel->GetComponentsInChildren<Text>())
            names.push_back(line->GetText());
        return names;
    }
    // Empties the field first, so that words typed earlier can't affect the suggestions. The field
    // must have the focus.
    void Write(const std::string& text) {
        field->SetText("");
        Type(text);
    }

    TaggingInputField* chat = nullptr;
    InputField* field = nullptr;
    std::vector<std::string> sent;
};

TEST_F(TextsTest, MultilineMessagesCanMentionPlayers) {
    Touch(*field->GetObject());
    const float oneLine = field->GetRectTransform()->GetSize().y;
    Type("First");
    Press(Key::Return, true);
    Type("second");
    Press(Key::Return, true);
    EXPECT_GT(field->GetRectTransform()->GetSize().y, oneLine);
    // Names match from their start, without regard to case. Picking one replaces "@mi" with the
    // name without its spaces, then # and the ID, and a space to write on.
    Type("ask @mi");
    EXPECT_THAT(Suggested(), ElementsAre("Mira", "Milo the Third"));
    Touch(*chat->suggestionPanel->GetChildren()[1]);
    EXPECT_THAT(Suggested(), IsEmpty());
    EXPECT_THAT(sent, IsEmpty());
    Press(Key::Return);
    EXPECT_THAT(sent, ElementsAre("First\nsecond\nask @MilotheThird#15 "));
    EXPECT_EQ(field->GetText(), "");
    EXPECT_EQ(field->GetRectTransform()->GetSize().y, oneLine);
}

TEST_F(TextsTest, ReturnSendsTheTextAsItWasWhenPressed) {
    Touch(*field->GetObject());
    Type("Hell there");
    // The caret is now between "Hell" and " there". The whole text has to be sent, not just the
    // part up to the caret.
    field->SetCaretPosition(4);
    Type("o");
    Do({.type = InputEvent::Type::KeyDown, .key = Key::Return});
    Do({.type = InputEvent::Type::KeyUp, .key = Key::Return, .shift = true}); // for the next message
    EXPECT_THAT(sent, ElementsAre("Hello there"));

    Type("hi");
    Do({.type = InputEvent::Type::KeyDown, .key = Key::Return});
    Type("h"); // belongs to the next message
    Do({.type = InputEvent::Type::KeyUp, .key = Key::Return});
    EXPECT_EQ(sent.back(), "hi");
    sent.clear();

    Type("A draft");
    Touch(*Scenes::Find("name"));
    Touch(*field->GetObject());
    Type(", gone on with");
    // Selects "A draft". Return must neither replace the selection nor send only a part of the
    // text.
    field->SetSelection(0, 7);
    Press(Key::Return);
    EXPECT_THAT(sent, ElementsAre("A draft, gone on with"));
}

TEST_F(TextsTest, MentionsContainThePickedPlayersId) {
    // Pairs of ID and name. Two players share a name, so only the ID in the mention tells them
    // apart.
    chat->Setup({{"@",
                  {{"000a11", "Milo"},
                   {"000b22", "Milo"},
                   {"001001", "Player 001001"},
                   {"001002", "001002"},
                   {"001003", "ミラ\u3000マロウ"}}}});
    Touch(*field->GetObject());
    Write("@mi");
    Touch(*chat->suggestionPanel->GetChildren()[1]);
    EXPECT_EQ(field->GetText(), "@Milo#000b22 ");
    Write("@mi");
    Press(Key::Down);
    Press(Key::Down);
    Press(Key::Return);
    Run(0.1);
    EXPECT_EQ(field->GetText(), "@Milo#000b22 ");
    // Spaces vanish from the name, also the wide U+3000. The ID is added even if the name contains
    // it. "@0" finds the player called 001002 although every ID here starts with 0, because only
    // names are searched.
    const std::pair<const char*, const char*> names[] = {
        {"@pl", "@Player001001#001001 "}, {"@0", "@001002#001002 "}, {"@ミ", "@ミラマロウ#001003 "}};
    for (const auto& [typed, mention] : names) {
        Write(typed);
        Touch(*chat->suggestionPanel->GetChildren()[0]);
        EXPECT_EQ(field->GetText(), mention);
    }
}

TEST_F(TextsTest, ReturnConfirmsACompositionWithoutSending) {
    Touch(*field->GetObject());
    // An input method shows "nihao" while the player chooses the characters. Return then only
    // confirms the choice: the key goes down before the final text arrives, and up after it.
    Do({.type = InputEvent::Type::Composition, .text = "nihao"});
    Do({.type = InputEvent::Type::KeyDown, .key = Key::Return});
    Type("你好");
    Do({.type = InputEvent::Type::KeyUp, .key = Key::Return});
    EXPECT_THAT(sent, IsEmpty());
    EXPECT_EQ(field->GetText(), "你好");

    // Return in another widget doesn't send the message either.
    Touch(*Scenes::Find("name"));
    Press(Key::Return);
    EXPECT_THAT(sent, IsEmpty());
}

TEST_F(TextsTest, SuggestsNamesForWordsThatStartWithASign) {
    Touch(*field->GetObject());
    // The page offers five names. A sign counts at the start of a word, also after a space or a
    // line break, but not within one as in "mail@m". "@vexo#" still finds its player, as this name
    // has a # in it.
    const struct {
        const char* text;
        std::size_t count;
    } cases[] = {{"@", 5},      {"hi @", 5}, {"hi @T", 1},  {"hi\n@T", 1},
                 {"mail@m", 0}, {"@  ", 0},  {"@vexo#", 1}, {"@x", 0}};
    for (const auto& one : cases) {
        Write(one.text);
        EXPECT_EQ(Suggested().size(), one.count) << one.text;
    }

    Write("@mi");
    Press(Key::Up);
    Press(Key::Up);
    Press(Key::Return);
    Run(0.1);
    EXPECT_EQ(field->GetText(), "@MilotheThird#15 ")
        << "the first Up selects the first name, the second Up the other";
    EXPECT_THAT(sent, IsEmpty()) << "Return only picked the name";
    Write("@4711");
    EXPECT_THAT(Suggested(), IsEmpty());
    Write("@Vexo");
    Touch(*chat->suggestionPanel->GetChildren()[0]);
    EXPECT_EQ(field->GetText(), "@Vexo#4711 ") << "the name contains the ID";
}

TEST_F(TextsTest, EscapeKeepsTheText) {
    Touch(*field->GetObject());
    Write("hi @T");
    // The first Escape only closes the suggestions, the second one leaves the field. Neither
    // empties it.
    Press(Key::Escape);
    EXPECT_THAT(Suggested(), IsEmpty());
    EXPECT_TRUE(field->IsFocused());
    Press(Key::Escape);
    EXPECT_FALSE(field->IsFocused());
    EXPECT_EQ(field->GetText(), "hi @T");
}

TEST_F(TextsTest, LinksOpenScreensWithTheirArguments) {
    std::vector<std::string> links;
    SignalHub::Bind<DeeplinkFollowed>([&](const DeeplinkFollowed& link) { links.push_back(link.url); });
    // An address that starts with the configured one is announced as a signal. An empty path
    // isn't.
    const std::string own = RemoteConfigRoot::Current().common.ByEnvironment() + "?f=prf&q=1";
    LinkOpener::GotoPath(own);
    LinkOpener::GotoPath("");
    EXPECT_THAT(links, ElementsAre(own));
    // The subscriber writes to a local list but the hub's list is static, so it has to go before
    // the test ends.
    SignalHub::subscribers<DeeplinkFollowed>.clear();

    std::vector<std::string> given;
    const auto take = [&](const StoryView& view) {
        given = view.GetViewProperty().Data.Get<std::vector<std::string>>();
    };
    StoryView::react["A shown"] = take;
    // Arguments are split at commas and trimmed, and empty ones are left out: "p , , q" gives two.
    // Doubled or missing brackets are put up with.
    const std::pair<const char*, std::vector<std::string>> cases[] = {{"A()", {}},
                                                                      {"A(x, 3)", {"x", "3"}},
                                                                      {" A ( p , , q ) ", {"p", "q"}},
                                                                      {"A((x))", {"x"}},
                                                                      {"A(x", {"x"}}};
    for (const auto& [path, arguments] : cases) {
        const BaseUIView* before = Manager().Show("B");
        LinkOpener::GotoPath(path);
        EXPECT_EQ(Seen(), "A") << path;
        EXPECT_TRUE(before->IsFreezing()) << "otherwise its buttons would be visible beside the page";
        EXPECT_EQ(given, arguments) << path;
        Manager().HideAll(LayerType::Panel, true);
    }
    // The steps are taken one after the other. The first one shows A, the empty one between the
    // semicolons throws, and B is not reached.
    EXPECT_THROW(LinkOpener::GotoPath("A(1);;B(2)"), std::out_of_range);
    EXPECT_EQ(Seen(), "A");
}

TEST_F(TextsTest, FindsLinksInPlainTexts) {
    chat->submitter->InvokeEndEdit("See https://example.com/a,\nor ask @Mira#12 about it");
    Run(0.2);
    std::string opened;
    // Taps on a word and returns the link that was reported, or an empty text if there was none.
    // The word has to occur in the text.
    const auto touch = [&](SceneObject& object, std::u16string_view word) {
        auto* links = object.GetComponent<LinkOpener_Legacy>();
        links->overrideHandler = true;
        links->handler = [&](const std::string& link) { opened = link; };
        opened.clear();
        Text& seen = *object.GetComponentsInChildren<Text>().back();
        const TextLayout& layout = seen.GetLayout();
        const Rect letter = layout.Lines().CaretAt(static_cast<int>(layout.Text().find(word)));
        // The caret before a letter lies on its edge, so the tap goes 3 units to the right, into
        // the letter. The place is then turned from the text's own coordinates into those of the
        // world, the canvas and the screen.
        const Vec2 place = seen.GetRectTransform()->GetRect().Min() + letter.Center() + Vec2{3, 0};
        const Canvas& canvas = *seen.GetCanvas();
        Tap(canvas.GetToScreen() * canvas.GetTransform()->ToLocal(seen.GetTransform()->ToWorld(place)));
        return opened;
    };
    SceneObject& message = *Scenes::Find("message(Clone)");
    // A link goes on to the next white space, so the comma belongs to it.
    EXPECT_EQ(touch(message, u"example"), "https://example.com/a,");
    EXPECT_EQ(touch(message, u"Mira"), "@Mira#12") << "the line above is within reach as well";
    EXPECT_EQ(touch(message, u"it"), "");

    SceneObject& decorated = *Scenes::Find("decorated");
    EXPECT_EQ(touch(decorated, u"com"), "https://example.com");
    EXPECT_EQ(touch(decorated, u"Mira"), "") << "its tags don't count";
}

TEST_F(TextsTest, DecoratedTextsArePlainWithACopyOnTop) {
    auto* decorated = Scenes::Find("decorated")->GetComponent<CloneToDecorateText>();
    Text& plain = *decorated->target;
    const auto copies = [&] { return plain.GetObject()->GetChildren(); };
    ASSERT_EQ(copies().size(), 1u);
    EXPECT_FALSE(plain.Get<&TextStyle::markup>());
    decorated->SetEnabled(false);
    // Changed while the copy is off: switching it on again has to bring the same copy up to date
    // instead of adding a second one.
    plain.SetText("<b>new</b>");
    EXPECT_FALSE(copies()[0]->IsActive());
    decorated->SetEnabled(true);
    ASSERT_EQ(copies().size(), 1u);
    EXPECT_TRUE(copies()[0]->IsActive());
    auto* copy = copies()[0]->GetComponent<Text>();
    // The copy reads the tags and lays out "new" without them, whereas markup is off in the plain
    // text.
    EXPECT_EQ(copy->GetLayout().Text(), u"new");
    EXPECT_EQ(copies()[0]->GetComponents().size(), 2u)
        << "only the transform and the text: no links, and no further copy";
}

TEST_F(TextsTest, UnlockedOffersRegainTheirColours) {
    OpenWidgetsPage("Goods");
    Run(0.3);
    auto* offer = Scenes::Find("offer")->GetComponent<UIGrayScale>();
    const auto* picture = offer->GetComponent<Image>();
    auto* label = offer->GetComponentInChildren<Label>();
    const Color ink = label->GetColor();
    EXPECT_EQ(picture->GetMaterial()->GetFloat("_GrayScaleEffectAmount"), 1);
    offer->SetEnabled(false);
    offer->SetEnabled(true);
    Run(0.05);
    // The widget is switched off shortly after the new fade began. If that fade went on, it would
    // bring the grey back during the next 0.3 s.
    offer->SetEnabled(false);
    Run(0.3);
    EXPECT_EQ(offer->GetGrayScale(), 0) << "disabling it ends the fade";
    EXPECT_EQ(picture->GetMaterial(), nullptr);
    EXPECT_EQ(label->GetMaterial(), nullptr);
    EXPECT_EQ(label->GetColor(), ink);
}

TEST_F(TextsTest, LockedWidgetsAreInvisibleAndIgnoreTouches) {
    SceneObject& button = *Scenes::Find("askName");
    button.AddComponent<LockedComponent>();
    // Only pressed, not released, so a button that changes its size while held would show it at
    // the check.
    Press(PlaceOf(button));
    Run(0.1);
    EXPECT_EQ(CanvasGroup::GetTotalAlpha(&button), 0);
    EXPECT_EQ(button.GetTransform()->GetLocalScale(), Vec2(1, 1));
    EXPECT_FALSE(CanvasGroup::AllowsPointer(&button));
}

TEST_F(TextsTest, IconsDisappearIfTheirTextIsEmpty) {
    OpenWidgetsPage("Goods");
    auto* price = Scenes::Find("sample")->GetComponentInChildren<FadeIfTextEmpty>();
    Graphic& picture = *price->targets.at(0);
    // An alpha of 0.5 differs from both expected results, so each case proves a change. The other
    // channels have to stay.
    picture.SetColor({1, 0.5f, 0, 0.5f});
    // Tags alone count as empty, since nothing would be seen; a space counts as text.
    for (const auto& [text, alpha] : {std::pair{"<b></b>", 0.f}, {" ", 1.f}}) {
        price->source->SetText(text);
        price->Refresh();
        EXPECT_EQ(picture.GetColor(), Color(1, 0.5f, 0, alpha)) << '"' << text << '"';
    }
}

TEST_F(TextsTest, PressingElsewhereClosesAPopOut) {
    OpenWidgetsPage("Tips");
    const SceneObject& popOut = *Scenes::Find("popOut");
    const SceneObject& arrow = *Scenes::Find("more")->GetParent()->Find("opens");
    Touch(popOut);
    EXPECT_TRUE(popOut.IsActive());
    EXPECT_FALSE(arrow.IsActive());
    Press(PlaceOf(*Scenes::Find("zoomed")));
    EXPECT_FALSE(popOut.IsActive()) << "as soon as the finger is down";
    Run(0.1);
    EXPECT_TRUE(arrow.IsActive()) << "the arrow is back";
}

TEST_F(TextsTest, ObjectsFollowTheCaret) {
    const RectTransform& mark = *Scenes::Find("target")->GetRectTransform();
    Touch(*Scenes::Find("name"));
    const float height = mark.GetLocalPosition().y;
    float before = mark.GetWorldRect().Center().x;
    for (const char* letter : {"a", "b", "m"}) {
        Type(letter);
        EXPECT_GT(mark.GetWorldRect().Center().x, before);
        before = mark.GetWorldRect().Center().x;
    }
    EXPECT_FLOAT_EQ(mark.GetLocalPosition().y, height);
    const InputView& view = *Scenes::Find("name")->GetComponent<InputField>()->view;
    EXPECT_NEAR(before, view.GetCaretOnScreen().x, 0.01f);
}

TEST_F(TextsTest, PartTagsShowTheirPartAndReportTaps) {
    struct Sheets : ISpriteSheetCache {
        SpritePtr GetSprite(std::string_view, std::string_view name) const override {
            // The name is made of the tag's class and type, "mech" and "tail". Other names get no
            // icon.
            return name == "part-icon/mech-tail" ? SpriteCatalogue::Get("icons/star") : nullptr;
        }
        SpritePtr GetSprite(std::string_view) const override { return nullptr; }
        std::vector<SpritePtr> GetSprites(std::string_view) const override { return {}; }
    };
    Locator<ISpriteSheetCache>::Set(std::make_shared<Sheets>());
    OpenWidgetsPage("Choices");
    const SceneObject& object = *Scenes::Find("partTags")->GetChildren()[0];
    auto& tag = *object.GetComponent<FilterPartTag>();
    std::vector<bool> told;
    tag.onValueChange = [&](bool isOn) { told.push_back(isOn); };
    const float width = tag.GetLayoutElement()->GetPreferredSize(0);
    tag.SetInfo({.partId = "one-with-a-longer-name", .characterClass = CharacterClass::mech, .type = "tail"});
    EXPECT_GT(tag.GetLayoutElement()->GetPreferredSize(0), width);
    EXPECT_EQ(LayoutUtil::FindDeep(tag.GetObject(), "icon")->GetComponent<Image>()->GetSprite()->name,
              "icons/star");
    Locator<ISpriteSheetCache>::Set(nullptr);

    // Switched by code, the tag tells nobody. The tap then turns it off again and reports that.
    tag.SetOn(true);
    EXPECT_THAT(told, IsEmpty());
    Run(0.1);
    Touch(object);
    EXPECT_THAT(told, ElementsAre(false));
}

TEST_F(TextsTest, TooltipsStayInsideTheirArea) {
    OpenWidgetsPage("Tips");
    SceneObject& tip = *Scenes::Find("parentRect")->Find("tooltip");
    const RectTransform& bubble = *tip.Find("displayRect")->GetRectTransform();
    const Rect area = Scenes::Find("parentRect")->GetRectTransform()->GetWorldRect();
    SignalHub::Emit(TooltipTarget{"artifact", "sample"});
    EXPECT_FALSE(tip.IsActive());
    // The pivot is the corner from which the bubble extends. At 0.99 of the width there is no room
    // to the right, so its x changes from 0 to 1 and the bubble extends to the left. At 0.01 of
    // the height, y changes from 1 to 0 and it extends upwards.
    const std::pair<Vec2, Vec2> cases[] = {
        {{0.1f, 0.9f}, {0, 1}}, {{0.99f, 0.9f}, {1, 1}}, {{0.99f, 0.01f}, {1, 0}}};
    for (const auto& [place, pivot] : cases) {
        // The signal has no place in it, so the finger has to be down before it is sent.
        Press(area.Min() + area.Size() * place);
        SignalHub::Emit(TooltipTarget{"effect", "sample"});
        EXPECT_EQ(bubble.GetPivot(), pivot);
        const Rect seen = bubble.GetWorldRect();
        EXPECT_TRUE(area.Contains(seen.Min()) && area.Contains(seen.Max()));
        Release(area.Min() + area.Size() * place);
    }
    SignalHub::Emit(TooltipHidden());
    EXPECT_FALSE(tip.IsActive());
}

TEST(TextTest, RemovesTagsAndUnderlines) {
    // "<2>" is removed as well and leaves two spaces. A tag can't span lines, so the last one
    // stays.
    EXPECT_EQ(Text::RemoveHtmlTags("a <b>bold</b> word, 1 <2> 3, <\n>"), "a bold word, 1  3, <\n>");
    EXPECT_EQ(Text::UnderlineText(""), "");
    EXPECT_EQ(Text::UnderlineText("ab"), "a\u0332b\u0332");
    // U+0332 follows each character, not each byte or UTF-16 unit: the emoji gets a single one.
    EXPECT_EQ(Text::UnderlineText("😀!"), "😀\u0332!\u0332");
}

} // namespace
