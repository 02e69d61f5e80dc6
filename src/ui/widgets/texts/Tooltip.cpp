#include "ui/widgets/texts/Tooltip.h"

#include "app/util/CommonUtil.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/LayoutRebuild.h"

REFLECT(Tooltip, Component) {
    FIELDS(parentRect, displayRect, tipText);
}

void Tooltip::Show(const std::string& text) {
    tipText->SetText(text);
    GetObject()->SetActive(true);
    FollowTouch();
}

void Tooltip::Hide() {
    GetObject()->SetActive(false);
}

void Tooltip::OnFrame() {
    if (CommonUtil::GetTouchPosition() != lastTouch) FollowTouch();
}

void Tooltip::FollowTouch() {
    lastTouch = CommonUtil::GetTouchPosition();
    const Canvas* canvas = Canvas::Of(GetObject());
    GetTransform()->SetPosition(canvas ? canvas->ScreenToWorld(lastTouch) : lastTouch);
    FitInParent();
}

/// Places the bubble to the lower right of the finger, or on the other side if it would cross an edge.
void Tooltip::FitInParent() {
    constexpr float distance = 10;
    LayoutRebuild::Now(displayRect->GetObject());
    const Vec2 size = displayRect->GetSize();
    const Vec2 touch = parentRect->ToLocal(GetTransform()->GetPosition());
    const Rect area = parentRect->GetRect();
    // It opens to the lower right, unless it would leave the parent there.
    const bool turnsLeft = size.x > std::abs(area.Max().x - touch.x);
    const bool turnsUp = size.y > std::abs(area.y - touch.y);
    displayRect->SetPivot({turnsLeft ? 1.f : 0.f, turnsUp ? 0.f : 1.f});
    displayRect->SetLocalPosition({turnsLeft || turnsUp ? 0 : distance, 0});
}
