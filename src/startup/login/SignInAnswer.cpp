#include "startup/login/SignInAnswer.h"

#include "engine/data/Json.h"

namespace {

/// The first of the two that is there, as a text.
std::string FirstText(const Json& first, const Json& second) {
    const Json& found = first.IsNone() ? second : first;
    return found.IsInteger() ? found.ToText() : found.Text();
}

} // namespace

SignInAnswer SignInAnswer::Parse(std::string_view json) {
    // One kind of hub tells the token and the wallet, wrapped in "data" or not; the other an "address", and
    // the token itself as "data".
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
