#pragma once

#include "engine/core/Component.h"
#include "ui/framework/ServerChange.h"

#include <string>

class Button;
class Label;

/// The player's own creator code, and the creator whom the player supports. Players who start supporting a
/// creator can only stop in the next season.
class CreatorCodeView : public Component {
public:
    // Called by the layout
    void OnClickEnterCode();
    void OnClickCopy();
    void OnClickStopSupporting();

protected:
    void OnFirstFrame() override;
    void OnEnabled() override;

private:
    friend Reflection;
    void FillData();
    void OnCodeEntered(const std::string& code);
    void OnStopConfirmed(bool isSure);
    void Send(const ActionPtr& action);

    Ref<Label> textMyCode;
    Ref<SceneObject> copyMine;
    Ref<Label> textTheirCode;
    Ref<Label> textTimer;
    Ref<SceneObject> panelSupporting;
    Ref<SceneObject> panelNotSupporting;
    // Shown while supporting a creator: one if the player can stop now, the other if not.
    Ref<SceneObject> panelStopable;
    Ref<SceneObject> panelNonStopable;
    // Disabled until the player's profile has loaded, since each change sends all choices of the profile.
    Ref<Button> buttonEnter;
    Ref<Button> buttonStop;

    ServerChange change;
};
