#pragma once

#include "engine/core/Task.h"
#include "matchmaking/views/BaseQueuingView.h"
#include "ui/framework/ViewOf.h"

#include <string>

class Button;
class InputField;
class Label;

/// For developers: a battle between any creatures on a sandbox server. Without `vexos`, the team passed to
/// the view or the default team fights; without `bots`, the server picks the opponents. The notation is
/// explained in SandboxTeams.h:
///
///     host = http://127.0.0.1:8787
///     vexos = 101,102@2211,103
///     bots = 201,202,203
class SandboxQueuingView : public ViewOf<std::string, BaseQueuingView> {
public:
    // Called by the layout's button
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
