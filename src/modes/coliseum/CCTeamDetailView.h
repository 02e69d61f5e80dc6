#pragma once

#include "models/modes/ColiseumData.h"
#include "roster/BaseTeamDetailView.h"
#include "ui/framework/ServerChange.h"

#include <string>
#include <vector>

class ColiseumPointer;
class NormalCard;
class StoreFollower;

/// The team of a coliseum session. The player can rearrange it and, once per session, has to choose
/// replacements for its cursed cards. Changes take effect only when they are saved.
class CCTeamDetailView : public BaseTeamDetailView {
public:
    /// The view that contains this component.
    static constexpr const char* name = "NewUI/ColiseumTeam";

    /// Saves the chosen cards if none is missing, then the order if it has changed, and closes the view.
    void OnClickSave() override;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnFirstFrame() override;

    void FillData() override;

private:
    friend Reflection;

    void FillDataColiseum();
    void OnSessionChanged();

    void ShowCards();
    void OnClickCard(int index);
    void OnClickOptionCard(int index);

    ColiseumFighter* FindCursedFighter();
    /// Returns the cursed part to which a card belongs; null if that part isn't cursed.
    const ColiseumData::ColiseumRandomPart* FindRandomPart(const std::string& card) const;
    /// Returns the replacements chosen so far, by part type.
    OrderedMap<std::string, std::string> GetChosenCards();
    /// Applies an earlier choice as far as it's still possible. Returns whether that has changed a card.
    bool RestoreChoice(const OrderedMap<std::string, std::string>& choice);
    /// Returns each creature's position by id; empty if the order hasn't changed.
    OrderedMap<int, int> GetNewOrder() const;
    bool IsSelectingParts() const { return session.sessionStatus == ColiseumStatus::selecting_parts; }

    /// Its height depends on whether the cards are shown.
    Ref<RectTransform> window;
    Ref<SceneObject> panelCursing;
    Ref<ColiseumPointer> fighterPointer;
    // The cards of the cursed creature, each with a pointer
    std::vector<Ref<NormalCard>> cards;
    std::vector<Ref<ColiseumPointer>> cardPointers;

    Ref<SceneObject> panelOptions;
    /// Points at the card to which the options belong.
    Ref<RectTransform> optionArrow;
    std::vector<Ref<NormalCard>> optionCards;
    int currentCardIndex = 0;

    /// A copy of the session with the player's choices. Unsaved choices are kept until the next session.
    ColiseumData session;
    Ref<StoreFollower> follower;
    ServerChange change;
};
