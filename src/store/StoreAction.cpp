#include "store/StoreAction.h"

#include "engine/data/Date.h"

#include <algorithm>

StoreAction::StoreAction(int actionType)
    : actionType(actionType)
    , initTime(Date::Now().Seconds()) {}

void StoreAction::ClearOutcome() {
    isDone = false;
    playerChanged = false;
    needsReread = false;
    error.reset();
    response.reset();
    answer = {};
    answeredAt = {};
}

/// Whether the answer only says that the request succeeded.
static bool IsPlainSuccess(const Json& answer) {
    const auto isPlain = [](const Json::Member& member) {
        const auto& [name, value] = member;
        return name == "message" || (name == "success" && value.Bool());
    };
    return answer.IsObject() && std::ranges::all_of(answer.Members(), isPlain);
}

bool StoreAction::TakeResponse(std::string text) {
    if (text.empty() || text == "null") text = R"({"success": true})";
    Json parsed = Json::Parse(text);
    if (!parsed.IsObject() && !parsed.IsList()) return false;
    // An empty object only confirms a change, but it can be the complete answer to a read request.
    const bool isEmptyRecord = parsed.Count() == 0 && !IsChange();
    const bool onlyConfirms = IsPlainSuccess(parsed) && !isEmptyRecord;
    if (onlyConfirms) {
        // After a change, the slices still lack the new data, unless the request itself contains it.
        needsReread = IsChange() && !plainSuccessSuffices;
    } else {
        answer = std::move(parsed);
        needsReread = false;
    }
    response = std::move(text);
    return true;
}
