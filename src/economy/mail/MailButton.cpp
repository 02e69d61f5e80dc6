#include "economy/mail/MailButton.h"

#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "models/LoginData.h"
#include "models/economy/MailsData.h"
#include "models/economy/UserBattlePassesData.h"
#include "store/GameServerAPI.h"
#include "store/actions/RewardActions.h"
#include "ui/framework/Follow.h"
#include "ui/framework/UIManager.h"
#include "ui/goods/RewardPopupData.h"
#include "ui/widgets/choices/AlertNumberController.h"

#include <algorithm>
#include <optional>
#include <set>

REFLECT(MailButton, Component) {
    FIELDS(badge);
}

namespace {

/// The player's ID and the mail's ID for each mail shown since the app started. The server may still report
/// such a mail as unread, if the request that marks it as read has failed.
std::set<std::pair<std::string, std::string>> shownMails;

std::pair<std::string, std::string> KeyOf(const MailItem& mail) {
    return {GameServerAPI::Store()->GetLoginData()->userId, mail.id};
}

std::string GetArgument(const MailItem& mail, const std::string& name) {
    const Json* value = mail.args.Find(name);
    return value ? value->Text() : "";
}

std::optional<MailItem> FindHomeMail() {
    const auto mails = GameServerAPI::Store()->GetMails();
    const auto found = std::ranges::find_if(mails->items, [](const MailItem& mail) {
        const Json* isForHome = mail.args.Find("showAtHome");
        return isForHome && *isForHome == true && !mail.isRead && !shownMails.contains(KeyOf(mail));
    });
    return found == mails->items.end() ? std::nullopt : std::optional(*found);
}

} // namespace

void MailButton::OnCreated() {
    Follow<MailsData>(this, [this] { badge->SetDot(GameServerAPI::Store()->GetMails()->HasBadge()); });
}

void MailButton::OnEnabled() {
    if (GameServerAPI::Store()->GetMails()->IsOutdated()) {
        GameServerAPI::Dispatch(StoreActions::GetMails(), {this, [this] { ShowHomeMail(); }});
    } else {
        ShowHomeMail();
    }
}

Task<> MailButton::ShowHomeMail() {
    const auto mail = FindHomeMail();
    if (!mail) co_return;
    BattlePassType type{};
    const bool hasPassType = TypeOf<BattlePassType>().FromText(&type, GetArgument(*mail, "passType"));
    if (!hasPassType) co_return; // only mails about a battle pass are shown
    if (GameServerAPI::Store()->GetBattlePass()->IsOutdated()) {
        const auto reading = GameServerAPI::DispatchReducedAsync(StoreActions::BattlePass_Get());
        const ActionPtr passes = co_await reading;
        if (passes->error || passes->isOfEarlierPlayer) co_return;
    }
    // If the player has left the home screen meanwhile, the mail is shown when they return.
    if (!GetObject()->IsActiveInTree()) co_return;
    const bool isNew = shownMails.insert(KeyOf(*mail)).second;
    if (!isNew) co_return;

    const UserBattlePass* pass = GameServerAPI::Store()->GetBattlePass()->GetPass(type);
    const BattlePassMilestone* step = pass ? pass->GetMilestoneByTier(GetArgument(*mail, "rank")) : nullptr;
    GameServerAPI::Dispatch(StoreActions::ReadMail(mail->id));
    RewardPopupData reward{.title = mail->InsertArguments(mail->title), .message = mail->GetContent()};
    if (step) reward.others = UserBattlePassesData::GetRewards({*step});
    reward.onHidden = {this, [this] { ShowHomeMail(); }}; // there may be another one
    UIManager::Instance()->Show(ViewNames::RewardPopup, {.initData = reward});
}
