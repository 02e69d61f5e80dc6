/*
 * Looks up the link under a click in the label's layout and raises onLink with its ID, or hands
 * the click on if there is none.
 */
#include "engine/ui/TextLinks.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Label.h"

REFLECT(TextLinks, Component) {
    FIELDS(onLink);
}

void TextLinks::OnCreated() {
    if (auto* label = GetComponent<Label>()) label->isPointerTarget = true;
}

void TextLinks::OnPointerClick(const PointerEvent& event) {
    if (auto* label = GetComponent<Label>()) {
        const std::string link(label->GetLayout().LinkAt(label->GetPlace(event)));
        if (!link.empty()) return onLink(link);
    }
    PassToParent(event);
}

void TextLinks::PassToParent(const PointerEvent& event) {
    // The search starts at the parent, because this object handles clicks itself and would get the
    // same one again.
    EventSystem::Send<IPointerClick>(GetObject()->GetParent(),
                                     [&](IPointerClick& above) { above.OnPointerClick(event); });
}
