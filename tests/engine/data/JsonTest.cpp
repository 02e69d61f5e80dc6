/*
 * Checks the Json value itself: looking things up, writing, parsing, comparing and editing.
 * Lookups that fail give an absent value, which can be asked further, so callers may chain keys
 * and indices without checking each step. Absent differs from null, and several tests rely on that
 * difference, for instance to recognise a failed parse. Objects keep the order of their members
 * when written, but ignore it when compared.
 */
#include "engine/data/Json.h"

#include <gtest/gtest.h>

namespace {

TEST(Json, MissingValuesReadAsAbsent) {
    const Json json = Json::Parse(R"({"a": {"b": [1, "two", null]}, "big": 18446744073709551615, "f": 2.0})");
    EXPECT_EQ(json["a"]["b"][0].Integer(), 1);
    EXPECT_EQ(json["a"]["b"][1].Text(), "two");
    EXPECT_TRUE(json["a"]["b"][2].IsNull());
    EXPECT_TRUE(json["a"]["b"][3].IsAbsent());
    EXPECT_TRUE(json["a"]["x"]["y"][7].IsAbsent());
    // A value of another kind gives the fallback, which is the argument or else an empty value.
    // The same happens below to a number too large for a signed integer, whereas 2.0 counts as the
    // integer 2.
    EXPECT_EQ(json["a"]["b"][1].Integer(5), 5);
    EXPECT_EQ(json["a"].Text(), "");
    EXPECT_EQ(json["big"].Unsigned(), UINT64_MAX);
    EXPECT_EQ(json["big"].Integer(-1), -1);
    EXPECT_EQ(json["f"].Integer(), 2);
}

TEST(Json, SurvivesWritingAndReading) {
    // Pairs in braces make an object, so lists are named with Json::List. The member "left out"
    // has an absent value and therefore doesn't appear in the text, unlike a null.
    const Json json{{"z", 12.0},
                    {"a", Json::List({true, nullptr, -5, 0.1, 0.1f, 1e300, 1.0 / 3})},
                    {"text", "quote \" slash \\ line \n bell \a \xE2\x82\xAC"},
                    {"left out", Json()},
                    {"inner", {{"empty", Json::Object()}, {"none", Json::List()}}}};
    const std::string text = json.ToText();
    EXPECT_EQ(text, R"({"z":12,"a":[true,null,-5,0.1,0.1,1e+300,0.3333333333333333],)"
                    R"("text":"quote \" slash \\ line \n bell \u0007 €","inner":{"empty":{},"none":[]}})");
    EXPECT_EQ(Json::Parse(text).ToText(), text);
    EXPECT_EQ(Json::Parse(json.ToIndentedText()).ToText(), text);
    EXPECT_EQ(Json({{"a", Json::List({1, 2})}, {"b", Json::Object()}}).ToIndentedText(),
              "{\n  \"a\": [\n    1,\n    2\n  ],\n  \"b\": {}\n}");
}

TEST(Json, ErrorsNameLineAndColumn) {
    const char* const wrong[] = {"",    "{",         "[1,]",     "{\"a\":1}x", "{'a':1}",
                                 "nul", "[1] // no", "\"\xff\"", "01"};
    for (const char* text : wrong) {
        std::string error;
        EXPECT_TRUE(Json::Parse(text, &error).IsAbsent()) << text;
        EXPECT_NE(error.find("in line 1, column "), std::string::npos) << text;
    }
    std::string error;
    Json::Parse("{\n  \"a\": ?\n}", &error);
    // Columns count from 1: two spaces, three characters for the key, the colon and a space put
    // the question mark in column 8.
    EXPECT_NE(error.find("line 2, column 8"), std::string::npos) << error;
    // The brackets are never closed, so the text is wrong anyway. What matters is that such deep
    // nesting ends in an error and doesn't exhaust the stack.
    EXPECT_TRUE(Json::Parse(std::string(100'000, '[')).IsAbsent());
}

TEST(Json, KeepsTheOrderOfManyMembers) {
    Json json;
    // 1919 and 3000 have no common divisor, so each key from 0 to 2999 occurs once, in a scrambled
    // order that starts 0, 1919, 838.
    for (int i = 0; i < 3000; ++i) json.Set("key " + std::to_string(i * 1919 % 3000), i);
    json.Set("key 0", "first");
    EXPECT_TRUE(json.Remove("key 1919"));
    EXPECT_FALSE(json.Remove("key 1919"));
    ASSERT_EQ(json.Count(), 2999u);
    // Setting an existing key keeps its place, and removing "key 1919" moves "key 838" up to index
    // 1.
    EXPECT_EQ(json.Members()[0].second.Text(), "first");
    EXPECT_EQ(json.Members()[1].first, "key 838");
    const Json copy = json;
    // Comparing addresses proves that a lookup in the copy finds the copy's own members, not those
    // of the original.
    for (const auto& [key, value] : copy.Members()) ASSERT_EQ(&copy[key], &value) << key;
}

TEST(Json, EqualityIgnoresMemberOrder) {
    EXPECT_EQ(Json({{"a", 1}, {"b", 2.0}}), Json({{"b", 2}, {"a", 1}}));
    EXPECT_NE(Json({{"a", 1}}), Json({{"a", 1}, {"b", 2}}));
    EXPECT_NE(Json({{"a", nullptr}}), Json({{"b", nullptr}}));
    EXPECT_NE(Json(1), Json("1"));
}

TEST(Json, EditingChangesTheKindOfValue) {
    Json json = "text";
    // Edit turns the text into an object, and Add turns the new member into a list. On the second
    // round both already have the right kind, so their contents stay.
    json.Edit("a").Edit("b").Add(1);
    json.Edit("a").Edit("b").Add("x");
    EXPECT_EQ(json.ToText(), R"({"a":{"b":[1,"x"]}})");
    // Braces could also be taken as a list with one element. The result must be a plain copy.
    const Json copied{json};
    EXPECT_EQ(copied, json);
}

} // namespace
