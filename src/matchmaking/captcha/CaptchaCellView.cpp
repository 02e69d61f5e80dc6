/*
 * Shows one captcha cell, whose label, button and image are registered for reflection.
 */
#include "matchmaking/captcha/CaptchaCellView.h"

#include "engine/core/Reflect.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

REFLECT(CaptchaCellView, Component) {
    FIELDS(text, button, image);
}

void CaptchaCellView::SetText(const std::string& caption) {
    text->SetText(caption);
}
