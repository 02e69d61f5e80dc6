/*
 * Lets the player rearrange the session's team and replace cursed cards, working on copies until a
 * save. `session` holds the cards, and the inherited `teamData` holds the team as arranged on
 * screen. FillDataColiseum loads `session` from the store, carries over an unsaved choice and
 * shows the team; a chosen option then changes both copies and redraws through FillData.
 * OnClickSave turns the differences into steps for the server. While these are being sent,
 * OnSessionChanged ignores updates.
 */
#include "modes/coliseum/CCTeamDetailView.h"

#include "app/kit/Locator.h"
#include "content/cards/AbilityCardInfoDictionary.h"
#include "engine/core/RectTransform.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "models/LoginData.h"
#include "modes/coliseum/ColiseumPointer.h"
#include "roster/TeamMemberSlot.h"
#include "store/GameServerAPI.h"
#include "store/actions/ModeActions.h"
#include "ui/cards/NormalCard.h"
#include "ui/framework/BaseUIView.h"
#include "ui/framework/Follow.h"
#include "ui/framework/UIHelper.h"

#include <algorithm>

REFLECT(CCTeamDetailView, BaseTeamDetailView) {
    FIELDS(window, panelCursing, fighterPointer, cards, cardPointers, panelOptions, optionArrow, optionCards);
}

using RandomPart = ColiseumData::ColiseumRandomPart;

static bool IsOption(const RandomPart& part, const std::string& card) {
    return std::ranges::count(part.options, card) > 0;
}

// A card that the dictionary doesn't know leaves the view as it was.
static void ShowCard(NormalCard& view, const std::string& card) {
    const AbilityCardInfo* info = Locator<AbilityCardInfoDictionary>::Instance()->GetCardInfo(card);
    if (info) view.ForceAbilityInfo(*info);
}

/// Returns the cards that the creature had before the curse.
static std::vector<std::string> GetOwnCards(const ColiseumFighter& fighter) {
    std::vector<std::string> cards;
    const auto genes = GameServerAPI::Store()->GetGenes();
    for (const PartData& part : VexoData::ParseGenes(fighter.BaseVexoData(*genes).genes).parts)
        cards.push_back(AbilityCardInfoDictionary::NormalizeCard(part.GetAbilityId()));
    return cards;
}

// A cursed part stays pending until its current card is one of its options. The card is normalized
// before it is compared with the creature's own, because GetOwnCards returns normalized ids.
static ColiseumPointer::State GetPointerState(const RandomPart& part, const std::string& card,
                                              const std::vector<std::string>& ownCards) {
    if (!IsOption(part, card)) return ColiseumPointer::State::Pending;
    const bool isOwn = std::ranges::count(ownCards, AbilityCardInfoDictionary::NormalizeCard(card)) > 0;
    return isOwn ? ColiseumPointer::State::ReadySame : ColiseumPointer::State::Ready;
}

void CCTeamDetailView::OnCreated() {
    BaseTeamDetailView::OnCreated();
    for (int i = 0; i < std::ssize(cards); ++i)
        cards[static_cast<std::size_t>(i)]->onClicked.Set(this, [this, i] { OnClickCard(i); });
}

void CCTeamDetailView::OnEnabled() {
    FillDataColiseum();
    // `follower` is null the first time, since OnFirstFrame hasn't run yet.
    if (follower) follower->ScheduleFill(); // closes the view if a link led here without a session
}

void CCTeamDetailView::OnFirstFrame() {
    follower = Follow<ColiseumData>(this, &CCTeamDetailView::OnSessionChanged);
}

void CCTeamDetailView::OnSessionChanged() {
    if (change.IsBusy()) return; // the view closes once everything is saved
    const auto now = GameServerAPI::Store()->GetColiseum();
    if (!now->team || !ColiseumStatus::HasSession(now->sessionStatus))
        return GetComponentInParents<BaseUIView>()->Hide();
    // Unsaved changes stay, unless they belong to an earlier session or status.
    if (now->createdAt != session.createdAt || now->sessionStatus != session.sessionStatus)
        FillDataColiseum();
}

// The order matters: the old choice is read, the session replaced, the choice put back, and only
// then is the team shown, because the shown team is built from `session`.
void CCTeamDetailView::FillDataColiseum() {
    const StoreState& store = *GameServerAPI::Store();
    // Read the player's choice from the old session before it's replaced.
    const Date oldStart = session.createdAt;
    const auto choice = session.team ? GetChosenCards() : OrderedMap<std::string, std::string>();
    session = *store.GetColiseum();
    // There is nothing to draw without a team. Closing the view is left to OnSessionChanged.
    if (!session.team) return;
    // A choice from an earlier session must not carry over, even if the same part types are cursed
    // again.
    const bool isSameSession = session.createdAt == oldStart;
    const bool hasUnsavedChoice = isSameSession && RestoreChoice(choice);
    const float height = IsSelectingParts() ? 1010 : 600; // with or without the cards
    window->SetSize({window->GetSize().x, height});
    panelCursing->SetActive(IsSelectingParts());
    panelOptions->SetActive(false);
    Show({.teamData = session.team->ToV1(store.GetLoginData()->userId, *store.GetGenes())});
    SetChanged(hasUnsavedChoice);
}

