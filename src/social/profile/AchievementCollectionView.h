#pragma once

#include "models/GameProfile.h"
#include "ui/framework/ViewOf.h"

#include <string>
#include <vector>

class AchievementView;
class Label;
class ProfileLoader;

struct AchievementCollectionData {
    std::string userId;
    /// If set, the player can choose a badge.
    Callback<const GameProfile::Achievement&> onSelect = {};
};

/// All badges of a player. They shake while the player can choose one.
class AchievementCollectionView : public ViewOf<AchievementCollectionData> {
public:
    using ViewData = AchievementCollectionData;

protected:
    void OnFirstFrame() override;
    void OnBeforeShow(const ViewData& data) override;
    void OnRefresh() override;

private:
    friend Reflection;
    void FillData();
    void OnClickCell(AchievementView* cell);

    Ref<ProfileLoader> loader;
    Ref<Label> subTitle;
    Ref<SceneObject> noBadges;
    Ref<AchievementView> cellTemplate;
    std::vector<Ref<AchievementView>> views;

    ViewData viewData;
};
