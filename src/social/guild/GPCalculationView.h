#pragma once

#include "store/StoreAction.h"
#include "ui/framework/BaseUIView.h"

#include <string>
#include <vector>

class EntryList;

/// Where the player's guild points of today came from.
class GPCalculationView : public BaseUIView {
public:
    struct GuildPointSource {
        std::string source; ///< The end of its text's key.
        int amount = 0;
    };
    struct TodayGuildPoints {
        std::vector<GuildPointSource> guildPoints;
        int todayGained = 0;
    };

    void OnRefresh() override;

protected:
    void OnBeforeShow(const Any&) override { OnRefresh(); }

private:
    friend Reflection;

    void OnTodayGPLoaded(const ActionPtr& action);

    Ref<EntryList> list;
};
