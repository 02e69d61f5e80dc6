/*
 * Keeps a slider and a scroll view in step, in both directions. When the view reports a change,
 * FollowView resizes and moves the thumb; when the slider's value changes, MoveView writes it to
 * the view.
 */
#include "engine/ui/Scrollbar.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/WidgetParts.h"

#include <algorithm>

REFLECT(Scrollbar, Slider) {
    OPTIONAL(scrolls);
}

/// The smallest length of the thumb, as a share of the bar. Beside long lists it must still be easy to grab.
static constexpr float minThumbShare = 0.08f;

static const LayoutTag tag("scrollbar", "Image, Scrollbar", [](SceneObject& object) {
    auto& bar = *object.GetComponent<Scrollbar>();
    bar.SetDirection(Slider::Direction::Up);
    object.GetComponent<Image>()->SetSprite(SpriteCatalogue::Get("ui/scroll/track"));
    Image* thumb = WidgetParts::AddImage(object, "Thumb", "fill", "ui/scroll/thumb");
    bar.handle = thumb->GetRectTransform();
    bar.stateGraphic = thumb;
});

ScrollView* Scrollbar::GetView() const {
    return scrolls ? scrolls.Get() : GetComponentInParents<ScrollView>();
}

// Subscribes both ways and then follows the view once, because the view raises its event only on
// changes and the bar would show an outdated place until the first one.
void Scrollbar::OnEnabled() {
    Slider::OnEnabled();
    onValueChanged.Set(this, &Scrollbar::MoveView);
    if (ScrollView* view = GetView()) view->onValueChanged.Set(this, &Scrollbar::FollowView);
    FollowView();
}

void Scrollbar::OnDisabled() {
    Slider::OnDisabled();
    if (ScrollView* view = GetView()) view->onValueChanged.Remove(this, &Scrollbar::FollowView);
}

void Scrollbar::FollowView() {
    const ScrollView* view = GetView();
    if (!view) return;
    const Vec2 seen = view->GetVisibleShare();
    const Vec2 place = view->GetValue();
    // A window of 400 over a content of 10000 gives a share of 0.04, which is raised to 0.08.
    SetHandleShare(std::max(IsHorizontal() ? seen.x : seen.y, minThumbShare));
    SetValueSilently(IsHorizontal() ? place.x : place.y);
    const bool isNeeded = GetHandleShare() < 1; // otherwise everything fits
    // Only the graphics are switched off. The bar itself stays subscribed, so it can show them
    // again when the content outgrows the window.
    for (Graphic* graphic : GetComponentsInChildren<Graphic>()) graphic->SetEnabled(isNeeded);
}

void Scrollbar::MoveView() {
    ScrollView* view = GetView();
    if (!view) return;
    // Starts from the view's current place, so that the other axis keeps its value.
    Vec2 place = view->GetValue();
    if (IsHorizontal()) {
        place.x = GetValue();
    } else {
        place.y = GetValue();
    }
    view->SetValue(place);
}
