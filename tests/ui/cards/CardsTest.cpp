/*
 * Builds card widgets from their layouts, gives them card data and input, and reads the result
 * back from named labels and images. The fixture registers a sprite cache that a test fills
 * itself, so each test decides which art exists. Text and Picture search the face that is visible
 * at that moment, so a change of size or data also changes where they look. The Locator entries
 * are global, and whoever sets one has to clear it again.
 */
#include "../framework/UITest.h"
#include "app/audio/SilentAudioService.h"
#include "app/kit/Locator.h"
#include "config/ViewNames.h"
#include "content/DataHub.h"
#include "content/cards/AbilityCardData.h"
#include "content/cards/AbilityCardInfoDictionary.h"
#include "content/sprites/ISpriteSheetCache.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/cards/CardLayout1.h"
#include "ui/cards/CardPartEntry.h"
#include "ui/cards/CommonCard.h"
#include "ui/cards/NormalCard.h"
#include "ui/framework/UIHelper.h"

namespace {

/// Contains the sprites that a test adds, by names such as "sheet/sprite".
struct Sheets : ISpriteSheetCache {
    std::map<std::string, SpritePtr> sprites;

    void Add(const std::string& name, float width, float height) {
        auto sprite = std::make_shared<Sprite>();
        sprite->name = name;
        sprite->rect = {0, 0, width, height};
        sprites[name] = sprite;
    }
    // Returns null for a sprite that wasn't added, which lets tests see how a card copes with
    // missing art.
    SpritePtr GetSprite(std::string_view sheet, std::string_view name) const override {
        const auto found = sprites.find(std::string(sheet).append("/").append(name));
        return found == sprites.end() ? nullptr : found->second;
    }
    SpritePtr GetSprite(std::string_view) const override { return nullptr; }
    std::vector<SpritePtr> GetSprites(std::string_view) const override { return {}; }
};

class CardsTest : public UITest {
protected:
    void SetUp() override {
        UITest::SetUp();
        sheets = std::make_shared<Sheets>();
        // Registered before the card is created, so the card can't pick up another cache at any
        // point.
        Locator<ISpriteSheetCache>::Set(std::shared_ptr<ISpriteSheetCache>(sheets));
        card = UIHelper::New<CommonCard>(ViewNames::Components::CommonCard, Manager().GetObject());
        info.abilityId = "beast-horn-14";
        info.cardName = "Stubborn Charge";
        // {p0} is 2, {p1} is 40 and {p10} is 7, which also shows that {p10} isn't read as {p1} and
        // a zero. {p1^l} depends on the level: it gives 44 at fighterLevel 3 and 38 for an
        // argument of 0, which fits steps of two around 40 at level 1.
        info.description = "{p0} for {p1} and {p1^l}, {p10}";
        info.descParams = {2, 40, 0, 0, 0, 0, 0, 0, 0, 0, 7};
    }
    void TearDown() override {
        Locator<ISpriteSheetCache>::Set(nullptr);
        UITest::TearDown();
    }

    // The card refers to the fixture's info, so changing that changes what new cards are linked
    // to. An empty uniqueId makes a card that is shown face down.
    std::shared_ptr<AbilityCardData> MakeCard(const std::string& uniqueId = "7") const {
        auto made = std::make_shared<AbilityCardData>(uniqueId, "1", "beast-horn-14");
        made->LinkAbilityCardInfo(&info);
        made->fighterLevel = 3;
        // An attack of -1 is shown as "?", whereas the defense of -5 below appears as a plain
        // number.
        made->attackStats = -1;
        made->defenseStats = -5;
        return made;
    }
    /// The visible face.
    SceneObject* Face() const {
        SceneObject* seen = nullptr;
        // The faces are the children of the root's first child. A layout that puts another object
        // before it breaks this lookup.
        for (SceneObject* face : card->GetRootTransform()->GetObject()->GetChildren()[0]->GetChildren()) {
            if (!face->IsActive()) continue;
            EXPECT_FALSE(seen) << "two faces at once";
            seen = face;
        }
        return seen;
    }
    std::string Text(const char* name) const {
        return UIHelper::SafeFindComponent<Label>(Face(), name)->GetText();
    }
    std::string Picture(const char* name) const {
        const auto* image = UIHelper::SafeFindComponent<Image>(Face(), name);
        // A disabled image may have no sprite, so this is tested before the sprite's name is read.
        return image->IsEnabled() ? image->GetSprite()->name : "";
    }
    // Zero means that the card rests at its home position.
    Vec2 Place() const { return card->GetRootTransform()->GetAnchoredPosition(); }

