/*
 * Both setters end in Show, which sets visibility, text and size together, so a badge can switch
 * between number and dot.
 */
#include "ui/widgets/choices/AlertNumberController.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Label.h"
#include "ui/framework/UIHelper.h"

REFLECT(AlertNumberController, Component) {}

void AlertNumberController::SetNumber(int number) {
    constexpr int most = 99; // more digits don't fit
    // 99 appears as "99" and 100 as "99+"; zero and negative numbers hide the badge.
    Show(number > 0, number > most ? fmt::format("{}+", most) : std::to_string(number));
}

void AlertNumberController::SetDot(bool isVisible) {
    Show(isVisible, "");
}

void AlertNumberController::Show(bool isVisible, const std::string& text) {
    GetObject()->SetActive(isVisible);
    CommonExtensions::SetText(UIHelper::SafeFindComponent<Label>(GetObject(), "Text"), text);
    // Empty text means a dot, which is drawn smaller.
    const float size = text.empty() ? 0.65f : 1;
    GetTransform()->SetLocalScale({size, size});
}
