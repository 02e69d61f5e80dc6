#pragma once

#include "ui/people/BaseGuildView.h"

class CurrencyView;

/// A guild on the season's leaderboard: its place, and what that brings.
class RankGuildView : public BaseGuildView {
public:
    void Setup(const GuildData& guild) override;

private:
    friend Reflection;

    Ref<Image> iconRank; ///< Only the best have a badge.
    Ref<Label> tmpRank;
    Ref<CurrencyView> rewardView;
};
