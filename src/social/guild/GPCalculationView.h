#pragma once

#include "store/StoreAction.h"
#include "ui/framework/BaseUIView.h"

#include <string>
#include <vector>

class EntryList;

/// Lists the sources of the guild points that the player has gained today.
class GPCalculationView : public BaseUIView {
public:
    struct GuildPointSource {
        std::string source; ///< the last part of its text key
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
