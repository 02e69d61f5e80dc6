#pragma once

#include "engine/core/Component.h"
#include "localization/LocText.h"
#include "ui/framework/ServerChange.h"

#include <map>
#include <string>

/// What the player changes about others: who is a friend, and who shall stay away. One thing at a time for
/// each of them, while he goes on with the next one. Screens that show players have it beside their own
/// class, and their rows find it there (PlayerView):
///
///     <view type="BlockListView, FriendChanges">
class FriendChanges : public Component {
public:
    void Add(const std::string& player);
    void Accept(const std::string& player);
    /// Turns a request down, or takes back an own one.
    void Reject(const std::string& player);
    // These ask first.
    void Remove(const std::string& player);
    void Block(const std::string& player);
    void Unblock(const std::string& player);

    /// Until the server has answered.
    bool IsBusy(const std::string& player) const;
    /// That has changed for one of them.
    Event<> onBusyChanged;

    /// The lists show only the first, in the server's order.
    static constexpr std::size_t MaxShown = 20;

private:
    void Send(const std::string& player, const ActionPtr& change,
              const LocText::Text& done = LocText::Success);
    void NotifyBusyChanged();
    void AskFirst(const std::string& player, const LocText::Text& question, const LocText::Text& verb,
                  Callback<> change);

    std::map<std::string, ServerChange> changes;
};
