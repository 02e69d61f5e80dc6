#pragma once

#include "engine/data/Date.h"
#include "models/ResponseData.h"

class SeasonInfo : public ResponseData {
public:
    std::string_view GetName() const override { return "Season"; }

    int id = 0; ///< 0 while none is known.
    Date startAt;
    Date endAt;

    bool IsValid() const { return id > 0; }
    /// By the server's clock, as its end is counted down.
    bool IsRunning() const;
};
