/*
 * Plays the game through input alone, choosing each tap, drag or key press by chance. Play lets a
 * random pause run out, then goes by the scene: a move in battle, a way back to home, or a retry
 * after a matchmaking error. Moves look up their objects in the live scene and aim at their place
 * on the stage, so a move whose object is missing does nothing or gives way to another. One
 * generator feeds every decision, so an added or dropped draw shifts all that follow.
 */
#include "RandomPlayer.h"

#include "app/kit/Locator.h"
#include "battle/hud/cards/HandCardGroup.h"
#include "battle/presentation/CommonFighterFigure.h"
#include "config/SceneNames.h"
#include "engine/core/Clock.h"
#include "engine/core/Scenes.h"
#include "engine/stage/Stage.h"
#include "engine/ui/Button.h"
#include "engine/ui/EventSystem.h"
#include "models/battle/IPlayerStateClient.h"
#include "ui/cards/CommonCard.h"

static MatchMakingStateType GetMatchMaking() {
    const auto* client = Locator<IPlayerStateClient>::Instance();
    // Without a client this gives None, which is neither Idle nor Error, so the player isn't free
    // and retries nothing.
    return client ? client->GetStateType() : MatchMakingStateType::None;
}

/// Whether home is open, and nothing covers it.
static bool IsHomeOpen() {
    const SceneObject* arena = Scenes::GetActiveName() == SceneNames::Home ? Scenes::Find("arena") : nullptr;
    if (!arena) return false;
    const auto hits = EventSystem::HitAll(Hands::PlaceOf(*arena));
    // The front hit may be a part inside arena rather than arena itself, so its enclosing button
    // counts too.
    return !hits.empty() && (hits.front() == arena ||
                             hits.front()->GetComponentInParents<Button>() == arena->GetComponent<Button>());
}

void RandomPlayer::Play() {
    if (Clock::UnscaledTime() < nextTouch || EventSystem::IsPaused()) return;
    const bool isAway = Draw() < 0.003;
    const double longestPause = isAway ? 40 : 1.5;
    // Set before any move, so a touch that finds nothing still costs a pause. A draw of 0.5 gives
    // 0.75 s, or 20 s when away.
    nextTouch = Clock::UnscaledTime() + longestPause * Draw();
    if (Scenes::GetActiveName() == SceneNames::CardBattle) return PlayBattle();
    // Usually taps any button, to look around a little. Now and then, Escape leads back.
    if (!IsHomeOpen()) {
        const bool goesBack = Draw() < 0.3;
        if (goesBack) return Hands::Press(Key::Escape);
        return TapButton();
    }
    // After an error in matchmaking, this button shows the error and then asks the server again.
    if (GetMatchMaking() == MatchMakingStateType::Error) Tap("arena");
}

bool RandomPlayer::IsFree() {
    return IsHomeOpen() && GetMatchMaking() == MatchMakingStateType::Idle;
}

void RandomPlayer::PlayBattle() {
    // One draw decides among all moves, and a failed tap falls through to the next limit: 0.62
    // without a submitButton tries readyButton, then undoButton, then the artifact.
    const double choice = Draw();
    const auto hits = EventSystem::HitAll(Stage::GetSize() * 0.5f);
    const bool isCovered = hits.empty() || hits.front()->name != "field";
    // A popup or a player's profile is open.
    if (isCovered && choice < 0.1) return Hands::Press(Key::Escape);
    if (isCovered && choice < 0.7) return TapButton();
    if (choice < 0.6) return PlayCard();
    if (choice < 0.65 && Tap("submitButton")) return; // discards the chosen cards if there are too many
    if (choice < 0.75 && Tap("readyButton")) return;
    if (choice < 0.8 && Tap("undoButton")) return;
    if (choice < 0.85) return AimArtifact();
    if (choice < 0.88) return TapButton();
    Hands::Tap(ChoosePoint());
}

void RandomPlayer::PlayCard() {
    std::vector<CommonCard*> hand;
    for (CommonCard* card : Scenes::FindComponents<CommonCard>()) {
        if (card->GetObject()->GetComponentInParents<HandCardGroup>()) hand.push_back(card);
    }
    const CommonCard* card = Choose(hand);
    if (!card) return;
    const Vec2 place = Hands::PlaceOf(*card->GetObject());
    const Vec2 size = Stage::GetSize();
    // One drag in ten ends where it began instead of at the centre of the stage.
    const bool changesHisMind = Draw() < 0.1;
    Hands::Drag(place, changesHisMind ? place : size * 0.5f);
}

void RandomPlayer::AimArtifact() {
    if (!Tap("myArtifactIcon")) return;
    const auto* target = Choose(Scenes::FindComponents<CommonFighterFigure>());
    if (target) Hands::Tap(Hands::PlaceOf(*target->GetObject()) + Vec2{0, 20});
}

/// Taps any visible button, but doesn't quit the game, sign out or delete teams.
void RandomPlayer::TapButton() {
    std::vector<Button*> buttons;
    for (Button* button : Scenes::FindComponents<Button>()) {
        const std::string& name = button->GetObject()->name;
        if (name == "exit" || name == "btnLogout" || name == "buttonDelete") continue;
        const auto hits = EventSystem::HitAll(Hands::PlaceOf(*button->GetObject()));
        // Something covers the button.
        if (hits.empty() || hits.front()->GetComponentInParents<Button>() != button) continue;
        buttons.push_back(button);
    }
    if (const Button* button = Choose(buttons)) Hands::Tap(Hands::PlaceOf(*button->GetObject()));
}

// True means only that the object was found, not that it was uncovered or reacted.
bool RandomPlayer::Tap(const char* name) {
    const SceneObject* object = Scenes::Find(name);
    if (!object) return false;
    Hands::Tap(Hands::PlaceOf(*object));
    return true;
}

Vec2 RandomPlayer::ChoosePoint() {
    const Vec2 size = Stage::GetSize();
    // Drawn in separate statements, so x gets the first draw and y the second.
    const float x = static_cast<float>(Draw());
    const float y = static_cast<float>(Draw());
    return {size.x * x, size.y * y};
}
