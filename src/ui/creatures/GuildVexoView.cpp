/*
 * Fills a card from a copy of a guild's Vexo record. Setup stores the copy first, since the
 * status, the user's name and the callbacks that run later all read it. Names arrive
 * asynchronously, and a card can get another record in the meantime, so each name is checked
 * against the current record before it is shown.
 */
#include "ui/creatures/GuildVexoView.h"

#include "app/Main.h"
#include "app/constants/GameColors.h"
#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "app/util/CommonExtensions.h"
#include "app/util/FormatUtil.h"
#include "content/sprites/LocalSpriteSheetCache.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "localization/texts/GuildTexts.h"
#include "models/LoginData.h"
#include "store/GameProfileStateCache.h"
#include "store/GameServerAPI.h"
#include "ui/creatures/CommonVexoAvatar.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"
#include "ui/widgets/texts/TimeLeft.h"

REFLECT(GuildVexoView, DynamicScrollerCellView) {
    OPTIONAL(avatar, toggle, button, panelOwner, tmpOwner, tmpStatus, tmpStatusShort, imageStatus,
             iconStatus);
    FIELDS(sprComing, sprFree, sprWorking, sprRenewing, sprLeaving);
    METHODS(OnClick, OnSelectChanged);
}

using namespace CommonExtensions;

/// The player who borrows it, or else the one who lends it.
static const std::string& FindUser(const GuildVexo& vexo) {
    using enum GuildVexoStatus;
    // A Vexo that waits to be renewed still counts as borrowed. For example, a free one yields
    // ownerID, and a supporting one borrowerID.
    return vexo.status == supporting || vexo.status == wait_to_renew ? vexo.borrowerID : vexo.ownerID;
}

void GuildVexoView::OnCreated() {
    SignalHub::Bind<ProfileNameChanged>(this, [this](const ProfileNameChanged& player) {
        // Reads the record when the signal arrives, so after another Setup the card reacts to its
        // new user. The same address can be spelled in different case.
        if (Letters::EqualIgnoringCase(player.address, FindUser(data))) SetText(tmpOwner, player.name);
    });
}

void GuildVexoView::Setup(const GuildVexo& record, bool showUser, bool clickable, bool checkable) {
    // Must come before the calls below, which use `data` rather than the argument.
    data = record;
    // Prefer the full record if there is one; otherwise the avatar has to make do with the id.
    if (avatar && data.vexo) {
        avatar->SetInfo(*data.vexo);
    } else if (avatar) {
        avatar->SetInfo(std::to_string(data.fighterID));
    }
    // The card may have been ticked for its previous record.
    SetSelected(false);
    SetActive(toggle, checkable);
    CommonExtensions::SetEnabled(button, clickable);
    SetActive(panelOwner, showUser);
    // A card that hides the user doesn't request the name either.
    if (showUser) ShowUser();
    ShowStatus();
}

bool GuildVexoView::IsSelected() const {
    return toggle && toggle->GetValue();
}
void GuildVexoView::SetSelected(bool value) {
    SetToggle(toggle, value, false);
}

/// How long the Vexo has been free, or how long its status will last. Empty if that isn't known, or if the
/// end is so far away that it doesn't matter, as for Vexos that the guild has given away.
static std::string FindDuration(const GuildVexo& vexo) {
    if (vexo.status == GuildVexoStatus::free) {
        if (!vexo.updatedAt.IsSet()) return "";
        // Counts up from the last update, while the other statuses count down. With an update 7500
        // seconds ago, this is 2 hours and 5 minutes. Server time keeps the result independent of
        // the device's clock.
        const std::int64_t secondsFree = Main::ServerUnixTimeS() - vexo.updatedAt.Seconds();
        return FormatUtil::FormatDuration(secondsFree);
    }
    // Almost 35 days. Only a supporting Vexo with more time than this counts as endless; other
    // statuses show their time however long it is.
    constexpr std::int64_t longestSupportSeconds = 3'000'000;
    const std::int64_t secondsLeft = TimeLeft::SecondsUntil(vexo.validUntil);
    const bool isEndless = vexo.status == GuildVexoStatus::supporting && secondsLeft > longestSupportSeconds;
    return isEndless ? "" : FormatUtil::FormatDuration(secondsLeft);
}

void GuildVexoView::ShowStatus() {
    // The order is that of GuildVexoStatus.
    const struct {
        const LocText::Text& text;
        const SpritePtr& sprite;
    } looks[] = {{LocText::Guild::StatusComing, sprComing},
                 {LocText::Guild::StatusFree, sprFree},
                 {LocText::Guild::StatusSupporting, sprWorking},
                 {LocText::Guild::StatusWaitToRenew, sprRenewing},
                 {LocText::Guild::StatusLeaving, sprLeaving}};
    // A new status needs a row at its own position above, since its value is the index.
    const auto& look = looks[static_cast<std::size_t>(data.status)];
    const std::string duration = FindDuration(data);
    // Unlike data.status, this distinguishes whether a Vexo helps me or others. Texts with a duration don't.
    const std::string statusForMe = data.GetUiStatus(*GameServerAPI::Store()->GetLoginData());
    // The texts in `looks` have a place for the duration, so without one a different text is used.
    if (duration.empty()) {
        SetText(tmpStatus, LocText::Get("locid.guild.vexo." + statusForMe));
    } else {
        const std::string unbroken = Letters::Replace(duration, " ", "\u00A0"); // stays on one line
        SetText(tmpStatus, Letters::Replace(look.text(), "{d}", unbroken));
    }
    SetText(tmpStatusShort, duration);
    SetSprite(imageStatus, look.sprite);
    const auto sign = UIHelper::Assets().guildVexoStatuses->GetSprite(statusForMe);
    // A status without a picture in the sheet hides the icon.
    SetActive(iconStatus, sign != nullptr);
    SetSprite(iconStatus, sign);
}

void GuildVexoView::ShowUser() {
    const std::string user = FindUser(data);
    const bool isMe = GameServerAPI::Store()->GetLoginData()->IsMe(user);
    // Clears the previous user's name before the request, so that it isn't visible while the new
    // one is loading, and a name that is delivered at once isn't erased.
    SetText(tmpOwner, "");
    SetColor(tmpOwner, GameColors::FromHex(isMe ? "positive-dark" : "ink-muted"));
    const auto show = [this, user](const std::string& name) {
        // If the card went from user A to user B, A's late answer no longer matches and is
        // dropped.
        if (user == FindUser(data)) SetText(tmpOwner, name);
    };
    GameProfileStateCache::Instance()->GetProfileNameAsync(user, {this, show});
}
