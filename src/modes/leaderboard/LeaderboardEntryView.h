#pragma once

#include "ui/widgets/lists/DynamicScrollerCellView.h"

#include <string>

class Image;
class Label;
class ProfileCard;
class UserTierView;
struct UserTier;

/// A player on the leaderboard: a row, or one of the best players on the podium.
class LeaderboardEntryView : public DynamicScrollerCellView {
public:
    void Setup(const UserTier& entry);

    /// Called by the layout
    void OnViewProfile();

protected:
    void OnCreated() override;

private:
    friend Reflection;

    void ShowName(const std::string& name, const std::string& guild);

    Ref<Label> textRank; ///< null on the podium
    Ref<Label> textName;
    Ref<Label> textGuild;
    Ref<Label> textScore;
    Ref<Image> iconRank; ///< only shown for the best players
    Ref<UserTierView> tierView;
    Ref<ProfileCard> card; ///< shows the player's creature; only on the podium

    std::string address;
};
