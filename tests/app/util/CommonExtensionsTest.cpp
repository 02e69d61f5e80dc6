/*
 * Checks the small helpers for labels, buttons, lists, components, reused views, rectangles and
 * object trees. Many of them promise to tolerate missing or destroyed objects, so the tests call
 * them again after destroying what they worked on. Most tests build a tiny scene, call a helper
 * and compare the visible result, such as a label's text or the names of active children. The
 * fixture switches to test time and shuts the engine down afterwards, so frames only pass where a
 * test runs them.
 */
#include "app/util/CommonExtensions.h"

#include "app/util/CommonUtil.h"
#include "app/util/LayoutUtil.h"
#include "app/util/ValueChangeUtil.h"
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace {

using testing::ElementsAre;

struct Creature {
    int id = 0;
    int hp = 0;
    int speed = 0;
    int skill = 0;
    int morale = 0;
};

class CommonExtensionsTest : public testing::Test {
protected:
    void SetUp() override { Clock::UseTestTime(); }
    void TearDown() override { Frame::Shutdown(); }
};

TEST_F(CommonExtensionsTest, AbbreviatesNumbers) {
    const Ref<Label> label = SceneObject::CreateRect("label")->AddComponent<Label>();
    // The value keeps its own type on the way to SetText, because the type decides the format:
    // 12,345,678 is written out as an unsigned integer but becomes "12M" as a double.
    const auto shown = [&](auto value) {
        CommonExtensions::SetText(label, value);
        return label->GetText();
    };
    EXPECT_EQ(shown(9'999'999), "9,999,999");
    EXPECT_EQ(shown(10'000'000), "10M");
    // Millions are cut off, not rounded: 1,234,567,890 holds 1,234 whole millions, and the
    // remaining 567,890 are dropped.
    EXPECT_EQ(shown(std::int64_t(1'234'567'890)), "1,234M");
    // Negative numbers are written out, however large they are.
    EXPECT_EQ(shown(-12'345'678), "-12,345,678");
    EXPECT_EQ(shown(std::uint64_t(12'345'678)), "12,345,678");
    EXPECT_EQ(shown(2.5f), "2.50");
    // Two decimals would give "3.00", and decimals that are all zero are left out.
    EXPECT_EQ(shown(3.004), "3");
    EXPECT_EQ(shown(12'345'678.0), "12M");
    EXPECT_EQ(shown("12345678"), "12345678");
}

TEST_F(CommonExtensionsTest, IgnoresDestroyedObjects) {
    const Ref<Button> button = SceneObject::CreateRect("button")->AddComponent<Button>();
    int clicks = 0;
    const Callback<> count = [&] { ++clicks; };
    CommonExtensions::SetOnClick(button, count);
    // The same callback is set twice but may run only once per click. Both calls and the removal
    // use one Callback object, so that it can be recognised.
    CommonExtensions::SetOnClick(button, count);
    button->onClick();
    EXPECT_EQ(clicks, 1);
    CommonExtensions::RemoveOnClick(button, count);
    button->onClick();
    EXPECT_EQ(clicks, 1);

    CommonExtensions::SetActive(button, false);
    EXPECT_FALSE(CommonExtensions::IsActive(button));
    // From here on the reference is empty, and each of the following setters must do nothing
    // instead of failing.
    button->GetObject()->DestroyNow();
    CommonExtensions::SetActive(button, true);
    CommonExtensions::SetInteractable(button, true);
    CommonExtensions::SetOnClick(button, count);
    CommonExtensions::SetText(Ref<Label>(), 5);
    EXPECT_FALSE(CommonExtensions::IsActive(button));

    Log::Capture log;
    // Unlike the setters, GetRect logs a message, since its empty result could be mistaken for a
    // real rectangle.
    EXPECT_EQ(CommonExtensions::GetRect(button), Rect());
    EXPECT_TRUE(log.Contains("GetRect"));
}

TEST_F(CommonExtensionsTest, UpdatesSortsAndSearchesLists) {
    std::vector<Creature> list = {{1, 5}, {2, 9}, {3, 7}};
    // Items are compared by id alone, so {2, 1} counts as present and creature 2 keeps its 9 hp.
    EXPECT_FALSE(CommonExtensions::AddIfNotExist(list, {2, 1}, &Creature::id));
    EXPECT_TRUE(CommonExtensions::AddIfNotExist(list, {4, 1}, &Creature::id));
    // Id 1 exists, so its hp changes from 5 to 6; id 5 in the next call is new and is appended.
    CommonExtensions::Upsert(list, {1, 6}, &Creature::id);
    CommonExtensions::Upsert(list, {5, 2}, &Creature::id);
    std::vector<int> words = {1};
    EXPECT_FALSE(CommonExtensions::AddIfNotExist(words, 1));

    // Sorts the shared list itself, so the checks further down see the order that the last call
    // left behind.
    const auto order = [&](CommonExtensions::SortStat stat) {
        std::ranges::sort(list, [&](const Creature& a, const Creature& b) {
            return CommonExtensions::CompareByStat(a, b, stat);
        });
        std::vector<int> ids;
        for (const Creature& one : list) ids.push_back(one.id);
        return ids;
    };
    // The hp values are now 9, 7, 6, 2 and 1, highest first.
    EXPECT_THAT(order(CommonExtensions::SortStat::Health), ElementsAre(2, 3, 1, 5, 4));
    // A Creature has no level, and the result is by descending id.
    EXPECT_THAT(order(CommonExtensions::SortStat::Level), ElementsAre(5, 4, 3, 2, 1));

    EXPECT_EQ(CommonExtensions::GetOrDefault(list, 0).id, 5);
    // Indexes below zero or past the end give a default Creature, whose id is 0.
    EXPECT_EQ(CommonExtensions::GetOrDefault(list, -1).id, 0);
    EXPECT_EQ(CommonExtensions::GetOrDefault(list, 5).id, 0);
    const OrderedMap<std::string, int> map = {{"a", 1}};
    EXPECT_EQ(CommonExtensions::GetOrDefault(map, "a"), 1);
    EXPECT_EQ(CommonExtensions::GetOrDefault(map, "b", 7), 7);

    const Creature* slowest = CommonExtensions::MinBy(list, &Creature::hp);
    ASSERT_TRUE(slowest);
    // Creature 4 has the lowest hp, which is 1.
    EXPECT_EQ(slowest->id, 4);
    EXPECT_FALSE(CommonExtensions::MinBy(std::vector<Creature>(), &Creature::hp));
    // A key of INT_MAX is never chosen, so a list with no other keys gives null, just as an empty
    // list does.
    EXPECT_FALSE(CommonExtensions::MinBy(list, [](const Creature&) { return INT_MAX; }));
    // Duplicates are dropped and the order of first appearance is kept.
    EXPECT_THAT(CommonExtensions::ToHashSet(std::vector{3, 1, 3, 2, 1}), ElementsAre(3, 1, 2));
}

TEST(ValueChangeUtilTest, ReportsChanges) {
    int number = 5;
    EXPECT_FALSE(ValueChangeUtil::SetIfChanged(number, 5));
    EXPECT_TRUE(ValueChangeUtil::SetIfChanged(number, 6));
    EXPECT_EQ(number, 6);

    std::vector<int> list = {1, 2, 3};
    // The result tells whether the size was right already. Growing from 3 to 5 appends zeros,
    // shrinking to 2 cuts the end, and both return false.
    EXPECT_FALSE(ValueChangeUtil::CorrectArray(list, 5));
    EXPECT_THAT(list, ElementsAre(1, 2, 3, 0, 0));
    EXPECT_FALSE(ValueChangeUtil::CorrectArray(list, 2));
    EXPECT_TRUE(ValueChangeUtil::CorrectArray(list, 2));
    EXPECT_THAT(list, ElementsAre(1, 2));
}

class Entry : public Component {
public:
    std::string word;
};

TEST_F(CommonExtensionsTest, AddsDisablesAndRemovesComponents) {
    SceneObject* object = SceneObject::Create("object");
    const Ref<Entry> entry = CommonExtensions::GetOrAddComponent<Entry>(object);
    // A component may stand for its object here, and the existing Entry is returned instead of a
    // second one.
    EXPECT_EQ(CommonExtensions::GetOrAddComponent<Entry>(entry), entry);
    EXPECT_EQ(CommonExtensions::DisableComponent<Entry>(object), entry);
    EXPECT_FALSE(entry->IsEnabled());

    int answers = 0;
    // The callback belongs to the entry, so it must fall silent once that component is removed.
    // That is why the count stays at 1 after the second call.
    const Callback<int> answered(entry.Get(), [&] { ++answers; });
    CommonExtensions::SafeInvoke(answered, 1);
    EXPECT_TRUE(CommonExtensions::RemoveComponent<Entry>(entry));
    EXPECT_FALSE(entry);
    CommonExtensions::SafeInvoke(answered, 1);
    EXPECT_EQ(answers, 1);

    EXPECT_FALSE(CommonExtensions::RemoveComponent<Entry>(object));
    EXPECT_FALSE(CommonExtensions::DisableComponent<Entry>(object));
    EXPECT_FALSE(CommonExtensions::GetComponentSafe<Entry>(entry));
}

TEST_F(CommonExtensionsTest, ShowsItemsWithReusedCopies) {
    auto* original = SceneObject::Create("entry", SceneObject::Create("list"))->AddComponent<Entry>();
    std::vector<Ref<Entry>> cache;
    // Returns the words of the active children in their order under the parent. The original is a
    // child too, so if it stayed active, its empty word would add an extra space.
    const auto show = [&](const std::vector<std::string>& words, bool destroysSurplus = false) {
        CommonUtil::ShowCachedViews(
            original, words, cache,
            [](Entry& entry, const std::string& word, int index) {
                entry.word = word + std::to_string(index);
            },
            destroysSurplus);
        std::string shown;
        for (SceneObject* child : original->GetObject()->GetParent()->GetChildren()) {
            if (child->IsActive()) shown += child->GetComponent<Entry>()->word + " ";
        }
        return shown;
    };
    EXPECT_EQ(show({"a", "b", "c"}), "a0 b1 c2 ");
    const Ref<Entry> second = cache[1];
    // The two surplus copies are hidden but stay in the cache, which is why the next call shows
    // the same object at index 1 again.
    EXPECT_EQ(show({"d"}), "d0 ");
    EXPECT_EQ(show({"a", "b", "c"}), "a0 b1 c2 ");
    EXPECT_EQ(cache[1], second);
    cache[0]->GetObject()->DestroyNow();
    // The new copy must also take the first place among its siblings, or the text would read "y1
    // z2 x0 ".
    EXPECT_EQ(show({"x", "y", "z"}), "x0 y1 z2 ") << "a destroyed copy is replaced";
    show({"d"}, true);
    EXPECT_EQ(cache.size(), 1u);
    EXPECT_EQ(show({}), "");

    std::vector<Ref<SceneObject>> dots;
    const auto sumUp = [&](int count) {
        int sum = 0;
        CommonUtil::ShowCachedViews(original->GetObject(), count, dots,
                                    [&](SceneObject&, int number) { sum += number; });
        return sum;
    };
    // The indexes run from 0, so four items give 0 + 1 + 2 + 3 = 6, and the hundred items below
    // give 4950. A negative count shows nothing.
    EXPECT_EQ(sumUp(4), 6);
    EXPECT_EQ(dots.size(), 4u);
    EXPECT_EQ(sumUp(-1), 0);
    EXPECT_EQ(sumUp(std::numeric_limits<int>::max()), 4950) << "no more than a hundred";
}

TEST_F(CommonExtensionsTest, ChangingAnchorsKeepsTheRectangle) {
    SceneObject* parent = SceneObject::CreateRect("parent");
    parent->GetRectTransform()->SetSize({400, 200});
    RectTransform& rect = *SceneObject::CreateRect("child", parent)->GetRectTransform();
    rect.SetSize({100, 50});
    const Rect place = rect.GetWorldRect();

    LayoutUtil::SetPivotKeepPosition(rect, {0, 1});
    // The pivot moves from the centre to the top left corner, half of 100 to the left and half of
    // 50 up, and the position follows it to keep the rectangle in place.
    EXPECT_EQ(rect.GetAnchoredPosition(), (Vec2{-50, 25}));
    EXPECT_EQ(rect.GetWorldRect(), place);
    // These anchors span the parent's width and half its height, so offsets and size have to be
    // recalculated for the rectangle to stay.
    LayoutUtil::SetAnchorsKeepRect(rect, {0, 0}, {1, 0.5f});
    EXPECT_EQ(rect.GetWorldRect(), place);
}

TEST_F(CommonExtensionsTest, FindsAndVisitsObjectsInTrees) {
    SceneObject* root = SceneObject::Create("root");
    SceneObject* a = SceneObject::Create("a", root);
    SceneObject* b = SceneObject::Create("b", root);
    SceneObject* deep = SceneObject::Create("x", SceneObject::Create("c", a));
    SceneObject* near = SceneObject::Create("x", b);
    EXPECT_EQ(LayoutUtil::FindDeep(root, "x"), deep) << "the first child's tree is searched first";
    EXPECT_EQ(LayoutUtil::FindDeep(root, "b/x"), near);
    EXPECT_EQ(LayoutUtil::FindDeep(root, "y"), nullptr);
    EXPECT_EQ(LayoutUtil::FindDeep(nullptr, "x"), nullptr);

    std::string names;
    LayoutUtil::ForeachChildrenRecursive(*root, [&](SceneObject& one) { names += one.name; });
    // Each object comes before its children, and the root itself isn't visited.
    EXPECT_EQ(names, "acxbx");
    int count = 0;
    LayoutUtil::ForeachChildren(*root, [&](SceneObject& one) {
        // Destroying the visited child changes the list of children during the walk, and b must
        // still be reached.
        one.DestroyNow();
        ++count;
    });
    EXPECT_EQ(count, 2);
}

TEST_F(CommonExtensionsTest, RebuildsLayoutsWithinTwoFrames) {
    auto* host = SceneObject::CreateRect("host")->AddComponent<Entry>();
    int done = 0;
    const Callback<> count = [&] { ++done; };
    LayoutUtil::RebuildLayout_ForChildren(host, host->GetRectTransform(), count);
    Frame::Run(0.1);
    EXPECT_EQ(done, 0);
    Frame::Run(0.1);
    EXPECT_EQ(done, 1);
    host->GetObject()->SetActive(false);
    // An inactive host can't wait for frames, so the callback runs at once, as it does without a
    // host. Both calls count before any frame passes, which makes 3.
    LayoutUtil::RebuildLayout_ForChildren(host, host->GetRectTransform(), count);
    LayoutUtil::RebuildLayout_ForChildren(nullptr, nullptr, count);
    EXPECT_EQ(done, 3);
}

} // namespace
