#include "PracticeServer.h"

#include <boost/json.hpp>
#include <gmock/gmock.h>

namespace json = boost::json;
using testing::HasSubstr;
using testing::Not;

namespace {

constexpr const char* password = "ada750e3f8464e9e1fd6a882b1a3b46cad39a1876c3fb7b85abe47a887c977fb";

struct SignIn : testing::Test {
    json::object Ask(const std::string& path, const json::object& body, const std::string& headers = {}) {
        const PracticeServer::Answer answer = server.Ask(path, json::serialize(body), headers);
        status = answer.status;
        return json::parse(answer.body).as_object();
    }

    std::string SolveCaptcha() {
        const json::object puzzle = Ask("/captcha-srv/check", {{"context", "login"}});
        const json::value& solution = puzzle.at("solution");
        return Text(Ask("/captcha-srv/submit", {{"id", puzzle.at("id")}, {"result", solution}}).at("token"));
    }

    json::object Login(const char* email, const char* secret, const std::string& captcha) {
        return Ask("/v2/public/auth/login", {{"email", email}, {"password", secret}},
                   "x-captcha: " + captcha + "\r\n");
    }

    int StatsStatus(const std::string& token) {
        return server.Ask("/v1/players/me/stats", "", "Authorization: Bearer " + token + "\r\n").status;
    }

    static std::string Text(const json::value& value) { return std::string(value.as_string()); }

    PracticeServer server;
    int status = 0;
};

TEST_F(SignIn, NeedsEmailPasswordAndASolvedCaptcha) {
    const json::object puzzle = Ask("/captcha-srv/check", {{"context", "login"}});
    const std::int64_t wrong = (puzzle.at("solution").as_int64() + 30) % 360;
    EXPECT_FALSE(Ask("/captcha-srv/submit", {{"id", puzzle.at("id")}, {"result", wrong}}).contains("token"));
    Login("player@practice.test", password, "");
    EXPECT_EQ(status, 401) << "no captcha";

    const std::string captcha = SolveCaptcha();
    Login("player@practice.test", "wrong", captcha);
    EXPECT_EQ(status, 401);
    const std::string account = Text(Login("player@practice.test", password, captcha).at("accessToken"));
    const auto exchange = [&] {
        return Text(
            Ask("/v1/authentication/login-by-zembo-token", {{"zemboToken", account}}).at("gameToken"));
    };
    const std::string token = exchange();
    EXPECT_EQ(StatsStatus(token), 200);

    std::string forged = token;
    forged[token.find('.') + 3] ^= 1;
    server.Command("config", R"({"accounts": {"tokenSeconds": 0}})");
    for (const std::string& refused : {exchange(), forged, account, std::string("x.y"), std::string()}) {
        EXPECT_EQ(StatsStatus(refused), 401);
    }
}

TEST_F(SignIn, AsksForTheSecondFactor) {
    const std::string captcha = SolveCaptcha();
    const auto verify = [&](const json::object& refusal, const char* code) {
        EXPECT_EQ(refusal.at("code"), 400025);
        const std::string token = Text(refusal.at("details").at("mfaToken"));
        return Ask("/v2/public/users/me/settings/2fa/verify", {{"passCode", code}},
                   "Authorization: Bearer " + token + "\r\n");
    };
    const json::object refusal = Login("careful@practice.test", password, captcha);
    EXPECT_EQ(verify(refusal, "000000").at("message"), "Wrong code");
    EXPECT_TRUE(verify(refusal, "246810").contains("accessToken"));

    server.Command("config", R"({"accounts": {"codeSeconds": 0}})");
    verify(Login("careful@practice.test", password, captcha), "246810");
    EXPECT_EQ(status, 401) << "the code came too late";
}

TEST_F(SignIn, SecretsArentLogged) {
    const std::string token = server.SignIn();
    server.Ask("/v1/players/me/stats?token=" + token, "", "Authorization: Bearer " + token + "\r\n");
    const std::string log = server.Ask("/practice/log").body;
    EXPECT_THAT(log, HasSubstr("/v1/players/me/stats"));
    EXPECT_THAT(log, HasSubstr("player@practice.test"));
    EXPECT_THAT(log, Not(HasSubstr(password)));
    EXPECT_THAT(log, Not(HasSubstr("eyJ"))) << "the beginning of every token";
}

TEST_F(SignIn, CheckInAsksForACaptchaIfConfigured) {
    const std::string player = "0x0000000000000000000000000000000000000a11";
    const std::string headers = "Authorization: Bearer " + server.SignIn() + "\r\n";
    const auto ask = [&](const char* what, const json::object& body) {
        return Ask(std::string("/tracking/captcha/") + what, body, headers);
    };
    const auto set = [&](const std::string& checkIn) {
        server.Command("config", R"({"players": {")" + player + R"(": {"checkIn": )" + checkIn + "}}}");
    };
    set(R"({"captcha": false})");
    EXPECT_EQ(ask("checkin", {{"token", ""}}).at("code"), "ok");
    set(R"({"captcha": true, "remain": 2})");

    json::object puzzle = ask("checkin", {{"token", nullptr}});
    EXPECT_EQ(puzzle.at("code"), "captcha_required");
    const json::object solved = ask("result", {{"result", puzzle.at("solution")}});
    EXPECT_EQ(ask("check-ingame", {{"token", solved.at("token")}}).at("code"), "no");
    EXPECT_EQ(ask("check-ingame", {{"token", "made up"}}).at("code"), "invalid_token");

    for (const char* verdict : {"wrong_submit", "wrong_submit", "banned"}) {
        ask("checkin", {{"token", nullptr}});
        EXPECT_EQ(ask("result", {{"result", 0}}).at("code"), verdict);
    }
    EXPECT_EQ(ask("checkin", {{"token", solved.at("token")}}).at("code"), "banned");
}

} // namespace
