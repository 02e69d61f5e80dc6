#include "store/slices/MailsStateReducer.h"

#include "app/util/CommonExtensions.h"

SLICE(MailsStateReducer, GetMails);

MailsStateReducer::Value MailsStateReducer::Next(const Value& old, StoreAction& action) {
    std::shared_ptr<MailsData> next;
    if (action.Is(StoreActionType::GetMails)) {
        next = Parse(action.answer);
    } else if (action.Is(StoreActionType::ClaimMail) || action.Is(StoreActionType::ReadMail)) {
        const bool isClaim = action.Is(StoreActionType::ClaimMail);
        const auto mail = JsonRecord::Read<MailItem>(isClaim ? action.answer["mail"] : action.answer);
        if (mail && !mail->id.empty()) {
            next = std::make_shared<MailsData>(*old);
            CommonExtensions::Upsert(next->items, *mail, &MailItem::id);
        }
    }
    if (!next) return old;
    next->updatedAt = Date::Now();
    return next;
}
