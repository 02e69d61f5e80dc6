#pragma once

#include "ui/framework/BaseUIView.h"

class Button;
class Label;

/// A friend challenges the player, who accepts or declines, once. The matchmaking shows it, and then says
/// what it is about.
class ConfirmChallengePopup : public BaseUIView {
public:
    /// The callback is told true when the player accepts.
    void Show(const std::string& message, int artifactLevel, bool evolutionPartEnabled,
              Callback<bool> onAnswer);
    /// More is known than when it was shown.
    void SetMessage(const std::string& message);

protected:
    void OnBeforeShow(const Any& data) override;

private:
    friend Reflection;

    void Answer(bool accept);
    void OnChangeTeam();
    void SetInteractable(bool value);

    Ref<Button> buttonAccept;
    Ref<Button> buttonReject;
    Ref<Button> buttonChangeTeam;
    Ref<Label> textMessage;
    Ref<Label> textArtifactLevel;
    Ref<Label> textEvolutionPart;
    Callback<bool> callback;
};
