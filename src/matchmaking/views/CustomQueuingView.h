#pragma once

#include "models/battle/BattleGameInfo.h"
#include "ui/framework/BaseUIView.h"

#include <optional>
#include <string>

class Button;
class InputField;
class Label;
struct BattleJsonResponse;

/// For developers: starts a battle on any battle server, without a queue. They type the settings:
///
///     ip = ws://127.0.0.1:8787/battle
///     mode = pve
///     myAddress = 0x…
///     gameToken = …
///
/// Closing the view before the battle starts disconnects from the server.
class CustomQueuingView : public BaseUIView {
public:
    // Called by the layout's button
    void StartRequest();

protected:
    void OnShown() override;
    void OnFrame() override;
    void OnHided() override;

private:
    friend Reflection;

    void OnReceivedMessage(const BattleJsonResponse& response);
    void GotoBattle();
    void Stop(const std::string& message);

    Ref<InputField> inputRequest;
    Ref<Label> statusMessage;
    Ref<Button> startButton;

    std::string mode;
    std::optional<BattleGameInfo> battleGameInfo;
    bool isQueuing = false; ///< connecting to a battle
    bool isSendStarted = false;
};
