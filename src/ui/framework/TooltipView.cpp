/*
 * Shows the tooltip of one source at a time and keeps it beside that source. ShowTooltip gets the
 * contents from the registered functions, builds the lines and cards, places them and makes them
 * appear; OnLateFrame then repeats the placement. These steps share currentSource: ShowLines,
 * ShowCards and UpdatePosition read it without a test, so it has to be set before they are called.
 * HideTooltip clears it.
 */
#include "ui/framework/TooltipView.h"

#include "app/util/CommonUtil.h"
#include "engine/animation/Tween.h"
#include "engine/core/Reflect.h"
#include "engine/core/Scenes.h"
#include "engine/stage/SceneCamera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/LayoutRebuild.h"
#include "ui/framework/TooltipItemView.h"
#include "ui/framework/TooltipSource.h"

REFLECT(TooltipView, Component) {
    FIELDS(tweenAlpha, maxAlpha, padding, content, tooltipItem, cardParent, tooltipCard);
    METHODS(RebuildLayout);
}

TooltipView* TooltipView::GetInstance() {
    // Searches the scene only while the stored reference is empty.
    if (!instance) instance = Scenes::FindComponent<TooltipView>();
    return instance;
}

void TooltipView::SetTooltipFunction(Tooltips function) {
    if (TooltipView* view = GetInstance()) view->tooltipProvider = std::move(function);
}
void TooltipView::SetCardFunction(Cards function) {
    if (TooltipView* view = GetInstance()) view->cardProvider = std::move(function);
}

void TooltipView::OnCreated() {
    canvasGroup = GetComponent<CanvasGroup>();
    tooltipItem->GetObject()->SetActive(false);
    tooltipCard->GetObject()->SetActive(false);
    HideTooltip();
}

void TooltipView::ShowTooltip(TooltipSource& source) {
    auto tips = tooltipProvider ? tooltipProvider(source) : std::vector<std::string>();
    // The list can still be empty after this, for instance if a source has only cards.
    if (tips.empty() && !source.data.empty()) tips = {source.data};
    currentSource = &source;
    ShowLines(tips);
    const auto cards = cardProvider ? cardProvider(source) : std::vector<TooltipCardInfo>();
    ShowCards(cards);
    UpdatePosition();
    Appear();
}

void TooltipView::HideTooltip() {
    currentSource = nullptr;
    // A fade that is still running would raise the alpha again.
    Tween::StopAll(canvasGroup);
    canvasGroup->SetAlpha(0);
    for (const auto& line : tooltips) line->GetObject()->SetActive(false);
    for (const auto& card : poolCards) card->GetObject()->SetActive(false);
}

void TooltipView::ShowLines(const std::vector<std::string>& tips) {
    float width = 0;
    for (const std::string& tip : tips)
        width = std::max(width, tooltipItem->FindWidth(tip, currentSource->width));
    // One gap above each line and one below the last: three lines with a padding of 2 give 4 * 2 =
    // 8. showLine adds the height of each line.
    float height = padding * static_cast<float>(tips.size() + 1);
    content->SetSize(0, width);
    const auto showLine = [&](TooltipItemView& line, const std::string& tip) {
        line.background->SetSize(0, width);
        line.Setup(currentSource->pivot, currentSource->textAlignment, tip);
        height += line.background->GetSize().y;
    };
    CommonUtil::ShowCachedViews(tooltipItem, tips, tooltips, showLine);
    // The height is complete only now, after each line has been fitted to its text.
    content->SetSize({width, height});
}

void TooltipView::ShowCards(const std::vector<TooltipCardInfo>& cards) {
    const auto showCard = [](TooltipCardView& card, const TooltipCardInfo& info) { card.Setup(info); };
    CommonUtil::ShowCachedViews(tooltipCard, cards, poolCards, showCard);
    auto* grid = cardParent->GetComponent<GridGroup>();
    // Without a grid, the source's layout settings for cards have no effect.
    if (!grid) return;
    grid->startCorner = currentSource->startCorner;
    grid->startAxis = currentSource->startAxis;
    grid->align = currentSource->childAlignment;
    grid->constraint = currentSource->constraint;
    grid->count = currentSource->constraintCount;
    grid->MarkLayout();
}

