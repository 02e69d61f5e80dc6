#pragma once

#include "models/modes/TournamentPlayersData.h"
#include "ui/widgets/lists/DynamicScrollerCellView.h"

#include <string>

class CurrencyView;
class Image;
class Label;
struct TournamentLine;

/// A player's results in a tournament, and what they would win if it ended now.
class TournamentPlayerView : public Component {
public:
    void Setup(const Tournament& tournament, const TournamentPlayer& player);
    const std::string& GetId() const { return id; }

    Event<const TournamentPlayerView*> onClick;
    /// Called by the layout's button.
    void OnClick() { onClick(this); }

protected:
    void OnCreated() override;

private:
    friend Reflection;

    void ShowName();

    Ref<Image> iconRank; ///< a medal, for the best players
    Ref<Label> tmpRank;
    Ref<Label> tmpName;
    Ref<Label> tmpElo;
    Ref<Label> tmpWins;
    Ref<Label> tmpBattles; ///< battles left
    Ref<CurrencyView> rewardView;

    std::string id;
};

/// A row of the table: a player, or the title of a group.
class TournamentRow : public DynamicScrollerCellView {
public:
    void Show(const Tournament& tournament, const TournamentLine& line);

    Ref<TournamentPlayerView> player;

private:
    friend Reflection;

    Ref<SceneObject> header;
    Ref<Label> tmpHeader;
    Ref<CurrencyView> headerReward;
};
