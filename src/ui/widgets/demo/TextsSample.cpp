/*
 * Fills a scene with sample content and reacts to its controls. OnFirstFrame gives the chat field
 * its names, hides `message` so that it can serve as a template, and gives the part tags different
 * data. Send then adds one copy of the template per text, and ShowTip turns pointer events into
 * tooltip signals on the SignalHub.
 */
#include "ui/widgets/demo/TextsSample.h"

#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/data/Letters.h"
#include "engine/ui/InputField.h"
#include "models/creatures/PartData.h"
#include "ui/framework/ToastHelper.h"
#include "ui/widgets/FilterPartTag.h"
#include "ui/widgets/LinkOpener_Legacy.h"
#include "ui/widgets/PointerListener.h"
#include "ui/widgets/TaggingInputField.h"
#include "ui/widgets/Text.h"
#include "ui/widgets/UIGrayScale.h"

REFLECT(TextsSample, Component) {
    FIELDS(chat, message, partTags, offer, effect, popOut);
    METHODS(Send, SetLocked, ShowMore);
}

void TextsSample::OnFirstFrame() {
    chat->Setup({{"@",
                  {{"12", "Mira"},
                   {"15", "Milo the Third"},
                   {"7", "Tomo"},
                   {"Vexo#4711", "Vexo#4711"},
                   {"21", "山田さん"}}}});
    message->GetObject()->SetActive(false);

    int number = 0;
    // The position of a tag decides what it shows: tag 2 gets the long sample and a back part, the
    // others the short one and a tail. Tags with an odd number start switched on, so 0 and 2 are
    // off and 1 is on.
    for (auto* tag : partTags->GetComponentsInChildren<FilterPartTag>()) {
        PartData part;
        part.partId = number == 2 ? "sample-long" : "sample-short";
        part.characterClass = static_cast<CharacterClass>(number);
        part.type = number == 2 ? "back" : "tail";
        tag->SetInfo(part);
        tag->SetOn(number % 2 == 1);
        ++number;
    }
    effect->InitForHover({this, &TextsSample::ShowTip});
}

void TextsSample::Send(const std::string& text) {
    // The template is inactive, so the copy gets its text and its link handler before it is
    // activated below.
    SceneObject* sent = message->GetObject()->Copy(message->GetObject()->GetParent());
    sent->GetComponent<Text>()->SetText(std::string(Letters::Trim(text)));
    auto* links = sent->GetComponent<LinkOpener_Legacy>();
    links->overrideHandler = true;
    links->handler = [](const std::string& link) { ToastHelper::Show(link); };
    sent->SetActive(true);
    chat->inputField->SetText("");
}

void TextsSample::SetLocked(bool isLocked) {
    offer->SetEnabled(isLocked);
}

void TextsSample::ShowMore() {
    popOut->SetActive(true);
}

void TextsSample::ShowTip(const PointerEvent&, bool isOver) {
    if (isOver) {
        SignalHub::Emit(TooltipTarget{"effect", "sample"});
    } else {
        SignalHub::Emit(TooltipHidden());
    }
}
