/*
 * Lets the player find a tournament, shows it and starts their next match. Searches and reloads
 * both go through FetchAndShow, whose response reaches OnFetched only if no later request, exit or
 * change of player has raised latestRequest. OnFetched reads the result from the store, keeps it
 * in `bracket` and calls Refresh, which sets up the whole view from that field. The key is stored
 * per player once a tournament has been found, so that later reloads can use it.
 */
#include "modes/bracket/BracketHub.h"

#include "app/kit/SignalHub.h"
#include "app/kit/Signals.h"
#include "app/util/CommonExtensions.h"
#include "app/util/FormatUtil.h"
#include "engine/core/Reflect.h"
#include "engine/data/Letters.h"
#include "engine/platform/Secrets.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "localization/LocText.h"
#include "matchmaking/views/FightButton.h"
#include "models/LocalPlayerProfile.h"
#include "models/LoginData.h"
#include "models/battle/MMRequest.h"
#include "models/modes/BracketData.h"
#include "modes/bracket/BracketView.h"
#include "store/ErrorText.h"
#include "store/GameServerAPI.h"
#include "store/actions/ModeActions.h"
#include "store/actions/StoreActions.h"
#include "store/slices/BracketReducer.h"
#include "ui/framework/UIManager.h"

REFLECT(BracketHub, BaseUIView) {
    FIELDS(loading, panelEmpty, panelNotEmpty, bracketView, textName, textPlayers, progress, buttonFight,
           inputID, inputKey);
    METHODS(OnClickSearch, OnClickFight, OnClickExit);
}

static const std::string& MyId() {
    return GameServerAPI::Store()->GetLoginData()->userId;
}

/// The name under which Secrets stores the API key that last found a tournament for this player.
static std::string KeyName() {
    return "bracket_key-" + MyId();
}

// Turns an invalid bracket into null, so that the rest of the view only has to test the pointer.
static std::shared_ptr<const BracketData> GetValidBracket() {
    const auto bracket = GameServerAPI::Store()->GetBracket();
    return bracket->IsValid() ? bracket : nullptr;
}

/// Explains why no bracket can be shown, and what the player can do.
static std::string Explain(const std::optional<ApiError>& error) {
    static constexpr LocText::Text none{"locid.bracket.none", "There's no bracket with matches here."};
    static constexpr LocText::Text find{"locid.bracket.find",
                                        "Enter the ID of a tournament and its key to see the bracket."};
    // If the id or the key is mistyped, the service refuses it with a message that isn't for players.
    constexpr int tooMany = 429;
    // The integer division matches every status from 400 to 499: 404 / 100 is 4. 429 is left out
    // because it means too many requests, which says nothing about the input, so it gets the usual
    // error text.
    const bool isRefused = error && error->status / 100 == 4 && error->status != tooMany;
    if (error && !isRefused) return ErrorText(*error);
    // Also reached without an error, when the response had no valid bracket.
    return none() + "\n" + find();
}

/// Returns the opponent's id, or an empty string if the opponent isn't known yet.
static std::string FindOpponent(const BracketData& bracket, const BracketMatch& match) {
    std::string opponent;
    for (const auto& side : match.pointsByParticipant) {
        const auto* one = bracket.FindParticipant(side);
        // Skips the player's own side and sides whose participant can't be found; if nobody else
        // is left, the result stays empty.
        if (one && !GameServerAPI::Store()->GetLoginData()->IsMe(one->GetAddress()))
            opponent = one->GetAddress();
    }
    return opponent;
}

void BracketHub::OnCreated() {
    // OnRefresh forces a reload, so after a failed request the view gets the tournament's current
    // state even if it wasn't outdated yet.
    buttonFight->onRequestFailed.Add(this, &BracketHub::OnRefresh);
    SignalHub::Bind<PlayerChangedSignal>(this, [this] {
        // Makes the callbacks of running requests do nothing, so that a bracket requested for the
        // previous player isn't shown to the new one.
        ++latestRequest;
        bracket = nullptr;
        inputID->SetTextSilently("");
        inputKey->SetTextSilently("");
    });
}

