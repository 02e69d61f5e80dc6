#pragma once

#include "engine/core/Component.h"
#include "localization/LocText.h"
#include "models/social/FriendData.h"
#include "store/StoreAction.h"

class EntryList;
class Label;
class StoreFollower;

/// The player's friends, and those whom he has asked to be one. While it is seen, it keeps them fresh.
class FriendListView : public Component {
public:
    /// Reads them anew.
    void Refresh();

protected:
    void OnFirstFrame() override;
    void OnEnabled() override;

    virtual void Show();
    /// Which of the player's friends and requests belong here.
    virtual bool IsListed(const FriendEntry& entry) const;
    /// What stands above them, with their number.
    virtual const LocText::Text& GetTitle() const;

    /// Those that are shown.
    std::vector<FriendEntry> GetListedEntries() const;

private:
    friend Reflection;

    void FillSoon() const;
    void FetchTiers() const;
    Routine RefreshRoutine();
    void RequestFriends();
    void OnFriendsLoaded(const ActionPtr& action);
    void OnOnlineUsersChanged();

    Ref<Label> textTotal;
    Ref<EntryList> list;
    Ref<StoreFollower> follower;

    bool isLoading = false;
    /// An empty list counts only when the server has told it since this one was opened.
    bool hasLoaded = false;
    bool hasFailed = false;
    /// The player wants it anew, and is told when that fails.
    bool isManualRefresh = false;
};
