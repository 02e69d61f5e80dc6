#include "ui/widgets/choices/AlertNumberController.h"

#include "engine/core/Reflect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/framework/UIHelper.h"

REFLECT(AlertNumberController, Component) {}

void AlertNumberController::OnCreated() {
    bgImage = GetComponent<Image>();
    numberText = UIHelper::SafeFindComponent<Label>(GetObject(), "Text");
}
