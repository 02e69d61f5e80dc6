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

namespace Artifact {
inline constexpr Text UpgradeSuccess{"artifact.upgrade_success", "Your artifact has become stronger!"};
inline constexpr Text RechargeSuccess{"artifact.recharge_success", "Your artifact is charged again!"};
inline constexpr Text ConfirmRechargeTitle{"artifact.confirm_recharge_tit", "Recharge"};
inline constexpr Text ConfirmRechargeMessage{"artifact.confirm_recharge_msg",
                                             "Do you want to recharge this artifact?"};
} // namespace Artifact

namespace FreeMode {
inline constexpr Text ConfirmChooseTeamTitle{"free.confirm_choose_team_tit", "Choose this team?"};
inline constexpr Text ConfirmChooseTeamMessage{"free.confirm_choose_team_msg",
                                               "You'll play with these three from now on."};
inline constexpr Text ConfirmChooseTeamOk{"free.confirm_choose_team_ok", "Let's go"};
inline constexpr Text ConfirmChooseTeamCancel{"free.confirm_choose_team_cancel", "Let me think"};
} // namespace FreeMode

namespace Roster {
inline constexpr Text AllVexos{"locid.allvexos", "All Vexos"};
} // namespace Roster

namespace Gear {
inline constexpr Text Description{"gear.desc", "{N}, level {N}"};
inline constexpr Text MaybeNextTime{"gear.maybe_next_time", "Not this time. Better luck next time!"};
} // namespace Gear

namespace Coliseum {
inline constexpr Text FullChestMessage{
    "coliseum.full_chest_msg", "Your chest slots are full.\nOpen a chest to make room, then come in!"};
inline constexpr Text CanNotEnterMessage{"coliseum.can_not_enter_msg",
                                         "You can't enter the coliseum right now. Please try again later."};
inline constexpr Text SessionGpDate{"coliseum.session_gp_date",
                                    "GP from this session counts for <color=yellow>{d}</color>."};
inline constexpr Text ExtraReward{"coliseum.extra_reward_desc", "Win {N} battles in a row."};
inline constexpr Text Rewards{"coliseum.rewards_at_wins", "Rewards at {N} wins"};

std::string ExtraRewardDescription(int count);
std::string RewardsAtWins(int count);
std::string GpDateText(const Date& day);
} // namespace Coliseum

