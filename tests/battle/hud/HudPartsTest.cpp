/*
 * Builds single HUD prefabs, feeds them made-up data and reads back the labels, sprites and active
 * flags of their named children. The data arrives through a part's own setters, through events on
 * SignalHub or BattleEventBus, or through the store, so no battle has to run. A part is created
 * before the events meant for it are sent, because it can react only to those that follow. Where
 * the outcome depends on input, a response or an animation, the test runs some frames before it
 * looks.
 */
#include "HudTest.h"

#include "app/kit/Locator.h"
#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "battle/flow/BattleEventInfo.h"
#include "battle/hud/ArtifactName.h"
#include "battle/hud/BattleHUD.h"
#include "battle/hud/BattlePvPInfo.h"
#include "battle/hud/CardBattleVexoHpBar.h"
#include "battle/hud/cards/BattleAvatarController.h"
#include "battle/hud/cards/CardWithChain.h"
#include "battle/net/RustBattleState.h"
#include "battle/presentation/CommonFighterFigure.h"
#include "battle/presentation/hp/VexoHpSprite.h"
#include "config/ViewNames.h"
#include "content/sprites/LocalSpriteSheetCache.h"
#include "engine/data/JsonRecord.h"
#include "engine/stage/Collider.h"
#include "engine/stage/SkeletonFigure.h"
#include "engine/stage/SpriteRenderer.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "localization/LocalizationManager.h"
#include "mixer/Mixer.h"
#include "models/creatures/GenesEncoder.h"
#include "store/slices/GenesStateReducer.h"
#include "ui/figures/FighterUIProvider.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/keys/CursorManager.h"

#include <fmt/format.h>

