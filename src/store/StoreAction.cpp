#include "store/StoreAction.h"

#include "engine/data/Date.h"

StoreAction::StoreAction(int actionType)
    : actionType(actionType)
    , initTime(Date::Now().Seconds()) {}

void StoreAction::ForgetOutcome() {
    isDone = isOtherPlayer = false;
    error.reset();
    response.reset();
}

std::string StoreAction::GetText(const std::string& key) const {
    const Any* value = parameters.Find(key);
    return value ? value->Get<std::string>() : "";
}

int StoreAction::GetInt(const std::string& key, int otherwise) const {
    const Any* value = parameters.Find(key);
    return value ? value->Get(otherwise) : otherwise;
}