// Runs again after a card is replaced, so it must not reload `session`, which holds the unsaved
// choice.
void CCTeamDetailView::FillData() {
    BaseTeamDetailView::FillData();
    fighterPointer->GetObject()->SetActive(IsSelectingParts());
    if (!IsSelectingParts()) return;
    ShowCards();
    // The cursed creature is looked up by id, because its slot changes when the player rearranges
    // the team.
    for (const Ref<TeamMemberSlot>& slot : slots) {
        if (slot->GetVexoId() == std::to_string(session.randomFighter))
            fighterPointer->GetObject()->GetRectTransform()->SetAnchoredPosition(
                slot->GetObject()->GetRectTransform()->GetAnchoredPosition());
    }
    // The choice has one entry for each replaced part type. With two cursed parts and one
    // replaced, 1 differs from 2 and the pointer stays pending.
    const bool isReady = GetChosenCards().Count() == session.randomParts.size();
    fighterPointer->SetReady(isReady ? ColiseumPointer::State::Ready : ColiseumPointer::State::Pending);
}

// Needs a session with a team; value() throws otherwise. The result points into `session`, so
// callers can change cards in place, but it mustn't be kept once `session` is replaced.
ColiseumFighter* CCTeamDetailView::FindCursedFighter() {
    auto& fighters = session.team.value().fighters;
    const auto found = std::ranges::find(fighters, session.randomFighter, &ColiseumFighter::fighterId);
    return found == fighters.end() ? nullptr : &*found;
}

// Looks for the part type between dashes in the card's id: the type "tail" matches "a-tail-b" but
// not "a-tails-b". As the type decides and not the whole id, a part is still found after its card
// was replaced by another of that type.
const RandomPart* CCTeamDetailView::FindRandomPart(const std::string& card) const {
    const auto found = std::ranges::find_if(session.randomParts, [&](const RandomPart& one) {
        return card.find("-" + one.partType + "-") != card.npos;
    });
    return found == session.randomParts.end() ? nullptr : &*found;
}

void CCTeamDetailView::ShowCards() {
    const ColiseumFighter* cursed = FindCursedFighter();
    if (!cursed) return;
    const std::vector<std::string> ownCards = GetOwnCards(*cursed);
    for (std::size_t i = 0; i < cards.size(); ++i) {
        // Views beyond the creature's cards are hidden, so a click can't come from a card that
        // doesn't exist.
        const bool hasCard = i < cursed->currentParts.size();
        cards[i]->GetObject()->SetActive(hasCard);
        if (!hasCard) continue;
        const std::string& card = cursed->currentParts[i];
        ShowCard(*cards[i], card);
        const RandomPart* part = FindRandomPart(card);
        // Only cursed parts get a pointer. `cardPointers` shares its index with `cards`, so the
        // layout needs at least as many pointers as cards.
        cardPointers[i]->GetObject()->SetActive(part);
        if (part) cardPointers[i]->SetReady(GetPointerState(*part, card, ownCards));
    }
}

void CCTeamDetailView::OnClickCard(int index) {
    // A second click on the same card closes its options.
    const bool wasOpen = panelOptions->IsActive() && currentCardIndex == index;
    // Closing first means that each early return below leaves the panel closed, as after a click
    // on a card that isn't cursed.
    panelOptions->SetActive(false);
    currentCardIndex = index;
    const ColiseumFighter* cursed = FindCursedFighter();
    if (wasOpen || !IsSelectingParts() || !cursed) return;
    const std::string& card = cursed->currentParts.at(static_cast<std::size_t>(index));
    const RandomPart* part = FindRandomPart(card);
    if (!part) return;
    UIHelper::ResizeListEntries(optionCards, static_cast<int>(part->options.size()));
    for (std::size_t i = 0; i < part->options.size(); ++i) {
        NormalCard& option = *optionCards[i];
        ShowCard(option, part->options[i]);
        option.SetSelected(part->options[i] == card);
        // Remembers just the position among the options. OnClickOptionCard finds the part again
        // through `currentCardIndex`, so no pointer into `session` is kept until the click.
        option.onClicked.Set(this, [this, i] { OnClickOptionCard(static_cast<int>(i)); });
    }
    panelOptions->SetActive(true);
    const Vec2 cardPosition = cards[static_cast<std::size_t>(index)]->GetTransform()->GetPosition();
    // The arrow moves sideways to the card and keeps its height.
    optionArrow->SetPosition({cardPosition.x, optionArrow->GetPosition().y});
}

