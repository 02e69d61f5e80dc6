#pragma once

#include "store/StoreAction.h"
#include "ui/framework/BaseUIView.h"

#include <string>
#include <vector>

class EntryList;
class InputField;
struct SuggestedPlayer;

/// "Watch players": those that the player has noted on this device, and whether they are in a battle that he
/// can watch. He finds others by their names or whole ids.
class DirectConnectPlayerView : public BaseUIView {
public:
    // For the layout's field: whenever its text changes.
    void OnSearchFriendTextChanged();

protected:
    void OnFirstFrame() override;
    void OnBeforeShow(const Any& data) override;
    void OnFrame() override;

private:
    friend Reflection;
    using Ids = std::vector<std::string>;

    // What the rows ask for.
    void OnStartListenAddress(const std::string& player);
    void OnAddDirectAddress(const std::string& player);
    void OnRemoveDirectAddress(const std::string& player);

    std::string GetSearchText() const;
    Ids FindPlayers(const std::string& search) const;
    void LookUp(const std::string& player);
    void OnAddressLookupResult(const std::string& player, const ActionPtr& action);
    /// Those in battles first.
    std::vector<SuggestedPlayer> BuildEntries(const Ids& ids) const;
    void ShowEntries();
    void OnWatchListChanged();
    bool IsWatched(const std::string& player) const;

    Ref<InputField> searchKeyInput;
    Ref<EntryList> directPlayerScroller;

    Ids toWatchList;
    Ids shownPlayers;
    /// The only one that is seen, if he is on the list: then nobody else is asked about.
    std::string focusingAccountId;
    int lastCheckOffset = -1;
    double delayRequest = 0; ///< Seconds until the next player is asked about.
};
