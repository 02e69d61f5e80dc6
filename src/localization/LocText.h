#pragma once

#include <string>
#include <string_view>
#include <vector>

class Any;

/// Texts that are shown by code rather than by layouts, such as titles, questions and buttons. Each is a
/// Text, which has an English fallback in case the tables lack it:
///
///     manager->ShowMessagePopup(LocText::Error(), LocText::Coliseum::FullChestMessage());
///
/// This header has the texts that all screens share. `localization/texts` has a header for each subject.
/// Texts that only one file uses are defined in that file.
///
/// {n}, {d} and the like are placeholders for names and numbers. The code that shows the text replaces them.
namespace LocText {

/// Pass this as `otherwise` to get the key itself if the tables lack the text.
inline constexpr std::string_view COPY_KEY = "@COPY_KEY";

/// The text in the player's language, or `otherwise` if the tables lack it.
std::string Get(std::string_view key, std::string_view otherwise = COPY_KEY);
/// The text with each "{N}" replaced by the next argument, or the key if the tables lack it.
std::string Format(std::string_view key, const std::vector<Any>& args);
bool Has(std::string_view key);

struct Text {
    std::string_view key;
    std::string_view english;

    std::string operator()() const { return Get(key, english); }
    /// The same with each "{N}" replaced by the next argument.
    std::string operator()(const std::vector<Any>& args) const;
};

inline constexpr Text Ok{"locid.ok", "OK"};
inline constexpr Text Cancel{"locid.cancel", "Cancel"};
inline constexpr Text Retry{"locid.retry", "Retry"};
inline constexpr Text Error{"error", "Oops"};
inline constexpr Text Warning{"warning", "Careful"};
inline constexpr Text Notice{"notice", "Notice"};
inline constexpr Text Success{"success", "Done!"};
inline constexpr Text Send{"send", "Send"};
inline constexpr Text ShopBonus{"locid.shop.bonus", "Bonus!\n+{N}"};
inline constexpr Text ConfirmUpgradeToWeb3{"onboard.upgrade2web3_confirm", "Switch to Rodozuvo Dera mode?"};
inline constexpr Text UpgradedToWeb3{"onboard.upgrade2web3_success",
                                     "You're in Rodozuvo Dera mode now!\nThe game will restart."};
inline constexpr Text UpgradeNow{"onboard.upgrade_now_msg", "Do you want to switch now?"};
inline constexpr Text GoToSettings{"onboard.go_to_settings", "You can switch in the settings."};
inline constexpr Text CreateTeamCondition{
    "onboard.create_team_condition", "For a new team you need Vexos of your own and Rodozuvo Dera mode."};
inline constexpr Text EnterCreatorCodeNote{
    "enter_creator_code_note",
    "Once you have entered a code, you support that creator until the next season."};
inline constexpr Text StoreAllowance{"msg.zembo_store_do_allowance_usdc",
                                     "Allow the Zembo store to spend your USDC?"};
inline constexpr Text MarketVexoAllowance{"msg.allow_marketplace_to_use_your_vexo",
                                          "Allow the market to use your Vexo?"};
inline constexpr Text MarketWethAllowance{"msg.market_do_allowance_weth",
                                          "Allow the market to spend your WETH?"};
inline constexpr Text MoveIdentityVexo{"msg.move_identity_vexo_to_main_account",
                                       "Move this Vexo to your main account?"};
} // namespace LocText
