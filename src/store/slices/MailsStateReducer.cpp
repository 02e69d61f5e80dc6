#include "store/slices/MailsStateReducer.h"

#include "app/util/CommonExtensions.h"
#include "app/util/JsonUtil.h"
#include "models/StateModel.h"

#include <unordered_map>

SLICE(MailsStateReducer, GetMails);

/// Used if the response may be older than the known mails: those that are already read or claimed stay so.
static void KeepReadAndClaimed(std::vector<MailItem>& mails, const std::vector<MailItem>& known) {
    std::unordered_map<std::string_view, const MailItem*> byId;
    for (const MailItem& mail : known) byId[mail.id] = &mail;
    for (MailItem& mail : mails) {
        const auto before = byId.find(mail.id);
        if (before == byId.end()) continue;
        mail.isRead = mail.isRead || before->second->isRead;
        mail.isClaimed = mail.isClaimed || before->second->isClaimed;
    }
}

/// Returns the mail that the player has read or claimed. Empty if the answer to a claim doesn't contain the
/// mail, since its rewards are then unknown.
static std::optional<MailItem> ReadChange(const MailsData& old, const StoreAction& action) {
    const bool isClaim = action.Is(StoreActionType::ClaimMail);
    const Json& sent = isClaim ? action.answer["mail"] : action.answer;
    const std::string id = JsonUtil::GetString(sent, "id", action.Get<std::string>("mailID"));
    const MailItem* known = StateModel::FindById(old.items, id);
    // The server may confirm that a mail was read without repeating the mail.
    const bool keepsKnown = known && !isClaim && sent.IsNone();
    auto mail = keepsKnown ? std::optional(*known) : ReadUpdated(known, sent);
    if (!mail || mail->id.empty()) return std::nullopt;
    if (isClaim) {
        mail->isClaimed = true;
    } else {
        mail->isRead = true;
    }
    return mail;
}

MailsStateReducer::Value MailsStateReducer::Next(const Value& old, StoreAction& action) {
    std::shared_ptr<MailsData> next;
    if (action.Is(StoreActionType::GetMails)) {
        next = Parse(action.answer);
    } else if (action.Is(StoreActionType::ClaimMail) || action.Is(StoreActionType::ReadMail)) {
        const auto mail = ReadChange(*old, action);
        if (!mail) {
            action.needsReread = true;
            return old;
        }
        next = std::make_shared<MailsData>(*old);
        CommonExtensions::Upsert(next->items, *mail, &MailItem::id);
    }
    if (!next) return old;
    // If the request was sent before the last update, its answer may be older than the known mails.
    const bool mayBeOlder = action.initTime <= old->updatedAt.Seconds();
    if (mayBeOlder) KeepReadAndClaimed(next->items, old->items);
    next->updatedAt = Date::Now();
    return next;
}
