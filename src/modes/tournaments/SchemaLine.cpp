#include "modes/tournaments/SchemaLine.h"

#include "engine/core/Reflect.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"

#include <fmt/format.h>

REFLECT(SchemaLine, Component) {
    FIELDS(background, tmpTop, tmpAmount, onChanged);
    OPTIONAL(buttonIncrease);
    METHODS(OnIncrease, OnDecrease);
}

static constexpr int step = 5;

void SchemaLine::Setup(int rank, int share) {
    top = rank;
    percent = share;
    tmpTop->SetText(LocText::Format("locid.tour.form.top", {top}));
    Show();
}

void SchemaLine::Show() {
    constexpr Color green{200 / 255.0f, 1, 200 / 255.0f, 1};
    tmpAmount->SetText(fmt::format("{}%", percent));
    background->SetColor(percent < 1 ? Color() : green);
}

void SchemaLine::SetIncreasable(bool value) {
    buttonIncrease->SetInteractable(value);
}

void SchemaLine::OnIncrease() {
    if (buttonIncrease->IsInteractable() && percent <= 100 - step) Change(step);
}

void SchemaLine::OnDecrease() {
    if (percent >= step) Change(-step);
}

void SchemaLine::Change(int by) {
    percent += by;
    Show();
    onChanged(percent);
}