// Puts the option into `session`, where GetChosenCards will find it, and updates the genes of the
// same creature in `teamData`. `index` counts within the options of the part whose card was
// clicked last.
void CCTeamDetailView::OnClickOptionCard(int index) {
    ColiseumFighter* cursed = FindCursedFighter();
    if (!cursed) return;
    // A reference, so that the assignment below changes the session's copy.
    std::string& card = cursed->currentParts.at(static_cast<std::size_t>(currentCardIndex));
    const RandomPart* part = FindRandomPart(card);
    if (!part) return;
    card = part->options.at(static_cast<std::size_t>(index));
    panelOptions->SetActive(false);
    // Show the new card on the creature at once. The player may have moved the creature within `teamData`.
    const std::string id = std::to_string(cursed->fighterId);
    for (TeamMemberData& member : teamData.fighters) {
        if (member.fighterId == id)
            member.appliedGenes = cursed->FinalGenes512(*GameServerAPI::Store()->GetGenes());
    }
    // FillDataColiseum would be wrong here: it shows the team from the store's session again and
    // would drop an unsaved arrangement.
    FillData();
    SetChanged(true);
}

OrderedMap<std::string, std::string> CCTeamDetailView::GetChosenCards() {
    OrderedMap<std::string, std::string> choice;
    const ColiseumFighter* cursed = FindCursedFighter();
    if (!cursed) return choice;
    // `currentParts` has one card for each part. OnClickOptionCard replaces that of a cursed part with one of
    // its options, so a card that is an option counts as chosen.
    for (const std::string& card : cursed->currentParts) {
        const RandomPart* part = FindRandomPart(card);
        // Parts that aren't cursed or still have their cursed card are left out, so the number of
        // entries tells whether the choice is complete.
        if (part && IsOption(*part, card)) choice[part->partType] = card;
    }
    return choice;
}

// Matches by part type, because the reloaded session has the cursed card again where the player
// had already picked another. A chosen card that is no longer among the options is skipped.
bool CCTeamDetailView::RestoreChoice(const OrderedMap<std::string, std::string>& choice) {
    ColiseumFighter* cursed = FindCursedFighter();
    if (!cursed || !IsSelectingParts()) return false;
    const std::vector<std::string> before = cursed->currentParts;
    for (std::string& card : cursed->currentParts) {
        const RandomPart* part = FindRandomPart(card);
        const std::string* chosen = part ? choice.Find(part->partType) : nullptr;
        if (chosen && IsOption(*part, *chosen)) card = *chosen;
    }
    // False if the store already had the same cards, for instance after a save; then nothing
    // counts as unsaved.
    return cursed->currentParts != before;
}

OrderedMap<int, int> CCTeamDetailView::GetNewOrder() const {
    // The shown arrangement is written into a copy of the session's team, which gives positions
    // that can be compared with the saved ones.
    ColiseumTeam arranged = session.team.value();
    arranged.FromV1(teamData);
    OrderedMap<int, int> order;
    for (const ColiseumFighter& fighter : arranged.fighters) order[fighter.fighterId] = fighter.position;
    const bool isSame = std::ranges::all_of(session.team->fighters, [&](const ColiseumFighter& fighter) {
        return order.At(fighter.fighterId) == fighter.position;
    });
    if (isSame) return {}; // nothing to save
    // Contains the whole team: if two creatures swap places, the unmoved ones are listed too.
    return order;
}

void CCTeamDetailView::OnClickSave() {
    std::vector<ActionPtr> steps;
    // The server takes only complete choices. An incomplete one isn't lost: FillDataColiseum restores it when
    // the player returns to this view.
    const auto choice = GetChosenCards();
    const bool isChoiceComplete = choice.Count() == session.randomParts.size();
    // The status has to be checked as well: without cursed parts, 0 choices out of 0 would count
    // as complete.
    if (IsSelectingParts() && isChoiceComplete) steps.push_back(StoreActions::ColiseumSolveCursed(choice));
    const auto order = GetNewOrder();
    if (!order.IsEmpty()) steps.push_back(StoreActions::ColiseumUpdateTeamPosition(order));
    const auto close = [this] { GetComponentInParents<BaseUIView>()->Hide(); };
    // Without a step there is no request to wait for, so the view closes at once.
    if (steps.empty()) return close();
    // The session may have ended, or the team may have been rearranged on another device.
    const auto onFailed = [] { GameServerAPI::Dispatch(StoreActions::ColiseumCheck()); };
    change.Send(std::move(steps), {this, close},
                {.reread = &StoreActions::ColiseumCheck, .onFailed = {this, onFailed}});
}
