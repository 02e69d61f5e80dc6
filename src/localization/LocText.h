#pragma once

#include <string>
#include <string_view>
#include <vector>

class Any;
struct Date;

/// The texts that code itself puts on screen: titles, questions, buttons, timers. Each has English words of
/// its own for the case that the tables lack it:
///
///     manager->ShowMessagePopup(LocText::Error(), LocText::Coliseum::FullChestMessage());
///
/// Names and numbers take the place of marks such as {n} and {d}; whoever shows the text replaces them.
namespace LocText {

/// As the words for want of a text: shows the key.
inline constexpr std::string_view COPY_KEY = "@COPY_KEY";

/// The text of the player's language, or else these words.
std::string Get(std::string_view key, std::string_view otherwise = COPY_KEY);
/// The text with its "{N}" replaced; the key when there is none.
std::string Format(std::string_view key, const std::vector<Any>& args);
bool Has(std::string_view key);

struct Text {
    std::string_view key;
    std::string_view english;

    std::string operator()() const { return Get(key, english); }
    /// With its "{N}" replaced.
    std::string operator()(const std::vector<Any>& args) const;
};

inline constexpr Text Ok{"locid.ok", "OK"};
inline constexpr Text Cancel{"locid.cancel", "Cancel"};
inline constexpr Text Retry{"locid.retry", "Retry"};
inline constexpr Text Error{"error", "Error"};
inline constexpr Text Warning{"warning", "Warning"};
inline constexpr Text Notice{"notice", "Notice"};
inline constexpr Text Success{"success", "Success"};
inline constexpr Text Send{"send", "Send"};
inline constexpr Text ConfirmUpgradeToWeb3{"onboard.upgrade2web3_confirm",
                                           "Are you sure to upgrade your Rodozuvo Dera?"};
inline constexpr Text UpgradedToWeb3{"onboard.upgrade2web3_success",
                                     "Upgrade to Rodozuvo Dera mode success.\nLet's reload game now!"};
inline constexpr Text UpgradeNow{"onboard.upgrade_now_msg", "Do you want to upgrade now?"};
inline constexpr Text GoToSettings{"onboard.go_to_settings", "Go to Settings to upgrade."};
inline constexpr Text CreateTeamCondition{
    "onboard.create_team_condition",
    "You need to own at least Vexos and upgrade to Rodozuvo Dera mode in order to create new team."};
inline constexpr Text EnterCreatorCodeNote{
    "enter_creator_code_note",
    "If you wish to stop support a creator after entering code, you need to wait for next season"};
inline constexpr Text StoreAllowance{"msg.zembo_store_do_allowance_usdc",
                                     "Allow Zembo Store spend your USDC?"};
inline constexpr Text MarketVexoAllowance{"msg.allow_marketplace_to_use_your_vexo",
                                          "Allow Marketplace to use your Vexo?"};
inline constexpr Text MarketWethAllowance{"msg.market_do_allowance_weth",
                                          "Allow Marketplace spend your WETH?"};
inline constexpr Text MoveIdentityVexo{"msg.move_identity_vexo_to_main_account",
                                       "Move this vexo to main account?"};

namespace Artifact {
inline constexpr Text UpgradeSuccess{"artifact.upgrade_success", "Upgrade Success!"};
inline constexpr Text RechargeSuccess{"artifact.recharge_success", "Recharge Success!"};
inline constexpr Text ConfirmRechargeTitle{"artifact.confirm_recharge_tit", "Recharge"};
inline constexpr Text ConfirmRechargeMessage{"artifact.confirm_recharge_msg", "Recharge artifact?"};
} // namespace Artifact

namespace FreeMode {
inline constexpr Text ConfirmChooseTeamTitle{"free.confirm_choose_team_tit", "Choose Team"};
inline constexpr Text ConfirmChooseTeamMessage{"free.confirm_choose_team_msg",
                                               "Do you want to select this team to fight with you?"};
inline constexpr Text ConfirmChooseTeamOk{"free.confirm_choose_team_ok", "Let’s Go"};
inline constexpr Text ConfirmChooseTeamCancel{"free.confirm_choose_team_cancel", "Select again"};
} // namespace FreeMode

namespace Roster {
inline constexpr Text AllVexos{"locid.allvexos", "All Vexos"};
} // namespace Roster

namespace Gear {
inline constexpr Text MaybeNextTime{"gear.maybe_next_time", "Not this time. Better luck next time!"};
} // namespace Gear

namespace Coliseum {
inline constexpr Text FullChestMessage{"coliseum.full_chest_msg",
                                       "Your chest slot is full.\nFree one of them to Enter this event"};
inline constexpr Text CanNotEnterMessage{"coliseum.can_not_enter_msg", "Can not enter!"};
inline constexpr Text SessionGpDate{"coliseum.session_gp_date",
                                    "This session will result GP for date <color=yellow>{d}</color>"};
inline constexpr Text ExtraReward{"coliseum.extra_reward_desc",
                                  "Win straight {N} battles without losing a single one"};
inline constexpr Text Rewards{"coliseum.rewards_at_wins", "Rewards at {N} wins"};

std::string ExtraRewardDescription(int count);
std::string RewardsAtWins(int count);
std::string GpDateText(const Date& day);
} // namespace Coliseum

namespace Guild {
inline constexpr Text CreateGuild{"guild.create_guild", "Create Guild"};
inline constexpr Text UpdateGuild{"guild.update_guild", "Guild Settings"};
inline constexpr Text Open{"guild.open", "Open"};
inline constexpr Text Private{"guild.private", "Private"};
inline constexpr Text Join{"guild.join", "Join"};
inline constexpr Text JoinPrivateGuild{"guild.join_private_guild", "Join Private Guild"};
inline constexpr Text JoinPrivateGuildMessage{"guild.join_private_guild_msg", "Enter password to join {n}"};
inline constexpr Text Leave{"guild.leave", "Leave"};
inline constexpr Text LeaveConfirm{"guild.leave_confirm", "Leave Guild"};
inline constexpr Text LeaveConfirmMessage{
    "guild.leave_confirm_msg",
    "If you leave the guild, all of your Vexos who are supporting others will become unavailable until the "
    "end of day. Do you still want to leave?\n(Unavailable Vexos can not be used in formation)"};
inline constexpr Text Delete{"guild.delete", "Delete"};
inline constexpr Text DeleteConfirm{"guild.delete_confirm", "Delete Guild"};
inline constexpr Text DeleteConfirmMessage{"guild.delete_confirm_msg", "Do you want to delete your guild?"};
inline constexpr Text Register{"guild.register", "Register"};
inline constexpr Text RegisterConfirm{"guild.register_confirm", "Register Confirm"};
inline constexpr Text RegisterConfirmMessage{
    "guild.register_confirm_msg",
    "- Once an Vexo is selected to Support, it will be locked for 2 days. During this period, you are not "
    "allowed to use this Vexo in battles\n\n- When the Vexo is in a Locked state, you can cancel at any time "
    "at Vault Tab\n\n- Contribution point (CP) will automatically be claimed based on your Supporting Vexo "
    "count at day end."};
inline constexpr Text RegisterYourVexos{"guild.register.your_vexos", "Your Vexos"};
inline constexpr Text RedeemCodeMessage{"guild.redeem_code_msg", "Enter your redeem code here"};
inline constexpr Text KickMemberTitle{"guild.kick_member_tit", "Remove Member"};
inline constexpr Text KickMemberMessage{"guild.kick_member_msg",
                                        "The removed player will no longer be part of the guild!"};
inline constexpr Text KickMemberButton{"guild.kick_member_btn", "Remove"};
inline constexpr Text KeepMemberButton{"guild.keep_member_btn", "Keep"};
inline constexpr Text ChangeRoleMessage{"guild.change_role_msg",
                                        "Do you want to change <color=#EC6C25>{n}</color> role?"};
inline constexpr Text ChangeRoleSuccess{"guild.change_role_success", "Change role successfully!"};
inline constexpr Text SeasonName{"guild.season_name", "Competitive Season {d}"};
inline constexpr Text SeasonEnded{"guild.season_ended", "Season ended"};
inline constexpr Text SeasonEndsTimer{"guild.season_ends_timer",
                                      "Season ends in: <color=#00FFE0>{d}</color>"};
inline constexpr Text DailyDonateCap{"guild.daily_donate_cap",
                                     "Daily donate cap: <color=#57D026>{d}</color>"};
inline constexpr Text ResetDonationTimer{"guild.reset_donation_timer", "Reset donation in {d}"};
inline constexpr Text Selecting{"guild.selecting", "Selecting"};
inline constexpr Text VexoCollection{"guild.vexo_collection", "Vexo Collection"};
inline constexpr Text VexoStatus{"guild.vexo_status", "Vexo Status"};
inline constexpr Text VexoClass{"guild.vexo_class", "Vexo Class"};
inline constexpr Text StatusFree{"guild.status_free1", "In Board for {d}"};
inline constexpr Text StatusComing{"guild.status_coming1", "Move to Board in {d}"};
inline constexpr Text StatusLeaving{"guild.status_leaving1", "Out Board in {d}"};
inline constexpr Text StatusSupporting{"guild.status_supporting1", "End support in {d}"};
inline constexpr Text StatusWaitToRenew{"guild.status_wait_to_renew1", "Wait to extend in {d}"};
inline constexpr Text BorrowTitle{"guild.vexo_borrow_tit", "Get Support"};
inline constexpr Text BorrowSubtitle{
    "guild.vexo_borrow_subtit",
    "Would you like support from this Vexo?\nIt will be added to your Vexo list instantly."};
inline constexpr Text BorrowWarning{
    "guild.vexo_borrow_warn", "Support Vexos from Guild will expire after <color=#FFE500>1 day</color>"};
inline constexpr Text BorrowSubmit{"guild.vexo_borrow_submit", "Get Support"};
inline constexpr Text BorrowSuccess{"guild.vexo_borrow_success", "Get Support Success"};
inline constexpr Text BorrowingTitle{"guild.vexo_borrowing_tit", "Getting Support"};
inline constexpr Text BorrowingMessage{"guild.vexo_borrowing_msg",
                                       "This Vexo is in your Vexo list and is currently supporting you."};
inline constexpr Text RenewTitle{"guild.vexo_renew_tit", "Get Support"};
inline constexpr Text RenewMessage{"guild.vexo_renew_msg",
                                   "This Vexo has been expired from supporting you. Do you want to rehire?"};
inline constexpr Text RenewSubmit{"guild.vexo_renew_submit", "Rehire"};
inline constexpr Text RenewSuccess{"guild.vexo_renew_success", "Rehire Success"};
inline constexpr Text StopTitle{"guild.vexo_stop_tit", "End Support"};
inline constexpr Text StopMessage{"guild.vexo_stop_msg", "Do you want to end this Vexo’s Support for Guild?"};
inline constexpr Text StopSubmit{"guild.vexo_stop_submit", "End Support"};
inline constexpr Text StopSuccess{"guild.vexo_stop_success", "End Support Complete"};
inline constexpr Text DelegationVexos{"guild.delegation_vexos", "Delegation"};
inline constexpr Text DelegatedVexos{"guild.delegated_vexos", "Delegated Vexo"};
inline constexpr Text DelegationAssignTitle{"guild.delegation_assign_tit", "Assign Vexos"};
inline constexpr Text DelegationAssignMessage{
    "guild.delegation_assign_msg", "Do you want to assign these Vexos to <color=#EC6C25>{n}</color>?"};
inline constexpr Text DelegationAssignButton{"guild.delegation_assign_btn", "Assign"};
inline constexpr Text DelegationRevokeTitle{"guild.delegation_revoke_tit", "Revoke Vexo"};
inline constexpr Text DelegationRevokeMessage{
    "guild.delegation_revoke_msg",
    "This Vexo is currently delegating your Guild member. \nDo you want to revoke this Vexo?"};
inline constexpr Text DelegationRevokeButton{"guild.delegation_revoke_btn", "Revoke"};
inline constexpr Text DelegationRevokeKeep{"guild.delegation_revoke_keep", "Keep"};
inline constexpr Text RequestAdoptTitle{"guild.request_adopt_vexos_tit", "Request Adopt Vexos"};
inline constexpr Text RequestAdoptMessage{"guild.request_adopt_vexos_msg",
                                          "Do you want to adopt these Vexos?"};
inline constexpr Text RequestAdoptChat{
    "guild.request_adopt_vexos_chat",
    "Hey {leaders}!\nI’d love to adopt some Vexos! Could you help me out? Thanks!\n{vexos}"};
} // namespace Guild

namespace Wallet {
inline constexpr Text LoginRequired{"zembo_id.login_required",
                                    "Require login with Vantu Keldrift to perform transactions in game."};
inline constexpr Text MissingSignature{"withdraw_token.missing_signature", "Missing signature."};
inline constexpr Text WaitForDays{"withdraw_token.wait_for_days",
                                  "Please wait at least 3 days to claim this"};
inline constexpr Text QuickBuy{"chest_boost.quick_buy", "Boost now: <color=#CC60FF>{d}</color> {n}"};
inline constexpr Text BoostEndsIn{"chest_boosting.ends_in", "Booster expired in: <color=#FFC23B>{n}</color>"};
} // namespace Wallet

namespace TournamentExtra {
inline constexpr Text ConfirmMysticTitle{"tour.confirm_mystic_tit", "Activate Mystic Quests"};
inline constexpr Text ConfirmMysticMessage{"tour.confirm_mystic_msg",
                                           "Do you want to activate Mystic Quests"};
inline constexpr Text ConfirmMysticButton{"tour.confirm_mystic_btn", "Activate"};
} // namespace TournamentExtra

namespace Tooltip {
inline constexpr Text Artifact{
    "tooltip.artifact",
    "{id} Cursed Artifact\n\nUse Artifact to change your Vexos type in battle for some certain Rounds."};
inline constexpr Text Tower{"tooltip.tower", "Tower: climb floor by floor. Every floor is a harder battle."};
inline constexpr Text Arena{
    "tooltip.arena",
    "Arena: A place to compete to win and improve rating points, in addition to having the opportunity to "
    "own the following resources: GXP, Gold chest, Artifact and rating points"};
inline constexpr Text Coliseum{
    "tooltip.coliseum",
    "Cursed Coliseum: Participate in battle mode with the mechanism of flipping cursed cards to gain rewards "
    "including: GXP, Gold, ZLT and especially VKX reward for collectible vexo\n\nNote: Certain modes will "
    "have the ability to add GP points when an event takes place. For details, please see the event "
    "explanation for more details."};
inline constexpr Text MiniTour{"tooltip.mini_tour",
                               "Join Daily Mini Tournament to get tons of exclusive rewards including: "
                               "<color=#EC6C25>Gold, Artifact, ZLT, VKX</color>"};
inline constexpr Text Tournament{
    "tooltip.tournament",
    "Tournament: Participate in the famous tournament to compete with formidable and experienced opponents, "
    "only the strong will enjoy the sweet fruits. Available reward types: Gold, ZLT, VKX, GXP\n\nNote: "
    "Certain modes will have the ability to add GP points when an event takes place. For details, please see "
    "the event explanation for more details."};
inline constexpr Text Leaderboard{
    "tooltip.leaderboard",
    "<color=#FFC23B>Ranking Points</color>\n- Your ranking points will be deducted at 00:00 (UTC time) based "
    "on decay system.\n- The higher rank you are, the more ranking points will be deducted if you qualify "
    "decay system.\n- For more information about decay system, please refer to blog article\n"};
inline constexpr Text Adventure{
    "tooltip.adventure", "Adventure: Experience the feeling of confronting AI that has been refined and "
                         "honed from the battlefields. Confront them and you will receive a reward: GXP"};
inline constexpr Text BattlePass{"tooltip.battle_pass", "Reach Arena rank to claim rewards"};
} // namespace Tooltip

namespace Tournament {
inline constexpr Text HostedBy{"tour.hosted_by", "Hosted by: <color=#FFDF6C>{n}</color>"};
inline constexpr Text Cancelled{"tour.cancelled", "Cancelled"};
inline constexpr Text TourCancelled{"tour.tour_cancelled", "Tournament cancelled"};
inline constexpr Text Ended{"tour.ended", "Ended"};
inline constexpr Text TourEnded{"tour.tour_ended", "Tournament ended"};
inline constexpr Text EndsIn{"tour.ends_in", "Ends in: <color=#00FFE0>{d}</color>"};
inline constexpr Text StartsIn{"tour.starts_in", "Starts in: <color=#00FFE0>{d}</color>"};
inline constexpr Text NotStartedMessage{"tour.not_started_msg",
                                        "Battle button will activate when preparation ends"};
inline constexpr Text CantJoinStartedMessage{"tour.cant_join_started_tour_msg",
                                             "You can not join this on-going tournament"};
inline constexpr Text Join{"tour.join", "Join"};
inline constexpr Text JoinPrivate{"tour.join_private_tour", "Join Private Tournament"};
inline constexpr Text JoinPrivateMessage{"tour.join_private_tour_msg", "Enter password to join {n}"};
inline constexpr Text JoinGuildMessage{"tour.join_guild_msg",
                                       "You need to be this Guild Member to join this Tournament"};
inline constexpr Text ConfirmLeave{"tour.confirm_leave", "Leave Tournament"};
inline constexpr Text ConfirmLeaveMessage{"tour.confirm_leave_msg", "Leave this tournament?"};
inline constexpr Text ConfirmRemovePlayer{"tour.confirm_remove_player", "Remove Player"};
inline constexpr Text ConfirmRemovePlayerMessage{"tour.confirm_remove_player_msg", "Remove this player?"};
inline constexpr Text FeedMe{"tour.feed_me", "FEED ME!"};
inline constexpr Text ImFull{"tour.im_full", "I'M FULL!"};
inline constexpr Text SessionGpDate{"tour.session_gp_date",
                                    "This session will result GP for date <color=yellow>{d}</color>"};
inline constexpr Text RewardPercentage{"tour.reward_percentage", "{d}% will be used for reward"};

std::string GpDateText(const Date& day);
} // namespace Tournament
} // namespace LocText
