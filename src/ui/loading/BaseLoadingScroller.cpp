#include "ui/loading/BaseLoadingScroller.h"

#include "engine/core/RectTransform.h"
#include "engine/core/Reflect.h"
#include "ui/framework/UIHelper.h"
#include "ui/widgets/motion/LoadingCircle.h"

#include <algorithm>

REFLECT(BaseLoadingScroller, Component) {
    FIELDS(scroller, entryTemplate);
}

void BaseLoadingScroller::OnCreated() {
    entryTemplate->GetObject()->SetActive(false);
    scroller->delegate = this;
    const Vec2 size = entryTemplate->GetRectTransform()->GetSize();
    const float length = scroller->direction == RecyclingList::Direction::Right ? size.x : size.y;
    cellSize = length > 0 ? length : 100;
    loadingCircle = UIHelper::CreateCenterLoadingCircle(GetObject(), false);
}

void BaseLoadingScroller::SetItemCount(int count) {
    itemCount = count;
    scroller->ReloadData();
}

void BaseLoadingScroller::SetMode(LoadingScrollerMode mode) {
    loadingCircle->GetObject()->SetActive(mode == LoadingScrollerMode::Loading);
}

int BaseLoadingScroller::MinIndex() const {
    return scroller->GetFirst() * scroller->cellPerLine;
}
int BaseLoadingScroller::MaxIndex() const {
    return std::max(scroller->GetEnd() - 1, 0) * scroller->cellPerLine;
}

void BaseLoadingScroller::ResetReachedIndex(int min, int max) {
    lastedReachedMinIndex = min;
    lastedReachedMaxIndex = max;
}

void BaseLoadingScroller::OnFrame() {
    const int min = MinIndex(), max = MaxIndex();
    if (min > lastedReachedMinIndex && max < lastedReachedMaxIndex) return;
    ResetReachedIndex(std::min(min, lastedReachedMinIndex), std::max(max, lastedReachedMaxIndex));
    OnReachedIndexAction(lastedReachedMinIndex, lastedReachedMaxIndex);
}
