/*
 * Turns the answers to three tracking requests into a new state, which a table chooses by request
 * and code. Next finds the matching Verdict, lets its function fill a fresh value and then merges
 * the old one in if the verdict asks for that. Server failures arrive in NextAfterError instead,
 * which records the status and merges the old value. Other requests leave the slice unchanged.
 */
#include "store/slices/TrackingStateReducer.h"

#include "app/util/JsonUtil.h"
#include "store/actions/TrackingActionType.h"

#include <algorithm>

SLICE(TrackingStateReducer, GetTrackingToken);

namespace {

using Data = TrackingTokenData;
using State = TrackingTokenState;
using Request = TrackingActionType;

// Gives verdicts without extra data a function as well, so that Next can call it without a null
// check.
void ReadNothing(Data&, const Json&) {}
void ReadBan(Data& data, const Json& answer) {
    data.banUntil = JsonUtil::GetLong(answer, "ban_until");
}
void ReadTries(Data& data, const Json& answer) {
    // Three tries are assumed if the answer doesn't contain the number.
    data.remain = JsonUtil::GetInt(answer, "remain", 3);
}
void ReadToken(Data& data, const Json& answer) {
    data.trackingToken = answer["token"].Text();
}
void ReadCode(Data& data, const Json& answer) {
    data.lastestIngameCode = answer["code"].Text();
}
// A puzzle and its remaining tries come in the same answer, so both are read here.
void ReadPuzzle(Data& data, const Json& answer) {
    data.lastestPuzzle = answer["image"].Text();
    ReadTries(data, answer);
}

/// How an answer with this code changes the slice
struct Verdict {
    Request request;
    std::string_view code;
    State state;
    // Gets a fresh value in which only the state is set, before any merge with the old one.
    void (*read)(Data& data, const Json& answer);
    bool keepsOld; ///< Whether texts that the answer doesn't contain keep their values
};
// The pair of request and code must be unique, because the search takes the first match. The code
// alone isn't enough: "ok" keeps the old texts after Checkin but drops them after
// SubmitCheckinCaptcha.
constexpr Verdict verdicts[] = {
    {Request::Checkin, "ok", State::Ok, ReadNothing, true},
    {Request::Checkin, "banned", State::Banned, ReadBan, true},
    {Request::Checkin, "captcha_required", State::CaptchaRequired, ReadPuzzle, false},
    {Request::SubmitCheckinCaptcha, "ok", State::Ok, ReadToken, false},
    {Request::SubmitCheckinCaptcha, "banned", State::Banned, ReadBan, false},
    {Request::SubmitCheckinCaptcha, "wrong_submit", State::Ok, ReadTries, false},
    {Request::CheckIngame, "yes", State::Ok, ReadCode, true},
    {Request::CheckIngame, "no", State::Ok, ReadCode, true},
    {Request::CheckIngame, "banned", State::Banned, ReadBan, true},
};

// Both Next and NextAfterError ask this first, so a failure of some unrelated request can't change
// the tracking state.
bool IsCheck(const StoreAction& action) {
    return action.Is(Request::Checkin) || action.Is(Request::SubmitCheckinCaptcha) ||
           action.Is(Request::CheckIngame);
}

} // namespace

TrackingStateReducer::Value TrackingStateReducer::Next(const Value& old, StoreAction& action) {
    if (!IsCheck(action)) return old;
    const Json& answer = action.answer;
    if (!answer.IsObject()) {
        // An answer that isn't an object has no code to look up, so the action is marked as failed
        // while the slice keeps its value.
        action.error = ApiError::Create(ApiErrorKind::RequestNotJson, "Invalid format");
        return old;
    }
    const std::string& code = answer["code"].Text();
    const auto matches = [&](const Verdict& one) { return action.Is(one.request) && one.code == code; };
    const auto verdict = std::ranges::find_if(verdicts, matches);
    // If the check before a battle returns an unknown code, the stored token is no longer valid.
    if (verdict == std::end(verdicts))
        return action.Is(Request::CheckIngame) ? std::make_shared<Data>() : old;

    const auto next = std::make_shared<Data>();
    next->state = verdict->state;
    verdict->read(*next, answer);
    // The merge has to follow the read, so that MergeOld can see which texts the answer has
    // brought.
    if (verdict->keepsOld) next->MergeOld(*old);
    return next;
}

TrackingStateReducer::Value TrackingStateReducer::NextAfterError(const Value& old, StoreAction& action) {
    const std::int64_t status = action.error->errorCode;
    // Both ends are included, so 500 and 599 count as server failures, while 404 leaves the slice
    // alone.
    if (!IsCheck(action) || status < 500 || status > 599) return old;
    const auto next = std::make_shared<Data>();
    next->state = State::Error5xx;
    next->serverErrorCode = status;
    next->MergeOld(*old);
    return next;
}

TrackingStateReducer::Value TrackingStateReducer::Restore(const Value& old, const std::string& text) {
    const auto stored = Parse(text);
    if (!stored) return old;
    // A server failure in an earlier run says nothing about the server now.
    stored->serverErrorCode = 0;
    return stored;
}
