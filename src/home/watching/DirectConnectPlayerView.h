#pragma once

#include "store/StoreAction.h"
#include "ui/framework/BaseUIView.h"

#include <string>
#include <vector>

class EntryList;
class InputField;
struct SuggestedPlayer;

/// The "Watch players" screen: a list of players, saved on this device, that shows who is in a battle that
/// can be watched. Others can be found by name or by their full id, and added.
class DirectConnectPlayerView : public BaseUIView {
public:
    /// Called by the layout's search field.
    void OnSearchFriendTextChanged();

protected:
    void OnFirstFrame() override;
    void OnBeforeShow(const Any& data) override;
    void OnFrame() override;

private:
    friend Reflection;
    using Ids = std::vector<std::string>;

    // Called when a row sends one of its events.
    void OnStartListenAddress(const std::string& player);
    void OnAddDirectAddress(const std::string& player);
    void OnRemoveDirectAddress(const std::string& player);

    std::string GetSearchText() const;
    Ids FindPlayers(const std::string& search) const;
    void LookUp(const std::string& player);
    void OnAddressLookupResult(const std::string& player, const ActionPtr& action);
    /// Puts players who are in a battle first.
    std::vector<SuggestedPlayer> BuildEntries(const Ids& ids) const;
    void ShowEntries();
    void OnWatchListChanged();
    bool IsWatched(const std::string& player) const;

    Ref<InputField> searchKeyInput;
    Ref<EntryList> directPlayerScroller;

    Ids toWatchList;
    Ids shownPlayers;
    /// Set if the list shows a single player, who is on the watch list. Then only this player's
    /// state is requested.
    std::string focusingAccountId;
    int lastCheckOffset = -1;
    double delayRequest = 0; ///< seconds until the next player's state is requested
};
