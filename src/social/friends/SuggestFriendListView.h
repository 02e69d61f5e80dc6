#pragma once

#include "engine/core/Component.h"
#include "store/StoreAction.h"

class EntryList;
class Label;
class StoreFollower;

/// Players who might become friends: the best of the season, and the player's latest opponents.
class SuggestFriendListView : public Component {
public:
    /// Requests missing suggestions again.
    void Refresh();

protected:
    void OnFirstFrame() override;
    void OnEnabled() override { Refresh(); }

private:
    friend Reflection;

    /// One of the lists from which suggestions are taken. It is requested only once each time the page opens,
    /// since it may really be empty.
    struct Source {
        bool wasRequested = false;
        bool isLoading = false;
        bool hasFailed = false;
    };

    void Show();
    void RequestOnce(Source& source, const ActionPtr& request);

    Ref<Label> textTotal;
    Ref<EntryList> list;
    Ref<StoreFollower> follower;
    Source leaders;
    Source opponents;
};
