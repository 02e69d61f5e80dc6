#pragma once

#include "ui/widgets/choices/CommonPromt.h"

class TaggingInputField;
class Text;

/// The page of the scene Widgets in which fields, questions and links can be tried.
class InputsSample : public Component {
public:
    /// Puts a message below the others and empties the field.
    void Send(const std::string& text);

    // Questions: one line, one that is never answered well, and several lines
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
