/*
 * Sends a challenge to a friend and holds the popup open while it's under way. The popup has two
 * modes, switched by SetWaiting: choosing the rules, and waiting after SendChallenge has
 * succeeded. In the second mode, OnFrame watches the matchmaking state and hides the popup once
 * the challenge is over. Each way of closing ends in OnBeforeHide, which does the withdrawal, so
 * isWaiting must be true exactly while there is a sent challenge to clean up.
 */
#include "matchmaking/views/ChallengeFriendPopup.h"

#include "app/HomeEvents.h"
#include "app/kit/Locator.h"
#include "app/util/FormatUtil.h"
#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "localization/LocText.h"
#include "models/LocalPlayerProfile.h"
#include "models/battle/IPlayerStateClient.h"
#include "store/GameProfileStateCache.h"
#include "store/config/RemoteConfigRoot.h"
#include "ui/framework/ToastHelper.h"
#include "ui/widgets/choices/EnumSelector.h"

REFLECT(ChallengeFriendPopup, BaseUIView) {
    FIELDS(messageText, cancelButton, quitButton, challengeButton, levelSelector, toggleCardLv2);
    METHODS(SendChallenge);
}

// A client must be registered before a challenge is sent.
static IPlayerStateClient& Client() {
    return *Locator<IPlayerStateClient>::Instance();
}

/// Whether the friend hasn't answered yet, or has accepted.
static bool IsUnderWay(MatchMakingStateType state) {
    using enum MatchMakingStateType;
    return state == Challenging || state == JoinGame || state == Ready;
}

void ChallengeFriendPopup::OnBeforeShow(const std::string& friendId) {
    challengee = friendId;
    SetWaiting(false);
    FillData();
}

void ChallengeFriendPopup::FillData() {
    constexpr int limit = 100; // a higher level would be a mistake in the configuration
    const int maxLevel = std::min(RemoteConfigRoot::Current().common.maxArtifactLevel, limit);
    std::vector<OptionData> levels;
    for (int level = 1; level <= maxLevel; ++level)
        levels.push_back({.text = LocText::Format("locid.battle.level", {level})});
    // The highest level is preselected. With a maximum of 15, the options have indices 0 to 14,
    // and index 14 is sent as level 15.
    const int highest = static_cast<int>(levels.size()) - 1;
    levelSelector->Setup(std::move(levels), highest);
    messageText->SetText(LocText::Get("select_artifact_level_challenge"));
    GameProfileStateCache::Instance()->GetProfileNameAsync(challengee); // loads the name for later
}

void ChallengeFriendPopup::SetWaiting(bool value) {
    isWaiting = value;
    cancelButton->GetObject()->SetActive(false); // OnFrame shows it a moment after the challenge was sent
    quitButton->GetObject()->SetActive(!value);
    challengeButton->GetObject()->SetActive(!value);
    levelSelector->SetInteractable(!value);
    toggleCardLv2->SetInteractable(!value);
}

void ChallengeFriendPopup::SendChallenge() {
    const std::string& team = LocalPlayerProfile::Instance()->GetCommonData().activeTeam;
    const int level = levelSelector->GetValue() + 1; // the first option is level 1
    Client().RequesteMatch({.matchMode = MMRequest::MatchMode::Challenge,
                            .teamID = FormatUtil::ParseInt(team),
                            .challengee = challengee,
                            .artifactLevel = level,
                            .evolutionPartEnabled = toggleCardLv2->GetValue()});
    // A refusal shows up as the Error state right after the call. Returning before SetWaiting
    // keeps the choices editable.
    if (Client().GetStateType() == MatchMakingStateType::Error) {
        ToastHelper::Show(Client().GetLastError());
        return Client().PopError(); // the player can try again
    }
    SetWaiting(true);
    sentAt = Clock::Time();
    ShowWaitingFor("…"); // until the name is loaded
    // The name may arrive after the popup was closed or reopened for another friend. The captured
    // id and isWaiting keep it from overwriting the wrong message.
    const auto onNameLoaded = [this, requested = challengee](const std::string& name) {
        if (isWaiting && requested == challengee) ShowWaitingFor(name);
    };
    GameProfileStateCache::Instance()->GetProfileNameAsync(challengee, {this, onNameLoaded});
    HomeEvents::Emit(HomeEventId::OnSentRequestChallenge, challengee);
}

void ChallengeFriendPopup::ShowWaitingFor(const std::string& name) {
    messageText->SetText(LocText::Format("locid.battle.message.waitingchallenge", {name}));
}

void ChallengeFriendPopup::OnFrame() {
    if (!isWaiting) return;
    // isWaiting is still true here, so OnBeforeHide also emits the event that the challenge is
    // over.
    if (!IsUnderWay(Client().GetStateType())) return Hide();
    constexpr double pause = 1; // otherwise a double tap on "Challenge" would cancel it
    // For a challenge sent at 20.0, the button appears at 21.0.
    cancelButton->GetObject()->SetActive(Clock::Time() - sentAt >= pause);
}

void ChallengeFriendPopup::OnBeforeHide() {
    if (!isWaiting) return;
    // Cleared first, so a name that loads from now on is ignored and a second call does nothing.
    isWaiting = false;
    CancelChallenge();
}

void ChallengeFriendPopup::CancelChallenge() {
    // Only an unanswered challenge is withdrawn. In JoinGame or Ready the friend has accepted, and
    // closing the popup leaves the battle alone; the event is emitted either way.
    if (Client().GetStateType() == MatchMakingStateType::Challenging) Client().OnAbortChallenge();
    HomeEvents::Emit(HomeEventId::OnAbortedChallenge, challengee);
}

bool ChallengeFriendPopup::OnBack() {
    // Going back is held off for as long as the cancel button is hidden, so it obeys the same
    // pause after sending.
    if (!isWaiting || cancelButton->GetObject()->IsActive()) Hide();
    return true;
}
