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
    FIELD(goods).Optional(); // whoever uses the layout of a shelf brings them
}

void Shelf::Read(Questions wanted, Callback<> whenRead) {
    questions = std::move(wanted);
    onRead = std::move(whenRead);
    isReading = true;
    failure.clear();
    ShowState();
    Ask(++latest);
}

Task<> Shelf::Ask(int number) {
    for (const ActionPtr& question : questions()) {
        const Task<ActionPtr> asking = GameServerAPI::DispatchReducedAsync(question);
        const ActionPtr answer = co_await asking;
        if (number != latest || answer->isOfEarlierPlayer) co_return;
        if (answer->error && failure.empty()) failure = ErrorText(*answer->error);
    }
    isReading = false;
    onRead();
    ShowState();
    if (isFilled && !failure.empty() && GetObject()->IsActiveInTree()) ToastHelper::Show(failure);
}

void Shelf::SetFilled(bool hasGoods) {
    isFilled = hasGoods;
    ShowState();
}

void Shelf::ShowState() {
    goods->SetActive(isFilled);
    noGoods->SetActive(!isFilled);
    waiting->SetActive(isReading);
    if (isReading) {
        notice->GetObject()->SetActive(false);
    } else if (failure.empty()) {
        notice->Show(LocText::Get(emptyText));
    } else {
        notice->Show(failure, {this, [this] { Read(questions, onRead); }});
    }
}
