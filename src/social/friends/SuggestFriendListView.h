#pragma once

#include "engine/core/Component.h"
#include "store/StoreAction.h"

class EntryList;
class Label;
class StoreFollower;

/// Players whom the player might like to have as friends: the best of the season, and his last opponents.
class SuggestFriendListView : public Component {
public:
    /// Asks anew for what is missing.
    void Refresh();

protected:
    void OnFirstFrame() override;
    void OnEnabled() override { Refresh(); }

private:
    friend Reflection;

    /// Where suggestions come from. One that has none is asked once an opening, or it would be asked without
    /// end.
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
