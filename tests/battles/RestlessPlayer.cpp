/*
 * Turns a stream of random numbers into touches, at most one move a frame and then a pause.
 * Outside battle it heads for an uncovered home screen, and in battle a single number selects the
 * move by rising limits. Whether something is covered is judged by asking the event system what
 * lies in front at a point, for home, the battle field and single buttons alike. IsFree uses the
 * same test, so a caller can tell when a new battle may start.
 */
#include "RestlessPlayer.h"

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
    return client ? client->GetStateType() : MatchMakingStateType::None;
}

/// No view or popup covers it.
static bool IsHomeOpen() {
    const SceneObject* arena = Scenes::GetActiveName() == SceneNames::Home ? Scenes::Find("arena") : nullptr;
    if (!arena) return false;
    const auto hits = EventSystem::HitAll(Hands::PlaceOf(*arena));
    return !hits.empty() && (hits.front() == arena ||
                             hits.front()->GetComponentInParents<Button>() == arena->GetComponent<Button>());
}

void RestlessPlayer::Play() {
    // A pause of the event system leaves nextTouch as it is, so a touch that came due meanwhile
    // follows in the first frame after it.
    if (Clock::UnscaledTime() < nextTouch || EventSystem::IsPaused()) return;
    constexpr double longest = 1.5, doze = 40;
    nextTouch = Clock::UnscaledTime() + (Draw() < 0.003 ? doze : longest) * Draw();
    if (Scenes::GetActiveName() == SceneNames::CardBattle) return PlayBattle();
    // He looks around a little, but of all buttons of a screen only one may lead back.
    if (!IsHomeOpen()) return Draw() < 0.3 ? Hands::Press(Key::Escape) : TapButton();
    // Which tells what went wrong, and then asks the server anew.
    if (GetMatchMaking() == MatchMakingStateType::Error) Tap("arena");
}

bool RestlessPlayer::IsFree() {
    return IsHomeOpen() && GetMatchMaking() == MatchMakingStateType::Idle;
}

void RestlessPlayer::PlayBattle() {
    const double what = Draw();
    const auto hits = EventSystem::HitAll(Stage::GetSize() * 0.5f);
    // With nothing over it, the object named field is in front at the centre of the stage. No hit
    // at all counts as covered.
    const bool isCovered = hits.empty() || hits.front()->name != "field";
    // A popup asks something, or a player's profile is open.
    if (isCovered && what < 0.7) return what < 0.1 ? Hands::Press(Key::Escape) : TapButton();
    if (what < 0.6) return PlayCard();
    if (what < 0.65 && Tap("submitButton")) return; // of too many cards, these go
    if (what < 0.75 && Tap("readyButton")) return;
    if (what < 0.8 && Tap("undoButton")) return;
    if (what < 0.85) return AimArtifact();
    if (what < 0.88) return TapButton();
    Hands::Tap(ChoosePlace());
}

void RestlessPlayer::PlayCard() {
    std::vector<CommonCard*> hand;
    for (CommonCard* card : Scenes::FindComponents<CommonCard>()) {
        // The search isn't limited to the hand, so only cards inside a HandCardGroup are kept.
        if (card->GetObject()->GetComponentInParents<HandCardGroup>()) hand.push_back(card);
    }
    const CommonCard* card = Choose(hand);
    if (!card) return;
    const Vec2 place = Hands::PlaceOf(*card->GetObject());
    const Vec2 size = Stage::GetSize();
    const bool changesHisMind = Draw() < 0.1;
    Hands::Drag(place, changesHisMind ? place : size * 0.5f);
}

void RestlessPlayer::AimArtifact() {
    if (!Tap("myArtifactIcon")) return;
    const auto* target = Choose(Scenes::FindComponents<CommonFighterFigure>());
    // Without any figure, Choose returns null and only the icon has been tapped.
    if (target) Hands::Tap(Hands::PlaceOf(*target->GetObject()) + Vec2{0, 20});
}

/// Any that can be pressed. He doesn't leave the game, gives up seldom, and keeps his teams.
void RestlessPlayer::TapButton() {
    std::vector<Button*> buttons;
    for (Button* button : Scenes::FindComponents<Button>()) {
        const std::string& name = button->GetObject()->name;
        if (name == "exit" || name == "btnLogout" || name == "buttonDelete") continue;
        const auto hits = EventSystem::HitAll(Hands::PlaceOf(*button->GetObject()));
        if (hits.empty() || hits.front()->GetComponentInParents<Button>() != button) continue; // covered
        buttons.push_back(button);
    }
    if (const Button* button = Choose(buttons)) Hands::Tap(Hands::PlaceOf(*button->GetObject()));
}

bool RestlessPlayer::Tap(const char* name) {
    const SceneObject* object = Scenes::Find(name);
    if (!object) return false;
    Hands::Tap(Hands::PlaceOf(*object));
    return true;
}

Vec2 RestlessPlayer::ChoosePlace() {
    const Vec2 size = Stage::GetSize();
    // Braces evaluate from left to right, so x takes the first draw. Draws of 0.5 and 0.25 on a
    // stage of 960 by 540 give 480 and 135.
    return {size.x * static_cast<float>(Draw()), size.y * static_cast<float>(Draw())};
}
