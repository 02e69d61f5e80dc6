#pragma once

#include "engine/data/Date.h"
#include "models/ResponseData.h"

class SeasonInfo : public ResponseData {
public:
    std::string_view GetName() const override { return "Season"; }

    int id = 0; ///< 0 if no season is known
    Date startAt;
    Date endAt;

    bool IsValid() const { return id > 0; }
    /// Uses Main::ServerUnixTimeS, like the countdown to the season's end.
    bool IsRunning() const;
};
