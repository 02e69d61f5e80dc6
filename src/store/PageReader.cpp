#include "store/PageReader.h"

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
        const Json& cursor = action->answer["pagination"];
        hasNext = (cursor.IsNone() ? action->answer["metadata"] : cursor)["hasNext"].Bool();
    }
    onAnswer(action);
}
