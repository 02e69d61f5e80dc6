#pragma once

#include "engine/core/Task.h"
#include "matchmaking/views/BaseQueuingView.h"
#include "ui/framework/ViewOf.h"

#include <string>

class Button;
class InputField;
class Label;

/// For developers: a battle of any creatures on a sandbox server. They type its address, their own creatures,
/// unless the default team or the one that the view is shown with is to fight, and the computer's, unless the
/// server is to choose; see SandboxTeams for the marks:
///
///     host = http://127.0.0.1:8787
///     vexos = 101,102@2211,103
///     bots = 201,202,203
class SandboxQueuingView : public ViewOf<std::string, BaseQueuingView> {
public:
    // For the layout's button
    void StartRequest();

protected:
    void OnBeforeShow(const std::string& teamId) override;
    void OnShown() override;

    void ShowProgress(std::string_view textKey) override;

private:
    friend Reflection;

    Task<> Request();

    Ref<InputField> inputRequest;
    Ref<Label> statusMessage;
    Ref<Button> startButton;

    std::string currentTeamId;
};
