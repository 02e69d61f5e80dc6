#pragma once

#include "store/StoreAction.h"
#include "ui/framework/BaseUIView.h"

#include <memory>
#include <string>

class BracketData;
class BracketView;
class FightButton;
class InputField;
class Label;
class Slider;

/// A tournament of the bracket service. The player finds it by its id and an API key, sees it as a board, and
/// can start their next match.
class BracketHub : public BaseUIView {
public:
    // Called by the layout
    void OnClickSearch();
    void OnClickFight();
    void OnClickExit();

protected:
    void OnCreated() override;
    void OnBeforeShow(const Any& data) override;
    void OnRefresh() override { CheckUpdate(true); }

private:
    friend Reflection;

    /// Reloads the tournament if it's outdated, or if `isForced` is set.
    void CheckUpdate(bool isForced);
    void FetchAndShow(const std::string& id, const std::string& key);
    void OnFetched(const ActionPtr& action, const std::shared_ptr<const BracketData>& old,
                   const std::string& key);
    void Refresh();

    Ref<SceneObject> loading;
    Ref<SceneObject> panelEmpty;
    Ref<SceneObject> panelNotEmpty;
    Ref<BracketView> bracketView;
    Ref<Label> textName;
    Ref<Label> textPlayers;
    Ref<Slider> progress;
    Ref<FightButton> buttonFight;
    Ref<InputField> inputID;
    Ref<InputField> inputKey;

    /// Null if no tournament is shown.
    std::shared_ptr<const BracketData> bracket;
    /// Number of the latest request; responses to older ones are ignored.
    int latestRequest = 0;
};
