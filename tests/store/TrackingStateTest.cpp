/*
 * Runs single server answers through a TrackingStateReducer and compares the resulting slice,
 * flattened to one line of text, with a table of expected lines. The helper builds a new starting
 * slice for each row, so no row depends on the one before it. A second test feeds a stored slice
 * to the same reducer and checks what is kept of it.
 */
#include "store/slices/TrackingStateReducer.h"

#include "store/actions/TrackingActionType.h"

#include <gtest/gtest.h>

namespace {

using State = TrackingTokenState;
using Type = TrackingActionType;

/// Applies one response to a slice that has a token, a puzzle and one attempt left, and describes the result.
std::string Reduce(Type type, const char* answer, std::int64_t error = 0) {
    const auto old = std::make_shared<TrackingTokenData>();
    old->state = State::CaptchaRequired;
    old->trackingToken = "old";
    old->lastestPuzzle = "picture";
    old->remain = 1;

    StoreAction action(type);
    // A null answer means that nothing arrived, while "[]" is an answer of the wrong shape.
    if (answer) action.TakeResponse(answer);
    if (error) action.error = ApiError::Create(error, "");
    TrackingStateReducer reducer;
    const Slice next = reducer.Reduce(old, action);
    // Getting the same pointer back means that the slice was left alone. An error that the row
    // didn't ask for arose while the answer was handled, so its message is the result, such as
    // "Invalid format" for "[]".
    if (next == old) return action.error && !error ? action.error->errorMessage : "unchanged";
    const auto& now = static_cast<const TrackingTokenData&>(*next);
    // The state is printed as its number, so renumbering the enum breaks the rows.
    return fmt::format("{} '{}' '{}' '{}' remain {} ban {} error {}", static_cast<int>(now.state),
                       now.trackingToken, now.lastestPuzzle, now.lastestIngameCode, now.remain, now.banUntil,
                       now.serverErrorCode);
}

TEST(TrackingStateTest, AnswersSetTheState) {
    // Some rows differ in small ways: error 503 sets state 4 but 404 changes nothing, a ban
    // without "ban_until" gives 0 instead of -1, and "remain" is also read from the text "2".
    const struct {
        Type type;
        const char* answer;
        std::int64_t error;
        const char* result;
    } cases[] = {
        {Type::Checkin, R"({"code": "ok"})", 0, "1 'old' 'picture' '' remain -1 ban -1 error 0"},
        {Type::Checkin, R"({"code": "banned", "ban_until": 99})", 0,
         "2 'old' 'picture' '' remain -1 ban 99 error 0"},
        {Type::Checkin, R"({"code": "captcha_required", "image": "new"})", 0,
         "3 '' 'new' '' remain 3 ban -1 error 0"},
        {Type::Checkin, R"({"code": "other"})", 0, "unchanged"},
        {Type::Checkin, "[]", 0, "Invalid format"},
        {Type::Checkin, nullptr, 503, "4 'old' 'picture' '' remain -1 ban -1 error 503"},
        {Type::Checkin, nullptr, 404, "unchanged"},
        {Type::SubmitCheckinCaptcha, R"({"code": "ok", "token": "new"})", 0,
         "1 'new' '' '' remain -1 ban -1 error 0"},
        {Type::SubmitCheckinCaptcha, R"({"code": "banned"})", 0, "2 '' '' '' remain -1 ban 0 error 0"},
        {Type::SubmitCheckinCaptcha, R"({"code": "wrong_submit", "remain": "2"})", 0,
         "1 '' '' '' remain 2 ban -1 error 0"},
        {Type::CheckIngame, R"({"code": "yes"})", 0, "1 'old' 'picture' 'yes' remain -1 ban -1 error 0"},
        {Type::CheckIngame, R"({"code": "invalid_token"})", 0, "0 '' '' '' remain -1 ban -1 error 0"},
        {Type::IngameCaptcha, R"({"code": "ok"})", 0, "unchanged"},
    };
    for (const auto& one : cases) {
        EXPECT_EQ(Reduce(one.type, one.answer, one.error), one.result) << (one.answer ? one.answer : "");
    }
}

TEST(TrackingStateTest, RestoringClearsTheServerError) {
    TrackingStateReducer reducer;
    // The data maps the name of a slice to its JSON text, so the entry must carry the reducer's
    // own name.
    StoreAction action(
        StoreActionType::RestoreData,
        {{TrackingStateReducer::Name(), R"({"state": 4, "serverErrorCode": 503, "trackingToken": "a"})"}});
    const auto restored =
        std::static_pointer_cast<const TrackingTokenData>(reducer.Reduce(reducer.defaultValues, action));
    EXPECT_EQ(restored->trackingToken, "a");
    EXPECT_EQ(restored->serverErrorCode, 0);
}

} // namespace
