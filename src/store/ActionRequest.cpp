/*
 * Turns an action into a web request and writes the outcome back into the same action.
 * CreateWebRequest chooses the method, headers and body; FetchAction queues the request and, when
 * it ends, passes it to SetAnswer or SetError. These two overlap: SetError hands a missing record
 * to SetAnswer, and SetAnswer sets an error if it can't read the body. The caller's `done` runs
 * after that, so it finds the outcome in place.
 */
#include "store/ActionRequest.h"

#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "config/TrustedAddresses.h"
#include "engine/data/Date.h"
#include "engine/data/Json.h"
#include "engine/data/Letters.h"
#include "engine/data/NumberText.h"
#include "engine/net/WebForm.h"
#include "engine/net/WebRequest.h"
#include "models/LoginData.h"
#include "store/GameServerAPI.h"

#include <algorithm>

namespace ActionRequest {

namespace {

using ContentType = StoreAction::ContentType;
using TokenKind = StoreAction::TokenKind;

const char* GetMethod(const StoreAction& action) {
    if (!action.isPostRequest) return "GET";
    // Some content types stand for a method.
    switch (action.requestContentType) {
    case ContentType::Delete:
        return "DELETE";
    case ContentType::Put:
        return "PUT";
    case ContentType::Patch:
        return "PATCH";
    default:
        return "POST";
    }
}

// A form is sent only with the default content type. Json gets a JSON body even if the payload is
// empty, while the other types get one only if there is a payload, so a DELETE without a payload
// has no body.
void SetBody(WebRequest& request, const StoreAction& action) {
    if (!action.isPostRequest) return;
    if (action.requestContentType == ContentType::Default) {
        if (action.apiForm.IsEmpty()) return;
        WebForm form;
        for (const auto& [name, value] : action.apiForm) form.Add(name, value);
        request.SetForm(form);
    } else if (action.requestContentType == ContentType::Json || !action.jsonPayload.empty()) {
        request.headers.Set("Content-Type", "application/json");
        request.body = action.jsonPayload;
    }
}

std::string GetStoredToken(TokenKind kind) {
    if (kind == TokenKind::None) return "";
    const auto login = GameServerAPI::Store()->GetLoginData();
    return kind == TokenKind::Game ? login->gameToken : login->accountToken;
}

void SetHeaders(WebHeaders& headers, const StoreAction& action) {
    for (const auto& [name, value] : action.headers) headers.Set(name, value);
    // Comes after the action's own headers, so a stored token replaces an Authorization header
    // that the action brought along. If no token is stored, the action's header stays.
    const std::string token = GetStoredToken(action.accessTokenType);
    if (!token.empty()) headers.Set("Authorization", "Bearer " + token);
    if (action.parameters.Contains("captcha-token"))
        headers.Set("x-captcha", action.Get<std::string>("captcha-token"));
    if (action.parameters.Contains("api-key")) headers.Set("X-API-KEY", action.Get<std::string>("api-key"));

    constexpr const char* secrets[] = {"Authorization", "x-captcha", "X-API-KEY"};
    // Looks at the finished headers, so secrets that came in through action.headers are covered
    // too. If the address may not receive them, the request still goes out, but without them.
    const auto isSet = [&](const char* name) { return headers.Has(name); };
    const bool hasSecrets = std::ranges::any_of(secrets, isSet);
    if (!hasSecrets || TrustedAddresses::MayReceiveTokens(*action.apiUrl)) return;
    Log::Error("No tokens sent: the server isn't configured, or its address isn't safe");
    for (const char* name : secrets) headers.Remove(name);
}

/// Returns strings without quotes, and other values as JSON.
std::string ToPlainText(const Json& value) {
    if (value.IsNone()) return "";
    return value.IsText() ? value.Text() : value.ToText();
}

/// Returns the error message, which servers send under different keys. Skips messages that are only a number.
std::string ReadMessage(const Json& body) {
    for (const char* key : {"error", "message", "errorMessage", "error_message", "_errorMessage"}) {
        const std::string message = ToPlainText(body[key]);
        // If "error" is 500 and "message" is "Name taken", the first parses as a number, so the
        // loop goes on and returns "Name taken".
        const bool isNumber = NumberText::Parse<std::int32_t>(message).has_value();
        if (!message.empty() && !isNumber) return std::string(Letters::Trim(message));
    }
    return "";
}

/// Lists the errors of the individual fields that were sent, one per line.
std::string ListDetails(const ApiError& error) {
    constexpr std::size_t maxSize = 2000;
    std::string lines;
    const Json details = error.GetDetails();
    for (const auto& [name, detail] : details.Members()) {
        lines += fmt::format("\n<align=left><color=accent-dark>{}</color>: {}</align>", ApiError::Plain(name),
                             ApiError::Plain(ToPlainText(detail)));
        // Checked after a line is added, so the last line may go beyond the limit but is never
        // cut.
        if (lines.size() > maxSize) break;
    }
    return lines;
}

/// Returns the game's own error code. Errors that come from a proxy instead of the game's server have none.
std::optional<std::int64_t> ReadCode(const Json& body) {
    std::optional<std::int64_t> code;
    for (const char* key : {"errorCode", "_errorCode", "_error"}) {
        // ToPlainText drops the quotes, so a code sent as text counts like a number.
        const auto number = NumberText::Parse<std::int64_t>(ToPlainText(body[key]));
        if (number) code = number; // if there are several, the last one counts
    }
    return code;
}

ApiError ReadError(const WebAnswer& answer) {
    const Json body = Json::Parse(answer.Text());
    ApiError error;
    // Has to precede ListDetails, which reads the details from error.json. An empty body leaves it
    // unset.
    if (!answer.bytes.empty()) error.json = answer.Text();
    const std::string message = ReadMessage(body);
    const std::string details = ListDetails(error);
    error.isExplained = !message.empty() || !details.empty();
    // answer.error is used only if the server explained nothing. With details but no message, the
    // summary is empty, and Trim then removes the line break that the details start with.
    const std::string summary = ApiError::Plain(error.isExplained ? message : answer.error);
    error.errorMessage = Letters::Trim(summary + details);
    error.status = answer.status;
    // Callers recognize a refused token by this code, whatever the body contains.
    error.errorCode = answer.status == 401 ? 401 : ReadCode(body).value_or(answer.status);
    return error;
}

void SetAnswer(StoreAction& action, const WebAnswer& answer) {
    std::string text(Letters::Trim(answer.Text()));
    const bool isReadable = action.TakeResponse(text);
    if (isReadable) {
        // Reducers read a missing record as an empty one.
        if (action.mayBeMissing && action.answer.IsAbsent()) action.answer = Json::Object();
        return;
    }
    action.error = ApiError::Create(ApiErrorKind::RequestNotJson, text, text);
    // Plain leaves nothing of a body that is empty or consists only of tags.
    if (action.error->errorMessage.empty()) action.error->errorMessage = "Unreadable answer";
    action.error->status = answer.status;
}

void SetError(StoreAction& action, const WebRequest& request) {
    constexpr int notFound = 404;
    const WebAnswer& answer = request.Answer();
    // Without one of the game's error codes, a 404 means that the address is wrong.
    const bool isRecordMissing = answer.status == notFound && ReadCode(Json::Parse(answer.Text()));
    if (action.mayBeMissing && isRecordMissing) {
        const WebAnswer emptyAnswer;
        // Returns before the signal, so a record that may be missing isn't reported as a failed
        // request.
        return SetAnswer(action, emptyAnswer);
    }
    action.error = ReadError(answer);
    const auto seconds = static_cast<double>(Date::Now().Seconds() - action.initTime);
    SignalHub::Emit(RequestFailedSignal{request.address, request.method, seconds, action.error->errorCode});
}

} // namespace

std::shared_ptr<WebRequest> CreateWebRequest(const StoreAction& action) {
    auto request = std::make_shared<WebRequest>(GetMethod(action), *action.apiUrl);
    // Headers come first, so that the JSON content type from SetBody replaces one that the action
    // brought along.
    SetHeaders(request->headers, action);
    SetBody(*request, action);
    return request;
}

void FetchAction(const ActionPtr& action, std::function<void()> done, const Limits& limits) {
    const auto request = CreateWebRequest(*action);
    request->timeout = limits.timeout;
    // The handler shares ownership of the action, which therefore outlives the request even if the
    // caller lets go of it.
    request->WhenDone([action, done = std::move(done)](const WebRequest& ended) {
        action->error.reset(); // may have been set by a caller that timed out
        action->answeredAt = Date::Parse(ended.Answer().headers.Get("Date")).value_or(Date());
        if (ended.HasSucceeded()) {
            SetAnswer(*action, ended.Answer());
        } else {
            SetError(*action, ended);
        }
        done();
    });
    WebRequestQueue::QueueRequest(request, limits.lane);
}

} // namespace ActionRequest
