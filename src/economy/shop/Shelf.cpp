/*
 * Sends a list of requests one after another and shows goods, a waiting sign or a notice to match.
 * The owner supplies a function that creates the requests and one that fills in the goods, and
 * both are kept so that the notice can offer a retry. A running number tells which read is the
 * latest.
 */
#include "economy/shop/Shelf.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "localization/LocText.h"
#include "store/ErrorText.h"
#include "store/GameServerAPI.h"
#include "ui/framework/ToastHelper.h"
#include "ui/loading/ListNotice.h"

REFLECT(Shelf, Component) {
    FIELDS(emptyText, noGoods, waiting, notice);
    FIELD(goods).Optional(); // not in Shelf.xml; layouts that use it add the goods
}

void Shelf::Read(CreateRequests requests, Callback<> fillGoods) {
    createRequests = std::move(requests);
    onRead = std::move(fillGoods);
    isReading = true;
    errorText.clear();
    UpdateState();
    // If read 1 is still waiting when Read is called again, latestRead becomes 2, and read 1 stops
    // at its next answer without calling onRead.
    ++latestRead;
    SendRequests(latestRead);
}

Task<> Shelf::SendRequests(int readNumber) {
    for (const ActionPtr& request : createRequests()) {
        const Task<ActionPtr> asking = GameServerAPI::DispatchReducedAsync(request);
        const ActionPtr answer = co_await asking;
        if (readNumber != latestRead || answer->isOfEarlierPlayer) co_return;
        // Keeps the first error only. The remaining requests are still sent, and onRead still
        // runs.
        if (answer->error && errorText.empty()) errorText = ErrorText(*answer->error);
    }
    // Cleared before onRead, whose call to SetFilled already updates the display.
    isReading = false;
    onRead();
    UpdateState();
    // Goods hide the notice with the error.
    if (isFilled && !errorText.empty() && GetObject()->IsActiveInTree()) ToastHelper::Show(errorText);
}

void Shelf::SetFilled(bool hasGoods) {
    isFilled = hasGoods;
    UpdateState();
}

void Shelf::UpdateState() {
    goods->SetActive(isFilled);
    noGoods->SetActive(!isFilled);
    waiting->SetActive(isReading);
    if (isReading) {
        notice->GetObject()->SetActive(false);
    } else if (errorText.empty()) {
        notice->Show(LocText::Get(emptyText));
    } else {
        const auto retry = [this] { Read(createRequests, onRead); };
        notice->Show(errorText, {this, retry});
    }
}
