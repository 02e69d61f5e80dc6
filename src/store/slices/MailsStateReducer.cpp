#include "store/slices/MailsStateReducer.h"

#include "app/util/CommonExtensions.h"

#include <unordered_map>

SLICE(MailsStateReducer, GetMails);

/// For an answer that another one has overtaken: what is read or claimed by now stays so.
static void KeepMarks(std::vector<MailItem>& mails, const std::vector<MailItem>& known) {
    std::unordered_map<std::string_view, const MailItem*> byId;
    for (const MailItem& mail : known) byId[mail.id] = &mail;
    for (MailItem& mail : mails) {
        const auto before = byId.find(mail.id);
        if (before == byId.end()) continue;
        mail.isRead = mail.isRead || before->second->isRead;
        mail.isClaimed = mail.isClaimed || before->second->isClaimed;
    }
}

MailsStateReducer::Value MailsStateReducer::Next(const Value& old, StoreAction& action) {
    std::shared_ptr<MailsData> next;
    if (action.Is(StoreActionType::GetMails)) {
        next = Parse(action.answer);
    } else if (action.Is(StoreActionType::ReadMail) && action.answer.IsAbsent()) {
        next = std::make_shared<MailsData>(*old);
        const auto read = std::ranges::find(next->items, action.Get<std::string>("mailID"), &MailItem::id);
        if (read != next->items.end()) read->isRead = true;
    } else if (action.Is(StoreActionType::ClaimMail) || action.Is(StoreActionType::ReadMail)) {
        const bool isClaim = action.Is(StoreActionType::ClaimMail);
        const auto mail = JsonRecord::Read<MailItem>(isClaim ? action.answer["mail"] : action.answer);
        if (mail && !mail->id.empty()) {
            next = std::make_shared<MailsData>(*old);
            CommonExtensions::Upsert(next->items, *mail, &MailItem::id);
        }
    }
    if (!next) return old;
    if (action.initTime <= old->updatedAt.Seconds()) KeepMarks(next->items, old->items);
    next->updatedAt = Date::Now();
    return next;
}
