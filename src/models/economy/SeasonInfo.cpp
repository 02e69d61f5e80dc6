/*
 * Compares the season with the server's clock, where both bounds are exclusive.
 */
#include "models/economy/SeasonInfo.h"

#include "app/Main.h"
#include "engine/core/Reflect.h"

REFLECT(SeasonInfo) {
    FIELDS(id, startAt, endAt);
}

bool SeasonInfo::IsRunning() const {
    const Date now = Date::FromSeconds(Main::ServerUnixTimeS());
    return startAt < now && now < endAt;
}
