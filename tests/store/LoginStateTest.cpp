/*
 * Passes login answers and token actions straight to one reducer, without a store or server, and
 * checks the login slice that comes back. Each call hands in the current `login` and keeps the
 * result as the next one, so the steps of a test build on each other and can't be reordered.
 */
#include "StoreTest.h"
#include "engine/data/Base64.h"
#include "engine/data/Json.h"
#include "models/LoginData.h"
#include "store/actions/StoreActionType.h"
#include "store/actions/StoreActions.h"
#include "store/slices/LoginStateReducer.h"

namespace {

// Only the middle part carries data: the claims as JSON text in URL-safe Base64. The outer parts
// are fixed words, so a reducer that began to decode them would fail these tests.
std::string Token(const Json& claims) {
    return "head." + Base64::EncodeForUrl(claims.ToText()) + ".signature";
}

/// Calls the reducer directly, with responses like those of a server.
class LoginStateTest : public testing::Test {
protected:
    // An absent answer is sent as a text that isn't JSON. The action is returned because its
    // `error` is part of the result.
    StoreAction Reduce(StoreActionType type, const Json& answer) {
        StoreAction action(type);
        action.TakeResponse(answer.IsAbsent() ? "nonsense" : answer.ToText());
        Reduce(action);
        return action;
    }
    void Reduce(StoreAction& action) {
        login = std::static_pointer_cast<const LoginData>(reducer.Reduce(login, action));
    }

    LoginStateReducer reducer;
    // The fields start filled so that a test can tell a kept value from a cleared one.
    std::shared_ptr<const LoginData> login = [] {
        auto data = std::make_shared<LoginData>();
        data->userId = "me";
        data->gameToken = "old game";
        data->zemboId = "old hub";
        return data;
    }();
};

TEST_F(LoginStateTest, InvalidAnswersChangeNothing) {
    const auto before = login;
    // The message depends on which token the action asks for, not on what is wrong: "a.b" has two
    // parts instead of three, and other tokens have claims but lack an id.
    const struct {
        StoreActionType type;
        Json answer;
        const char* error;
    } cases[] = {
        {StoreActionType::LoginByEmail, Json(), "Invalid token"},
        {StoreActionType::LoginByEmail, Json::List(), "Invalid token"},
        {StoreActionType::LoginByEmail, {{"accessToken", "a.b"}}, "Invalid token"},
        {StoreActionType::Verify2FA, {{"accessToken", Token({{"name", "x"}})}}, "Invalid token"},
        {StoreActionType::LoginByAccountToken, Json(), "Invalid game token"},
        {StoreActionType::LoginByZemboToken, {{"success", true}}, "Invalid game token"},
        {StoreActionType::LoginByZemboToken, {{"gameToken", Token({{"userID", "x"}})}}, "Invalid game token"},
    };
    for (const auto& one : cases) {
        const StoreAction action = Reduce(one.type, one.answer);
        ASSERT_TRUE(action.error);
        EXPECT_EQ(action.error->errorMessage, one.error);
        EXPECT_TRUE(action.error->Is(ApiErrorKind::RequestNotValidFormat));
        // This compares pointers: the same slice must come back, not an equal copy.
        EXPECT_EQ(login, before);
    }
}

TEST_F(LoginStateTest, NewTokensReplaceOldOnes) {
    const std::string account = Token({{"id", "account"}});
    EXPECT_FALSE(Reduce(StoreActionType::LoginByEmail, {{"accessToken", account}}).error);
    EXPECT_EQ(login->accountToken, account);
    // The sum is empty only if all three fields were cleared.
    EXPECT_EQ(login->gameToken + login->userId + login->zemboId, "") << "they belonged to the previous login";

    const std::string game = Token({{"clientID", "0x1"}, {"userID", "7"}, {"primaryAddress", "0xa"}});
    EXPECT_FALSE(Reduce(StoreActionType::LoginByAccountToken, {{"gameToken", game}}).error);
    EXPECT_EQ(login->gameToken, game);
    EXPECT_EQ(login->accountToken, account);
    EXPECT_TRUE(login->IsMe("0x1"));
    EXPECT_EQ(login->GetDisplayAddress(), "0xa");

    // Overriding this token drops the account token but keeps the game token, while `CleanupToken`
    // clears just the field it names.
    Reduce(*StoreActions::OverrideZemboToken("0xa", "hub"));
    EXPECT_EQ(login->zemboToken, "hub");
    EXPECT_EQ(login->accountToken, "");
    EXPECT_EQ(login->gameToken, game);
    Reduce(*StoreActions::CleanupToken("gameToken"));
    EXPECT_EQ(login->gameToken, "");
    EXPECT_EQ(login->zemboToken, "hub");
}

TEST_F(LoginStateTest, SurvivesSavingAndLoading) {
    const std::string stored = reducer.ToText(*login);
    EXPECT_TRUE(stored.starts_with(R"({"userId":"me","accountToken":"","zemboId":"old hub")")) << stored;
    const auto before = login;
    for (const char* broken : {"", "null", "[]", "{\"userId\""}) {
        Reduce(*StoreActions::RestoreData(reducer.name, broken));
        EXPECT_EQ(login, before) << broken;
    }
    // These actions carry a slice name, and the reducer must ignore names other than its own, even
    // with readable data.
    Reduce(*StoreActions::RestoreData("other", "{}"));
    Reduce(*StoreActions::RemoveData("other"));
    EXPECT_EQ(login, before);
    Reduce(*StoreActions::RemoveData(reducer.name));
    EXPECT_EQ(login->userId, "");
    Reduce(*StoreActions::RestoreData(reducer.name, stored));
    EXPECT_EQ(reducer.ToText(*login), stored);
}

} // namespace
