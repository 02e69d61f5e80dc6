/*
 * Checks the helpers for text that people or servers write: numbers, letters in UTF-8, regular
 * expressions and dates. Parsers return an empty optional for text they can't read completely,
 * while conversions clamp numbers that are out of range. Text counts in bytes except where a
 * function's name mentions UTF-16, and characters must never be cut apart in either case. Many
 * cases sit right at a limit, such as the smallest integer, a tie in rounding or an unpaired
 * surrogate.
 */
#include "engine/core/Log.h"
#include "engine/data/Date.h"
#include "engine/data/Letters.h"
#include "engine/data/NumberText.h"
#include "engine/data/Regex.h"

#include <chrono>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace {

TEST(NumberText, FormatsNumbersForPlayers) {
    EXPECT_EQ(NumberText::Group(0), "0");
    EXPECT_EQ(NumberText::Group(999), "999");
    EXPECT_EQ(NumberText::Group(-1000), "-1,000");
    // The smallest integer has no positive counterpart of the same type, so simply negating it
    // before grouping would overflow.
    EXPECT_EQ(NumberText::Group(INT64_MIN), "-9,223,372,036,854,775,808");
    EXPECT_EQ(NumberText::Group(UINT64_MAX), "18,446,744,073,709,551,615");
    // These numbers are exact ties in binary, and ties go to the even digit: .125 becomes .12, 2.5
    // becomes 2 and 3.5 becomes 4.
    EXPECT_EQ(NumberText::Group(1234567.125, 2), "1,234,567.12");
    EXPECT_EQ(NumberText::Group(2.5, 0), "2");
    EXPECT_EQ(NumberText::Group(3.5, 0), "4");
    EXPECT_EQ(NumberText::Pad(7, 2), "07");
    // The width counts digits without the sign.
    EXPECT_EQ(NumberText::Pad(-7, 2), "-07");
    EXPECT_EQ(NumberText::Pad(123, 2), "123");
    EXPECT_EQ(NumberText::Plain(100000.0), "100000");
    EXPECT_EQ(NumberText::Plain(0.1f), "0.1");
}

TEST(NumberText, ParseAcceptsOnlyNumbers) {
    EXPECT_EQ(NumberText::Parse<int>(" +007\n"), 7);
    EXPECT_EQ(NumberText::Parse<int>("-3"), -3);
    EXPECT_EQ(NumberText::Parse<float>(".5"), 0.5f);
    EXPECT_EQ(NumberText::Parse<double>("2e3"), 2000);
    // 2147483648 is one more than the largest int. Spaces may surround a number, but not follow
    // its sign.
    for (const char* text : {"", " ", "12abc", "1.5", "1,000", "+-1", "- 1", "2147483648", "0x10"}) {
        EXPECT_EQ(NumberText::Parse<int>(text), std::nullopt) << text;
    }
    for (const char* text : {"nan", "inf", "1e400"})
        EXPECT_EQ(NumberText::Parse<double>(text), std::nullopt) << text;
    EXPECT_EQ(NumberText::Round(2.5), 2);
    EXPECT_EQ(NumberText::Round(-3.5), -4);
    // A number beyond the range gives the nearest limit, because casting such a double directly is
    // undefined.
    EXPECT_EQ(NumberText::Round(1e30), INT64_MAX);
}

TEST(Letters, ChangeCaseInAllScripts) {
    EXPECT_EQ(Letters::Upper("ñandú đ"), "ÑANDÚ Đ");
    EXPECT_EQ(Letters::Lower("ÀÉ ĐẶC"), "àé đặc");
    // A hyphen starts a new word, but an apostrophe or a digit doesn't, hence "Bug's" and "3rd".
    EXPECT_EQ(Letters::Title("THE bug's élan, 3RD-rate"), "The Bug's Élan, 3rd-Rate");
    EXPECT_TRUE(Letters::EqualIgnoringCase("ĐẶC", "đặc"));
    EXPECT_FALSE(Letters::EqualIgnoringCase("abc", "ab"));
    // A byte that isn't valid UTF-8 passes through unchanged and doesn't stop the letters before
    // it from changing.
    EXPECT_EQ(Letters::Upper("a\xff!"), "A\xff!");
    EXPECT_EQ(Letters::Trim(" \n a b\t"), "a b");
    EXPECT_EQ(Letters::Trim(" \n"), "");
}

