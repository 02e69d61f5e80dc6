/*
 * Keeps a sorted list of pointers to the store's mails and shows one of them in detail. Setup
 * rebuilds the list whenever the mails change and finds the open mail again by `currentId`, so the
 * selection survives a reload. Clicks and arrow keys both end in Open, which marks the mail as
 * read.
 */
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
    // Without a current ID, the next Setup selects a mail of the new player.
    SignalHub::Bind<PlayerChangedSignal>(this, [this] { currentId.clear(); });
}

void MailBoxView::OnBeforeShow(const Any&) {
    Setup();
    if (GameServerAPI::Store()->GetMails()->IsOutdated()) OnRefresh();
}

void MailBoxView::Setup() {
    // `mails` points into this object, so the view holds on to it and replaces both together.
    shownData = GameServerAPI::Store()->GetMails();
    mails.clear();
    for (const MailItem& mail : shownData->items) mails.push_back(&mail);
    std::ranges::sort(mails, [](const MailItem* a, const MailItem* b) {
        // The newest come first, so the times are swapped. Mails of the same time are sorted by ID.
        return std::tie(b->createdAt, a->id) < std::tie(a->createdAt, b->id);
    });
    list->Show<MailView>(mails, [this](MailView& row, const MailItem* mail) {
        row.Setup(*mail);
        row.SetSelected(mail->id == currentId);
        row.onClick.Set(this, &MailBoxView::Open);
    });
    detailView->GetObject()->SetActive(!mails.empty());
    if (mails.empty()) return;
    if (FindCurrentIndex() >= 0) {
        ShowCurrent();
    } else if (IsActive()) {
        // Opening a mail marks it as read, so don't open one while the player can't see it.
        Open(mails.front()->id);
    }
}

int MailBoxView::FindCurrentIndex() const {
    const auto found = std::ranges::find(mails, currentId, &MailItem::id);
    return found == mails.end() ? -1 : static_cast<int>(found - mails.begin());
}

// Requires that the current mail is in `mails`. An index of -1 would become a huge number in the
// cast.
void MailBoxView::ShowCurrent() {
    detailView->Setup(*mails[static_cast<std::size_t>(FindCurrentIndex())]);
}

void MailBoxView::Open(const std::string& id) {
    currentId = id; // one of `mails`
    // Marks the rows that exist now. Rows filled later are marked by the callback in Setup.
    for (MailView* row : list->GetRows<MailView>()) row->SetSelected(row->GetId() == currentId);
    ShowCurrent();
    paper->SetValue({0, 1}); // scrolls to the top
    const auto mail = std::ranges::find(mails, currentId, &MailItem::id);
    // Comes last, since the changed mails may run Setup, which rebuilds `mails` and would
    // invalidate `mail`.
    if (!(*mail)->isRead) GameServerAPI::Dispatch(StoreActions::ReadMail(currentId));
}

void MailBoxView::OnFrame() {
    // Keeps the arrow keys from changing the mail behind another view.
    if (UIManager::Instance()->GetCurrentView() != this) return;
    if (Input::WasReleased(Key::Up)) OpenNeighbour(-1);
    if (Input::WasReleased(Key::Down)) OpenNeighbour(1);
}

void MailBoxView::OpenNeighbour(int step) {
    const int index = FindCurrentIndex() + step;
    // Stops at both ends: with 3 mails, going down from index 2 gives 3 and does nothing.
    if (index < 0 || index >= std::ssize(mails)) return;
    Open(mails[static_cast<std::size_t>(index)]->id);
    list->JumpTo(index, 0.5f);
}

void MailBoxView::OnRefresh() {
    list->Read({StoreActions::GetMails()}, {this, &MailBoxView::Setup});
}
