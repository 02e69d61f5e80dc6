#pragma once

#include "engine/core/Component.h"
#include "localization/LocText.h"
#include "models/social/FriendData.h"
#include "store/StoreAction.h"

class EntryList;
class Label;
class StoreFollower;

/// The player's friends, and requests that haven't been answered yet. Stays up to date while it is visible.
class FriendListView : public Component {
public:
    /// Loads the list again, for "Retry" and F5.
    void Refresh();

protected:
    void OnFirstFrame() override;
    void OnEnabled() override;

    virtual void Show();
    /// Whether this list shows the entry.
    virtual bool IsListed(const FriendEntry& entry) const;
    /// The text above the list. Its placeholder is for the number of entries.
    virtual const LocText::Text& GetTitle() const;

    /// The entries that this list shows.
    std::vector<FriendEntry> GetListedEntries() const;

private:
    friend Reflection;

    void ScheduleFill() const;
    void FetchTiers() const;
    Routine RefreshRoutine();
    void RequestFriends();
    void OnFriendsLoaded(const ActionPtr& action);
    void OnOnlineUsersChanged();

    Ref<Label> textTotal;
    Ref<EntryList> list;
    Ref<StoreFollower> follower;

    bool isLoading = false;
    /// Whether the list has loaded since it was opened. Only then can it be called empty.
    bool hasLoaded = false;
    bool hasFailed = false;
    /// The player has asked for the refresh, so a failure must be shown.
    bool isManualRefresh = false;
};
