#pragma once

#include "ui/framework/BaseUIView.h"

#include <string>

class AlertNumberController;
class InputField;
class Label;

/// The "Friends" screen: friends, requests, and a search for others. Its pages load and fill themselves;
/// this class polls what friends are doing, and opens anyone's profile by address.
class FriendHUB : public BaseUIView {
public:
    // Called by the layout
    void OnClickCopy();
    void OnClickBlockList();
    void OnSearchChanged();
    void OnClickClear();
    void OnSearch();

protected:
    void OnFirstFrame() override;
    void OnEnabled() override;
    void OnBeforeShow(const Any& data) override;
    void OnRefresh() override;

private:
    friend Reflection;

    void FillData();
    Routine RefreshOnlineRoutine();
    /// Requests what friends are doing, unless the player is in a battle or waiting for one.
    static void RequestOnlineStates();
    static void ShowError(const std::string& problem);

    Ref<AlertNumberController> badgeRequest;
    Ref<Label> textAddress;
    Ref<InputField> inputSearch;
    Ref<SceneObject> buttonClear;

    static constexpr double onlinePollInterval = 9;
    /// Real time of the latest request. Static, so that reopening the screen doesn't poll more often.
    static inline double lastUpdateOnline = -onlinePollInterval;
};
