/*
 * Sends friend requests, answers, removals and blocks, with one ServerChange for each player. The
 * public changes all end in Send, either directly or after the question that AskFirst shows. Send
 * adds the success toast, the rereading of both lists and the notice to listeners that a player's
 * busy state has changed.
 */
#include "social/friends/FriendChanges.h"

#include "engine/core/Reflect.h"
#include "engine/ui/EventSystem.h"
#include "models/social/FriendData.h"
#include "store/GameProfileStateCache.h"
#include "store/GameServerAPI.h"
#include "store/actions/FriendActions.h"
#include "store/actions/StoreActions.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIManager.h"

REFLECT(FriendChanges, Component) {}

void FriendChanges::Add(const std::string& player) {
    Send(player, StoreActions::AddFriend(player));
}
void FriendChanges::Accept(const std::string& player) {
    Send(player, StoreActions::AcceptFriend(player));
}
// The same action declines a request, withdraws one and, after the question in Remove, ends a
// friendship.
void FriendChanges::Reject(const std::string& player) {
    static constexpr LocText::Text done{"locid.profile.removed", "Removed"};
    Send(player, StoreActions::RemoveFriend(player), done);
}

void FriendChanges::Remove(const std::string& player) {
    // A request is withdrawn without a question, unless the other player has accepted it meanwhile.
    const FriendEntry* entry = GameServerAPI::Store()->GetFriends()->Get(player);
    // A player who isn't in the list counts as no friend, so this is sent without a question too.
    if (!entry || !entry->IsFriend()) return Reject(player);
    static constexpr LocText::Text question{"locid.friend.confirm.remove", "Remove {N} from your friends?"},
        verb{"locid.remove", "Remove"};
    AskFirst(player, question, verb, {this, [this, player] { Reject(player); }});
}

void FriendChanges::Block(const std::string& player) {
    static constexpr LocText::Text question{
        "locid.block.msg", "Block {N}? Their request is declined, and they won't be suggested to you."},
        verb{"locid.block.btn", "Block"}, done{"locid.profile.blocked", "Blocked"};
    // `player` is captured by value, as the reference may be gone by the time the question is
    // answered.
    const auto block = [this, player] { Send(player, StoreActions::BlockFriend(player), done); };
    AskFirst(player, question, verb, {this, block});
}

// Sends at once, without a question.
void FriendChanges::Unblock(const std::string& player) {
    static constexpr LocText::Text done{"locid.friends.unblocked", "Player unblocked successfully."};
    Send(player, StoreActions::UnblockFriend(player), done);
}

bool FriendChanges::IsBusy(const std::string& player) const {
    // Uses find because operator[] would add an entry, which a const method can't do.
    const auto found = changes.find(player);
    return found != changes.end() && found->second.IsBusy();
}

void FriendChanges::AskFirst(const std::string& player, const LocText::Text& question,
                             const LocText::Text& verb, Callback<> change) {
    const std::string name = GameProfileStateCache::GetProfileNameSync(player);
    const auto onAnswer = [change](bool isSure) {
        // If the player declines, the change is dropped and nothing is sent.
        if (isSure) change();
    };
    UIManager::Instance()->ShowConfirmPopup(verb(), question({name}), {this, onAnswer},
                                            {.confirmText = verb()});
}

/// Rereads both lists, since blocking a player also ends the friendship.
static ActionPtr RereadLists() {
    return StoreActions::ListActions({StoreActions::GetBlockedFriends(0, StoreActions::MaxFriends),
                                      StoreActions::GetFriends(0, StoreActions::MaxFriends)});
}

/// Ignores taps for a moment: buttons and rows have just moved, and a second tap was meant for the old ones.
void FriendChanges::NotifyBusyChanged() {
    constexpr double firstMoments = 0.2;
    // Pauses before raising the event, so taps are already ignored while listeners rearrange their
    // rows.
    EventSystem::Pause(firstMoments);
    onBusyChanged();
}

void FriendChanges::Send(const std::string& player, const ActionPtr& change, const LocText::Text& done) {
    const auto reportSuccess = [done] { ToastHelper::Show(done()); };
    // The first change for a player creates their entry. A std::map doesn't move its entries when
    // others are added, so a pending change stays where it is.
    changes[player].Send({change}, {this, reportSuccess},
                         {.reread = &RereadLists,
                          .rereadsAfterRefusal = true, // the other player may have withdrawn the request
                          .onBusyChanged = {this, &FriendChanges::NotifyBusyChanged}});
}
