#include "engine/core/Resources.h"
#include "engine/data/Csv.h"
#include "engine/platform/Files.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <map>
#include <regex>
#include <set>

namespace {

/// The marks that a text's arguments take the place of, and its tags.
std::multiset<std::string> FindMarks(const std::string& text) {
    static const std::regex mark(R"(\{\w+\}|<[^>]*>)");
    std::multiset<std::string> marks;
    for (std::sregex_iterator found(text.begin(), text.end(), mark), end; found != end; ++found)
        marks.insert(found->str());
    return marks;
}

/// What comes with the client, by key.
std::map<std::string, Csv::Row> ReadTexts() {
    std::map<std::string, Csv::Row> texts;
    Resources::AddFolder(PROJECT_FOLDER "/assets");
    for (const std::string& file : Resources::List("locale")) {
        const auto rows = Csv::Parse(Resources::Read(file).value_or(""));
        EXPECT_EQ(rows.at(0), (Csv::Row{"id", "en", "es", "zh", "ja", "vi"})) << file;
        for (const Csv::Row& row : std::span(rows).subspan(1))
            EXPECT_TRUE(texts.emplace(row[0], row).second) << row[0] << " is there twice";
    }
    Resources::ClearFolders();
    return texts;
}

/// The keys that layouts and code name, each with a place where it is used. One that ends in a dot gets an id
/// from the game's content.
std::map<std::string, std::string> FindUsedKeys() {
    static const std::regex key(R"re("(locid\.[\w.]*\w)"|\bText\s+\w+\{\s*"([^"]+)")re");
    std::map<std::string, std::string> used;
    for (const char* folder : {"/assets/views", "/assets/scenes", "/src"}) {
        for (const auto& file :
             std::filesystem::recursive_directory_iterator(std::string(PROJECT_FOLDER) + folder)) {
            if (!file.is_regular_file() || file.path().string().starts_with(PROJECT_FOLDER "/src/engine"))
                continue;
            const std::string text = Files::Read(file.path()).value_or("");
            for (std::sregex_iterator found(text.begin(), text.end(), key), end; found != end; ++found)
                used[(*found)[1].matched ? (*found)[1] : (*found)[2]] = file.path().filename();
        }
    }
    return used;
}

TEST(TextsTest, AreThereInAllLanguages) {
    const auto texts = ReadTexts();
    for (const auto& [key, row] : texts) {
        EXPECT_EQ(row.size(), 6u) << key;
        for (const std::string& text : std::span(row).subspan(1)) {
            EXPECT_NE(text, "") << key;
            EXPECT_EQ(FindMarks(text), FindMarks(row[1])) << key << ": " << text;
        }
    }
    const auto used = FindUsedKeys();
    EXPECT_TRUE(used.contains("locid.lang.title") && used.contains("guild.leave"))
        << "the search finds nothing";
    for (const auto& [key, place] : used) EXPECT_TRUE(texts.contains(key)) << key << " in " << place;
}

} // namespace
