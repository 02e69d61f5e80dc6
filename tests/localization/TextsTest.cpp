/*
 * Checks the shipped texts against the code, layouts and data that use them. Tables are parsed
 * into rows by key, while regular expressions collect keys, built-in English texts and error
 * numbers from the project's files. The two sides are then compared, so a missing translation, a
 * lost placeholder or an outdated fallback fails a test. Since a pattern that matches nothing
 * would pass unnoticed, the tests that search files also demand a minimum of matches or certain
 * known keys.
 */
#include "ProjectFiles.h"
#include "engine/core/Resources.h"
#include "engine/data/Csv.h"
#include "engine/data/Json.h"
#include "engine/platform/Files.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <map>
#include <regex>
#include <set>

namespace {

/// Returns the placeholders and tags in a text.
std::multiset<std::string> FindMarks(const std::string& text) {
    static const std::regex mark(R"(\{\w+\}|<[^>]*>)");
    // A multiset lets a translation reorder its marks but not drop or repeat one: two {N} in
    // English need two in each language.
    std::multiset<std::string> marks;
    for (std::sregex_iterator found(text.begin(), text.end(), mark), end; found != end; ++found)
        marks.insert(found->str());
    return marks;
}

/// Reads the texts that are installed with the client, by key.
std::map<std::string, Csv::Row> ReadTexts() {
    std::map<std::string, Csv::Row> texts;
    for (const std::string& folder : {ProjectFile("assets"), BuildFile("assets")})
        Resources::AddFolder(folder);
    for (const std::string& file : Resources::List("locale")) {
        const auto rows = Csv::Parse(Resources::Read(file).value_or(""));
        // The column order is fixed here, which lets the tests use index 1 for English.
        EXPECT_EQ(rows.at(0), (Csv::Row{"id", "en", "es", "zh", "ja", "vi"})) << file;
        for (const Csv::Row& row : std::span(rows).subspan(1))
            EXPECT_TRUE(texts.emplace(row[0], row).second) << row[0] << " is there twice";
    }
    // The folders are registered again by each call, so they are removed before returning.
    Resources::ClearFolders();
    return texts;
}

/// Searches layouts and code, and calls `visit` with each match and the name of its file.
template <class F>
void Search(const char* pattern, F&& visit) {
    const std::regex wanted(pattern);
    for (const char* folder : {"assets/views", "assets/scenes", "src"}) {
        for (const auto& file : std::filesystem::recursive_directory_iterator(ProjectFile(folder))) {
            if (!file.is_regular_file() || file.path().string().starts_with(ProjectFile("src/engine")))
                continue;
            // The matches point into this string, so it has to outlive the loop, and visitors copy
            // what they want to keep.
            const std::string text = Files::Read(file.path()).value_or("");
            for (std::sregex_iterator found(text.begin(), text.end(), wanted), end; found != end; ++found)
                visit(*found, file.path().filename().string());
        }
    }
}

/// Joins the parts of a C++ string literal.
std::string Join(const std::string& literal) {
    // Removes the outer quotes and each seam between neighbouring literals, including line breaks
    // there: "Win " "now" becomes Win now.
    static const std::regex seam("\"\\s*\"|^\"|\"\\s*$");
    // Matches the two characters backslash and n as they stand in source code, to turn them into a
    // real line break like the one in the table.
    static const std::regex newLine(R"(\\n)");
    return std::regex_replace(std::regex_replace(literal, seam, ""), newLine, "\n");
}

TEST(TextsTest, AllTextsExistInAllLanguages) {
    const auto texts = ReadTexts();
    for (const auto& [key, row] : texts) {
        EXPECT_EQ(row.size(), 6u) << key;
        // Starts after the key and includes English itself, which must not be empty either.
        for (const std::string& text : std::span(row).subspan(1)) {
            EXPECT_NE(text, "") << key;
            EXPECT_EQ(FindMarks(text), FindMarks(row[1])) << key << ": " << text;
        }
    }
    // Collect the keys that layouts and code use. Keys that end in a dot are skipped, since code appends an
    // id to them.
    std::set<std::string> used;
    // The first alternative finds quoted keys with the locid prefix anywhere; the second finds the
    // first string in a Text definition, whatever its prefix. Only one group is filled for each
    // match.
    Search(R"re("(locid\.[\w.]*\w)"|\bText\s+\w+\{\s*"([^"]+)")re",
           [&](const std::smatch& found, const std::string& file) {
               const std::string key = found[1].matched ? found[1] : found[2];
               used.insert(key);
               EXPECT_TRUE(texts.contains(key)) << key << " in " << file;
           });
    // One key for each alternative of the pattern: guild.leave lacks the locid prefix, so only the
    // second can find it.
    EXPECT_TRUE(used.contains("locid.lang.title") && used.contains("guild.leave"))
        << "the search finds nothing";
}

/// In a table, \n is only converted to a line break inside quotes.
TEST(TextsTest, TablesHaveNoEscapedLineBreaks) {
    int count = 0;
    for (const std::string& folder : {ProjectFile("assets"), ProjectFile("tools"), BuildFile("assets")}) {
        for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
            if (file.path().extension() != ".csv") continue;
            ++count;
            for (const Csv::Row& row : Csv::Parse(Files::Read(file.path()).value_or(""))) {
                // The parser has already converted the quoted ones, so a backslash and n that are
                // still here stood outside quotes.
                for (const std::string& text : row)
                    EXPECT_EQ(text.find("\\n"), std::string::npos) << file.path().filename() << ": " << text;
            }
        }
    }
    EXPECT_GT(count, 30) << "the search finds too little";
}

TEST(TextsTest, EachPartHasAUniqueName) {
    const auto names = Csv::Parse(Files::Read(ProjectFile("tools/content/part-texts.csv")).value_or(""));
    const auto packaged = ReadTexts();
    std::set<std::string> named;
    // The column number is part of the entry, so two languages may share a name but one language
    // can't use it twice.
    std::set<std::pair<std::size_t, std::string>> seen;
    for (const Csv::Row& row : std::span(names).subspan(1)) {
        // Stops the test here, because the loop below needs the English text and all translations
        // to be present.
        ASSERT_EQ(row.size(), 6u) << row[0];
        named.insert(row[0]);
        EXPECT_FALSE(packaged.contains(row[0])) << row[0] << " is also in a packaged table";
        for (std::size_t i = 1; i < row.size(); ++i) {
            EXPECT_NE(row[i], "") << row[0];
            EXPECT_TRUE(seen.emplace(i, row[i]).second) << row[i] << " is there twice";
        }
    }
    std::size_t count = 0;
    const Json classes = Json::Parse(Files::Read(ProjectFile("assets/configs/parts.json")).value_or(""));
    for (const auto& [className, types] : classes.Members()) {
        for (const auto& [type, parts] : types.Members()) {
            count += parts.Count();
            for (const Json& part : parts.Items())
                EXPECT_TRUE(named.contains("locid.part." + type + "-" + part.Text())) << part.Text();
        }
    }
    // Each part was looked up among the names above, so a higher number of names means that some
    // are left over.
    EXPECT_EQ(named.size(), count) << "a name belongs to no part";
}

TEST(TextsTest, FallbacksInCodeMatchTheTables) {
    const auto texts = ReadTexts();
    int count = 0;
    // The second group takes one or more literals in a row, with escaped characters inside,
    // because long texts are split over several lines.
    Search(R"re((?:\bText\s+\w+\{|LocText::Get\()\s*"([^"]+)",\s*((?:"(?:[^"\\]|\\.)*"\s*)+))re",
           [&](const std::smatch& found, const std::string& file) {
               const std::string literal = found[2];
               const auto row = texts.find(found[1]);
               // Keys outside the packaged tables have nothing to compare with here and don't
               // count towards the minimum.
               if (row == texts.end()) return;
               ++count;
               EXPECT_EQ(Join(literal), row->second[1]) << found[1] << " in " << file;
           });
    EXPECT_GT(count, 100) << "the search finds too little";
}

/// The text key of a refusal contains its error number.
TEST(TextsTest, RefusalsOfThePracticeServerHaveTexts) {
    const std::string server = ProjectFile("tools/practice-server");
    std::set<std::string> keys;
    for (const Csv::Row& row : Csv::Parse(Files::Read(server + "/data/content/texts.csv").value_or(""))) {
        ASSERT_EQ(row.size(), 6u) << row[0];
        EXPECT_TRUE(keys.insert(row[0]).second) << row[0] << " is there twice";
        // English, at index 1, is the reference, so the comparison starts with the column after
        // it.
        for (const std::string& text : std::span(row).subspan(2))
            EXPECT_EQ(FindMarks(text), FindMarks(row[1])) << row[0] << ": " << text;
    }
    std::map<std::string, std::string> refusals;
    // Captures the six-digit error number and the message, which may be wrapped in fmt::format and
    // has to end in a dot.
    static const std::regex refusal(R"re(GameError\(\d+, (\d{6}), (?:fmt::format\()?"([^"]+\.)")re");
    for (const auto& file : std::filesystem::directory_iterator(server)) {
        const std::string code = file.is_regular_file() ? Files::Read(file.path()).value_or("") : "";
        for (std::sregex_iterator found(code.begin(), code.end(), refusal), end; found != end; ++found) {
            const std::string number = (*found)[1], words = (*found)[2];
            // emplace keeps the first message for a number and returns it, so a later use of that
            // number with other words fails.
            EXPECT_EQ(refusals.emplace(number, words).first->second, words) << "both are " << number;
            EXPECT_TRUE(keys.contains("locid.refusal." + number)) << number << ": " << words;
        }
    }
    EXPECT_GT(refusals.size(), 50u) << "the search finds too little";
}

} // namespace
