/*
 * Parses sample answers to a sign-in and compares the four resulting fields, including answers
 * that carry an error, no token or no JSON at all.
 */
#include "startup/login/SignInAnswer.h"

#include <gtest/gtest.h>

namespace {

TEST(SignInAnswer, ReadsEveryFormat) {
    // The expected values stand for errorCode, idToken, identity and secondary, in this order. An
    // error keeps the token sent with it, whereas a missing token gives no-token.
    const struct {
        const char* json;
        SignInAnswer expected;
    } answers[] = {
        {R"({"address":"0x1","data":"t"})", {"", "t", "0x1", ""}},
        {R"({"idToken":"t","accountWallet":{"identity":"0x1","secondary":"0x2"}})", {"", "t", "0x1", "0x2"}},
        {R"({"data":{"idToken":"t","accountWallet":{"identity":"0x1","secondary":"0x2"}}})",
         {"", "t", "0x1", "0x2"}},
        {R"({"errorCode":"denied","data":"t"})", {"denied", "t", "", ""}},
        {R"({"data":{}})", {"no-token", "", "", ""}},
        {"nonsense", {"no-token", "", "", ""}},
    };
    for (const auto& [json, expected] : answers) {
        const SignInAnswer answer = SignInAnswer::Parse(json);
        EXPECT_EQ(answer.errorCode, expected.errorCode) << json;
        EXPECT_EQ(answer.idToken, expected.idToken) << json;
        EXPECT_EQ(answer.identity, expected.identity) << json;
        EXPECT_EQ(answer.secondary, expected.secondary) << json;
    }
}

} // namespace
