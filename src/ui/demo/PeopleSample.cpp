/*
 * Fills a page with banners, guild cards, badges and stickers from fixed data. Banners and guild
 * cards are created one by one under their parents, while badges and stickers come from a template
 * through CommonUtil::ShowCachedViews, which works with a vector of views kept in this class.
 * Banners and stickers share Choose as their click handler. The selection is stored in the views
 * alone.
 */
#include "app/util/CommonUtil.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "models/social/AllGuildData.h"
#include "ui/framework/UIHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/goods/StickerView.h"
#include "ui/people/AchievementView.h"
#include "ui/people/BannerView.h"
#include "ui/people/BaseGuildView.h"

#include <tuple>

/// Fills the Widgets scene's page of banners, badges, stickers and guilds. A tap selects a banner or sticker.
class PeopleSample : public Component {
public:
    Ref<SceneObject> banners;
    Ref<SceneObject> guilds;
    Ref<AchievementView> badgeTemplate;
    Ref<StickerView> stickerTemplate;

protected:
    void OnFirstFrame() override {
        UIManager::Instance(); // creates the layer for tooltips
        ShowBanners();
        ShowGuilds();
        ShowBadges();
        ShowStickers();
    }

private:
    void ShowBanners() {
        for (const char* banner : {"beast", "aquatic", "dusk", "season-2"}) {
            auto* view = UIHelper::New<BannerView>("Components/BannerChoice", banners);
            view->Setup(banner);
            // The handler is a static template, so it needs no pointer to this page. The view that
            // was clicked is its argument.
            view->onClick.Add(&Choose<BannerView>);
        }
    }

    void ShowGuilds() {
        // The guilds differ in what they leave out: the last has no avatar, no banner and no
        // members, and its name contains markup. The first tuple fixes the types, which lets the
        // others be plain braces.
        for (const auto& [avatar, banner, name, level, members] :
             {std::tuple("default", "plant", "The Teapot Order", 3, 5),
              {"default", "dawn", "Zzz", 12, 60},
              {"", "", "A guild of <b>very</b> many words", 1, 0}}) {
            GuildData guild;
            guild.avatar = avatar;
            guild.banner = banner;
            guild.name = name;
            guild.level = level;
            guild.memberCounts = members;
            UIHelper::New<BaseGuildView>("Components/GuildCard", guilds)->Setup(guild);
        }
    }

    void ShowBadges() {
        const std::vector<GameProfile::Achievement> earned = {
            {.id = "first-win"}, {.id = "streak"}, {.id = "rich"}};
        const auto show = [](AchievementView& view, const GameProfile::Achievement& one) {
            view.Setup(&one);
        };
        CommonUtil::ShowCachedViews(badgeTemplate, earned, badges, show);
        // Needs at least one badge. The three entries above see to that, and the last of them
        // shakes.
        badges.back()->Shake();
    }

    void ShowStickers() {
        std::vector<ShopStickerData> all;
        for (const auto& [name, condition] :
             {std::pair("wave", "victory"), {"wow", "crit"}, {"ouch", "be-crited"}, {"bye", "kill"}}) {
            ShopStickerData& sticker = all.emplace_back();
            sticker.name = name;
            sticker.condition = condition;
        }
        const auto show = [](StickerView& view, const ShopStickerData& sticker) {
            view.Setup(sticker);
            // Runs for each view that is set up, and adds a handler instead of replacing one.
            // ShowStickers is called once; another call that reused the views would add a second
            // handler to them.
            view.onClick.Add(&Choose<StickerView>);
        };
        CommonUtil::ShowCachedViews(stickerTemplate, all, stickers, show);
    }

    template <class View>
    static void Choose(View* chosen) {
        // Goes through all children of the chosen view's parent, the chosen one included, so
        // selecting one clears the rest. Each child must have a View component, since the result
        // isn't checked. Other kinds of objects therefore can't be placed among the banners or
        // stickers.
        for (SceneObject* one : chosen->GetObject()->GetParent()->GetChildren()) {
            auto* view = one->GetComponent<View>();
            view->SetSelected(view == chosen);
        }
    }

    std::vector<Ref<AchievementView>> badges;
    std::vector<Ref<StickerView>> stickers;
};

REFLECT(PeopleSample, Component) {
    FIELDS(banners, guilds, badgeTemplate, stickerTemplate);
}
