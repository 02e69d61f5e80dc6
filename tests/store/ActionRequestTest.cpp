/*
 * Sends requests to a loopback server and checks both directions: which method, body and headers
 * go out, and what an action makes of the status and body that come back. A test builds a request
 * with Ask, changes it through chained calls or fields, and hands it to Finish or GetEcho. As long
 * as `status` is 0 the server echoes the request; tests of answers set `status` and `body` first.
 */
#include "store/ActionRequest.h"

#include "../engine/net/LoopbackServer.h"
#include "StoreTest.h"
#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "store/actions/ServerAction.h"
#include "store/actions/StoreActionType.h"
#include "store/actions/StoreActions.h"
#include "store/slices/LoginStateReducer.h"

#include <gmock/gmock.h>

using testing::HasSubstr;

namespace {

/// The server echoes each request, or returns `status` and `body` if they are set.
class ActionRequestTest : public StoreTest {
protected:
    // The fields are initialized before this body runs, so the server already has its address.
    // Making that address the match maker's prefix lets the client send its tokens there;
    // SendsNoTokensToOtherServers shows what happens otherwise.
    ActionRequestTest() {
        EnvironmentConfig::MatchMakerPrefix = server.Url();
        GameServerAPI::Dispatch(StoreActions::RestoreData(
            LoginStateReducer::Name(), R"({"accountToken": "of account", "gameToken": "of game"})"));
    }

    // Puts method and body into one text, so a request without a body shows up as the method and a
    // space, such as "GET ".
    static void Echo(HttpExchange& exchange) {
        Json echo{{"sent", std::string(exchange.request.method_string()) + " " + exchange.request.body()}};
        for (const char* name : {"Content-Type", "Authorization", "x-captcha", "X-API-KEY", "Accept"}) {
            echo.Set(name, exchange.Header(name));
        }
        exchange.Answer(200, echo.ToText());
    }

    ServerAction Ask() { return ServerAction(StoreActionType::Nothing, server.Url()); }
    Json GetEcho(const ActionPtr& action) { return Json::Parse(Finish(action)->response.value_or("")); }

