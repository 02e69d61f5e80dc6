/*
 * Checks the floating texts of a battle: how they move and fade, that they don't cover each other,
 * and how their words, numbers, icons and fonts are chosen. Tests spawn texts through the manager,
 * run the stage and look at the manager's active child objects. Finished texts stay there as
 * inactive children and are used again. The order of the children is the drawing order: a new
 * number goes to the back of the list and a new word to the front, which is how tests find the
 * text they have just spawned.
 */
#include "StageTest.h"
#include "battle/presentation/texts/BattleTextSprite.h"
#include "battle/presentation/texts/DefaultBattleFontManager.h"
#include "battle/presentation/texts/DefaultBattleTextManager.h"
#include "engine/stage/WorldText.h"

#include <algorithm>

using testing::FloatNear;

namespace {

constexpr Color Red = {1, 0, 0, 1};

class BattleTextsTest : public StageTest {
protected:
    void SetUp() override {
        StageTest::SetUp();
        Locator<IBattleFontManager>::Set(DefaultBattleFontManager::Instance());
        texts = DefaultBattleTextManager::Instance();
    }
    void TearDown() override {
        Locator<IBattleFontManager>::Set(nullptr);
        StageTest::TearDown();
    }

    // Leaves out the template and finished texts, which are inactive. A text that still waits for
    // its delay is active and therefore included.
    std::vector<SceneObject*> GetShown() const {
        std::vector<SceneObject*> shown = texts->GetObject()->GetChildren();
        std::erase_if(shown, [](const SceneObject* one) { return !one->IsActive(); });
        return shown;
    }
    static const WorldText& LettersOf(const SceneObject& text) {
        return *text.Find("msgText")->GetComponent<WorldText>();
    }

    /// Returns the area that a text covers, or an empty one if it's hardly visible.
    static Rect RoomOf(const SceneObject& text) {
        // The area is centred on the text's position and follows its current scale, so it grows
        // and shrinks with the animation.
        const WorldText& letters = LettersOf(text);
        // An empty area can't cover anything, so a text may pass over one that has almost faded.
        if (letters.GetColor().a < 0.35f) return {};
        const Transform& place = *text.GetTransform();
        const Vec2 size = letters.Measure(letters.GetText()) * place.GetLocalScale().y;
        const Vec2 corner = place.GetPosition() - size / 2;
        return {corner.x, corner.y, size.x, size.y};
    }
    /// Runs for `seconds`, and returns for how long any text was covered by more than a fifth.
    double WatchCovered(double seconds) const {
        // Every overlapping pair adds 0.02 s per step, so two pairs in the same step add 0.04 s.
        double covered = 0;
        for (double time = 0; time < seconds; time += 0.02) {
            Frame::Run(0.02);
            const auto shown = GetShown();
            for (std::size_t i = 0; i < shown.size(); ++i) {
                for (std::size_t k = 0; k < i; ++k) {
                    if (IsCovered(RoomOf(*shown[i]), RoomOf(*shown[k]))) covered += 0.02;
                }
            }
        }
        return covered;
    }
    // Compares the overlap with the smaller text. For areas of 2 and 1, an overlap of 0.25 is more
    // than 0.2 x 1 and counts. Two empty areas give 0 > 0, which is false.
    static bool IsCovered(const Rect& one, const Rect& other) {
        const auto getArea = [](const Rect& rect) { return rect.width * rect.height; };
        return getArea(one.Intersect(other)) > 0.2f * std::min(getArea(one), getArea(other));
    }

