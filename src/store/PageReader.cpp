/*
 * Turns page numbers into offsets and ignores answers that have been superseded. Read and Forget
 * both raise latestRequest, which makes older answers stale, while Read leaves the position to
 * OnAnswer.
 */
#include "store/PageReader.h"

#include "app/util/JsonUtil.h"
#include "store/GameServerAPI.h"

#include <algorithm>

PageReader::PageReader(RequestFactory createRequest, int pageSize)
    : createRequest(std::move(createRequest))
    , pageSize(pageSize) {}

void PageReader::Read(int wantedPage) {
    const int newPage = std::max(wantedPage, 0);
    ++latestRequest;
    isReading = true;
    const auto onAnswer = [this, newPage, requestNumber = latestRequest](const ActionPtr& action) {
        if (requestNumber == latestRequest) OnAnswer(action, newPage);
    };
    // With a page size of 20, page 3 starts at offset 60.
    GameServerAPI::Dispatch(createRequest(newPage * pageSize, pageSize), {this, onAnswer});
}

void PageReader::Turn(int step) {
    const bool hasPage = step > 0 ? HasNext() : HasPrevious();
    if (hasPage && !isReading) Read(page + step);
}

void PageReader::Forget() {
    ++latestRequest;
    page = 0;
    hasNext = false;
    isReading = false;
}

void PageReader::OnAnswer(const ActionPtr& action, int newPage) {
    if (action->isOfEarlierPlayer) return Forget();
    isReading = false;
    if (!action->error) {
        page = newPage;
        const Json& pagination = action->answer["pagination"];
        const Json& cursor = pagination.IsNone() ? action->answer["metadata"] : pagination;
        hasNext = cursor["hasNext"].Bool();
        // The server may return smaller pages than requested. Using its page size makes the next page start
        // where this one ends.
        const int servedSize = JsonUtil::GetInt(cursor, "limit");
        // Changed only on page 0, whose offset is 0 with either size. On page 2, going from 20 to
        // 10 would move the page's own start from 40 to 20.
        if (page == 0 && hasNext && servedSize > 0) pageSize = std::min(pageSize, servedSize);
    }
    onAnswer(action);
}
