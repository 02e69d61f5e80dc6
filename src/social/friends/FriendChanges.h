#pragma once

#include "engine/core/Component.h"
#include "localization/LocText.h"
#include "ui/framework/ServerChange.h"

#include <map>
#include <string>

/// Sends changes of friendships: requests, answers and blocks. Changes that concern the same player are sent
/// one at a time. Those that concern different players don't wait for each other. Screens with lists of
/// players have this component beside their own class, where the rows find it (see PlayerView):
///
///     <view type="BlockListView, FriendChanges">
class FriendChanges : public Component {
public:
    void Add(const std::string& player);
    void Accept(const std::string& player);
    /// Declines the request of this player, or withdraws the request to them.
    void Reject(const std::string& player);
    // These ask the player to confirm.
    void Remove(const std::string& player);
    void Block(const std::string& player);
    void Unblock(const std::string& player);

    /// Whether a change to this player is pending.
    bool IsBusy(const std::string& player) const;
    /// IsBusy has changed for one of the players.
    Event<> onBusyChanged;

    /// The number of players that the lists show: the first ones, in the server's order.
    static constexpr std::size_t MaxShown = 20;

private:
    void Send(const std::string& player, const ActionPtr& change,
              const LocText::Text& done = LocText::Success);
    void NotifyBusyChanged();
    void AskFirst(const std::string& player, const LocText::Text& question, const LocText::Text& verb,
                  Callback<> change);

    std::map<std::string, ServerChange> changes;
};
