#pragma once

#include "ui/framework/ViewOf.h"

#include <string>
#include <vector>

class BannerView;
class Button;
class Label;
class LoadingCircle;
class Vexo2dSkeletonGraphic;

struct SelectBannerData {
    std::string current; ///< the player's current banner
    Callback<const std::string&> onSelect = {};
};

/// Lets the player select a banner: one that everybody has, one from a premium battle pass that the player
/// has bought, or the guild's. The selected one is shown large, behind the favourite creature.
class SelectBannerView : public ViewOf<SelectBannerData> {
public:
    using ViewData = SelectBannerData;

    void OnClickSave();

protected:
    void OnFirstFrame() override;
    void OnBeforeShow(const ViewData& data) override;

private:
    friend Reflection;
    using Banners = std::vector<Ref<BannerView>>;

    void RequestPasses();
    void UpdateVexo();
    void ShowUserBanners();
    void ShowGuildBanners();
    void ShowBanners(const std::vector<std::string>& ids, BannerView* bannerTemplate, Banners& views);
    void Select(const std::string& banner);
    void DropPlayerData();

    Ref<Vexo2dSkeletonGraphic> vexoAvatar;
    Ref<BannerView> mainBannerView;
    Ref<Button> buttonSave;
    Ref<Label> textUserBanners;
    Ref<BannerView> userBannerTemplate;
    Banners userBannerViews;
    Ref<SceneObject> guildPanel;
    Ref<Label> textGuildBanners;
    Ref<BannerView> guildBannerTemplate;
    Banners guildBannerViews;
    /// Shown until the bought passes are known.
    Ref<LoadingCircle> waiting;

    ViewData viewData;
    /// The seasons for which the player has bought the premium pass, as of the latest response.
    std::vector<int> premiumSeasons;
};