namespace Guild {
inline constexpr Text CreateGuild{"guild.create_guild", "Create guild"};
inline constexpr Text UpdateGuild{"guild.update_guild", "Edit guild"};
inline constexpr Text Open{"guild.open", "Open"};
inline constexpr Text Private{"guild.private", "Private"};
inline constexpr Text Join{"guild.join", "Join"};
inline constexpr Text JoinPrivateGuild{"guild.join_private_guild", "Private guild"};
inline constexpr Text JoinPrivateGuildMessage{"guild.join_private_guild_msg",
                                              "Enter the password to join {n}."};
inline constexpr Text Leave{"guild.leave", "Leave"};
inline constexpr Text LeaveConfirm{"guild.leave_confirm", "Leave the guild?"};
inline constexpr Text LeaveConfirmMessage{
    "guild.leave_confirm_msg",
    "Your Vexos that help others will be away until the end of the day. Do you still want to leave?"};
inline constexpr Text Delete{"guild.delete", "Disband"};
inline constexpr Text DeleteConfirm{"guild.delete_confirm", "Disband the guild?"};
inline constexpr Text DeleteConfirmMessage{"guild.delete_confirm_msg",
                                           "The guild and everything in it will be gone for good."};
inline constexpr Text Register{"guild.register", "Lend"};
inline constexpr Text RegisterConfirm{"guild.register_confirm", "Lend these Vexos?"};
inline constexpr Text RegisterConfirmMessage{
    "guild.register_confirm_msg",
    "A Vexo that you lend to the guild can't battle for you for 2 days.\nYou can take it back at any time in "
    "the vault.\nAt the end of each day it earns you contribution points."};
inline constexpr Text RegisterYourVexos{"guild.register.your_vexos", "Your Vexos"};
inline constexpr Text RedeemCodeMessage{"guild.redeem_code_msg", "Enter the code that you were given."};
inline constexpr Text KickMemberTitle{"guild.kick_member_tit", "Remove a member"};
inline constexpr Text KickMemberMessage{"guild.kick_member_msg", "Remove this member from the guild?"};
inline constexpr Text KickMemberButton{"guild.kick_member_btn", "Remove"};
inline constexpr Text KeepMemberButton{"guild.keep_member_btn", "Keep"};
inline constexpr Text ChangeRoleMessage{"guild.change_role_msg", "Give this member another role?"};
inline constexpr Text ChangeRoleSuccess{"guild.change_role_success", "The role was changed."};
inline constexpr Text SeasonName{"guild.season_name", "Season {d}"};
inline constexpr Text SeasonEnded{"guild.season_ended", "The season is over"};
inline constexpr Text SeasonEndsTimer{"guild.season_ends_timer",
                                      "Season ends in: <color=#00FFE0>{d}</color>"};
inline constexpr Text DailyDonateCap{"guild.daily_donate_cap", "Donated today: <color=#57D026>{d}</color>"};
inline constexpr Text ResetDonationTimer{"guild.reset_donation_timer", "Donations reset in {d}"};
inline constexpr Text Selecting{"guild.selecting", "Selected"};
inline constexpr Text VexoCollection{"guild.vexo_collection", "Collection"};
inline constexpr Text VexoStatus{"guild.vexo_status", "Status"};
inline constexpr Text VexoClass{"guild.vexo_class", "Class"};
inline constexpr Text StatusFree{"guild.status_free1", "On the board for {d}"};
inline constexpr Text StatusComing{"guild.status_coming1", "On the board in {d}"};
inline constexpr Text StatusLeaving{"guild.status_leaving1", "Off the board in {d}"};
inline constexpr Text StatusSupporting{"guild.status_supporting1", "Helps for another {d}"};
inline constexpr Text StatusWaitToRenew{"guild.status_wait_to_renew1", "Extend within {d}"};
inline constexpr Text BorrowTitle{"guild.vexo_borrow_tit", "Borrow a Vexo"};
inline constexpr Text BorrowSubtitle{"guild.vexo_borrow_subtit", "It joins your Vexos right away."};
inline constexpr Text BorrowWarning{"guild.vexo_borrow_warn",
                                    "Borrowed Vexos go home after <color=#FFE500>1 day</color>."};
inline constexpr Text BorrowSubmit{"guild.vexo_borrow_submit", "Borrow"};
inline constexpr Text BorrowSuccess{"guild.vexo_borrow_success", "The Vexo is yours for a day!"};
inline constexpr Text BorrowingTitle{"guild.vexo_borrowing_tit", "Still borrowing"};
inline constexpr Text BorrowingMessage{"guild.vexo_borrowing_msg",
                                       "This Vexo is in your list and is helping you right now."};
inline constexpr Text RenewTitle{"guild.vexo_renew_tit", "Keep it longer"};
inline constexpr Text RenewMessage{"guild.vexo_renew_msg", "Borrow this Vexo for another day?"};
inline constexpr Text RenewSubmit{"guild.vexo_renew_submit", "One more day"};
inline constexpr Text RenewSuccess{"guild.vexo_renew_success", "The Vexo stays another day!"};
inline constexpr Text StopTitle{"guild.vexo_stop_tit", "Take your Vexo back?"};
inline constexpr Text StopMessage{"guild.vexo_stop_msg", "It leaves the guild's board."};
inline constexpr Text StopSubmit{"guild.vexo_stop_submit", "Take back"};
inline constexpr Text StopSuccess{"guild.vexo_stop_success", "Your Vexo is on its way home."};
inline constexpr Text DelegationVexos{"guild.delegation_vexos", "Guild Vexos"};
inline constexpr Text DelegatedVexos{"guild.delegated_vexos", "Guild Vexos"};
inline constexpr Text DelegationAssignTitle{"guild.delegation_assign_tit", "Assign these Vexos?"};
inline constexpr Text DelegationAssignMessage{
    "guild.delegation_assign_msg", "<color=#EC6C25>{n}</color> may play with these Vexos from now on."};
inline constexpr Text DelegationAssignButton{"guild.delegation_assign_btn", "Assign"};
inline constexpr Text DelegationRevokeTitle{"guild.delegation_revoke_tit", "Take this Vexo back?"};
inline constexpr Text DelegationRevokeMessage{"guild.delegation_revoke_msg",
                                              "Other members can have it then."};
inline constexpr Text DelegationRevokeButton{"guild.delegation_revoke_btn", "Take back"};
inline constexpr Text DelegationRevokeKeep{"guild.delegation_revoke_keep", "Keep as is"};
inline constexpr Text RequestAdoptTitle{"guild.request_adopt_vexos_tit", "Ask for Vexos"};
inline constexpr Text RequestAdoptMessage{"guild.request_adopt_vexos_msg",
                                          "Ask the guild's leaders for these Vexos?"};
inline constexpr Text RequestAdoptChat{
    "guild.request_adopt_vexos_chat",
    "Hey {leaders}!\nI'd love to adopt some Vexos. Could you help me out? Thank you!\n{vexos}"};
} // namespace Guild

