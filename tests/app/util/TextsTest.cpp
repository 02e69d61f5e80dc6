/*
 * Checks the texts and tables the player sees: durations, dates, shortened names, rich text,
 * levels, part names and colours. Most tests are tables of inputs and expected results, chosen
 * around the limits where the format or the result changes. Those that read the real files in the
 * assets folder register it first and clear the registered folders afterwards, because these are
 * shared by the whole process.
 */
#include "ProjectFiles.h"
#include "app/Installation.h"
#include "app/constants/GameColors.h"
#include "app/constants/GameConstants.h"
#include "app/constants/LevelTable.h"
#include "app/text/RichText.h"
#include "app/text/TooltipBuilder.h"
#include "app/util/CommonUtil.h"
#include "app/util/FormatUtil.h"
#include "config/Services.h"
#include "engine/core/Resources.h"
#include "engine/platform/DataFolder.h"

#include <gtest/gtest.h>

#include <set>

namespace {

TEST(FormatUtilTest, FormatsTimes) {
    // At most two neighbouring units are shown. After hours or days a second unit of zero is left
    // out, so 3659 seconds are "1h", but minutes keep their "0s". From 31 days, which are
    // 2,678,400 seconds, the text is fixed.
    const std::pair<std::int64_t, const char*> durations[] = {
        {-5, ""},           {0, ""},         {45, "45s"},       {60, "1m 0s"},         {300, "5m 0s"},
        {3659, "1h"},       {3660, "1h 1m"}, {90'000, "1d 1h"}, {86'400 + 3599, "1d"}, {2'678'399, "30d 23h"},
        {2'678'400, ">30d"}};
    for (const auto& [seconds, text] : durations) EXPECT_EQ(FormatUtil::FormatDuration(seconds), text);

    // Units of zero are left out here too, except for the seconds, so an hour is "01h 00s".
    const std::pair<int, const char*> clocks[] = {
        {0, "00s"}, {61, "01m 01s"}, {3600, "01h 00s"}, {3725, "01h 02m 05s"}, {86'400, "01d 00s"}};
    for (const auto& [seconds, text] : clocks) EXPECT_EQ(FormatUtil::FormatClock(seconds), text);
    EXPECT_EQ(FormatUtil::FormatClock(3725, true), "01h  02m  05s");
}

TEST(CommonUtilTest, ParsesDurations) {
    // A unit needs a number directly before it. In "h5m" the first letter is ignored, in "1h 30m"
    // only the part after the space counts, and a number that is too large is dropped while the
    // rest is still read.
    const std::pair<const char*, int> texts[] = {
        {"1h30m", 5'400'000}, {"90s", 90'000},       {"250ms", 250}, {"2m5s", 125'000},       {"45", 0},
        {"h5m", 300'000},     {"1h 30m", 1'800'000}, {"", 0},        {"99999999999s1s", 1000}};
    for (const auto& [text, milliseconds] : texts)
        EXPECT_EQ(CommonUtil::ParseDurationMs(text), milliseconds) << text;
}

TEST(CommonUtilTest, ParsesDates) {
    const Date otherwise = CommonUtil::FromUnixTimeS(7);
    const Date date = CommonUtil::ParseDate("2000-01-01T00:00:01.500Z", otherwise);
    EXPECT_EQ(CommonUtil::ToUnixTimeMs(date), 946'684'801'500);
    // The time ends in 801.5 seconds, and 802 shows that the fraction is rounded, not cut off.
    EXPECT_EQ(CommonUtil::ToUnixTimeS(date), 946'684'802);
    EXPECT_EQ(CommonUtil::ParseDate("soon", otherwise), otherwise);
    // There is no default to pass here, so 0 stands for an unreadable date.
    EXPECT_EQ(CommonUtil::ParseDateToUnixMs("soon"), 0);
}

TEST(CommonUtilTest, CachePathsStayInTheDownloadFolder) {
    const std::string place = DataFolder::File("downloads/");
    // Scheme, host and query are dropped, letters become small and slashes become plus signs. The
    // result is one file name without folders, and a dot at its start is encoded, so ".." can't
    // lead out of the folder.
    const std::pair<const char*, std::string> paths[] = {
        {"https://content.test/a/B.png?v=2", "a+b.png"},
        {"http://c/a.png", "a.png"},
        {"a/b.png", "a+b.png"},
        {"https://evil.test/../../preferences.json", "%2E.+..+preferences.json"},
    };
    for (const auto& [address, path] : paths) EXPECT_EQ(CommonUtil::GetCachePath(address), place + path);
}

TEST(TextsTest, RecognisesAddresses) {
    // Exactly 40 hexadecimal digits, in both cases. The rejected texts lack the prefix, have a
    // capital X, have 41 or 39 digits, or contain a letter that is no digit.
    const std::string digits = "0123456789abcdefABCDEF0123456789abcdef01";
    EXPECT_TRUE(FormatUtil::IsAddress("0x" + digits));
    for (const std::string& other : {digits, "0X" + digits, "0x" + digits + "2", "0x" + digits.substr(1),
                                     "0x" + digits.substr(1) + "g", std::string()}) {
        EXPECT_FALSE(FormatUtil::IsAddress(other)) << other;
    }
}

TEST(TextsTest, ShortensAndFormatsTexts) {
    // 14 characters are kept, since the short form of 6 + 2 + 6 characters wouldn't be any
    // shorter.
    EXPECT_EQ(FormatUtil::ShortenAddress("0x012345678901"), "0x012345678901");
    EXPECT_EQ(FormatUtil::ShortenAddress("0x0123456789012"), "0x0123..789012");
    EXPECT_EQ(FormatUtil::Truncate("abc", 3), "abc");
    // The limit counts characters, not bytes: each of these takes three bytes in UTF-8. The dots
    // come on top of it.
    EXPECT_EQ(FormatUtil::Truncate("日本語です", 3), "日本語...");
    // A run of capitals is one word whose last letter starts the next, so HTMLText splits before
    // "Text". Spaces and underscores in a row give one underscore, and none at the start.
    const std::pair<const char*, const char*> keys[] = {{"PlayerName", "player_name"},
                                                        {"HTMLText", "html_text"},
                                                        {"Level2Up", "level_2_up"},
                                                        {"my Name", "my_name"},
                                                        {"ID", "id"},
                                                        {" a_Bc  d", "a_bc_d"}};
    for (const auto& [name, key] : keys) EXPECT_EQ(FormatUtil::ToSnakeCase(name), key);
    EXPECT_EQ(RichText::Color(RichText::Size("Level 3", 18), "yellow"),
              R"(<color="yellow"><size="18">Level 3</size></color>)");
    EXPECT_EQ(TooltipText().ToMultiline(), "");
    // Empty lines and leading spaces are kept as they were added.
    EXPECT_EQ(TooltipBuilder().AddLine(" a").AddLine("").AddLine("b").Tooltip().ToMultiline(), " a\n\nb");
}

TEST(LevelTableTest, ConvertsBetweenLevelsAndExperience) {
    // A level begins exactly at its threshold: 79 is still level 1 and 80 is level 2. Negative
    // experience counts as level 1.
    for (const auto& [exp, level] :
         {std::pair(-1, 1), {79, 1}, {80, 2}, {269, 2}, {270, 3}, {156'249, 24}, {156'250, 25}}) {
        EXPECT_EQ(LevelTable::GetLevelForExp(exp), level);
    }
    // The step is the difference between two totals, as in 270 - 80 = 190. Level 25 is the last,
    // so level 26 has the same total and a step of 0.
    for (const auto& [level, total, step] :
         {std::tuple(1, 0, 0), {2, 80, 80}, {3, 270, 190}, {25, 156'250, 18'010}, {26, 156'250, 0}}) {
        EXPECT_EQ(LevelTable::GetTotalExp(level), total);
        EXPECT_EQ(LevelTable::GetExpForLevel(level), step);
    }
}

/// Tests the files in assets/configs/.
class ConfigsTest : public testing::Test {
protected:
    void SetUp() override { Resources::AddFolder(ProjectFile("assets")); }
    void TearDown() override { Resources::ClearFolders(); }
};

TEST_F(ConfigsTest, PartsHaveUniqueIds) {
    const auto& ids = GameConstants::VexoPartIds();
    EXPECT_EQ(ids.size(), 261u);
    // A set drops duplicates, so equal sizes prove that no id occurs twice.
    EXPECT_EQ(std::set(ids.begin(), ids.end()).size(), ids.size());
    EXPECT_EQ(ids[5], "ears-tiny-fan");
    // Indexes outside of the list fall back to a valid part name instead of failing, here one
    // below and one past the end.
    EXPECT_EQ(GameConstants::GetPartName(-1), "eyes-gero");
    EXPECT_EQ(GameConstants::GetPartName(261), "eyes-gero");
    EXPECT_EQ(GameConstants::IndexOfPart(ids[260]), 260);
    EXPECT_EQ(GameConstants::IndexOfPart("eyes-none"), -1);
}

TEST_F(ConfigsTest, ServicesAreFoundByName) {
    EXPECT_EQ(Services::Get("matchMakerPrefix"), "http://127.0.0.1:8787/v1");
    Log::Capture log;
    EXPECT_EQ(Services::Get("nothing"), "");
    EXPECT_TRUE(log.Contains("nothing"));
}

TEST(GameColorsTest, ParsesColours) {
    EXPECT_EQ(GameColors::FromHex("#ff0000"), (Color{1, 0, 0, 1}));
    // An unreadable colour becomes fully transparent, as does the colour of a character without a
    // class.
    EXPECT_EQ(GameColors::FromHex("soup"), (Color{0, 0, 0, 0}));
    EXPECT_EQ(GameColors::GetColor(CharacterClass::none), (Color{0, 0, 0, 0}));
    // Half of 255 is 127.5, which is rounded up to 128, or 80 in hexadecimal.
    EXPECT_EQ(JsonRecord::ToText(Color{1, 0.5f, 0, 1}, GameConstants::serializerSettings), R"("#FF8000FF")");
    Installation::Open();
    EXPECT_EQ(GameColors::GetColor(CharacterClass::dusk), GameColors::FromHex("#007181"));
    // This test has no fixture, so it has to undo the folders of the installation itself.
    Resources::ClearFolders();
}

} // namespace