    // These two stay in front of `server`: its handler reads them for each request, and since
    // fields are destroyed in reverse order, the server is gone before they are.
    int status = 0;
    std::string body;
    LoopbackServer server{Http([this](HttpExchange& exchange) {
        if (status == 0) return Echo(exchange);
        exchange.Answer(status, body);
    })};
};

TEST_F(ActionRequestTest, SendsEachKindOfBody) {
    const Json json{{"a", 1}};
    const ActionPtr form = Ask().Post();
    form->apiForm = {{"name", "a b"}};
    const struct {
        ActionPtr action;
        const char* sent;
        const char* contentType;
    } cases[] = {
        {Ask(), "GET ", ""},
        {Ask().Post(), "POST ", ""},
        {form, "POST name=a%20b", "application/x-www-form-urlencoded"},
        {Ask().Post(json), R"(POST {"a":1})", "application/json"},
        {Ask().Put(json), R"(PUT {"a":1})", "application/json"},
        {Ask().Patch(), "PATCH ", ""},
        {Ask().Delete(), "DELETE ", ""},
        {Ask().Delete(json), R"(DELETE {"a":1})", "application/json"},
    };
    for (const auto& one : cases) {
        const Json echo = GetEcho(one.action);
        EXPECT_EQ(echo["sent"].Text(), one.sent);
        EXPECT_EQ(echo["Content-Type"].Text(), one.contentType) << one.sent;
    }
}

TEST_F(ActionRequestTest, SendsTheRequestedTokens) {
    // The game's token wins over an Authorization header set by hand.
    Json echo =
        GetEcho(Ask().With("captcha-token", "solved").With("api-key", "key").Header("Authorization", "mine"));
    EXPECT_EQ(echo["Authorization"].Text(), "Bearer of game");
    EXPECT_EQ(echo["x-captcha"].Text(), "solved");
    EXPECT_EQ(echo["X-API-KEY"].Text(), "key");

    const ActionPtr account = Ask();
    account->accessTokenType = StoreAction::TokenKind::Account;
    EXPECT_EQ(GetEcho(account)["Authorization"].Text(), "Bearer of account");

    echo = GetEcho(Ask().WithoutToken().Header("Accept", "a/b").Header("bad\nname", "x"));
    EXPECT_EQ(echo["Authorization"].Text(), "");
    EXPECT_EQ(echo["Accept"].Text(), "a/b");

    Finish(StoreActions::CleanupToken("gameToken"));
    EXPECT_EQ(GetEcho(Ask())["Authorization"].Text(), "");
}

TEST_F(ActionRequestTest, SendsNoTokensToOtherServers) {
    // With this prefix the test server is a foreign one. The log has to mention the withheld token
    // without quoting it.
    EnvironmentConfig::MatchMakerPrefix = "http://127.0.0.1:1/v1";
    const Log::Capture log;
    const Json echo = GetEcho(Ask().With("captcha-token", "solved").With("api-key", "key"));
    for (const char* name : {"Authorization", "x-captcha", "X-API-KEY"})
        EXPECT_EQ(echo[name].Text(), "") << name;
    EXPECT_TRUE(log.Contains("No token"));
    EXPECT_FALSE(log.Contains("of game"));
}

TEST_F(ActionRequestTest, RecognizesAnswersWithoutContent) {
    // A question is a GET and a change is a POST. An empty object answers a question but tells
    // nothing about a change. A plain success, with or without a message, has no content for
    // either, while success false or a further field such as id counts as content.
    const struct {
        const char* body;
        bool tellsQuestions, tellsChanges;
    } cases[] = {{"{}", true, false},
                 {R"({"success": true})", false, false},
                 {R"({"success": true, "message": "OK"})", false, false},
                 {R"({"success": false})", true, true},
                 {R"({"success": true, "id": 7})", true, true}};
    status = 200;
    for (const auto& one : cases) {
        SCOPED_TRACE(one.body);
        body = one.body;
        EXPECT_EQ(!Finish(Ask())->answer.IsAbsent(), one.tellsQuestions);
        const ActionPtr change = Finish(Ask().Post());
        EXPECT_EQ(!change->answer.IsAbsent(), one.tellsChanges);
        // A change without content asks for a reread unless the request has declared that a plain
        // success is enough.
        EXPECT_EQ(change->needsReread, !one.tellsChanges);
        EXPECT_FALSE(Finish(Ask().Post().PlainSuccessSuffices())->needsReread);
    }
}

TEST_F(ActionRequestTest, ReadsAnswersAndErrors) {
    // The text comes from the first usable field: null, empty texts and bare numbers such as "17"
    // are passed over, and an object is written as JSON. A code in the body replaces the HTTP
    // status 400, so _error 4001 gives 4001, but a 401 stays 401. Markup is removed from the
    // server's texts; the align and color tags are added by the client.
    const struct {
        int status;
        const char* body;
        std::int64_t code; // -1 for success
        const char* text;
    } cases[] = {
        {200, " [1] \n", -1, "[1]"},
        {200, "null", -1, R"({"success": true})"},
        {204, "", -1, R"({"success": true})"},
        {200, "<html>", 2, "Unreadable answer"},
        {200, "\"text\"", 2, "\"text\""},
        {404, "", 404, "HTTP 404 Not Found"},
        {500, "<html>", 500, "HTTP 500 Internal Server Error"},
        {400, R"({"other": 1})", 400, "HTTP 400 Bad Request"},
        {400, R"({"error": "Bad", "message": "Worse"})", 400, "Bad"},
        {400, R"({"error": "17", "message": "A sentence."})", 400, "A sentence."},
        {400, R"({"error": null, "errorMessage": "", "error_message": {"a": 1}})", 400, R"({"a":1})"},
        {400, R"({"_error": 4001, "_errorMessage": "Busy"})", 4001, "Busy"},
        {401, R"({"_error": 4001, "_errorMessage": "Busy"})", 401, "Busy"},
        {400, R"({"message": "Bad ", "_errorDetails": {"name": "<b>too long</b>", "age": 3}})", 400,
         "Bad\n<align=left><color=accent-dark>name</color>: too long</align>"
         "\n<align=left><color=accent-dark>age</color>: 3</align>"},
        {400, R"({"_errorCode": "4001", "_errorMessage": "<b>Busy</b>"})", 4001, "Busy"},
        {400, R"({"errorCode": 4001, "errorMessage": "Bad", "errorDetails": {"age": 3}})", 4001,
         "Bad\n<align=left><color=accent-dark>age</color>: 3</align>"},
    };
    Object listener;
    std::vector<RequestFailedSignal> failures;
    SignalHub::Bind<RequestFailedSignal>(&listener,
                                         [&](const RequestFailedSignal& one) { failures.push_back(one); });
    for (const auto& one : cases) {
        SCOPED_TRACE(one.body);
        status = one.status;
        body = one.body;
        failures.clear();
        const ActionPtr action = Finish(Ask());
        // An unreadable answer with status 200 fails the action too, but sends no signal.
        EXPECT_EQ(failures.size(), status >= 400 ? 1 : 0);
        ASSERT_EQ(action->response.has_value(), one.code == -1);
        if (action->response) {
            EXPECT_EQ(*action->response, one.text);
            continue;
        }
        EXPECT_EQ(action->error->errorCode, one.code);
        EXPECT_EQ(action->error->errorMessage, one.text);
        // A message starting with HTTP is the substitute for a body without a reason, and such an
        // error doesn't count as a refusal.
        const bool isExplained = !std::string_view(one.text).starts_with("HTTP");
        EXPECT_EQ(action->error->IsRefusal(), status >= 400 && isExplained);
        if (status >= 400) {
            EXPECT_EQ(action->error->json.value_or(""), one.body);
            EXPECT_EQ(failures[0].api, server.Url());
            // The signal reports the resulting code, thus 4001 for a 400 with _error 4001.
            EXPECT_EQ(failures[0].status, one.code);
        }
    }
}

/// Only the game server's own error means that a record doesn't exist. A gateway may also respond with 404.
TEST_F(ActionRequestTest, MissingRecordsAreEmpty) {
    // A 404 needs an error code in its body to count as a missing record; a mere message or HTML
    // leaves it a failure, and so does a code under status 500.
    const struct {
        int status;
        const char* body;
        const char* answer; // null if the request fails
    } cases[] = {
        {200, R"({"id": "teapot"})", R"({"id":"teapot"})"},
        {200, "null", "{}"},
        {404, R"({"_error": 404220, "_errorMessage": "You have no guild."})", "{}"},
        {404, R"({"errorCode": "404"})", "{}"},
        {404, "", nullptr},
        {404, "<html>Not Found</html>", nullptr},
        {404, R"({"message": "no Route matched"})", nullptr},
        {500, R"({"_error": 500001})", nullptr},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.body);
        status = one.status;
        body = one.body;
        const ActionPtr action = Finish(Ask().MayBeMissing());
        EXPECT_EQ(action->error ? "none" : action->answer.ToText(), one.answer ? one.answer : "none");
    }
}

} // namespace
