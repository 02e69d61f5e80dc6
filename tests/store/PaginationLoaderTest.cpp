/*
 * Tests the loader that requests a list page by page and tells its callers about each page and
 * about the end. `NamesLoader` builds the requests, a middleware in the fixture answers them from
 * `answers` and notes their ranges in `asked`, and `NamesReducer` appends the pages to the slice.
 * The loader needs frames to get on, so the tests run frames before they look at `story` or
 * `errors`.
 */
#include "store/PaginationLoader.h"

#include "../engine/platform/FreshFolder.h"
#include "engine/core/Clock.h"
#include "engine/core/Frame.h"
#include "engine/core/Reflect.h"
#include "models/PagedResponse.h"
#include "store/actions/StoreActionType.h"
#include "store/slices/Reducers.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

struct Names : PagedResponse {
    std::string_view GetName() const override { return "Names"; }

    std::vector<std::string> items;
};

/// Appends each page to the slice.
class NamesReducer : public StateSliceReducer {
public:
    // The name must equal what `NamesLoader::GetSliceName` returns, since that ties the loader to
    // this slice.
    NamesReducer()
        : StateSliceReducer("names", std::make_shared<Names>()) {}

    Slice Reduce(const Slice& old, StoreAction& action) override {
        const auto page = JsonRecord::Read<Names>(action.answer);
        if (!page) return old;
        // A copy is extended because listeners may still hold the old slice.
        const auto next = std::make_shared<Names>(static_cast<const Names&>(*old));
        next->items.insert(next->items.end(), page->items.begin(), page->items.end());
        return next;
    }
    std::string ToText(const ResponseData&) const override { return ""; }
};

class NamesLoader : public PaginationLoader<NamesLoader, Names> {
public:
    std::vector<std::string> errors; ///< as shown to the player

protected:
    void InitManager() override {
        SignalHub::Bind<NoticeSignal>(
            this, [this](const NoticeSignal& notice) { errors.push_back(notice.message); });
    }
    std::string GetSliceName() const override { return "names"; }
    // The middleware answers by position and doesn't look at the type. The range is passed as a
    // parameter so that it can be noted: offset 40 and limit 30 give "40+30".
    ActionPtr FluxAction(int offset, int limit) override {
        StoreAction::Parameters range;
        range["range"] = fmt::format("{}+{}", offset, limit);
        return std::make_shared<StoreAction>(StoreActionType::GetPlayerStats, range);
    }
};

} // namespace

// Names `items` as a field that can be read from an answer, besides those of `PagedResponse`.
REFLECT(Names, PagedResponse) {
    FIELDS(items);
}
REFLECT(NamesLoader, Component) {}

namespace {

/// A store whose server returns `answers`, one after the other.
class PaginationLoaderTest : public FreshFolder {
protected:
    PaginationLoaderTest() {
        Clock::UseTestTime();
        GameServerAPI::TouchInstance();
        const auto answer = [this](const auto&, const ActionPtr& action, const auto& next) {
            asked.push_back(action->Get<std::string>("range"));
            // The request was just noted, so the first one gets answer 0. A test must provide an
            // answer for each request it causes.
            const std::string& text = answers[asked.size() - 1];
            // A text that can't be taken as an answer, such as "Tea time", becomes an error. The
            // action is passed on either way, or the loader would wait forever.
            if (!action->TakeResponse(text)) action->error = ApiError::Create(500, text);
            next(action);
        };
        DataStore::Reducers reducers = MakeReducers();
        reducers.push_back(std::make_unique<NamesReducer>());
        DataStore::Instance()->Initialize({answer}, std::move(reducers));
    }
    ~PaginationLoaderTest() override {
        Frame::Shutdown();
        Clock::UseDeviceTime();
    }

    static std::string Page(const std::string& name, int offset, int limit, bool hasNext) {
        return fmt::format(
            R"({{"items": ["{}"], "pagination": {{"offset": {}, "limit": {}, "hasNext": {}}}}})", name,
            offset, limit, hasNext);
    }
    // Returns a listener that adds one line to `story`: `who` and the names it was given. `who` is
    // copied because the listener is called after this method has returned.
    NamesLoader::Listener Tell(const std::string& who) {
        return [this, who](const NamesLoader::DataPtr& data) {
            std::string line = who;
            for (const std::string& name : data->items) line += " " + name;
            story.push_back(line);
        };
    }
    void Finish() {
        // The limit of 50 frames, one second in all, turns a fetch that never ends into a failed
        // test.
        for (int i = 0; i < 50 && NamesLoader::Instance()->IsFetching(); ++i) Frame::Run(0.02);
        EXPECT_FALSE(NamesLoader::Instance()->IsFetching());
    }

