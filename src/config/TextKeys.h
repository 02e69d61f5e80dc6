/*
 * Ties key texts to constants, so that a mistyped constant fails to compile, where a mistyped text
 * would not. The nested namespaces group the keys by where they are used, and the texts needn't
 * follow that grouping. All are plain character pointers: compare their contents through
 * std::string_view, since == on two of them compares addresses. Most are complete keys, but those
 * in Prefix need an id at their end.
 */
#pragma once

/// Keys of texts that code uses, and of some that only servers' tables contain. Keys that only a layout uses
/// are written in that layout.
namespace TextKeys {

// A complete key. Prefix::VexoClass differs from it only by the dot at the end, so mixing them up
// compiles but gives another key.
inline constexpr const char* Class = "locid.class";
inline constexpr const char* Option = "locid.option";
inline constexpr const char* Filter = "locid.filter";
inline constexpr const char* Any = "locid.any";
inline constexpr const char* OK = "locid.ok";
inline constexpr const char* Cancel = "locid.cancel";
inline constexpr const char* Medium = "locid.medium";
inline constexpr const char* High = "locid.high";
inline constexpr const char* Error = "locid.error";
inline constexpr const char* Remove = "locid.remove";
// The button's text; the message that belongs to it is Friend::BlockMsg, which ends in ".msg"
// instead of ".btn".
inline constexpr const char* Block = "locid.block.btn";
inline constexpr const char* Decline = "locid.decline.btn";
inline constexpr const char* ShortLevel = "locid.shortlevel";
// Differs from the next key only by "id", so check which of the two a caller means before changing
// it.
inline constexpr const char* VexoAndLevel = "locid.vexoandlevel";
inline constexpr const char* VexoIdAndLevel = "locid.vexoidandlevel";
inline constexpr const char* WinCount = "locid.win.count";
// A separate key beside WinCount, and not that key with a 1 appended: one is "locid.win.count",
// the other "locid.win1".
inline constexpr const char* WinCount1 = "locid.win1";
inline constexpr const char* Retry = "locid.retry";
inline constexpr const char* UpdateNow = "locid.updatenow";
inline constexpr const char* Later = "locid.later";
inline constexpr const char* ChangeAccount = "locid.changeaccount";
inline constexpr const char* Exit = "locid.exit";
inline constexpr const char* Create = "locid.create";
inline constexpr const char* Logout = "locid.logout";
inline constexpr const char* Relogin = "locid.relogin";
inline constexpr const char* Accept = "locid.accept";
inline constexpr const char* LoadFileInvalid = "locid.load.file.invalid";
inline constexpr const char* RequestFileTimeout = "locid.request.file.timeout";
inline constexpr const char* RequestFileError = "locid.request.file.error";
inline constexpr const char* FileNotFound = "locid.file.not.found";

namespace Download {
inline constexpr const char* LoadRemoteCatalogFailed = "locid.load.remote.catalog.failed";
inline constexpr const char* FetchDownloadSizeFailed = "locid.fetch.download.size.failed";
// The key itself has "ressources" with a double s. The text has to match the tables letter by
// letter, so don't change it here alone.
inline constexpr const char* DownloadResourcesFailed = "locid.download.ressources.failed";
} // namespace Download

namespace Captcha {
inline constexpr const char* Banned = "locid.captcha.slider.banned";
} // namespace Captcha

namespace Roster {
inline constexpr const char* AllVexos = "locid.allvexos";
inline constexpr const char* ViewDetail = "locid.viewdetails";
// This key is complete, and also the beginning of the two after it. A search for its text finds
// all three.
inline constexpr const char* BattleEnergyHint = "locid.battleenergy.hint";
inline constexpr const char* BattleEnergyHintTitle = "locid.battleenergy.hint.title";
inline constexpr const char* BattleEnergyHintConfirm = "locid.battleenergy.hint.confirm";
} // namespace Roster

namespace TimeAgo {
// Each unit has two keys: those ending in "1d", "1h", "1m" and "1s" are for a single one, and
// those without the 1 for several. Code has to choose between them by the count.
inline constexpr const char* TimeAgo1Day = "locid.time.ago.1d";
inline constexpr const char* TimeAgo1Hour = "locid.time.ago.1h";
inline constexpr const char* TimeAgo1Minute = "locid.time.ago.1m";
inline constexpr const char* TimeAgo1Second = "locid.time.ago.1s";
inline constexpr const char* TimeAgoDays = "locid.time.ago.d";
inline constexpr const char* TimeAgoHours = "locid.time.ago.h";
// "m" stands for minutes here; no key in this group is for months.
inline constexpr const char* TimeAgoMinutes = "locid.time.ago.m";
inline constexpr const char* TimeAgoSeconds = "locid.time.ago.s";
} // namespace TimeAgo

namespace Battle {
// The texts in this group begin in several ways, such as "locid.battle.", "locid.mm." and
// "locid.pve.", or have no such part at all, as "locid.play" does. Look for a key by its constant,
// not by its beginning.
inline constexpr const char* Round = "locid.battle.round";
inline constexpr const char* Play = "locid.play";
inline constexpr const char* Watch = "locid.watch";
// The label of the action; the question that asks for confirmation is Message::ConfirmSurrender.
inline constexpr const char* Surrender = "locid.battle.surrender";
inline constexpr const char* QuitLiveView = "locid.quit.liveview";
inline constexpr const char* Victory = "locid.victory";
inline constexpr const char* Defeat = "locid.defeat";
inline constexpr const char* Draw = "locid.draw";
inline constexpr const char* Connecting = "locid.mm.connecting";
inline constexpr const char* QueuingTeam = "locid.mm.queuingteam";
inline constexpr const char* MatchingBot = "locid.mm.matchingbot";
inline constexpr const char* OpponentFound = "locid.mm.opponentfound";
inline constexpr const char* CurrentInGame = "locid.mm.currentingame";
// The text says "connectfailed", although the constant says ConnectionFailed.
inline constexpr const char* ConnectionFailed = "locid.mm.connectfailed";
inline constexpr const char* StageCleared = "locid.pve.clearstatus";
inline constexpr const char* Undiscovered = "locid.pve.undiscovered";
} // namespace Battle

namespace Friend {
inline constexpr const char* Online = "locid.online";
inline constexpr const char* Offline = "locid.offline";
inline constexpr const char* Pending = "locid.pending";
inline constexpr const char* LastedOnline = "locid.lastedonline";
inline constexpr const char* Playing = "locid.playing";
// Message::ConfirmRemoveFriend holds the same text. If the key changes, both have to change, or
// the two will ask with different texts.
inline constexpr const char* ConfirmRemove = "locid.friend.confirm.remove";
inline constexpr const char* FavoriteLimit = "locid.friend.favorite.limit";
inline constexpr const char* DeclineAllMsg = "locid.decline.all.confirm";
inline constexpr const char* BlockMsg = "locid.block.msg";
} // namespace Friend

namespace Message {
inline constexpr const char* LoginEmptyInfo = "locid.login.message.emptyinfo";
// The word "confirm" has no fixed place in these keys: it comes second here, but third in
// "locid.battlelog.confirm.watch" and "locid.battle.confirm.surrender".
inline constexpr const char* ConfirmSaveTeam = "locid.confirm.saveteam";
inline constexpr const char* PvEUnlock = "locid.pve.message.unlock";
inline constexpr const char* ConfirmWatchBattle = "locid.battlelog.confirm.watch";
inline constexpr const char* TeamUpdated = "locid.team.message.updated";
inline constexpr const char* TeamCreated = "locid.team.message.created";
inline constexpr const char* EmptyTeamName = "locid.team.message.emptyname";
inline constexpr const char* LackTeamMember = "locid.team.message.lackmember";
inline constexpr const char* LoginEmptyAddress = "locid.login.message.emptyaddress";
inline constexpr const char* ErrorFetchAsset = "locid.login.error.fetchasset";
inline constexpr const char* ConfirmExitReplay = "locid.confirm.exit.replay";
inline constexpr const char* ConfirmExitApp = "locid.confirm.exit.app";
// The question that goes with Battle::QuitLiveView, whose key lacks the "confirm".
inline constexpr const char* ConfirmQuitLiveView = "locid.confirm.quit.liveview";
inline constexpr const char* PickTeam = "locid.team.message.pickteam";
// The same key as Friend::ConfirmRemove.
inline constexpr const char* ConfirmRemoveFriend = "locid.friend.confirm.remove";
inline constexpr const char* ConfirmLogout = "locid.confirm.logout";
inline constexpr const char* ConfirmSurrender = "locid.battle.confirm.surrender";
inline constexpr const char* DuplicateLogin = "locid.message.duplicatelogin";
inline constexpr const char* ChallengeWaiting = "locid.battle.message.waitingchallenge";
inline constexpr const char* ReceiveChallenge = "locid.battle.message.receivechallenge";
inline constexpr const char* DailyQuestResetPush = "locid.dailyquest.reset.push";
inline constexpr const char* RewardZLT = "locid.quest.reward.zlt";
inline constexpr const char* RewardADAI = "locid.quest.reward.adai";
// From here on, the constants repeat the namespace in their names, so callers write
// Message::MessageUnauthorized.
inline constexpr const char* MessageBannedBattleLocked = "locid.message.banned.battle.locked";
inline constexpr const char* MessageUnauthorized = "locid.message.unauthorized";
inline constexpr const char* MessageResuming = "locid.message.battle.resuming";
} // namespace Message

/// Append an id to one of these to get a key.
namespace Prefix {
// The dot at the end belongs to the prefix: with the id 12, the key is "locid.chimera.name.12".
// Build it with std::string or fmt, since adding an integer to the bare pointer would move the
// pointer instead of appending digits.
inline constexpr const char* ChimeraName = "locid.chimera.name.";
inline constexpr const char* ChimeraDesc = "locid.chimera.desc.";
// Name, description and trigger of a card have separate prefixes, so one card id leads to three
// different keys.
inline constexpr const char* CardName = "locid.card.name.";
inline constexpr const char* CardDesc = "locid.card.desc.";
inline constexpr const char* CardTrigger = "locid.card.trigger.";
inline constexpr const char* VexoPart = "locid.part.";
// With an id such as "x", this gives "locid.class.x"; without one, the dot remains and the text
// doesn't equal TextKeys::Class.
inline constexpr const char* VexoClass = "locid.class.";
inline constexpr const char* Tip = "locid.pve.tips.";
inline constexpr const char* Language = "locid.lang.";
} // namespace Prefix

} // namespace TextKeys
