/*
 * Runs a small chat and three prompts. Send copies a hidden message for each text, and the Ask
 * methods describe a prompt and open it through Ask. Ask keeps both the description and the
 * prompt, because Refuse changes the one and applies it to the other.
 */
#include "ui/demo/InputsSample.h"

#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/ui/InputField.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/texts/LinkOpener_Legacy.h"
#include "ui/widgets/texts/TaggingInputField.h"
#include "ui/widgets/texts/Text.h"

REFLECT(InputsSample, Component) {
    FIELDS(chat, message);
    METHODS(Send, AskName, AskPassword, AskLines);
}

void InputsSample::OnFirstFrame() {
    chat->Setup({{"@",
                  {{"12", "Mira"},
                   {"15", "Milo the Third"},
                   {"7", "Tomo"},
                   {"Vexo#4711", "Vexo#4711"},
                   {"21", "山田さん"}}}});
    // This message is the template that Send copies, so it stays hidden itself.
    message->GetObject()->SetActive(false);
}

void InputsSample::Send(const std::string& text) {
    SceneObject* sent = message->GetObject()->Copy(message->GetObject()->GetParent());
    sent->GetComponent<Text>()->SetText(std::string(Letters::Trim(text)));
    auto* links = sent->GetComponent<LinkOpener_Legacy>();
    // Links in the copy now go to the handler below, which shows the link in a toast. The copy is
    // switched on after that, as it starts out hidden like its template.
    links->overrideHandler = true;
    links->handler = [](const std::string& link) { ToastHelper::Show(link); };
    sent->SetActive(true);
    chat->inputField->SetText("");
}

void InputsSample::AskName() {
    Ask({.characterLimit = 20,
         .title = "locid.sample.ask.title",
         .button = "locid.sample.save",
         .placeholder = "locid.sample.ask.hint"});
}

// The prompt must stay open after an answer, since Refuse sets up the same one again.
void InputsSample::AskPassword() {
    Ask({.closable = true,
         .hideOnSubmit = false,
         .title = "locid.sample.ask.title",
         .message = "locid.sample.ask.msg",
         .button = "locid.sample.save",
         .placeholder = "locid.sample.ask.hint",
         .onSubmit = {this, &InputsSample::Refuse}});
}

void InputsSample::AskLines() {
    Ask({.closable = true,
         .lines = 3,
         .title = "locid.sample.ask.title",
         .button = "locid.sample.save",
         .placeholder = "locid.sample.ask.hint"});
}

void InputsSample::Ask(const CommonPromt::ViewData& data) {
    // Replaces the whole description, so a warning or text from an earlier refusal doesn't carry
    // over.
    question = data;
    shownPrompt = dynamic_cast<CommonPromt*>(
        UIManager::Instance()->Show(ViewNames::CommonPromt, {.initData = question}));
}

void InputsSample::Refuse(const std::string& text) {
    question.warning = "locid.sample.ask.wrong";
    // Puts the refused text back into the field. The description still has its `onSubmit`, so the
    // next answer comes here as well.
    question.defaultValue = text;
    shownPrompt->Setup(question);
}
