/*
 * Maps the names and numbers that servers use to the client's pictures and colours. GetImgUrlName
 * turns an alias into a picture name through a table, and FindSprite turns such a name, or a URL
 * ending in it, into a sprite. An unknown alias gives an empty name, for which FindSprite returns
 * null.
 */
#include "ui/template/TemplateImages.h"

#include "content/sprites/SpriteTagMap.h"
#include "engine/core/Log.h"
#include "engine/graphics/SpriteSheet.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"

#include <map>

namespace {

// The table is built on the first call and then shared. Its comparator std::less<> lets
// GetImgUrlName search with a string_view without making a string first.
const std::map<std::string, std::string, std::less<>>& GetImages() {
    static const auto images = [] {
        std::map<std::string, std::string, std::less<>> map{
            {"close-circle-med", "btn1_close_red_med"},
            {"close-flag-med", "btn2_close_med"},
            {"close-flag-small", "btn2_close_small"},
            {"back-flag-big", "btn2_back_big"},
            {"home-flag-big", "btn2_home_big"},
            {"close-square-med", "btn3_close_med"},
            {"copy-square-small", "btn3_copy_small"},
            {"edit-square-small", "btn3_edit_small"},
            {"info-square-small", "btn3_info_small"},
            {"list-square-small", "btn3_list_small"},
            {"remove-square-med", "btn3_remove_med"},
            {"share-square-small", "btn3_share_small"},
            {"heart-square-brown-med", "btn3_heart_brown_med"},
            {"heart-square-pink-med", "btn3_heart_pink_med"},
            {"search-square-big", "btn3_seach_big"},
            {"tab-brown-active", "btn4_tab1_active"},
            {"tab-brown-default", "btn4_tab1_default"},
            {"tab-purple-active", "btn4_tab2_active"},
            {"tab-purple-default", "btn4_tab2_default"},
            {"tab-yellow-active", "btn5_tab_active"},
            {"tab-yellow-default", "btn5_tab_default"},
            {"switch-off", "btn_switch_off"},
            {"switch-on", "btn_switch_on"},
            {"scrollbar-hz", "frame_scrollbar_hz"},
            {"scrollbar-hz-fill", "frame_scrollbar_hz_fill"},
            {"scrollbar-vt", "frame_scrollbar_vt"},
            {"scrollbar-vt-fill", "frame_scrollbar_vt_fill"},
            {"sort-decrese", "icon_sort_decrese"},
            {"sort-increase", "icon_sort_increase"},
            {"check-tick", "icon_tick"},
            {"radio-selected", "icon_selected"},
            {"popup-1", "frame_popup_1"},
            {"tab-yellow-background", "frame_news_tab"},
            {"check", "frame_check_bg"},
            {"news-page", "frame_news_page"},
            {"news-pannel-1", "frame_news_pannel1"},
            {"news-pannel-2", "frame_news_pannel2"},
        };
        constexpr std::pair<const char*, const char*> buttons[] = {{"action", "yellow"},
                                                                   {"confirm", "green"},
                                                                   {"info", "blue"},
                                                                   {"cancel", "red"},
                                                                   {"give", "pink"}};
        // Five aliases in three sizes add 15 entries, such as "action-small" for
        // "btn0_yellow_small". A new button colour only needs a line in the list above.
        for (const auto& [alias, color] : buttons) {
            for (const std::string size : {"small", "med", "big"})
                map[std::string(alias) + "-" + size] = "btn0_" + std::string(color) + "_" + size;
        }
        for (const std::string currency : {"vkx", "vnt", "zlt", "usdc", "weth"})
            map[currency] = "icon_currency_" + currency;
        return map;
    }();
    return images;
}

} // namespace

std::string TemplateImages::GetImgUrlName(std::string_view alias) {
    const auto found = GetImages().find(alias);
    if (found != GetImages().end()) return found->second;
    Log::Warning("GetImgUrlName failed: Cant find image with name [{}]", alias);
    return {};
}

Color TemplateImages::GetColor(int index) {
    constexpr std::uint32_t colors[] = {0xffffff, 0xfff0c7, 0xa7782e, 0x735426, 0xf37e20, 0xffc45d, 0xcbab79};
    // Index 0 is white as well, so every number outside 1 to 6 ends at the first entry. The signed
    // size makes the comparison with a signed index valid.
    const std::uint32_t code = index < 1 || index >= std::ssize(colors) ? colors[0] : colors[index];
    // Cuts one byte out of the code and scales it to 0 to 1. Colour 4, 0xf37e20, gives 243, 126
    // and 32, which become about 0.95, 0.49 and 0.13.
    const auto part = [=](int shift) { return static_cast<float>(code >> shift & 255) / 255; };
    return {part(16), part(8), part(0), 1};
}

std::shared_ptr<const Sprite> TemplateImages::FindSprite(std::string_view url) {
    // Without a slash, rfind returns npos, and adding 1 wraps it to 0, so a plain name is kept
    // whole.
    std::string name(url.substr(url.rfind('/') + 1));
    constexpr std::string_view currency = "icon_currency_";
    // Currencies have a collection of their own, whose keys lack the prefix: "icon_currency_usdc"
    // is looked up as "usdc".
    if (name.starts_with(currency))
        return UIHelper::Assets().currencyIcons->Find(name.substr(currency.size()));
    if (name == "icon_vexo_0") return SpriteCatalogue::Find("icons/class-beast");
    // All sizes use the same drawing.
    for (const std::string_view size : {"_small", "_med", "_big"}) {
        // "btn0_red_big" becomes "btn0_red" and is then found as "template/btn0_red".
        if (name.ends_with(size)) name.resize(name.size() - size.size());
    }
    return name.empty() ? nullptr : SpriteCatalogue::Get("template/" + name);
}