namespace Wallet {
inline constexpr Text LoginRequired{"zembo_id.login_required",
                                    "Please log in with your Zembo account first."};
inline constexpr Text MissingSignature{"withdraw_token.missing_signature",
                                       "This withdrawal isn't signed yet. Please try again in a moment."};
inline constexpr Text WaitForDays{"withdraw_token.wait_for_days",
                                  "Please wait at least 3 days before you claim this."};
inline constexpr Text QuickBuy{"chest_boost.quick_buy", "Boost now: <color=#CC60FF>{d}</color> {n}"};
inline constexpr Text BoostEndsIn{"chest_boosting.ends_in", "Boost ends in: <color=#FFC23B>{n}</color>"};
} // namespace Wallet

namespace TournamentExtra {
inline constexpr Text ConfirmMysticTitle{"tour.confirm_mystic_tit", "Mystic quests"};
inline constexpr Text ConfirmMysticMessage{"tour.confirm_mystic_msg",
                                           "Do you want to activate the mystic quests?"};
inline constexpr Text ConfirmMysticButton{"tour.confirm_mystic_btn", "Activate"};
} // namespace TournamentExtra

namespace Tooltip {
inline constexpr Text Artifact{
    "tooltip.artifact",
    "Cursed Artifact: {id}\nIn battle, it gives one creature this class for some rounds, friend or foe."};
inline constexpr Text Tower{"tooltip.tower", "Tower: climb floor by floor. Every floor is a harder battle."};
inline constexpr Text Arena{
    "tooltip.arena",
    "Arena: battle other players, climb the ranking and win GXP, gold chests and artifacts."};
inline constexpr Text Coliseum{"tooltip.coliseum",
                               "Cursed Coliseum: turn over cursed cards and win GXP, gold, ZLT and "
                               "VKX.\n\nSome events add GP. The event tells you more."};
inline constexpr Text MiniTour{
    "tooltip.mini_tour",
    "Join the daily mini tournament and win <color=#EC6C25>gold, artifacts, ZLT and VKX</color>."};
inline constexpr Text Tournament{"tooltip.tournament",
                                 "Tournament: meet the strongest and win gold, ZLT, VKX and GXP.\n\nSome "
                                 "events add GP. The event tells you more."};
inline constexpr Text Leaderboard{
    "tooltip.leaderboard",
    "<color=#FFC23B>Ranking points</color>\n- Every day at 00:00 UTC some of your points fade.\n- The higher "
    "your rank, the more of them.\n- Our blog explains how it works."};
inline constexpr Text Adventure{"tooltip.adventure",
                                "Adventure: explore the world, meet its chimeras and earn GXP."};
inline constexpr Text BattlePass{"tooltip.battle_pass", "Climb the arena to claim these rewards."};
} // namespace Tooltip

namespace Tournament {
inline constexpr Text HostedBy{"tour.hosted_by", "Hosted by: <color=#FFDF6C>{n}</color>"};
inline constexpr Text Cancelled{"tour.cancelled", "Cancelled"};
inline constexpr Text TourCancelled{"tour.tour_cancelled", "This tournament was cancelled."};
inline constexpr Text Ended{"tour.ended", "Ended"};
inline constexpr Text TourEnded{"tour.tour_ended", "This tournament is over."};
inline constexpr Text EndsIn{"tour.ends_in", "Ends in: <color=#00FFE0>{d}</color>"};
inline constexpr Text StartsIn{"tour.starts_in", "Starts in: <color=#00FFE0>{d}</color>"};
inline constexpr Text NotStartedMessage{"tour.not_started_msg",
                                        "You can battle as soon as the preparation is over."};
inline constexpr Text CantJoinStartedMessage{"tour.cant_join_started_tour_msg",
                                             "This tournament has already started."};
inline constexpr Text Join{"tour.join", "Join"};
inline constexpr Text JoinPrivate{"tour.join_private_tour", "Private tournament"};
inline constexpr Text JoinPrivateMessage{"tour.join_private_tour_msg", "Enter the password to join {n}."};
inline constexpr Text JoinGuildMessage{"tour.join_guild_msg",
                                       "Only members of this guild can join the tournament."};
inline constexpr Text ConfirmLeave{"tour.confirm_leave", "Leave the tournament?"};
inline constexpr Text ConfirmLeaveMessage{"tour.confirm_leave_msg", "Somebody else will take your place."};
inline constexpr Text ConfirmRemovePlayer{"tour.confirm_remove_player", "Remove this player?"};
inline constexpr Text ConfirmRemovePlayerMessage{"tour.confirm_remove_player_msg",
                                                 "The player will leave your tournament."};
inline constexpr Text FeedMe{"tour.feed_me", "Feed me!"};
inline constexpr Text ImFull{"tour.im_full", "I'm full!"};
inline constexpr Text SessionGpDate{"tour.session_gp_date",
                                    "GP from this session counts for <color=yellow>{d}</color>."};
inline constexpr Text RewardPercentage{"tour.reward_percentage", "{d}% goes into the rewards."};

std::string GpDateText(const Date& day);
} // namespace Tournament
} // namespace LocText
