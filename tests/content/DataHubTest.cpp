/*
 * Checks that a primary and a secondary entry can share a key, the secondary one hiding the other
 * until it is cleaned or taken, and leaves no entry behind in either test, since both use the same
 * key.
 */
#include "content/DataHub.h"

#include <gtest/gtest.h>

namespace {

using DataHub::Get;
using DataHub::Take;
using DataHub::Text;

void Insert(const std::string& key, const char* text, bool isPrimary) {
    DataHub::Insert(key, std::make_shared<Text>(text), isPrimary);
}

TEST(DataHubTest, KeepsPrimaryEntriesUntilAllAreCleaned) {
    Insert("table", "kept", true);
    Insert("table", "for this battle", false);
    Insert("other", "for this battle", false);
    EXPECT_EQ(*Get<Text>("table"), "for this battle");
    DataHub::CleanSecondary();
    EXPECT_EQ(*Get<Text>("table"), "kept");
    // This key had no primary entry to fall back on.
    EXPECT_FALSE(Get<Text>("other"));
    EXPECT_FALSE(Get<int>("table")) << "keys are separate for each type";
    DataHub::CleanAll();
    EXPECT_FALSE(Get<Text>("table"));
}

TEST(DataHubTest, TakesOneEntryAtATime) {
    Insert("table", "first", true);
    Insert("table", "second", false);
    EXPECT_EQ(*Take<Text>("table"), "second");
    EXPECT_EQ(*Take<Text>("table"), "first");
    EXPECT_FALSE(Take<Text>("table"));
}

} // namespace
