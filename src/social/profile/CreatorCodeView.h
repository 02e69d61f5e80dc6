#pragma once

#include "engine/core/Component.h"
#include "ui/framework/ServerChange.h"

#include <string>

class Button;
class Label;

/// The player's own creator code, and the creator whom he supports. Whoever begins in a season stays with
/// that creator until the next.
class CreatorCodeView : public Component {
public:
    // For the layout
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
    // While supporting: whether the season lets the player stop.
    Ref<SceneObject> panelStopable;
    Ref<SceneObject> panelNonStopable;
    // Off until the own profile is known, since all choices are sent together.
    Ref<Button> buttonEnter;
    Ref<Button> buttonStop;

    ServerChange change;
};
