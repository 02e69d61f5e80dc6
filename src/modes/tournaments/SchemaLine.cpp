/*
 * Shows one rank's share as a percentage and moves it in fixed steps. Setup writes the values
 * without raising onChanged. The two button handlers check the limits and then go through
 * ChangePercent, which raises it.
 */
#include "modes/tournaments/SchemaLine.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"

#include <fmt/format.h>

REFLECT(SchemaLine, Component) {
    FIELDS(tmpTop, tmpAmount, onChanged);
    OPTIONAL(background, buttonIncrease);
    METHODS(OnIncrease, OnDecrease);
}

static constexpr int percentPerStep = 5;

void SchemaLine::OnCreated() {
    if (!background) background = GetComponent<Image>();
}

void SchemaLine::Setup(int rank, int share) {
    top = rank;
    percent = share;
    static constexpr LocText::Text place{"locid.tour.rank", "Rank {N}"};
    tmpTop->SetText(place({rank}));
    UpdatePercent();
}

void SchemaLine::UpdatePercent() {
    tmpAmount->SetText(fmt::format("{}%", percent));
    background->SetColor(percent < 1 ? Color() : paidColor);
}

void SchemaLine::OnIncrease() {
    // At 95 a step still gives 100; at 96 the share stays. Without the button, IsIncreasable is
    // false and the share can't grow.
    if (IsIncreasable() && percent <= 100 - percentPerStep) ChangePercent(percentPerStep);
}
void SchemaLine::OnDecrease() {
    if (percent >= percentPerStep) ChangePercent(-percentPerStep);
}

void SchemaLine::ChangePercent(int by) {
    percent += by;
    UpdatePercent();
    // Raised last, so listeners find the label and GetPercent already updated.
    onChanged(percent);
}

void SchemaLine::SetIncreasable(bool value) {
    CommonExtensions::SetInteractable(buttonIncrease, value);
}
bool SchemaLine::IsIncreasable() const {
    return buttonIncrease && buttonIncrease->IsInteractable();
}