namespace {

/// Adds a living fighter in the middle of the screen, 100 pixels wide.
void AddFighter(const std::string& id) {
    auto* fighter = SceneObject::Create("fighter")->AddComponent<CommonFighterFigure>();
    fighter->GetTransform()->SetPosition(Stage::GetSize() / 2); // without a camera, units are pixels
    // The box reaches 50 pixels to each side of the middle. The cursor test relies on this when it
    // points 100 pixels to the right and expects to miss.
    fighter->GetObject()->AddComponent<Collider>()->size = {100, 100};
    FighterInfo state;
    state.id = id;
    state.hp = 100;
    fighter->SetFighterState(state);
}

TEST_F(HudTest, NameUpdatesMustMatchThePlayerAndLoseTheirMarkup) {
    const auto* hud = UIHelper::New<BattleHUD>("Battle/HUD", canvas);
    SceneObject* panel = LayoutUtil::FindDeep(hud->GetObject(), "leftPvPInfo");
    const auto* name = LayoutUtil::FindDeep(panel, "nameText")->GetComponent<Label>();
    panel->GetComponent<BattlePvPInfo>()->SetAddress(0, false, "0xa");
    // The panel is reused for a second player, so a late answer about the first one must no longer
    // change it.
    panel->GetComponent<BattlePvPInfo>()->SetAddress(0, false, "0xb");
    // Read after the second address is set, so the test doesn't depend on what the panel shows for
    // a player without a known name.
    const std::string before = name->GetText();
    SignalHub::Emit(ProfileNameChanged{"0xa", "Ann"});
    EXPECT_EQ(name->GetText(), before);
    // Names are chosen by players. If the tag reached the label, it could blow up the text, so
    // just the part between the tags may remain.
    SignalHub::Emit(ProfileNameChanged{"0xb", "<size=200>Ben</size>"});
    EXPECT_EQ(name->GetText(), "Ben");
}

TEST_F(HudTest, TowersShowTheirTeamNameAndOthersTheirOwn) {
    const auto* hud = UIHelper::New<BattleHUD>("Battle/HUD", canvas);
    SceneObject* panel = LayoutUtil::FindDeep(hud->GetObject(), "rightPvPInfo");
    const auto* name = LayoutUtil::FindDeep(panel, "nameText")->GetComponent<Label>();
    panel->GetComponent<BattlePvPInfo>()->SetAddress(1, true, "tower", "The Lighthouse");
    EXPECT_EQ(name->GetText(), "The Lighthouse");
    // The flag is true and a team name is given in both calls, so neither decides which text is
    // shown. The address does: "tower" gives way to the team name, while "#Player 2" is shown
    // itself.
    panel->GetComponent<BattlePvPInfo>()->SetAddress(1, true, "#Player 2", "#Team 2");
    EXPECT_EQ(name->GetText(), "#Player 2");
}

/// If the player watches strangers, the client hasn't loaded their tiers yet.
TEST_F(HudTest, UnknownTiersAreLoaded) {
    const auto* hud = UIHelper::New<BattleHUD>("Battle/HUD", canvas);
    SceneObject* panel = LayoutUtil::FindDeep(hud->GetObject(), "leftPvPInfo");
    const SceneObject* badge = LayoutUtil::FindDeep(panel, "iconTier");
    const auto show = [&](const std::string& player, const std::string& tier) {
        // The response has to be in place before SetAddress, which makes the panel ask for the
        // tier of a player it doesn't know.
        Reduce(StoreActions::RemoveData("nothing"), // sets the response to the next requests
               fmt::format(R"({{"items": [{{"clientID": "{}", "tier": "{}"}}]}})", player, tier));
        panel->GetComponent<BattlePvPInfo>()->SetAddress(0, false, player);
        // Gives the response a few frames to pass through the store and reach the badge.
        Run(0.1);
    };
    show("0xa", "gold-1");
    EXPECT_TRUE(badge->IsActive());
    EXPECT_EQ(badge->GetComponent<Image>()->GetSprite(), UIHelper::Assets().tierSprites->GetSprite("gold-1"));
    // The same panel has just shown a gold badge, so this also checks that the old sprite doesn't
    // stay visible for the next player.
    show("0xb", "of-a-later-season");
    EXPECT_FALSE(badge->IsActive()) << "there is no sprite for this tier";
}

TEST_F(HudTest, EachPanelShowsItsTeamsNumbers) {
    using namespace BattleEventId;
    const auto* hud = UIHelper::New<BattleHUD>("Battle/HUD", canvas);
    const auto find = [&](const char* panel) { return LayoutUtil::FindDeep(hud->GetObject(), panel); };
    const auto read = [](SceneObject* panel, const char* name) {
        return LayoutUtil::FindDeep(panel, name)->GetComponent<Label>()->GetText();
    };
    find("pveInfo")->SetActive(true);
    find("leftPvPInfo")->GetComponent<BattlePvPInfo>()->SetAddress(0, false, "0xa");
    find("rightPvPInfo")->GetComponent<BattlePvPInfo>()->SetAddress(1, false, "0xb");
    // Each event carries a different number, so a value in the wrong label or on the wrong side is
    // noticed. Team 0 gets 1 to 4 for energy, secret, hand and discard, and team 1 gets 5 to 8 in
    // the same order.
    int number = 1;
    for (const int team : {0, 1}) {
        for (const auto event :
             {OnUpdateEnergy, OnUpdateSecretCardCount, OnUpdateActiveCardCount, OnUpdateDiscardCardCount}) {
            BattleEventBus::Dispatch(event, TeamValueInfo{.teamNo = team, .value = number});
            ++number;
        }
    }
    number = 1;
    for (const char* panel : {"leftPvPInfo", "rightPvPInfo"}) {
        // The labels must be listed in the order of the events above, because the expected number
        // is just counted up again.
        for (const char* name : {"energy", "secret", "handCard", "discard"}) {
            EXPECT_EQ(read(find(panel), name), std::to_string(number)) << panel << " " << name;
            ++number;
        }
    }
    // Team 1 got 5 for its energy, 6 for its secret cards and 7 for its active cards, and this
    // panel shows the last of these.
    EXPECT_EQ(read(find("pveInfo"), "handCardCountText"), "7") << "the number of cards in the chimeras' hand";
}

/// A newer server may send buffs that this client doesn't know.
TEST_F(HudTest, HealthBarsShowKnownBuffsAndIgnoreOthers) {
    auto* bar = UIHelper::New<VexoHpSprite>(ViewNames::Components::VexoHpSprite, nullptr);
    // The bar itself only draws. This component listens to the battle's events for the fighter it
    // was given and passes them on.
    auto* follower = bar->GetObject()->AddComponent<CardBattleVexoHpBar>();
    FighterInfo fighter;
    fighter.id = "101";
    fighter.baseHp = fighter.hp = 100;
    follower->SetInfo(fighter, CharacterClass::bug, nullptr);
    const int known = BattleBuffs.size();
    // Runs from one below the valid kinds to three above them. With 10 known buffs these would be
    // the kinds -1 to 12, of which 0 to 9 may show an icon.
    for (int kind = -1; kind < known + 3; ++kind)
        BattleEventBus::Dispatch(BattleEventId::OnSetCharacterBuff,
                                 FighterBuffInfo{{"101", RustBattleState::PackBuff(kind, 1)}});
    int shown = 0;
    // Inactive icons may exist in the holder, so the visible ones are counted instead of the
    // children.
    for (const SceneObject* icon : LayoutUtil::FindDeep(bar->GetObject(), "buffHolder")->GetChildren())
        shown += icon->IsActive();
    EXPECT_EQ(shown, known);

    BattleEventBus::Dispatch(BattleEventId::OnSetVexoHP, FighterHpInfo{.vexoId = "101", .hp = 50});
    // The bar gets a second to reach its new width before it is measured.
    Run(1);
    const auto width = [&](const char* part) {
        return LayoutUtil::FindDeep(bar->GetObject(), part)->GetComponent<SpriteRenderer>()->GetSize().x;
    };
    EXPECT_NEAR(width("hpFillImage"), 0.469f, 0.001f) << "half of the fighter's health";
}

TEST_F(HudTest, ArtifactsDescribeTheirEffect) {
    LocalizationManager::Init(&LocalizationManager::GetPackagedTables, "en");
    // The id holds both the class and the level. Level 3 lasts 4 rounds but level 1 lasts 1, so
    // the number of rounds can't be taken from the level directly.
    EXPECT_EQ(ArtifactName("plant_lv3").GetEffectText(), "Changes one creature's class to Plant. Rounds: 4");
    EXPECT_EQ(ArtifactName("dusk_lv1").GetAimHint(), "Tap a creature: its class becomes Dusk. Rounds: 1");
}

/// Players who tap twice quickly don't want to open the fighter's cards.
TEST_F(HudTest, DoubleTapOnlyUsesTheArtifact) {
    AddFighter("101");
    auto* hud = UIHelper::New<BattleHUD>("Battle/HUD", canvas);
    std::vector<std::string> targets;
    // The vector collects each use, so a second use by the second tap would show up as a second
    // entry.
    hud->onUseArtifactToTargetEvent = {hud, [&](const std::string& id) { targets.push_back(id); }};
    // Puts the HUD into the state in which a tap on a fighter chooses the artifact's target.
    LayoutUtil::FindDeep(hud->GetObject(), "activatingArtifactView")->SetActive(true);
    Run(0.1);
    Tap(Stage::GetSize() / 2);
    // No time is run between the two taps. The second must neither use the artifact again nor
    // count as an ordinary tap on the fighter.
    Tap(Stage::GetSize() / 2);
    EXPECT_EQ(targets, std::vector<std::string>{"101"});
    EXPECT_FALSE(UIManager::Instance()->GetCurrentView());
    // Half a second is enough for the next tap to count as a new intention.
    Run(0.5);
    Tap(Stage::GetSize() / 2);
    EXPECT_TRUE(UIManager::Instance()->GetCurrentView()) << "a later tap opens the fighter's cards";
}

TEST_F(HudTest, HandCursorShowsOnlyOverFighters) {
    AddFighter("101");
    UIHelper::New<BattleHUD>("Battle/HUD", canvas);
    Run(0.1);
    const auto getCursorAt = [](Vec2 position) {
        Move(position, 0);
        // The cursor is updated in a frame, not by the movement itself.
        Run(0.1);
        return CursorManager::Instance()->GetCursor();
    };
    const Vec2 middle = Stage::GetSize() / 2;
    EXPECT_EQ(getCursorAt(middle), CursorType::hand);
    EXPECT_EQ(getCursorAt(middle + Vec2{100, 0}), CursorType::arrow);
}

TEST_F(HudTest, FaceAppearsOnceTheGenesAreKnown) {
    Mixer::Init();
    const auto factory = std::make_shared<BattleObjectFactory>();
    factory->AddProvider(std::make_unique<FighterUIProvider>());
    // The avatar gets its figures from this factory, so it has to be registered before genes
    // arrive.
    Locator<BattleObjectFactory>::Set(factory);
    auto* avatar = UIHelper::New<BattleAvatarController>(ViewNames::Avatars::FighterAlly, canvas);
    avatar->SetInfo("101", "", true);
    const auto countFaces = [&] { return avatar->GetComponentsInChildren<SkeletonFigure>().size(); };
    // Declared outside the lambda so that the creatures add up: the second call restores the genes
    // of both 102 and 101.
    GenesData genes;
    const auto learn = [&](int creature) {
        VexoBodyStructure body;
        body.characterClass = CharacterClass::bird;
        for (VexoPartStructure& part : body.parts) part.groups[0] = {CharacterClass::bird, 2};
        genes.vexos[creature] = GenesEncoder::Write(body);
        Restore<GenesStateReducer>(JsonRecord::ToText(genes));
    };
    learn(102);
    // The genes of another creature must not give this avatar a face.
    EXPECT_EQ(countFaces(), 0u);
    learn(101);
    EXPECT_EQ(countFaces(), 1u);
    learn(103);
    // The store changes once more, but the avatar already has its face and must not add a second
    // one.
    EXPECT_EQ(countFaces(), 1u);
    // The locator is static and would otherwise hand this factory to later tests.
    Locator<BattleObjectFactory>::Set(nullptr);
}

/// The mark stays until all marks are cleared.
TEST_F(HudTest, ChainMarkShowsOnTheNamedCard) {
    auto* slot = UIHelper::New<CardWithChain>("Battle/CardWithChain", canvas);
    const SceneObject* mark = LayoutUtil::FindDeep(slot->GetObject(), "chainGO");
    slot->cardId = "7";
    BattleEventBus::Dispatch(BattleEventId::OnMarkChainCard, std::string("8"));
    EXPECT_FALSE(mark->IsActive());
    BattleEventBus::Dispatch(BattleEventId::OnMarkChainCard, std::string("7"));
    EXPECT_TRUE(mark->IsActive());
    BattleEventBus::Dispatch(BattleEventId::OnClearChainCardAll);
    EXPECT_FALSE(mark->IsActive());
    // Once the slot is hidden, even the id that matched before must not bring the mark back.
    slot->Hide();
    BattleEventBus::Dispatch(BattleEventId::OnMarkChainCard, std::string("7"));
    EXPECT_FALSE(mark->IsActive());
}

} // namespace