    std::vector<std::string> answers;
    std::vector<std::string> asked;
    std::vector<std::string> story;
};

TEST_F(PaginationLoaderTest, LoadsEveryPage) {
    answers = {Page("a", 0, 40, true), Page("b", 40, 30, true), Page("c", 70, 30, false),
               Page("d", 0, 40, false)};
    const auto loader = NamesLoader::Instance();
    loader->Fetch(Callback<const NamesLoader::DataPtr&>([&](const NamesLoader::DataPtr& data) {
                      Tell("all")(data);
                      loader->Fetch(Tell("again")); // starts a new fetch
                  }),
                  Tell("page"));
    Finish();
    // The next request follows the limit in the answer, not the one asked for: 0 + 40 = 40, then
    // 40 + 30 = 70. A new fetch starts again at 0 with 100.
    EXPECT_THAT(asked, ElementsAre("0+100", "40+40", "70+30", "0+100"));
    // Page listeners get only the new page, the others the whole list. "again" includes the old
    // names because the reducer appends.
    EXPECT_THAT(story, ElementsAre("page a", "page b", "page c", "all a b c", "again a b c d"));
    EXPECT_THAT(loader->errors, ElementsAre());
}

TEST_F(PaginationLoaderTest, ReturnsWhatIsLoadedDuringAFetchAndAfterAnError) {
    answers = {Page("a", 0, 100, true), "Tea time"};
    const auto loader = NamesLoader::Instance();
    // This fetch starts while the first is still running. It gets what is loaded so far at once
    // and has no answer prepared for a request of its own. The first fetch then fails on its
    // second page but still delivers "a".
    loader->Fetch(Tell("all"), Callback<const NamesLoader::DataPtr&>([&](const NamesLoader::DataPtr&) {
                      loader->Fetch(Tell("meanwhile"), Tell("meanwhile page"));
                  }));
    Finish();
    EXPECT_THAT(story, ElementsAre("meanwhile page a", "meanwhile a", "all a"));
    EXPECT_THAT(loader->errors, ElementsAre("locid.trouble.badanswer"));
}

TEST_F(PaginationLoaderTest, ARefetchWaitsForTheRunningFetch) {
    answers = {Page("old", 0, 100, false), Page("new", 0, 100, false), "Tea time"};
    const auto loader = NamesLoader::Instance();
    loader->Fetch();
    const auto finish = [](const Task<bool>& fetching) {
        for (int i = 0; i < 50 && !fetching.IsDone(); ++i) Frame::Run(0.02);
        return fetching.GetResult();
    };
    // The running fetch would bring old data, so a refetch has to wait for it and then send its
    // own request, which makes two.
    EXPECT_TRUE(finish(loader->Refetch()));
    EXPECT_EQ(asked.size(), 2u);
    EXPECT_FALSE(finish(loader->Refetch()));
    EXPECT_THAT(loader->errors, ElementsAre()) << "the caller reports the error";
}

TEST_F(PaginationLoaderTest, StopsAtInvalidPages) {
    // Each page would lead the loader astray if it went on: a limit of 0 asks for the same offset
    // again, negative values go backwards, and 2,000,000,000 + 2,000,000,000 doesn't fit into an
    // `int`. The last two have no page information or aren't an object.
    const std::string bad[] = {Page("x", 0, 0, true),      Page("x", 0, -5, true),
                               Page("x", -100, 100, true), Page("x", 2'000'000'000, 2'000'000'000, true),
                               R"({"items": []})",         "[1]"};
    for (const std::string& text : bad) {
        SCOPED_TRACE(text);
        // The middleware takes its index from the size of `asked`, so it must be empty before each
        // round with its single answer.
        asked.clear();
        story.clear();
        answers = {text};
        const auto loader = NamesLoader::Instance();
        loader->errors.clear();
        loader->Fetch({}, Tell("page"));
        Finish();
        EXPECT_EQ(asked.size(), 1u);
        EXPECT_THAT(story, ElementsAre());
        EXPECT_THAT(loader->errors, ElementsAre("locid.trouble.badanswer"));
    }
}

} // namespace
