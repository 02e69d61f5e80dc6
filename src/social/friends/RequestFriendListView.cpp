/*
 * Narrows the friend list to received requests and answers all of them at once. Loading and
 * filling come from FriendListView, while this class adds the two buttons. Both buttons lead to
 * AnswerAll and differ only in the action created for each player; rejecting asks for confirmation
 * first.
 */
#include "social/friends/RequestFriendListView.h"

#include "engine/core/Reflect.h"
#include "engine/ui/Button.h"
#include "store/GameServerAPI.h"
#include "store/actions/FriendActions.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIManager.h"

REFLECT(RequestFriendListView, FriendListView) {
    FIELDS(buttonAcceptAll, buttonRejectAll);
    METHODS(OnClickAcceptAll, OnClickRejectAll);
}

const LocText::Text& RequestFriendListView::GetTitle() const {
    static constexpr LocText::Text title{"locid.friends.requests.total",
                                         "Requests <color=accent-dark>({N})</color>"};
    return title;
}

void RequestFriendListView::Show() {
    FriendListView::Show();
    // The buttons follow the same entries that AnswerAll will go through.
    const bool hasAny = !GetListedEntries().empty();
    buttonAcceptAll->SetInteractable(hasAny);
    buttonRejectAll->SetInteractable(hasAny);
}

void RequestFriendListView::OnClickAcceptAll() {
    AnswerAll("accept_friends", &StoreActions::AcceptFriend);
}

void RequestFriendListView::OnClickRejectAll() {
    static constexpr LocText::Text question{"locid.decline.all.confirm", "Decline all requests?"},
        verb{"locid.decline.btn", "Decline"};
    const auto reject = [this](bool isSure) {
        if (isSure) AnswerAll("reject_friends", &StoreActions::RemoveFriend);
    };
    UIManager::Instance()->ShowConfirmPopup(verb(), question(), {this, reject}, {.confirmText = verb()});
}

// The tag is taken by value because the coroutine still needs it for HideLoading, long after the
// caller's temporary string is gone.
Task<> RequestFriendListView::AnswerAll(std::string loadingTag, CreateAnswer* createAnswer) {
    if (isAnswering) co_return;
    isAnswering = true;
    UIManager::Instance()->ShowLoading(loadingTag);
    bool hasFailed = false;
    int lostInRow = 0;
    // The loop runs over its own copy, so changes to the store between answers can't disturb it.
    for (const FriendEntry& entry : GetListedEntries()) {
        const auto sending = GameServerAPI::DispatchReducedAsync(createAnswer(entry.clientId));
        const ActionPtr done = co_await sending;
        if (done->error) hasFailed = true;
        // A refusal proves that the server is there, so it resets the count. Lost, refused, lost
        // gives 1, 0, 1 and goes on; lost, lost gives 2 and stops.
        const bool isLost = done->error && !done->error->IsRefusal();
        lostInRow = isLost ? lostInRow + 1 : 0;
        // Without this check, each of up to twenty answers could take 15 seconds to fail.
        const bool isServerAway = lostInRow > 1;
        if (done->isOfEarlierPlayer || isServerAway) break;
    }
    UIManager::Instance()->HideLoading(loadingTag);
    isAnswering = false;
    if (!hasFailed) co_return;
    // After any failure, the list is loaded again to show which requests are still open.
    Refresh();
    ToastHelper::Show(LocText::Get("locid.friends.requests.failed",
                                   "Some requests couldn't be answered. Please try again."));
}
