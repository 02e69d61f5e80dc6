/*
 * Checks lenient reading of JSON values and of the payload in the middle of a token. One table
 * feeds each JSON value to the text, integer, float and boolean getters, since each has its own
 * idea of what it can convert. The other tests cover colours, telling objects from lists, and
 * tokens. Failure shows up as the caller's default, an absent value or an empty object, not as an
 * exception.
 */
#include "app/util/JsonUtil.h"

#include "app/util/TokenClaims.h"
#include "engine/data/Base64.h"
#include "engine/data/Json.h"

#include <gtest/gtest.h>

namespace {

TEST(JsonUtilTest, ConvertsValuesOfOtherTypes) {
    struct Case {
        const char* value;
        std::string text;
        int number;
        float real;
        bool isTrue;
    };
    // -1 and true are the defaults, which are returned if a value can't be read.
    const Case cases[] = {
        {"null", "", -1, -1, true},
        {"42", "42", 42, 42, true},
        {"0", "0", 0, 0, false},
        {"2.5", "2.5", -1, 2.5f, true},
        {"12.0", "12", 12, 12, true},
        {"3000000000", "3000000000", -1, 3e9f, true},
        {"true", "True", -1, -1, true},
        {"false", "False", -1, -1, false},
        {R"("007")", "007", 7, 7, true},
        {R"("v-3")", "v-3", -3, -3, true},
        {R"("Lv 12 ")", "Lv 12 ", 12, 12, true},
        {R"("12abc")", "12abc", -1, -1, true},
        {R"("-x")", "-x", -1, -1, true},
        {R"(".5")", ".5", 5, 0.5f, true},
        {R"("x2e3")", "x2e3", -1, 2000, true},
        {R"(" FALSE ")", " FALSE ", -1, -1, false},
        {R"({"a":[1]})", R"({"a":[1]})", -1, -1, true},
    };
    for (const Case& one : cases) {
        const Json json{{"key", Json::Parse(one.value)}};
        EXPECT_EQ(JsonUtil::GetString(json, "key", "none"), one.text);
        EXPECT_EQ(JsonUtil::GetInt(json, "key", -1), one.number) << one.value;
        EXPECT_EQ(JsonUtil::GetFloat(json, "key", -1), one.real) << one.value;
        EXPECT_EQ(JsonUtil::GetBool(json, "key", true), one.isTrue) << one.value;
    }
    EXPECT_EQ(JsonUtil::GetLong(Json{{"key", "3000000000"}}, "key"), 3'000'000'000);
    for (const Json& nothing : {Json(), Json(nullptr), Json{{"other", 1}}}) {
        EXPECT_EQ(JsonUtil::GetString(nothing, "key", "none"), "none");
        EXPECT_EQ(JsonUtil::GetLong(nothing, "key", 5), 5);
    }

    const Color otherwise = {0, 0, 1, 1};
    // Hexadecimal 80 is 128, hence the green of 128 / 255. Exactly six digits without a leading #
    // are accepted.
    EXPECT_EQ(JsonUtil::GetColor(Json{{"c", "ff8000"}}, "c", otherwise), (Color{1, 128 / 255.0f, 0, 1}));
    for (const char* text : {"#ff8000", "ff80", "ff80zz", ""}) {
        EXPECT_EQ(JsonUtil::GetColor(Json{{"c", text}}, "c", otherwise), otherwise) << text;
    }
}

TEST(JsonUtilTest, DistinguishesObjectsFromLists) {
    for (const auto& [text, isObject, isList] : {std::tuple(R"({"a":1})", true, false),
                                                 {"[1]", false, true},
                                                 {"", false, false},
                                                 {"{", false, false}}) {
        EXPECT_EQ(JsonUtil::IsValidJson(text), isObject) << text;
        EXPECT_EQ(JsonUtil::IsValidJsonArray(text), isList) << text;
    }
}

TEST(TokenClaimsTest, DecodesThePayload) {
    // The names differ in length by one byte each, so that the payload's length takes every
    // remainder modulo 3.
    for (const char* name : {"a", "ab", "abc", "\xc3\xbf?>"}) { // with all Base64 paddings, and with - and _
        const std::string payload = Json{{"id", name}}.ToText();
        const std::string token = "head." + Base64::EncodeForUrl(payload) + ".sign";
        EXPECT_EQ(TokenClaims::DecodePayload(token)["id"].Text(), name);
    }
    for (const char* wrong : {"", "a.b", "..", "a.!!.c", "a.W10.c", "a.e30"}) {
        // DecodeTokenPayload reports the failure as an absent value, while DecodePayload turns it
        // into an empty object that callers can index directly.
        EXPECT_TRUE(JsonUtil::DecodeTokenPayload(wrong).IsAbsent()) << wrong;
        EXPECT_EQ(TokenClaims::DecodePayload(wrong), Json::Object()) << wrong;
    }
}

} // namespace