    Ref<DefaultBattleTextManager> texts;
};

TEST_F(BattleTextsTest, TextsMoveByTheirModeAndDisappear) {
    struct Moment {
        double time;
        float alpha;
        float height; ///< above the starting position
    };
    // `length` is the time after which the text must be gone, and the times of the moments count
    // from its start.
    struct Case {
        BattleTextMode mode;
        double length;
        std::vector<Moment> moments;
    };
    // Numbers jump to above the HP bar. Words cover three quarters of their way in half of the time.
    const Case cases[] = {
        {BattleTextMode::PunchUp, 2, {{0, 0, 0}, {1, 0.5f, 1.5f}}},
        {BattleTextMode::Jump, 1, {{0, 1, 0}, {0.5, 1, 1.5f}, {0.8, 1, 1.28f}}},
        {BattleTextMode::Explode, 1, {{0, 1, 0}, {0.5, 1, 1.41f}}},
        {static_cast<BattleTextMode>(7), 2, {{0, 0, 0}, {1, 0.5f, 1.5f}}},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(static_cast<int>(one.mode));
        texts->SpawnText("57", Red, {3, 1}, one.mode);
        ASSERT_EQ(GetShown().size(), 1u);
        const SceneObject& text = *GetShown()[0];
        double time = 0;
        for (const Moment& moment : one.moments) {
            // Moments are absolute times, so only the difference from the last one is run.
            Run(moment.time - time);
            time = moment.time;
            EXPECT_THAT(LettersOf(text).GetColor().a, FloatNear(moment.alpha, 0.06f)) << time;
            EXPECT_THAT(text.GetTransform()->GetPosition().y, FloatNear(1 + moment.height, 0.15f)) << time;
        }
        // Stops 0.1 s before the end, and the next run goes 0.1 s past it. A jump was last checked
        // at 0.8 s, so it is looked at again at 0.9 s, still there, and at 1.1 s, gone.
        Run(one.length - time - 0.1);
        EXPECT_EQ(GetShown().size(), 1u);
        Run(0.2);
        EXPECT_TRUE(GetShown().empty());
    }
    EXPECT_EQ(texts->GetObject()->GetChildren().size(), 2u) << "the template and one reused text";
}

TEST_F(BattleTextsTest, DelayedTextsStayHiddenAndArentReused) {
    texts->SpawnText("late", Red, {0, 0}, BattleTextMode::PunchUp, 0.5f);
    const SceneObject* late = GetShown()[0];
    Run(0.45);
    // The text is active during its delay and hidden only by its alpha.
    EXPECT_EQ(LettersOf(*late).GetColor().a, 0);
    // The waiting text mustn't be taken for a free one, or the number would replace its letters.
    texts->SpawnText("57", Red, {0, 0}, BattleTextMode::Jump);
    EXPECT_EQ(GetShown().size(), 2u);
    EXPECT_EQ(LettersOf(*GetShown().back()).GetText(), "57") << "the number covers the word";
    EXPECT_EQ(LettersOf(*late).GetText(), "late");
    Run(0.8);
    EXPECT_GT(LettersOf(*late).GetColor().a, 0.5f) << "the word follows once the number has been read";
}

TEST_F(BattleTextsTest, WordsAndNumbersDontOverlap) {
    SceneObject* fighter = SceneObject::Create("fighter");
    fighter->GetTransform()->SetPosition({2.6f, -0.9f});
    const Vec2 head = {2.4f, 1};
    const Vec2 bar = {2.4f, 1.7f};
    // A counter-attack: the first damage, the word "Counter", a word from the card, and the second damage.
    texts->SpawnText("125", Red, head, BattleTextMode::Jump);
    double covered = WatchCovered(0.05);
    // The counter word gets its position from the fighter, while the other texts are placed by the
    // test.
    texts->SpawnCounter(*fighter);
    covered += WatchCovered(0.4);
    texts->SpawnText("Poison", Red, bar, BattleTextMode::PunchUp);
    // This number belongs to the other fighter, further to the left.
    texts->SpawnText("30", Red, {0.4f, 1}, BattleTextMode::Jump);
    covered += WatchCovered(4);
    // Allows about seven steps of 0.02 s in which one pair overlaps.
    EXPECT_LT(covered, 0.15) << "counter";
    // A double hit whose card has a word.
    texts->SpawnText("60", Red, head, BattleTextMode::Jump);
    // Assigned, not added, so that the second scene is measured on its own. The four seconds
    // before it let the texts of the first one disappear.
    covered = WatchCovered(0.1);
    texts->SpawnText("Double hit", Red, bar, BattleTextMode::PunchUp, 0.05f);
    covered += WatchCovered(0.15);
    texts->SpawnText("65", Red, head, BattleTextMode::Jump);
    covered += WatchCovered(4);
    EXPECT_LT(covered, 0.15) << "double hit";
}

TEST_F(BattleTextsTest, WordsStayReadableDuringASeriesOfHits) {
    const Vec2 head = {2.4f, 1}, bar = {2.4f, 1.7f};
    texts->SpawnText("Double hit", Red, bar, BattleTextMode::PunchUp);
    const SceneObject* word = GetShown()[0];
    double read = 0, last = 0;
    for (double time = 0; time < 3; time += 0.05) {
        // Spawns a number on every sixth step, or every 0.3 s. Adding 0.5 rounds to the nearest
        // step, as the summed time isn't exact: 0.3 x 20 + 0.5 = 6.5 becomes 6.
        if (static_cast<int>(time * 20 + 0.5) % 6 == 0)
            texts->SpawnText("60", Red, head, BattleTextMode::Jump);
        Run(0.05);
        // The object may be given to another text once the word is done, so the letters are
        // compared as well.
        if (!word->IsActive() || LettersOf(*word).GetText() != "Double hit") break;
        if (LettersOf(*word).GetColor().a > 0.5f) {
            read += 0.05;
            last = time;
        }
    }
    // The word must be readable for a while in spite of the numbers, but mustn't be put off until
    // the hits end.
    EXPECT_GT(read, 0.4);
    EXPECT_LT(last, 2);
}

TEST_F(BattleTextsTest, NumbersOfNeighboursDontOverlap) {
    for (int round = 0; round < 20; ++round) {
        // The fighters are 1.4 apart. Numbers may drift sideways, but must keep more than half of
        // that distance.
        for (const float x : {2.6f, 4.0f, 5.4f}) texts->SpawnText("245", Red, {x, 0}, BattleTextMode::Jump);
        // Close to the end of the jump, which lasts 1 s. The 0.2 s at the end of the round take it
        // past that, so each round begins without old numbers.
        Run(0.95);
        std::vector<float> places;
        for (const SceneObject* text : GetShown()) places.push_back(text->GetTransform()->GetPosition().x);
        ASSERT_EQ(places.size(), 3u);
        std::ranges::sort(places);
        EXPECT_GT(std::min(places[1] - places[0], places[2] - places[1]), 0.7f) << round;
        Run(0.2);
    }
}

TEST_F(BattleTextsTest, NumbersStayAboveTheirFighter) {
    for (const float x : {-4.0f, 2.6f}) {
        texts->SpawnText("57", Red, {x, 2}, BattleTextMode::Jump);
        Run(0.5);
        EXPECT_THAT(GetShown()[0]->GetTransform()->GetPosition().x, FloatNear(x, 0.5f));
        // Together with the 0.5 s above this exceeds the length of a jump, so the first shown text
        // in the next round is the new one.
        Run(0.6);
    }
}

TEST_F(BattleTextsTest, WordsFromTheSamePositionAppearInTurn) {
    const SceneObject* fighter = SceneObject::Create("fighter");
    // All three are spawned at the same moment and place, so only the manager can keep them apart.
    for (int i = 0; i < 3; ++i) texts->SpawnMissed(*fighter);
    Run(1.1);
    std::vector<float> heights;
    for (const SceneObject* text : GetShown()) heights.push_back(text->GetTransform()->GetPosition().y);
    ASSERT_EQ(heights.size(), 3u);
    std::ranges::sort(heights);
    EXPECT_GT(std::min(heights[1] - heights[0], heights[2] - heights[1]), 0.3f);
}

TEST_F(BattleTextsTest, NumbersAreLargerThanTheWordBeforeThem) {
    // A number after a word gets its own line and a larger size. A number without a word loses its
    // leading space, and text without a number stays as it is.
    const std::pair<const char*, const char*> cases[] = {
        {" 45", "45"},
        {"CRITICAL 120", "<size=65%>CRITICAL</size>\n<size=145%>120</size>"},
        {"Attack up", "Attack up"},
    };
    for (const auto& [given, shown] : cases) {
        texts->SpawnText(given, Red, {0, 0}, BattleTextMode::Jump);
        EXPECT_EQ(LettersOf(*GetShown().back()).GetText(), shown);
    }
}

TEST_F(BattleTextsTest, TextsShowWithoutAMissingIcon) {
    // Makes the lookup of this one icon fail. Only the icon object is switched off then, and the
    // word still appears.
    sheets->missing = "effect-icon/none";
    for (const bool isThere : {true, false}) {
        texts->SpawnTextWithIcon(isThere ? "effect-icon/stun" : "effect-icon/none", "Stun", Red, {0, 0},
                                 BattleTextMode::PunchUp);
        const SceneObject& text = *GetShown().front(); // new words are drawn behind older ones
        EXPECT_EQ(text.Find("iconImage")->IsActive(), isThere);
        EXPECT_EQ(LettersOf(text).GetText(), "Stun");
    }
}

TEST_F(BattleTextsTest, FontsAreFoundByIndexAndName) {
    auto& fonts = *DefaultBattleFontManager::Instance();
    fonts.defaultFonts = {{.name = "plain"}, {.name = "heavy"}, {.name = "thin"}};
    EXPECT_EQ(fonts.GetFont(1)->name, "heavy");
    // Names are compared without regard to case.
    EXPECT_EQ(fonts.GetFont("HEAVY")->name, "heavy");
    // An index out of range and an unknown name both lead to the first font.
    for (const auto* other : {fonts.GetFont(-1), fonts.GetFont(5), fonts.GetFont("none")})
        EXPECT_EQ(other->name, "plain");
    // Without any fonts there is no first one to fall back to, so the result is null and texts
    // have to cope with that.
    fonts.defaultFonts.clear();
    EXPECT_EQ(fonts.GetFont("plain"), nullptr);
    texts->SpawnText("57", Red, {0, 0}, BattleTextMode::Jump); // in the font of its layout
    EXPECT_EQ(GetShown().size(), 1u);
}

} // namespace
