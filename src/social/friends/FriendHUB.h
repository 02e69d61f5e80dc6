#pragma once

#include "ui/framework/BaseUIView.h"

#include <string>

class AlertNumberController;
class InputField;
class Label;

/// "Friends": those the player has, those who would like to be, and how to find others. Its pages run on
/// their own; it keeps asking what friends are doing, and opens the profile of anybody whose address is
/// known.
class FriendHUB : public BaseUIView {
public:
    // For the layout.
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
    /// Only who is free hears what friends are doing.
    static void RequestOnlineStates();
    static bool OpenKnownProfile(const std::string& address);
    static void ShowError(const std::string& problem);

    Ref<AlertNumberController> badgeRequest;
    Ref<Label> textAddress;
    Ref<InputField> inputSearch;
    Ref<SceneObject> buttonClear;

    static constexpr double onlinePollInterval = 9;
    /// When friends were last asked about, in real time. Opening the screen again doesn't ask sooner.
    static inline double lastUpdateOnline = -onlinePollInterval;
};
