/*
 * Picks the message the player sees for a failed request and judges whether a retry makes sense,
 * both depending on whether the server refused.
 */
#include "store/ErrorText.h"

#include "localization/LocText.h"
#include "store/ApiError.h"

std::string ErrorText(const ApiError& error) {
    // Some refusals have a translated message of ours.
    if (error.IsRefusal())
        return LocText::Get("locid.refusal." + std::to_string(error.errorCode), error.errorMessage);
    return LocText::Get(error.IsUnanswered() ? "locid.trouble.noanswer" : "locid.trouble.badanswer");
}

bool IsRetryable(const ApiError& error) {
    constexpr int tooManyRequests = 429;
    return !error.IsRefusal() || error.status == tooManyRequests;
}
