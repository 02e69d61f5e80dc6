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
    sliding.Stop();
    SetPlace(0);
    for (Toggle* tab : tabs->GetToggles()) {
        if (tab->GetObject()->IsActive()) return tab->SetValueSilently(true);
    }
}

void StripTabs::SetPart(const std::string& name, bool isThere) {
    CommonExtensions::SetActive(shelves->content->GetObject()->Find(name), isThere);
    CommonExtensions::SetActive(tabs->GetObject()->Find(name), isThere);
    const Toggle* chosen = tabs->GetActive();
    if (!chosen || !chosen->GetObject()->IsActive()) Reset();
}

/// None when a configuration has taken it away.
static const SceneObject* FindPart(const ScrollView& shelves, const Toggle& tab) {
    return shelves.content->GetObject()->Find(tab.GetObject()->name);
}

float StripTabs::GetPlace(const Toggle& tab) const {
    const SceneObject* shelf = FindPart(*shelves, tab);
    if (!shelf) return shelves->GetValue().x;
    const Rect whole = shelves->content->GetWorldRect(), part = shelf->GetRectTransform()->GetWorldRect();
    const float hidden = whole.width - shelves->GetSeenShare().x * whole.width;
    return hidden > 0 ? std::clamp((part.x - whole.x) / hidden, 0.0f, 1.0f) : 0;
}

void StripTabs::SetPlace(float place) {
    shelves->SetValue({place, 0});
}

void StripTabs::OnTabChanged(bool isOn) {
    const Toggle* tab = tabs->GetActive();
    if (!isOn || !tab) return;
    sliding.Stop();
    shelves->SetVelocity({});
    sliding = Tween::Value(this, shelves->GetValue().x, GetPlace(*tab), 0.6f, &StripTabs::SetPlace);
}

void StripTabs::OnStripMoved() {
    if (shelves->IsDragged()) sliding.Stop();
    if (sliding.IsRunning()) return;
    const float place = shelves->GetValue().x;
    const auto getWay = [&](const Toggle& tab) { return std::abs(GetPlace(tab) - place); };
    // Where the strip ends, several parts may have the same place: then the tab stays.
    Toggle* nearest = tabs->GetActive();
    for (Toggle* tab : tabs->GetToggles()) {
        const bool isThere = tab->GetObject()->IsActive() && FindPart(*shelves, *tab);
        if (isThere && (!nearest || getWay(*tab) < getWay(*nearest) - 0.01f)) nearest = tab;
    }
    if (nearest) nearest->SetValueSilently(true);
}
