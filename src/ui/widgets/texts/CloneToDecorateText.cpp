/*
 * Keeps two texts in step: the target, which holds the string but isn't drawn, and a child copy
 * that shows it with markup. OnEnabled finds the target, creates or reactivates the copy and
 * subscribes to text changes; OnDisabled ends the subscription and hides the copy.
 */
#include "ui/widgets/texts/CloneToDecorateText.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Mask.h"
#include "ui/widgets/texts/Text.h"

REFLECT(CloneToDecorateText, Component) {
    OPTIONAL(target);
}

void CloneToDecorateText::OnEnabled() {
    if (!target) target = GetComponentInChildren<Text>();
    if (!target) return;
    EnsureClone();
    target->onTextChanged.Set(this, &CloneToDecorateText::OnTargetTextChanged);
    // The text may have changed while nothing was subscribed, so the copy is brought up to date at
    // once.
    OnTargetTextChanged(target->GetText());
}

void CloneToDecorateText::OnDisabled() {
    if (target) target->onTextChanged.Remove(this, &CloneToDecorateText::OnTargetTextChanged);
    CommonExtensions::SetActive(cloneText, false);
}

void CloneToDecorateText::OnTargetTextChanged(const std::string& text) {
    if (cloneText) cloneText->SetText(text);
}

void CloneToDecorateText::EnsureClone() {
    if (cloneText) return cloneText->GetObject()->SetActive(true);
    // The copy stays inactive until it gets a parent, so its other components are gone before they ever run.
    SceneObject* copy = target->GetObject()->Copy(nullptr);
    cloneText = copy->GetComponent<Text>();
    const auto children = copy->GetChildren();
    for (SceneObject* child : children) child->DestroyNow();
    const auto components = copy->GetComponents();
    for (Component* component : components) {
        // If this component is on the target's own object, the copy has one as well, which would
        // go on to clone the clone.
        if (component != cloneText && component != copy->GetTransform()) SceneObject::DestroyNow(component);
    }
    cloneText->isPointerTarget = false;
    cloneText->Set<&TextStyle::markup>(true);
    copy->SetParent(target->GetObject(), false);
    copy->GetRectTransform()->Read("fill");

    CommonExtensions::GetOrAddComponent<RectMask>(target->GetObject());
    target->Set<&TextStyle::markup>(false);
    target->SetDrawn(false);
}
