#pragma once

#include "ui/widgets/choices/CommonPromt.h"

class TaggingInputField;
class Text;

/// The Widgets scene's page for trying out input fields, prompts and links.
class InputsSample : public Component {
public:
    /// Adds a message below the others and clears the field.
    void Send(const std::string& text);

    // Prompts: one with a single line, one that refuses every answer, and one with several lines
    void AskName();
    void AskPassword();
    void AskLines();

protected:
    void OnFirstFrame() override;

private:
    friend Reflection;

    void Ask(const CommonPromt::ViewData& data);
    void Refuse(const std::string& text);

    Ref<TaggingInputField> chat;
    Ref<Text> message;

    Ref<CommonPromt> shownPrompt;
    CommonPromt::ViewData question;
};
