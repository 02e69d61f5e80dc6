#include "ui/template/TemplateLayout.h"

#include "engine/core/Log.h"
#include "engine/ui/LayoutRebuild.h"
#include "engine/ui/SizeFitter.h"
#include "ui/template/TemplateElement.h"

/// Indexed by TemplateAnchor.
static constexpr Vec2 anchors[] = {{0.5f, 0.5f}, {0, 0}, {0.5f, 0}, {1, 0},   {0, 1},
                                   {0.5f, 1},    {1, 1}, {0, 0.5f}, {1, 0.5f}};

Rect TemplateLayout::GetRect(const SceneObject& element) {
    const RectTransform& rect = *element.GetRectTransform();
    const Vec2 room = rect.GetParentRect().Size(), size = rect.GetSize();
    const float left = rect.GetAnchorMin().x * room.x + rect.GetOffsetMin().x;
    const float top = rect.GetAnchorMax().y * room.y + rect.GetOffsetMax().y;
    return {left, room.y - top, size.x, size.y};
}

void TemplateLayout::SetRect(SceneObject& element, const Rect& place) {
    RectTransform& rect = *element.GetRectTransform();
    rect.SetAnchors({0, 1}, {0, 1});
    rect.SetOffsets({place.x, -place.y - place.height}, {place.x + place.width, -place.y});
}

void TemplateLayout::SetSize(SceneObject& element, float width, float height) {
    Rect rect = GetRect(element);
    if (width >= 0) rect.width = width;
    if (height >= 0) rect.height = height;
    SetRect(element, rect);
}

void TemplateLayout::AddRelation(SceneObject& element, SceneObject& target, TemplateRelation relation) {
    using enum TemplateConstraints::Side;
    using Side = TemplateConstraints::Side;
    // What the element follows horizontally and vertically. Indexed by TemplateRelation.
    constexpr std::pair<Side, Side> sides[] = {
        {None, None},    // None, handled below
        {Size, None},    // StretchWidth
        {None, Size},    // StretchHeight
        {Size, Size},    // StretchBoth
        {Middle, None},  // StayCenter
        {None, Middle},  // StayMiddle
        {None, None},    // StayCenterMiddle, handled below
        {Start, Start},  // TopLeft
        {Middle, Start}, // TopMid
        {End, Start},    // TopRight
        {Start, End},    // BotLeft
        {Middle, End},   // BotMid
        {End, End},      // BotRight
        {Start, Middle}, // LeftMid
        {End, Middle},   // RightMid
    };
    auto* relations = element.GetComponent<TemplateConstraints>();
    if (relation == TemplateRelation::None) {
        if (relations) SceneObject::DestroyNow(relations);
    } else if (relation == TemplateRelation::StayCenterMiddle) {
        Align(element, TemplateAnchor::Center, 0, 0);
    } else {
        if (!relations) relations = element.AddComponent<TemplateConstraints>();
        const auto& [horizontal, vertical] = sides[static_cast<std::size_t>(relation)];
        relations->Add(target, horizontal, vertical);
    }
}

void TemplateLayout::SetPivot(SceneObject& element, TemplateAnchor anchor, bool asAnchor) {
    TemplateElement& own = TemplateElement::Of(element);
    const auto index = static_cast<std::size_t>(anchor);
    if (index < std::size(anchors)) own.pivot = anchors[index];
    own.isPivotAnchor = asAnchor;
}

Vec2 TemplateLayout::Align(SceneObject& element, TemplateAnchor anchor, float offsetX, float offsetY) {
    if (!element.GetParent()) {
        Log::Error("{} has no container parent", element.name);
        return {};
    }
    if (element.GetComponent<SizeFitter>()) LayoutRebuild::Now(&element); // updates its size
    const Vec2 room = element.GetRectTransform()->GetParentRect().Size();
    Rect rect = GetRect(element);
    const auto index = static_cast<std::size_t>(anchor);
    const Vec2 share = index < std::size(anchors) ? anchors[index] : Vec2();
    const Vec2 place = (room - rect.Size()) * share + Vec2(offsetX, offsetY);
    SetRect(element, {place.x, place.y, rect.width, rect.height});
    const auto* own = element.GetComponent<TemplateElement>();
    const bool returnsPivot = own && own->isPivotAnchor; // instead of the upper left corner
    return returnsPivot ? place + rect.Size() * own->pivot : place;
}
