#include "startup/login/SignInAnswer.h"

#include "engine/data/Json.h"

namespace {

/// Returns the text of `first`, or of `second` if `first` is missing.
std::string FirstText(const Json& first, const Json& second) {
    const Json& found = first.IsNone() ? second : first;
    return found.IsInteger() ? found.ToText() : found.Text();
}

} // namespace

SignInAnswer SignInAnswer::Parse(std::string_view json) {
    // Some hubs return the token and the wallet, with or without a "data" wrapper. Others return an
    // "address", and the token itself as "data".
    const Json answer = Json::Parse(json);
    const Json& account = answer["data"].IsObject() ? answer["data"] : answer;
    const Json& wallet = account["accountWallet"];

    SignInAnswer result{.errorCode = FirstText(answer["errorCode"], account["errorCode"]),
                        .idToken = FirstText(account["idToken"], account["data"]),
                        .identity = FirstText(wallet["identity"], account["address"]),
                        .secondary = wallet["secondary"].Text()};
    if (result.errorCode.empty() && result.idToken.empty()) result.errorCode = "no-token";
    return result;
}
