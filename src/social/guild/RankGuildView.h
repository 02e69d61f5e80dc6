#pragma once

#include "ui/people/BaseGuildView.h"

class CurrencyView;

/// A guild on the leaderboard, with its rank and reward.
class RankGuildView : public BaseGuildView {
public:
    void Setup(const GuildData& guild) override;

private:
    friend Reflection;

    Ref<Image> iconRank; ///< empty except for the best guilds
    Ref<Label> tmpRank;
    Ref<CurrencyView> rewardView;
};
