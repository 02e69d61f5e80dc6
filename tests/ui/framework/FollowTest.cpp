/*
 * Checks how views are refilled when responses change the store, and how a view's payload is read.
 * A view that follows a response type is filled once at the start, then at most once a frame while
 * it's active; changes it missed while inactive are made up for later. Change() raises the store's
 * event directly, so no server is involved.
 */
#include "ui/framework/Follow.h"

#include "UITest.h"
#include "engine/core/Frame.h"
#include "engine/core/Reflect.h"
#include "store/DataStore.h"
#include "ui/framework/ViewOf.h"

#include <gmock/gmock.h>

namespace {

struct Tea : ResponseData {
    std::string_view GetName() const override { return "Tea"; }
};
struct Cake : ResponseData {
    std::string_view GetName() const override { return "Cake"; }
};

/// Simulates a response that has changed the slice.
template <class Data>
void Change() {
    DataStore::eventStateChange(std::make_shared<Data>(), std::make_shared<Data>());
}

struct TableData {
    int seats = 2;
    // Throws if the list is empty or its first text isn't a number.
    static TableData FromLink(const std::vector<std::string>& texts) { return {std::stoi(texts.at(0))}; }
};

} // namespace

/// Counts how often it was filled, and keeps the data with which it was shown.
class TableView : public ViewOf<TableData> {
public:
    int fillings = 0;
    int seats = 0;

protected:
    void OnFirstFrame() override {
        Follow<Tea>(this, [this] { ++fillings; });
    }
    void OnBeforeShow(const TableData& data) override { seats = data.seats; }
};
REFLECT(TableView, BaseUIView) {}

namespace {

class FollowTest : public UITest {
protected:
    static TableView& Lay() {
        auto* view = SceneObject::CreateRect("table")->AddComponent<TableView>();
        // Following starts in OnFirstFrame(), so the view needs a frame before it can be tested.
        Frame::Run(0.02);
        return *view;
    }
};

TEST_F(FollowTest, FillsActiveViewsOnceAFrame) {
    std::vector<TableView*> closed;
    for (int i = 0; i < 60; ++i) {
        closed.push_back(&Lay());
        EXPECT_EQ(closed.back()->fillings, 1) << "at once";
        closed.back()->GetObject()->SetActive(false);
    }
    TableView& open = Lay();
    // Three changes in one frame make a single filling, and Cake isn't followed: 1 at the start +
    // 1 = 2.
    for (int i = 0; i < 3; ++i) Change<Tea>();
    Change<Cake>();
    Frame::Run(0.02);
    EXPECT_EQ(open.fillings, 2);
    for (TableView* view : closed) EXPECT_EQ(view->fillings, 1);

    // Once active again, a view shows the latest data.
    closed[7]->GetObject()->SetActive(true);
    Frame::Run(0.02);
    EXPECT_EQ(closed[7]->fillings, 2);
    // A second frame shows that the missed changes are made up for once, not again and again.
    Frame::Run(0.02);
    EXPECT_EQ(closed[7]->fillings, 2);
}

TEST_F(FollowTest, DataOfTheWrongTypeIsLogged) {
    const Log::Capture log;
    EXPECT_EQ(ReadPayload<TableData>(TableData{4}, "The table").seats, 4);
    // An empty payload is allowed and isn't logged, unlike one of the wrong type.
    EXPECT_EQ(ReadPayload<TableData>({}, "The table").seats, 2) << "the default";
    EXPECT_EQ(ReadPayload<TableData>(std::vector<std::string>{"6"}, "The table").seats, 6) << "from a link";
    EXPECT_EQ(log.Text(), "");
    // A plain text isn't a link's list of texts, so it isn't parsed: the result is the default of
    // 2, not 4.
    EXPECT_EQ(ReadPayload<TableData>("4", "The table").seats, 2);
    EXPECT_THAT(log.Text(), testing::HasSubstr("The table takes a "));
    EXPECT_THAT(log.Text(), testing::HasSubstr("TableData, but was given a "));
}

} // namespace