TEST(Letters, AreSplitAtEachMark) {
    using testing::ElementsAre;
    EXPECT_THAT(Letters::Split("a--b", '-'), ElementsAre("a", "", "b"));
    EXPECT_THAT(Letters::Split("a-", '-'), ElementsAre("a", ""));
    EXPECT_THAT(Letters::Split("", '-'), ElementsAre(""));
}

TEST(Letters, AreNeverCutInHalf) {
    const std::string text = "aé😀b";
    // The emoji takes two UTF-16 units and the other characters one each: 1 + 1 + 2 + 1 is 5.
    EXPECT_EQ(Letters::Utf16Length(text), 5u);
    EXPECT_EQ(Letters::Utf16Substring(text, 0, 2), "aé");
    // Position 3 lies between the two halves of the emoji. A half has no form in UTF-8, so it is
    // left out, both at the end of a piece and, two lines below, at its start.
    EXPECT_EQ(Letters::Utf16Substring(text, 0, 3), "aé");
    EXPECT_EQ(Letters::Utf16Substring(text, 0, 4), "aé😀");
    EXPECT_EQ(Letters::Utf16Substring(text, 3, 9), "b");
    EXPECT_EQ(Letters::Utf16Substring(text, 3, 1), "");
    EXPECT_EQ(Letters::Utf16Substring(text, 9, 1), "");
    EXPECT_EQ(Letters::Utf16Substring(text, 1, SIZE_MAX), "é😀b");
    using namespace std::string_view_literals;
    // The bytes are in little-endian order, and 3D D8 00 DE is the emoji's pair. The second 00 DE
    // has no partner, and the last byte is half a unit; together they leave one replacement
    // character. The sv suffix keeps the zero bytes in the text.
    EXPECT_EQ(Letters::FromUtf16("a\0\xe9\0\x3d\xd8\0\xde\0\xde!"sv), "aé😀\xEF\xBF\xBD");
}

TEST(Regex, MatchesLettersOfAllScripts) {
    const Regex word(R"((\w)(\d+)?)");
    const auto all = word.FindAll("é12 -語");
    ASSERT_EQ(all.size(), 2u);
    EXPECT_EQ(all[0].Text(), "é12");
    EXPECT_EQ(all[0].groups[2], "12");
    // Positions count bytes: é takes two, then come two digits, a space and the hyphen.
    EXPECT_EQ(all[1].position, 6u);
    EXPECT_EQ(all[1].groups.size(), 3u);
    // A group that took no part in the match keeps its place as empty text, so the numbers of the
    // groups don't shift.
    EXPECT_EQ(all[1].groups[2], "");
    EXPECT_EQ(
        word.Replace("a1 b", [](const auto& match) { return "<" + std::string(match.groups[1]) + ">"; }),
        "<a> <b>");
    // The pattern matches nothing before é, then x, then nothing at the end, which makes three
    // replacements. An empty match must not fall between the two bytes of é.
    EXPECT_EQ(Regex("x*").Replace("éx", [](const auto&) { return "-"; }), "-é--");
}

TEST(Regex, AbortsSearchesThatTakeTooLong) {
    Log::Capture log;
    // Nested repetition can split fifty letters in a vast number of ways before it fails at the b.
    // The search gives up, logs that and counts as no match.
    EXPECT_FALSE(Regex("(a+)+$").Matches(std::string(50, 'a') + "b"));
    EXPECT_TRUE(log.Contains("Regex search aborted"));
    // The b is there, but text that isn't valid UTF-8 matches nothing.
    EXPECT_FALSE(Regex("b").Matches("\xff b"));
    const auto start = std::chrono::steady_clock::now();
    EXPECT_FALSE(Regex("a").FindAll(std::string(1'000'000, 'a')).empty());
    // With a million matches, any work per match that grows with the length of the text, such as
    // validating it again, would take far too long.
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(20));
    // Because of \K, each match begins before the position where the search started.
    const Regex earlier(R"((?(DEFINE)(?<a>\Ka))(?<=(?&a)))");
    EXPECT_EQ(earlier.Replace("aaéa", [](const auto&) { return "b"; }), "bbéb");
    const Regex wrong("a(b");
    EXPECT_NE(wrong.Error(), "");
    EXPECT_FALSE(wrong.Matches("ab"));
}

