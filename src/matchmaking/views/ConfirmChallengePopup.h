#pragma once

#include "ui/framework/BaseUIView.h"

class Button;
class Label;

/// Asks the player to accept or decline a friend's challenge. The matchmaking opens it and then calls Show.
class ConfirmChallengePopup : public BaseUIView {
public:
    /// `onAnswer` is called once, with true if the player accepts.
    void Show(const std::string& message, int artifactLevel, bool evolutionPartEnabled,
              Callback<bool> onAnswer);
    /// Replaces the message, for instance once the friend's name is known.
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
