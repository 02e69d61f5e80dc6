#include "economy/mail/MailBoxView.h"

#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "economy/mail/MailView.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Input.h"
#include "engine/ui/ScrollView.h"
#include "store/GameServerAPI.h"
#include "store/actions/RewardActions.h"
#include "ui/framework/Follow.h"
#include "ui/framework/UIManager.h"
#include "ui/loading/EntryList.h"

#include <algorithm>
#include <tuple>

REFLECT(MailBoxView, BaseUIView) {
    FIELDS(list, detailView, paper);
    METHODS(OnRefresh);
}

void MailBoxView::OnFirstFrame() {
    Follow<MailsData>(this, &MailBoxView::Setup);
    SignalHub::Bind<PlayerChangedSignal>(this, [this] { current.clear(); });
}

void MailBoxView::OnBeforeShow(const Any&) {
    Setup();
    if (GameServerAPI::Store()->GetMails()->IsOutdated()) OnRefresh();
}

void MailBoxView::Setup() {
    known = GameServerAPI::Store()->GetMails();
    mails.clear();
    for (const MailItem& mail : known->items) mails.push_back(&mail);
    std::ranges::sort(mails, [](const MailItem* a, const MailItem* b) {
        return std::tie(b->createdAt, a->id) < std::tie(a->createdAt, b->id);
    });
    list->Show<MailView>(mails, [this](MailView& row, const MailItem* mail) {
        row.Setup(*mail);
        row.SetSelected(mail->id == current);
        row.onClick.Set(this, &MailBoxView::Open);
    });
    detailView->GetObject()->SetActive(!mails.empty());
    if (mails.empty()) return;
    FindCurrent() < 0 ? Open(mails.front()->id) : ShowCurrent();
}

int MailBoxView::FindCurrent() const {
    const auto found = std::ranges::find(mails, current, &MailItem::id);
    return found == mails.end() ? -1 : static_cast<int>(found - mails.begin());
}

void MailBoxView::ShowCurrent() {
    detailView->Setup(*mails[static_cast<std::size_t>(FindCurrent())]);
}

void MailBoxView::Open(const std::string& id) {
    current = id;
    for (MailView* row : list->GetRows<MailView>()) row->SetSelected(row->GetId() == current);
    ShowCurrent();
    paper->SetValue({0, 1});
    const auto mail = std::ranges::find(mails, current, &MailItem::id);
    if (!(*mail)->isRead) GameServerAPI::Dispatch(StoreActions::ReadMail(current));
}

void MailBoxView::OnFrame() {
    if (UIManager::Instance()->GetCurrentView() != this) return;
    if (Input::WasReleased(Key::Up)) Leaf(-1);
    if (Input::WasReleased(Key::Down)) Leaf(1);
}

void MailBoxView::Leaf(int step) {
    const int next = FindCurrent() + step;
    if (next < 0 || next >= std::ssize(mails)) return;
    Open(mails[static_cast<std::size_t>(next)]->id);
    list->JumpTo(next, 0.5f);
}

void MailBoxView::OnRefresh() {
    list->Read({StoreActions::GetMails()}, {this, &MailBoxView::Setup});
}
