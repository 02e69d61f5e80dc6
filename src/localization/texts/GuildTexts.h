/*
 * Holds the words of the guild screens as pairs of a key and an English fallback. Calling a
 * constant returns the table's text, or the English if the key is missing. Placeholders differ in
 * who fills them: the call replaces {N} by its arguments, while {n}, {d} and longer ones come back
 * untouched for the calling code to replace.
 */
#pragma once

#include "localization/LocText.h"

/// Texts of the guild screens.
namespace LocText::Guild {
inline constexpr Text Failed{"guild.failed", "This guild couldn't be read."};
inline constexpr Text CreateGuild{"guild.create_guild", "Create guild"};
inline constexpr Text UpdateGuild{"guild.update_guild", "Edit guild"};
inline constexpr Text Open{"guild.open", "Open"};
inline constexpr Text Private{"guild.private", "Private"};
// In English, Level({3}) gives "Level 3". Without arguments, the text keeps its {N}.
inline constexpr Text Level{"guild.level", "Level {N}"};
inline constexpr Text Join{"guild.join", "Join"};
inline constexpr Text JoinPrivateGuild{"guild.join_private_guild", "Private guild"};
// {n} is not {N}: passing the guild's name as an argument changes nothing. It has to be replaced
// in the returned text.
inline constexpr Text JoinPrivateGuildMessage{"guild.join_private_guild_msg",
                                              "Enter the password to join {n}."};
inline constexpr Text Leave{"guild.leave", "Leave"};
inline constexpr Text LeaveConfirm{"guild.leave_confirm", "Leave the guild?"};
inline constexpr Text LeaveConfirmMessage{
    "guild.leave_confirm_msg",
    "Your Vexos that help others will be away until the end of the day. Do you still want to leave?"};
// The key says delete, the English says disband. Lookups use the key alone, so the English can be
// reworded freely, but a renamed key loses its translations.
inline constexpr Text Delete{"guild.delete", "Disband"};
inline constexpr Text DeleteConfirm{"guild.delete_confirm", "Disband the guild?"};
inline constexpr Text DeleteConfirmMessage{"guild.delete_confirm_msg",
                                           "The guild and everything in it will be gone for good."};
inline constexpr Text Register{"guild.register", "Lend"};
inline constexpr Text RegisterConfirm{"guild.register_confirm", "Lend these Vexos?"};
// The 2 days are plain words, not a placeholder. If the period changes, the English and each
// translation need an edit.
inline constexpr Text RegisterConfirmMessage{
    "guild.register_confirm_msg",
    "A Vexo that you lend to the guild can't battle for you for 2 days.\nYou can take it back at any time in "
    "the vault.\nAt the end of each day it earns you contribution points."};
// This key has a dot after "register" where its neighbors have an underscore. Lookups need the
// exact spelling, so tables must have the dot too.
inline constexpr Text RegisterYourVexos{"guild.register.your_vexos", "Your Vexos"};
inline constexpr Text RedeemCodeMessage{"guild.redeem_code_msg", "Enter the code that you were given."};
inline constexpr Text KickMemberTitle{"guild.kick_member_tit", "Remove a member"};
inline constexpr Text KickMemberMessage{"guild.kick_member_msg", "Remove this member from the guild?"};
inline constexpr Text KickMemberButton{"guild.kick_member_btn", "Remove"};
inline constexpr Text KeepMemberButton{"guild.keep_member_btn", "Keep"};
inline constexpr Text ChangeRoleMessage{"guild.change_role_msg", "Give this member another role?"};
inline constexpr Text ChangeRoleSuccess{"guild.change_role_success", "The role was changed."};
// SeasonName({4}) would return the English "Season {d}" unchanged, since {d} takes no arguments.
inline constexpr Text SeasonName{"guild.season_name", "Season {d}"};
inline constexpr Text SeasonEnded{"guild.season_ended", "The season is over"};
// The color tags enclose only the placeholder, so that the time stands out. A translation replaces
// the whole text and has to bring its own tags.
inline constexpr Text SeasonEndsTimer{"guild.season_ends_timer",
                                      "Season ends in: <color=#00FFE0>{d}</color>"};
inline constexpr Text DailyDonateCap{"guild.daily_donate_cap",
                                     "Donated today: <color=positive-dark>{d}</color>"};
inline constexpr Text ResetDonationTimer{"guild.reset_donation_timer", "Donations reset in {d}"};
inline constexpr Text Selecting{"guild.selecting", "Selected"};
inline constexpr Text VexoCollection{"guild.vexo_collection", "Collection"};
inline constexpr Text VexoStatus{"guild.vexo_status", "Status"};
inline constexpr Text VexoClass{"guild.vexo_class", "Class"};
// The 1 at the end of the five status keys is part of the key. Each text has a {d} for a length of
// time, which the calling code inserts.
inline constexpr Text StatusFree{"guild.status_free1", "On the board for {d}"};
inline constexpr Text StatusComing{"guild.status_coming1", "On the board in {d}"};
inline constexpr Text StatusLeaving{"guild.status_leaving1", "Off the board in {d}"};
inline constexpr Text StatusSupporting{"guild.status_supporting1", "Helps for another {d}"};
inline constexpr Text StatusWaitToRenew{"guild.status_wait_to_renew1", "Extend within {d}"};
inline constexpr Text BorrowTitle{"guild.vexo_borrow_tit", "Borrow a Vexo"};
inline constexpr Text BorrowSubtitle{"guild.vexo_borrow_subtit", "It joins your Vexos right away."};
// The day is spelled out here and again in BorrowSuccess, RenewMessage, RenewSubmit and
// RenewSuccess. Keep them in step if the period changes.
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
// Has the same English as DelegatedVexos but its own key, so a language can word the two
// differently.
inline constexpr Text DelegationVexos{"guild.delegation_vexos", "Guild Vexos"};
inline constexpr Text DelegatedVexos{"guild.delegated_vexos", "Guild Vexos"};
inline constexpr Text DelegationAssignTitle{"guild.delegation_assign_tit", "Assign these Vexos?"};
// As in JoinPrivateGuildMessage, {n} is left to the caller, here for whoever gets the Vexos.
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
// InsertTokens looks for a single character between braces, so it leaves {leaders} and {vexos}
// alone. They have to be replaced by name: a translation may move them but must keep their
// spelling.
inline constexpr Text RequestAdoptChat{
    "guild.request_adopt_vexos_chat",
    "Hey {leaders}!\nI'd love to adopt some Vexos. Could you help me out? Thank you!\n{vexos}"};
} // namespace LocText::Guild