/// Fades the tooltip in while it grows to its full size.
void TooltipView::Appear() {
    constexpr float seconds = 0.1f;
    Tween::StopAll(canvasGroup);
    Tween::StopAll(content);
    // A stopped tween can leave the scale anywhere between 0.85 and 1, so it is reset even if
    // nothing is animated.
    content->SetLocalScale({1, 1});
    if (!tweenAlpha) return canvasGroup->SetAlpha(maxAlpha);
    content->SetLocalScale({0.85f, 0.85f});
    Tween::ScaleTo(content, {1, 1}, seconds).Unscaled();
    Tween::FadeTo(canvasGroup, maxAlpha, seconds).Unscaled();
}

void TooltipView::OnLateFrame() {
    // The first frames of a fade may be skipped here, but ShowTooltip has already placed the
    // tooltip by then.
    if (currentSource && canvasGroup->GetAlpha() > 0.01f) UpdatePosition();
}

/// Returns a point of the source in screen pixels.
static Vec2 FindPixel(const TooltipSource& source, Alignment anchor, Vec2 offset) {
    const Rect area = source.rect->GetRect();
    // ToAnchor returns a fraction of the size: in an area that starts at x = -50 and is 100 wide,
    // 1 stands for x = 50.
    Vec2 world = source.rect->ToWorld(area.Min() + area.Size() * ToAnchor(anchor));
    // The offset is in the parent's units.
    const SceneObject* parent = source.rect->GetObject()->GetParent();
    // Subtracting the position leaves only the parent's scale and rotation. With an unrotated
    // parent at x = 300 and a scale of 2, an offset of 10 gives 320 - 300 = 20.
    if (parent) world += parent->GetTransform()->ToWorld(offset) - parent->GetTransform()->GetPosition();
    const Canvas* canvas = Canvas::Of(source.GetObject());
    return canvas ? canvas->GetToScreen() * canvas->GetTransform()->ToLocal(world) : world;
}

void TooltipView::UpdatePosition() {
    const TooltipSource& source = *currentSource;
    if (source.rect) {
        Place(*content, source.pivot, FindPixel(source, source.anchor, source.offset));
        Place(*cardParent, source.pivotCard, FindPixel(source, source.anchorCard, source.offsetCard));
    } else if (const SceneCamera* camera = SceneCamera::GetMain()) {
        // An object in the world has no rectangle, so its position is projected by the main
        // camera, and Place adds the offset in this view's own units.
        Place(*content, source.pivot, camera->WorldToScreen(source.GetTransform()->GetPosition()),
              source.offset);
    }
}

void TooltipView::Place(RectTransform& piece, Alignment pivot, Vec2 pixel, Vec2 offset) const {
    const Vec2 point = ToAnchor(pivot);
    const Vec2 size = piece.GetSize();
    const Rect screen = GetRectTransform()->GetRect();
    const Vec2 wanted = GetTransform()->ToLocal(Canvas::Of(GetObject())->ScreenToWorld(pixel)) + offset;
    // If the piece is larger than the screen, its upper left corner stays visible.
    Vec2 corner = wanted - size * point;
    // On a screen from -400 to 400, a piece 200 wide with its corner at 300 moves to 400 - 200 =
    // 200.
    corner.x = std::max(std::min(corner.x, screen.Max().x - size.x), screen.x);
    // Here the outer call is min, so that the upper edge wins: a piece 700 high on a screen from
    // -300 to 300 gets -400, and its top is at 300.
    corner.y = std::min(std::max(corner.y, screen.y), screen.Max().y - size.y);
    piece.SetPivot(point);
    // The position refers to the pivot, so the pivot's share of the size, subtracted above, is
    // added again.
    piece.SetLocalPosition(corner + size * point);
}

void TooltipView::RebuildLayout() {
    StartRoutine(Rebuild(cardParent));
    StartRoutine(Rebuild(content));
}

Routine TooltipView::Rebuild(Ref<RectTransform> piece) {
    co_await Seconds(0.1);
    LayoutRebuild::Now(piece->GetObject());
    // The second pass picks up sizes that changed after the first.
    co_await NextFrame();
    LayoutRebuild::Now(piece->GetObject());
}
