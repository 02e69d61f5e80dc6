/*
 * Connects a recycling list to its entry count, its loading state and the range of entries
 * reached. SetItemCount and SetMode are independent, but SetMode reads the count to choose between
 * notice and toast, so the count must be set first. OnFrame widens the reached range as the
 * visible lines move, and reports it through OnReachedIndexAction.
 */
#include "ui/loading/BaseLoadingScroller.h"

#include "engine/core/RectTransform.h"
#include "engine/core/Reflect.h"
#include "localization/LocText.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIHelper.h"
#include "ui/loading/ListNotice.h"
#include "ui/widgets/motion/LoadingCircle.h"

#include <algorithm>

REFLECT(BaseLoadingScroller, Component) {
    FIELDS(scroller, emptyText, onRetry);
    FIELD(entryTemplate).Optional(); // reusable list layouts leave it to the screen
}

static constexpr LocText::Text failed{"locid.list.failed", "This list couldn't be read."};

void BaseLoadingScroller::OnCreated() {
    // The template itself stays hidden. It must be set by now, as its size is read below.
    entryTemplate->GetObject()->SetActive(false);
    scroller->delegate = this;
    const Vec2 size = entryTemplate->GetRectTransform()->GetSize();
    const float length = scroller->direction == RecyclingList::Direction::Right ? size.x : size.y;
    // The size along the scrolling direction counts. A template without a length there gets 100,
    // so that cells never have size 0.
    cellSize = length > 0 ? length : 100;
    loadingCircle = UIHelper::CreateCenterLoadingCircle(GetObject(), false);
}

void BaseLoadingScroller::SetItemCount(int count) {
    // Must precede ReloadData, because the list gets its number of cells from itemCount through
    // GetCellCount.
    itemCount = count;
    scroller->ReloadData();
}

std::string BaseLoadingScroller::GetCountText() const {
    using enum LoadingScrollerMode;
    // A count of 0 is shown as "0" in the modes FixedData, Idle and Empty. With 20 entries, the
    // text is "20" even while more are loading.
    const bool isKnown = itemCount > 0 || (mode != Loading && mode != Failed);
    return isKnown ? std::to_string(itemCount) : "…";
}

void BaseLoadingScroller::SetMode(LoadingScrollerMode now, const std::string& message) {
    using enum LoadingScrollerMode;
    mode = now;
    loadingCircle->GetObject()->SetActive(mode == Loading);
    const bool needsNotice = itemCount == 0 && (mode == Empty || mode == Failed);
    if (!needsNotice) {
        if (notice) notice->GetObject()->SetActive(false);
        // The previous entries stay usable, so a toast is enough, and only while the list is on screen.
        if (mode == Failed && IsActiveAndEnabled()) ToastHelper::Show(message.empty() ? failed() : message);
        return;
    }
    // Created when first needed, then kept and reused.
    if (!notice) notice = UIHelper::New<ListNotice>("Components/ListNotice", GetObject());
    if (mode == Failed) {
        // Without a listener, there is no button for it.
        const Callback<> retry = onRetry.IsEmpty() ? Callback<>() : Callback<>(this, [this] { onRetry(); });
        notice->Show(message.empty() ? failed() : message, retry);
    } else {
        notice->Show(message.empty() ? LocText::Get(emptyText) : message);
    }
}

int BaseLoadingScroller::MinIndex() const {
    return scroller->GetFirst() * scroller->cellPerLine;
}
int BaseLoadingScroller::MaxIndex() const {
    // GetEnd is one past the last visible line, so an end of 5 gives (5 - 1) * 4 = 16. The max
    // keeps an empty list at 0.
    return std::max(scroller->GetEnd() - 1, 0) * scroller->cellPerLine;
}

void BaseLoadingScroller::ResetReachedIndex(int min, int max) {
    lastedReachedMinIndex = min;
    lastedReachedMaxIndex = max;
}

void BaseLoadingScroller::OnFrame() {
    const int min = MinIndex();
    const int max = MaxIndex();
    // With a reached range of 12 to 40, showing 16 to 36 does nothing, while showing 8 to 28
    // widens the range to 8 to 40 and reports it.
    if (min > lastedReachedMinIndex && max < lastedReachedMaxIndex) return;
    ResetReachedIndex(std::min(min, lastedReachedMinIndex), std::max(max, lastedReachedMaxIndex));
    OnReachedIndexAction(lastedReachedMinIndex, lastedReachedMaxIndex);
}
