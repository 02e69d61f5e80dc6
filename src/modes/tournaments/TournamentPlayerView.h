#pragma once

#include "models/modes/TournamentPlayersData.h"
#include "ui/widgets/lists/DynamicScrollerCellView.h"

#include <string>

class CurrencyView;
class Image;
class Label;
struct TournamentLine;

/// How somebody stands in a tournament, and what he would win if it ended now.
class TournamentPlayerView : public Component {
public:
    void Setup(const Tournament& tournament, const TournamentPlayer& player);
    const std::string& GetId() const { return id; }

    Event<const TournamentPlayerView*> onClick;
    /// For the layout's button.
    void OnClick() { onClick(this); }

protected:
    void OnCreated() override;

private:
    friend Reflection;

    void ShowName();

    Ref<Image> iconRank; ///< Only the best have one.
    Ref<Label> tmpRank;
    Ref<Label> tmpName;
    Ref<Label> tmpElo;
    Ref<Label> tmpWins;
    Ref<Label> tmpBattles; ///< Those that he has left.
    Ref<CurrencyView> rewardView;

    std::string id;
};

/// A line of the table: a player, or the title of a group.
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
