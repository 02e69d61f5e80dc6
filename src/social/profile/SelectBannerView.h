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
    std::string current; ///< The banner that the player has now.
    Callback<const std::string&> onSelect = {};
};

/// The banners that the player may have: those of all, those that came with a bought battle pass, and the
/// guild's. The chosen one is seen large, behind the favourite creature.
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
    /// While it isn't known which banners were bought.
    Ref<LoadingCircle> waiting;

    ViewData viewData;
    /// The seasons whose premium pass the player has bought, as they were last known.
    std::vector<int> premiumSeasons;
};