    // Kept under its own type, because Add isn't part of the interface that the cards see.
    std::shared_ptr<Sheets> sheets;
    AbilityCardInfo info;
    CommonCard* card = nullptr;
};

TEST_F(CardsTest, ShowsArtNumbersAndTexts) {
    // The card is "beast-horn-14" but the art belongs to "beast-horn-02", so the lookup has to go
    // from the evolved part to the basic one.
    sheets->Add("card-base/beast-horn-02", 260, 190);
    card->SetInfo(MakeCard());
    EXPECT_EQ(Face()->name, "abilityNormal");
    EXPECT_EQ(Picture("cardSprite"), "card-base/beast-horn-02") << "the basic part's";
    EXPECT_EQ(Picture("cardSymbol"), "");
    EXPECT_NE(Picture("cardFrame").find("beast"), std::string::npos);
    EXPECT_EQ(Text("attackText"), "?");
    EXPECT_EQ(Text("defenseText"), "-5");
    EXPECT_EQ(Text("nameText"), "Stubborn Charge");
    EXPECT_EQ(Text("descText"), "2 for 40 and 44, 7");
    EXPECT_TRUE(Face()->Find("lv2Tag")->IsActive());
    EXPECT_EQ(CommonCard::BuildFinalDescription(info, 0), "2 for 40 and 38, 7");

    // Both sheets now have the sprite, and the one from "card-base-v2" has to win.
    sheets->Add("card-base-v2/beast-horn-02", 260, 190);
    card->ForceAbilityInfo(info);
    EXPECT_EQ(Picture("cardSprite"), "card-base-v2/beast-horn-02");
    // Forcing an info replaces the card's own numbers, so the "?" for its -1 is gone.
    EXPECT_EQ(Text("attackText"), "0");

    // Small cards take their art from a sheet of their own and don't fall back to the two larger
    // ones filled above.
    card->SetSkinSize(CardSkinSize::Small, true);
    card->SetInfo(MakeCard());
    EXPECT_EQ(Face()->name, "abilitySmall");
    EXPECT_EQ(Picture("cardSprite"), "") << "the small sheet has none";
}

TEST_F(CardsTest, OnlyAbilitiesAreFaceUp) {
    card->SetInfo(MakeCard(""));
    EXPECT_EQ(Face()->name, "dummyNormal");
    EXPECT_EQ(Picture("cardSprite"), "cards/back");
    card->SetSkinSize(CardSkinSize::Small, false);
    // An item has an id but is no ability, so it also gets the dummy face, here in the small size.
    card->SetInfo(std::make_shared<ActionItemCardData>("8", "1", "potion", 1));
    EXPECT_EQ(Face()->name, "dummySmall");
    card->SetInfo(nullptr);
    EXPECT_EQ(card->GetCardId(), "");
    EXPECT_FALSE(card->IsDisableState());
}

TEST_F(CardsTest, HasThreeSizes) {
    const auto size = [&] {
        // The outer rectangle changes its size while the root inside is scaled: 300 x 400 times
        // 0.3 gives 90 x 120, and times 0.5 gives 150 x 200.
        const Vec2 area = card->GetRectTransform()->GetSize();
        return fmt::format("{}x{} {}", area.x, area.y, card->GetRootTransform()->GetLocalScale().x);
    };
    card->SetInfo(MakeCard());
    card->SetSkinSize(CardSkinSize::Small, true);
    EXPECT_EQ(size(), "90x120 0.3");
    card->SetSkinSize(CardSkinSize::Normal, true);
    EXPECT_EQ(size(), "150x200 0.5");
    EXPECT_FALSE(UIHelper::SafeFindComponent<Label>(Face(), "descText")->GetObject()->IsActive());
    card->SetBigSize();
    EXPECT_EQ(size(), "300x400 1");
    EXPECT_TRUE(UIHelper::SafeFindComponent<Label>(Face(), "descText")->GetObject()->IsActive());
}

TEST_F(CardsTest, FollowsTheFingerAndGlidesBack) {
    const Vec2 home = card->GetRootTransform()->GetPosition();
    // The finger is given in pixels but Place() in canvas units, so a finger 300 * unit pixels
    // away must end up as 300.
    const float unit = card->GetTransform()->GetScale().x; // in pixels
    card->BeginDrag(home.x + 300 * unit, home.y);
    EXPECT_EQ(Place().x, 0) << "it doesn't jump";
    Run(0.5);
    EXPECT_NEAR(Place().x, 300, 0.5f);

    card->AutoReturn(); // takes a seventh of a second
    // About half of the glide, so the card must be well away from both ends.
    Run(0.07);
    EXPECT_GT(Place().x, 50);
    EXPECT_LT(Place().x, 250);
    // The new drag has to stop the glide, or the two would pull the card in opposite directions.
    card->BeginDrag(home.x + 300 * unit, home.y);
    Run(0.5);
    EXPECT_NEAR(Place().x, 300, 0.5f) << "caught while gliding";
    card->AutoReturn();
    Run(0.2);
    EXPECT_EQ(Place(), Vec2());

    card->DragTo(home.x + 300 * unit, home.y);
    card->AutoReturn();
    // The glide is still under way here. Checking again after Reset and some more frames shows
    // that it was ended and doesn't move the card once more.
    Run(0.03);
    card->Reset();
    EXPECT_EQ(Place(), Vec2());
    Run(0.05);
    EXPECT_EQ(Place(), Vec2()) << "the glide is over";
}

TEST_F(CardsTest, ReactsToPressesUnlessItHasAButton) {
    struct Heard : SilentAudioService {
        void PlaySfxSound(const std::string& name) override { names.push_back(name); }
        std::vector<std::string> names;
    };
    const auto heard = std::make_shared<Heard>();
    Locator<IAudioService>::Set(std::shared_ptr<IAudioService>(heard));
    card->SetInfo(MakeCard());
    // Pressing shrinks the common parent of the faces, not the card's own object.
    const Transform& faces = *Face()->GetParent()->GetTransform();
    const Vec2 place = PlaceOf(*card->GetObject());
    Press(place);
    EXPECT_LT(faces.GetLocalScale().x, 1) << "in the same frame";
    Release(place);
    Run(0.3);
    EXPECT_EQ(faces.GetLocalScale().x, 1);
    EXPECT_EQ(heard->names, std::vector<std::string>{"UI/Click"});

    // With a Button on the card, its own reaction is off: the scale stays 1 and the list keeps the
    // single click from before.
    card->GetObject()->AddComponent<Button>();
    Press(place);
    EXPECT_EQ(faces.GetLocalScale().x, 1);
    EXPECT_EQ(heard->names.size(), 1u);
    Release(place);
    // TearDown clears just the sprite cache, so the recorder has to be removed here.
    Locator<IAudioService>::Set(nullptr);
}

TEST_F(CardsTest, ArtIsAsHighAsTheFace) {
    SceneObject* object = SceneObject::CreateRect("face", Manager().GetObject());
    object->GetRectTransform()->SetSize({600, 800});
    auto* face = object->AddComponent<CardLayout>();
    face->holder = object->GetRectTransform();
    // Neither an image nor a label is assigned yet; the setters must skip missing parts and still
    // allow chaining.
    face->SetSprite(nullptr).SetNameText("passed over");
    face->cardSprite = SceneObject::CreateRect("art", object)->AddComponent<Image>();
    face->SetSprite(nullptr);
    EXPECT_FALSE(face->cardSprite->IsEnabled());
    EXPECT_EQ(face->cardSprite->GetRectTransform()->GetSize(), Vec2(600, 800));
    // Scaled by 0.5, a face of 600 x 800 covers 300 x 400, the size of a big card.
    EXPECT_EQ(object->GetTransform()->GetLocalScale().x, 0.5f);
    sheets->Add("a/b", 100, 50);
    face->SetSprite(sheets->GetSprite("a", "b"));
    // The art is twice as wide as high, so at the face's height of 800 it becomes 1600 wide and
    // extends beyond the face's 600.
    EXPECT_EQ(face->cardSprite->GetRectTransform()->GetSize(), Vec2(1600, 800));
}

TEST_F(CardsTest, NormalCardsCanBeTappedAndSelected) {
    auto* alone = UIHelper::New<NormalCard>("Components/NormalCard", Manager().GetObject());
    NormalCard* clicked = nullptr;
    alone->onClicked.Add([&](NormalCard* one) { clicked = one; });
    alone->ForceAbilityInfo(info);
    // The card returns the very object it was given, not a copy, so the info has to live as long
    // as the card uses it.
    EXPECT_EQ(alone->GetAbilityCardInfo(), &info);
    EXPECT_TRUE(alone->GetObject()->Find("lv2Tag")->IsActive());
    EXPECT_FALSE(alone->IsSelected());
    alone->SetSelected(true);
    EXPECT_TRUE(alone->IsSelected());
    Run(0.05);
    Tap(PlaceOf(*alone->GetObject()));
    EXPECT_EQ(clicked, alone);

    const auto isFaceDown = [&] { return alone->GetObject()->Find("cardBack")->IsActive(); };
    // Null turns the card over and also drops the info that was forced before.
    alone->SetInfo(nullptr);
    EXPECT_TRUE(isFaceDown());
    EXPECT_FALSE(alone->GetAbilityCardInfo());
    alone->SetInfo(MakeCard());
    EXPECT_FALSE(isFaceDown());
    EXPECT_EQ(alone->attackText->GetText(), "?");
}

TEST_F(CardsTest, EvolvedPartsShowTheBasicPartsArt) {
    DataHub::Insert("card-abilities",
                    std::make_shared<DataHub::Text>(R"({"beast-horn-14": {"skillName": "Charge"}})"), false);
    Locator<AbilityCardInfoDictionary>::Set(std::make_shared<AbilityCardInfoDictionary>());
    sheets->Add("card-small/beast-horn-02", 168, 124);
    auto* entry = UIHelper::New<CardPartEntry>("Components/CardPartEntry", Manager().GetObject());
    entry->SetInfo(std::string("beast-horn-14"));
    EXPECT_EQ(entry->cardSmallImage->GetSprite()->name, "card-small/beast-horn-02");
    // Both the inserted text and the dictionary are global and would otherwise reach later tests.
    DataHub::CleanSecondary();
    Locator<AbilityCardInfoDictionary>::Set(nullptr);
}

} // namespace