TEST(Date, ParsesServerAndAmericanFormats) {
    const Date date = Date::Of(2023, 5, 1, 20, 30, 15);
    // All of these mean the same moment in UTC. An offset is subtracted, so 03:30:15+07:00 falls
    // on the evening before, and a text without a zone counts as UTC. With slashes, the month
    // comes first.
    for (const char* text :
         {"2023-05-01T20:30:15Z", "2023-05-01T20:30:15", "2023-05-01 20:30:15.0000000Z",
          "2023-05-02T03:30:15+07:00", "2023-05-01T15:00:15-0530", "5/1/2023 8:30:15 PM", "05/01/23 20:30:15",
          "May 1, 2023 8:30:15 PM", "Monday, 1 May 2023 20:30:15", "Mon, 01 May 2023 20:30:15 GMT"}) {
        EXPECT_EQ(Date::Parse(text), date) << text;
    }
    EXPECT_EQ(Date::Parse("2023-05-01"), Date::Of(2023, 5, 1));
    // The first day of year 1 is also the value of a default Date, which IsSet reports as not set.
    EXPECT_EQ(Date::Parse("0001-01-01T00:00:00"), Date());
    EXPECT_EQ(Date::Parse("5/1/2023 12:05 AM"), Date::Of(2023, 5, 1, 0, 5));
    for (const char* text : {"", "soon", "12", "2023-02-29", "2023-13-01", "2023-05-01T25:00:00", "1/2/3/4",
                             "99999999999-1-1", "5/1/2023 8:", "May", "2023-05-01T20:30:15+99:99"}) {
        EXPECT_EQ(Date::Parse(text), std::nullopt) << text;
    }
}

TEST(Date, SurvivesWritingAndReading) {
    for (const std::int64_t time :
         {0LL, 1'682'973'015'250LL, -1LL, 1'682'973'000'000LL, Date().milliseconds + 0LL}) {
        EXPECT_EQ(Date::Parse(Date{time}.ToText()), Date{time}) << Date{time}.ToText();
    }
    EXPECT_EQ(Date{1'682'973'015'250}.ToText(), "2023-05-01T20:30:15.25Z");
    EXPECT_EQ(Date{1'682'973'000'000}.ToText(), "2023-05-01T20:30:00Z");
    EXPECT_EQ(Date::Of(2023, 5, 1).ToShortText(), "5/1/2023");
    EXPECT_EQ(Date::Of(2023, 5, 1).ToShortText("vi"), "01/05/2023");
}

TEST(Date, ConvertsToOtherUnits) {
    EXPECT_EQ(Date{500}.Seconds(), 0);
    // Halves go to the even second: 0.5 becomes 0 and 1.5 becomes 2.
    EXPECT_EQ(Date{1500}.Seconds(), 2);
    EXPECT_EQ(Date::Of(2000, 1, 1).milliseconds, 946'684'800'000);
    EXPECT_EQ(Date{}.IsSet(), false);
    // File times count steps of 100 nanoseconds from the year 1601, so 1970 is already far from
    // zero.
    EXPECT_EQ(Date::Of(1970, 1, 1).FileTime(), 116'444'736'000'000'000);
    // The result is the next midnight, whatever the time of day. Midnight itself moves on by a
    // full day.
    EXPECT_EQ(Date::Of(2023, 12, 31, 23, 59).NextDay(), Date::Of(2024, 1, 1));
    EXPECT_EQ(Date::Of(2024, 1, 1).NextDay(), Date::Of(2024, 1, 2));
    // A time beyond the year 9999 stops at its last second, and the conversion to milliseconds
    // must not overflow on the way.
    EXPECT_EQ(Date::FromSeconds(INT64_MAX).ToText(), "9999-12-31T23:59:59Z");
}

} // namespace
