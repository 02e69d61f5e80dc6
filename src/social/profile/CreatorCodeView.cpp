/*
 * Shows the player's own creator code and the creator they support, and sends changes of the
 * latter to the server. FillData derives labels, panels and buttons from the store and follows
 * both the profiles and the season. Entering a code and stopping each open a popup first; its
 * answer comes back to a second method, which passes an action to Send. After a change the profile
 * is read again, and that is how the new state reaches the panels.
 */
#include "social/profile/CreatorCodeView.h"

#include "app/util/CommonUtil.h"
#include "app/util/FormatUtil.h"
#include "config/ViewNames.h"
#include "engine/core/Reflect.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "localization/LocText.h"
#include "models/GameProfilesData.h"
#include "models/LoginData.h"
#include "models/economy/SeasonInfo.h"
#include "store/GameProfileStateCache.h"
#include "store/GameServerAPI.h"
#include "store/actions/AccountActions.h"
#include "ui/framework/Follow.h"
#include "ui/framework/ToastHelper.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/choices/CommonPromt.h"
#include "ui/widgets/texts/TimeLeft.h"

REFLECT(CreatorCodeView, Component) {
    FIELDS(textMyCode, copyMine, textTheirCode, textTimer, panelSupporting, panelNotSupporting, panelStopable,
           panelNonStopable, buttonEnter, buttonStop);
    METHODS(OnClickEnterCode, OnClickCopy, OnClickStopSupporting);
}

void CreatorCodeView::OnFirstFrame() {
    // The season is followed too, because the timer and the right to stop depend on its dates as
    // well as on the profile.
    Follow<GameProfilesData, SeasonInfo>(this, &CreatorCodeView::FillData);
}

void CreatorCodeView::OnEnabled() {
    const auto store = GameServerAPI::Store();
    // Asks for the profile if the store has none yet. The result isn't awaited here: it arrives as
    // a change of GameProfilesData, which runs FillData.
    if (!store->GetMyProfile())
        GameProfileStateCache::Instance()->GetProfileAsync(store->GetLoginData()->userId);
}

void CreatorCodeView::FillData() {
    const auto store = GameServerAPI::Store();
    const auto known = store->GetMyProfile();
    // Until the profile is known, an empty one takes its place, so the code labels have no text
    // and the panel for players without a creator is shown.
    const GameProfile mine = known ? *known : GameProfile();
    // For a season from 100 to 200, a code entered at 150 is locked, and so is one entered at
    // exactly 100 or 200. One entered at 90, in an earlier season, can be stopped.
    const auto season = store->GetSeason();
    // A code that was entered in this season has to be kept until its end.
    const bool canStop = mine.referredAt < season->startAt || season->endAt < mine.referredAt;
    const bool isSupporting = !mine.usingReferral.empty();

    textMyCode->SetText(mine.ownedReferral);
    copyMine->SetActive(!mine.ownedReferral.empty());
    textTheirCode->SetText(mine.usingReferral);
    panelSupporting->SetActive(isSupporting);
    panelNotSupporting->SetActive(!isSupporting);
    panelStopable->SetActive(canStop);
    panelNonStopable->SetActive(!canStop);
    textTimer->SetText(FormatUtil::FormatDuration(TimeLeft::SecondsUntil(season->endAt)));
    buttonEnter->SetInteractable(known != nullptr);
    buttonStop->SetInteractable(known != nullptr);
}

void CreatorCodeView::OnClickEnterCode() {
    static constexpr LocText::Text title{"locid.creator.title", "Creator code"},
        message{"locid.creator.message", "Whom do you want to support?"},
        placeholder{"locid.creator.placeholder", "Creator code"}, confirm{"locid.profile.confirm", "Confirm"};
    const CommonPromt::ViewData question{.closable = true,
                                         .title = title(),
                                         .message = message(),
                                         .warning = LocText::EnterCreatorCodeNote(),
                                         .button = confirm(),
                                         .placeholder = placeholder(),
                                         .onSubmit = {this, &CreatorCodeView::OnCodeEntered}};
    UIManager::Instance()->Show(ViewNames::CommonPromt, {.initData = question});
}

void CreatorCodeView::OnCodeEntered(const std::string& code) {
    // Submitting an empty field leaves the current creator in place. Ending the support takes the
    // separate RemoveCreatorCode action.
    if (!code.empty()) Send(StoreActions::UpdateMyGameProfile({.usingReferral = code}));
}

void CreatorCodeView::OnClickCopy() {
    const auto mine = GameServerAPI::Store()->GetMyProfile();
    static constexpr LocText::Text copied{"locid.profile.code.copied", "Code copied!"};
    CommonUtil::CopyToClipboard(mine ? mine->ownedReferral : "");
    ToastHelper::Show(copied());
}

void CreatorCodeView::OnClickStopSupporting() {
    static constexpr LocText::Text title{"locid.creator.stop.title", "Stop supporting"},
        question{"locid.creator.stop.question", "Stop supporting this creator?"},
        stop{"locid.creator.stop", "Stop"};
    UIManager::Instance()->ShowOptionConfirmPopup(title(), question(), stop(), LocText::Cancel(),
                                                  {this, &CreatorCodeView::OnStopConfirmed});
}

void CreatorCodeView::OnStopConfirmed(bool isSure) {
    // A declined popup reports false, and nothing is sent.
    if (isSure) Send(StoreActions::RemoveCreatorCode());
}

void CreatorCodeView::Send(const ActionPtr& action) {
    // This is a function and not a finished action, so the user id is taken from the login data
    // when the profile is read again.
    const auto reread = [] {
        return StoreActions::GetGameProfiles({GameServerAPI::Store()->GetLoginData()->userId});
    };
    const auto reportSuccess = [] { ToastHelper::Show(LocText::Success()); };
    // No failure handler is passed, unlike in ProfileChoices, because nothing is previewed here
    // that would have to be undone.
    change.Send({action}, {this, reportSuccess}, {.reread = reread});
}
