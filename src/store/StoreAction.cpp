#include "store/StoreAction.h"

#include "engine/data/Date.h"

StoreAction::StoreAction(int actionType)
    : actionType(actionType)
    , initTime(Date::Now().Seconds()) {}

void StoreAction::ForgetOutcome() {
    isDone = isOtherPlayer = false;
    error.reset();
    response.reset();
    answer = {};
    answeredAt = {};
}

bool StoreAction::TakeResponse(std::string text) {
    if (text.empty() || text == "null") {
        response = R"({"success": true})";
        return true;
    }
    Json parsed = Json::Parse(text);
    if (!parsed.IsObject() && !parsed.IsList()) return false;
    const bool isNoNews = parsed.Count() == 1 && parsed["success"].Bool();
    if (!isNoNews) answer = std::move(parsed);
    response = std::move(text);
    return true;
}
