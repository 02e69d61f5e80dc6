#include "store/StoreAction.h"

#include "engine/data/Date.h"

#include <algorithm>

StoreAction::StoreAction(int actionType)
    : actionType(actionType)
    , initTime(Date::Now().Seconds()) {}

void StoreAction::ForgetOutcome() {
    isDone = playerChanged = saysTooLittle = false;
    error.reset();
    response.reset();
    answer = {};
    answeredAt = {};
}

/// Nothing but that it's done.
static bool IsCourtesy(const Json& answer) {
    return answer.IsObject() && std::ranges::all_of(answer.Members(), [](const Json::Member& member) {
               const auto& [name, value] = member;
               return name == "message" || (name == "success" && value.Bool());
           });
}

bool StoreAction::TakeResponse(std::string text) {
    if (text.empty() || text == "null") text = R"({"success": true})";
    Json parsed = Json::Parse(text);
    if (!parsed.IsObject() && !parsed.IsList()) return false;
    // An empty record may be all that there is to say to a question.
    const bool isNews = !IsCourtesy(parsed) || (parsed.Count() == 0 && !IsChange());
    if (isNews) answer = std::move(parsed);
    saysTooLittle = !isNews && IsChange() && !followsFromRequest;
    response = std::move(text);
    return true;
}
