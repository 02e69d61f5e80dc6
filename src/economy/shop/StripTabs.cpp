/*
 * Keeps a row of tabs and a scrolling strip in step, in both directions. Choosing a tab glides the
 * strip to its part, and moving the strip selects the tab of the nearest part. A tab and its part
 * belong together by having the same object name. Tabs are selected silently when the strip leads,
 * so that the two directions don't trigger each other.
 */
#include "economy/shop/StripTabs.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/RectTransform.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/ToggleGroup.h"

#include <algorithm>
#include <cmath>

REFLECT(StripTabs, Component) {
    FIELDS(tabs, shelves);
}

void StripTabs::OnCreated() {
    for (Toggle* tab : tabs->GetToggles()) tab->onValueChanged.Add(this, &StripTabs::OnTabChanged);
    shelves->onValueChanged.Add(this, &StripTabs::OnStripMoved);
}

void StripTabs::Reset() {
    // A glide that is still running would pull the strip away from the start again.
    scrollTween.Stop();
    SetScrollPosition(0);
    for (Toggle* tab : tabs->GetToggles()) {
        // Silent, because the strip is already in place and OnTabChanged would start a glide.
        if (tab->GetObject()->IsActive()) return tab->SetValueSilently(true);
    }
}

void StripTabs::SetPartVisible(const std::string& name, bool isVisible) {
    CommonExtensions::SetActive(shelves->content->GetObject()->Find(name), isVisible);
    CommonExtensions::SetActive(tabs->GetObject()->Find(name), isVisible);
    const Toggle* current = tabs->GetActive();
    // Hiding the current tab sends the strip back to its start. Otherwise, the player's position
    // is kept.
    if (!current || !current->GetObject()->IsActive()) Reset();
}

/// Returns null if the remote configuration has removed the part.
static const SceneObject* FindPart(const ScrollView& shelves, const Toggle& tab) {
    return shelves.content->GetObject()->Find(tab.GetObject()->name);
}

float StripTabs::GetScrollPosition(const Toggle& tab) const {
    const SceneObject* part = FindPart(*shelves, tab);
    // Without a part, the current position is returned, so a glide there doesn't move the strip.
    if (!part) return shelves->GetValue().x;
    const Rect strip = shelves->content->GetWorldRect();
    const Rect target = part->GetRectTransform()->GetWorldRect();
    // A strip 3000 wide with a visible share of 0.4 hides 1800. A part that starts at 900 gives
    // 0.5, and one at 2400 gives 1.33, which is limited to 1. If everything fits, nothing is
    // hidden, and 0 avoids the division.
    const float hiddenWidth = strip.width - shelves->GetVisibleShare().x * strip.width;
    return hiddenWidth > 0 ? std::clamp((target.x - strip.x) / hiddenWidth, 0.0f, 1.0f) : 0;
}

void StripTabs::SetScrollPosition(float position) {
    shelves->SetValue({position, 0});
}

void StripTabs::OnTabChanged(bool isOn) {
    const Toggle* tab = tabs->GetActive();
    // A tab that is being switched off also reports a change, but only the newly chosen one should
    // move the strip.
    if (!isOn || !tab) return;
    scrollTween.Stop();
    // Leftover momentum from a swipe would work against the glide.
    shelves->SetVelocity({});
    constexpr float seconds = 0.6f;
    scrollTween = Tween::Value(this, shelves->GetValue().x, GetScrollPosition(*tab), seconds,
                               &StripTabs::SetScrollPosition);
}

void StripTabs::OnStripMoved() {
    if (shelves->IsDragged()) scrollTween.Stop();
    // The glide moves the strip too. Without this check, it would select the tabs that it passes
    // on its way.
    if (scrollTween.IsRunning()) return;
    const float position = shelves->GetValue().x;
    const auto getDistance = [&](const Toggle& tab) { return std::abs(GetScrollPosition(tab) - position); };
    // At the end of the strip, several parts may have the same scroll position. Then keep the current tab.
    constexpr float tolerance = 0.01f;
    Toggle* nearest = tabs->GetActive();
    for (Toggle* tab : tabs->GetToggles()) {
        const bool hasPart = tab->GetObject()->IsActive() && FindPart(*shelves, *tab);
        if (!hasPart) continue;
        // If the current tab is 0.2 away and another 0.195, the current one stays, as the gain is
        // below the tolerance. At 0.15, the other one is chosen.
        const bool isNearer = !nearest || getDistance(*tab) < getDistance(*nearest) - tolerance;
        if (isNearer) nearest = tab;
    }
    if (nearest) nearest->SetValueSilently(true);
}
