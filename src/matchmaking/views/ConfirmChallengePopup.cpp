/*
 * Presents a challenge and passes the answer to a callback. Opening happens in two steps:
 * OnBeforeShow blanks the texts and disables both answer buttons, then Show supplies the content
 * and the callback and enables them. SetMessage can replace the text afterwards without touching
 * the rest.
 */
#include "matchmaking/views/ConfirmChallengePopup.h"

#include "config/ViewNames.h"
#include "engine/core/Layout.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "ui/framework/UIManager.h"

REFLECT(ConfirmChallengePopup, BaseUIView) {
    FIELDS(buttonAccept, buttonReject, buttonChangeTeam, textMessage, textArtifactLevel, textEvolutionPart);
    METHODS(Answer, OnChangeTeam);
}

void ConfirmChallengePopup::OnBeforeShow(const Any&) {
    // Until Show has stored a callback, an answer would have nowhere to go.
    SetInteractable(false);
    for (Label* text : {&*textMessage, &*textArtifactLevel, &*textEvolutionPart}) text->SetText("");
    // The button for changing the team is hidden in builds without a layout for that screen.
    buttonChangeTeam->GetObject()->SetActive(Layout::Exists(std::string("views/") + ViewNames::MyTeams));
}

void ConfirmChallengePopup::Show(const std::string& message, int artifactLevel, bool evolutionPartEnabled,
                                 Callback<bool> onAnswer) {
    callback = std::move(onAnswer);
    SetInteractable(true);
    SetMessage(message);
    textArtifactLevel->SetText(LocText::Format("locid.challenge.artifacts", {artifactLevel}));
    textEvolutionPart->SetText(LocText::Get(evolutionPartEnabled ? "challenge_confirm.evolution_part_yes"
                                                                 : "challenge_confirm.evolution_part_no"));
}

void ConfirmChallengePopup::SetMessage(const std::string& message) {
    textMessage->SetText(message);
}

void ConfirmChallengePopup::Answer(bool accept) {
    // Disabling the buttons before the callback keeps a second tap from answering twice.
    SetInteractable(false);
    callback(accept);
}

void ConfirmChallengePopup::OnChangeTeam() {
    UIManager::Instance()->Show(ViewNames::MyTeams);
}

void ConfirmChallengePopup::SetInteractable(bool value) {
    buttonAccept->SetInteractable(value);
    buttonReject->SetInteractable(value);
}