void BracketHub::OnBeforeShow(const Any&) {
    bracket = GetValidBracket();
    // Has to come before CheckUpdate, which may turn the indicator on again. It also clears one
    // left over from a request that ended while the view was closed.
    loading->SetActive(false);
    Refresh();
    CheckUpdate(false);
}

void BracketHub::Refresh() {
    panelEmpty->SetActive(!bracket);
    panelNotEmpty->SetActive(bracket != nullptr);
    if (!bracket) return;
    const BracketMatch* next = bracket->GetMatchToPlay(MyId());
    buttonFight->GetObject()->SetActive(next != nullptr);
    // The button is visible as soon as there's a match to play, but it only becomes available when
    // the opponent is known.
    if (next) buttonFight->SetAvailable(!FindOpponent(*bracket, *next).empty());
    textName->SetText(bracket->tournament.name);
    static constexpr LocText::Text players{"locid.bracket.players", "Players: {N}"};
    textPlayers->SetText(players({static_cast<int>(bracket->participants.size())}));
    // The meter counts in percent, so 45 becomes 0.45.
    CommonExtensions::SetSliderValue(progress, static_cast<float>(bracket->tournament.progressMeter) / 100);
    bracketView->Show(bracket, next);
}

void BracketHub::CheckUpdate(bool isForced) {
    const auto known = GameServerAPI::Store()->GetBracket();
    // The stored URL serves as the id here. Without one there's nothing to reload, even if forced.
    if (!known->tournament.url.empty() && (isForced || known->IsOutdated()))
        FetchAndShow(known->tournament.url, known->isPublic ? "" : Secrets::Get(KeyName()));
}

void BracketHub::OnClickSearch() {
    FetchAndShow(std::string(Letters::Trim(inputID->GetText())),
                 std::string(Letters::Trim(inputKey->GetText())));
}

void BracketHub::FetchAndShow(const std::string& id, const std::string& key) {
    loading->SetActive(true);
    const int request = ++latestRequest;
    const auto old = GameServerAPI::Store()->GetBracket();
    // `old` lets OnFetched see whether the store's bracket was replaced, and `key` is carried
    // along because it's only saved after a success.
    const auto onFetched = [this, request, old, key](const ActionPtr& action) {
        if (request == latestRequest) OnFetched(action, old, key);
    };
    GameServerAPI::Dispatch(StoreActions::Bracket_GetTournament(id, key), {this, onFetched});
}

void BracketHub::OnFetched(const ActionPtr& action, const std::shared_ptr<const BracketData>& old,
                           const std::string& key) {
    // This leaves the loading indicator as it is; OnBeforeShow hides it when the view is opened
    // again.
    if (action->isOfEarlierPlayer || !IsOpen()) return;
    loading->SetActive(false);
    // If the response has no bracket, the store keeps the old one.
    const bool hasBracket = GameServerAPI::Store()->GetBracket() != old;
    const auto found = !action->error && hasBracket ? GetValidBracket() : nullptr;
    if (!found) {
        // The bracket on screen stays, since it was right a moment ago.
        UIManager::Instance()->ShowMessagePopup(LocText::Error(), Explain(action->error));
        return;
    }
    // Saved only now, so a mistyped key doesn't overwrite the one that worked.
    Secrets::Set(KeyName(), key);
    bracket = found;
    Refresh();
}

void BracketHub::OnClickExit() {
    // A response that is still on its way would otherwise bring the bracket back. As its callback
    // will then do nothing, the loading indicator has to be hidden here.
    ++latestRequest;
    loading->SetActive(false);
    Secrets::Set(KeyName(), "");
    bracket = nullptr;
    GameServerAPI::Dispatch(StoreActions::RemoveData(BracketReducer::Name()));
    Refresh();
}

void BracketHub::OnClickFight() {
    // Looked up again from the current bracket, so there's no pointer to a match that would have
    // to be kept valid between calls.
    const BracketMatch* next = bracket ? bracket->GetMatchToPlay(MyId()) : nullptr;
    if (!next) return;
    buttonFight->Request(
        {.matchMode = MMRequest::MatchMode::Bracket,
         .teamID = FormatUtil::ParseInt(LocalPlayerProfile::Instance()->GetCommonData().activeTeam),
         .bracketID = bracket->tournament.id,
         .matchID = next->id,
         .opponentID = FindOpponent(*bracket, *next)});
}
