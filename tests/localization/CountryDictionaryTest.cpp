/*
 * Checks country lookup, flag sprites, shortened names and the sorted list against the real
 * localization tables. Both asset folders are registered before each test, and the tables are read
 * from them when a language is initialized. Folders and language are global state, which is why
 * the teardown resets both.
 */
#include "localization/CountryDictionary.h"

#include "ProjectFiles.h"
#include "engine/core/Resources.h"
#include "localization/LocalizationManager.h"

#include <gtest/gtest.h>

namespace {

class CountryDictionaryTest : public testing::Test {
protected:
    void SetUp() override {
        Resources::AddFolder(ProjectFile("assets"));
        Resources::AddFolder(BuildFile("assets"));
    }
    void TearDown() override {
        Resources::ClearFolders();
        LocalizationManager::Init({}, "en");
    }
};

TEST_F(CountryDictionaryTest, FindsCountries) {
    const Country* vietnam = CountryDictionary::FindByISO("VN");
    ASSERT_TRUE(vietnam);
    EXPECT_EQ(CountryDictionary::FindByName(vietnam->Name), vietnam);
    // The loose search ignores case and matches inside a name, here viETNAm, while the exact
    // search below refuses a lower-case name.
    EXPECT_EQ(CountryDictionary::FindByNameLike("ETNA"), vietnam);
    // The sprite name joins the code points of the regional indicators V and N.
    EXPECT_EQ(vietnam->GetSprite(), R"(<sprite name="1f1fb-1f1f3">)");
    EXPECT_EQ(CountryDictionary::FindByName("vietnam"), nullptr);
    EXPECT_EQ((Country{.Name = "A country of 23 letters"}.GetShortName()), "A country of 23 letters");
    // At 24 characters a name is cut to its first 21 plus three dots; 23 still fit.
    EXPECT_EQ((Country{.Name = "A country of 24 letters."}.GetShortName()), "A country of 24 lette...");
}

TEST_F(CountryDictionaryTest, NamesAndOrderFollowTheLanguage) {
    const struct {
        const char* language;
        std::vector<std::string> first;
    } cases[] = {{"en", {"Afghanistan", "Åland Islands", "Albania"}},
                 {"es", {"Afganistán", "Albania", "Alemania"}},
                 {"zh", {"阿尔巴尼亚", "阿尔及利亚", "阿富汗"}},
                 {"ja", {"アイスランド", "アイルランド", "アゼルバイジャン"}},
                 {"vi", {"Ả Rập Xê-út", "Afghanistan", "Ai Cập"}}};
    for (const auto& [language, first] : cases) {
        LocalizationManager::Init(&LocalizationManager::GetPackagedTables, language);
        std::vector<std::string> names;
        for (const Country& one : CountryDictionary::SortedCountries()) names.push_back(one.GetName());
        EXPECT_EQ(names.size(), CountryDictionary::Countries().size());
        // Only the head of the list is compared, so the full count is checked before this.
        names.resize(first.size());
        EXPECT_EQ(names, first);
    }
}

} // namespace
