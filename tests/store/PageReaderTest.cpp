/*
 * Checks which offset and page size a `PageReader` asks for when answers report a smaller limit.
 * Each turn prepares the server's answer, starts a read and waits until it is done, after which
 * `asked` holds the last request.
 */
#include "store/PageReader.h"

#include "PracticeStoreTest.h"
#include "store/actions/MatchActions.h"

namespace {

using PageReaderTest = PracticeStoreTest;

TEST_F(PageReaderTest, AdaptsToSmallerPages) {
    std::string asked;
    PageReader pages{[&](int offset, int limit) {
                         asked = fmt::format("{} from {}", limit, offset);
                         return StoreActions::GetPvPBattlesHistory(offset, limit);
                     },
                     20};
    const auto turn = [&](const char* cursor) {
        server.Command("faults", fmt::format(R"({{"path": "/battle-histories", "do": "status", "status": 200,
                                                  "body": {{"items": [], "pagination": {}}}}})",
                                             cursor));
        // Without a next page, the reader reads its current page again.
        if (pages.HasNext()) {
            pages.Turn(1);
        } else {
            pages.Read();
        }
        EXPECT_TRUE(RunUntil([&] { return !pages.IsReading(); }));
        return asked;
    };
    EXPECT_EQ(turn(R"({"limit": 3, "hasNext": false})"), "20 from 0");
    EXPECT_EQ(turn(R"({"limit": 5, "hasNext": true})"), "20 from 0")
        << "a single short page doesn't reduce the page size";
    // The reader has now taken over the limit of 5, so it goes on at 0 + 5 = 5 and then at 5 + 5 =
    // 10.
    EXPECT_EQ(turn(R"({"limit": 5, "hasNext": true})"), "5 from 5");
    EXPECT_EQ(turn(R"({"limit": 2, "hasNext": false})"), "5 from 10");
}

} // namespace
