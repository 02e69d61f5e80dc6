/*
 * Shows a text in place of list entries, and offers the button only if there is a callback for it.
 */
#include "ui/loading/ListNotice.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

REFLECT(ListNotice, Component) {
    FIELDS(message, retry);
}

void ListNotice::Show(const std::string& text, const Callback<>& onRetry) {
    GetObject()->SetActive(true);
    message->SetText(text);
    retry->GetObject()->SetActive(bool(onRetry));
    // Without this, a second Show would leave the earlier callback attached, and one click would
    // run both.
    retry->onClick.Clear();
    retry->onClick.Add(onRetry);
}
