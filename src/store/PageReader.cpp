#include "store/PageReader.h"

#include "app/util/JsonUtil.h"
#include "store/GameServerAPI.h"

#include <algorithm>

PageReader::PageReader(Request ask, int size)
    : request(std::move(ask))
    , pageSize(size) {}

void PageReader::Read(int wanted) {
    const int asked = std::max(wanted, 0);
    const int question = ++latest;
    isReading = true;
    GameServerAPI::Dispatch(request(asked * pageSize, pageSize),
                            {this, [this, asked, question](const ActionPtr& action) {
                                 if (question == latest) OnAnswer(action, asked);
                             }});
}

void PageReader::Turn(int step) {
    if (!isReading && (step > 0 ? HasNext() : HasPrevious())) Read(page + step);
}

void PageReader::Forget() {
    ++latest;
    page = 0;
    hasNext = isReading = false;
}

void PageReader::OnAnswer(const ActionPtr& action, int asked) {
    if (action->isOfEarlierPlayer) return Forget();
    isReading = false;
    if (!action->error) {
        page = asked;
        const Json& pagination = action->answer["pagination"];
        const Json& cursor = pagination.IsNone() ? action->answer["metadata"] : pagination;
        hasNext = cursor["hasNext"].Bool();
        // The server may give smaller pages than it is asked for; the next one begins where this one ends.
        const int given = JsonUtil::GetInt(cursor, "limit");
        if (page == 0 && hasNext && given > 0) pageSize = std::min(pageSize, given);
    }
    onAnswer(action);
}
