#pragma once

#include "models/modes/ColiseumData.h"
#include "roster/BaseTeamDetailView.h"
#include "ui/framework/ServerChange.h"

#include <string>
#include <vector>

class ColiseumPointer;
class NormalCard;
class StoreFollower;

/// Where the player arranges the team of a session in the coliseum and, once for each session, chooses what
/// takes the place of its cursed cards. Nothing of that counts before it is saved.
class CCTeamDetailView : public BaseTeamDetailView {
public:
    /// The view in which it stands.
    static constexpr const char* name = "NewUI/ColiseumTeam";

    /// Sends the cards once all are chosen, then the order if it is another, and closes the screen.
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
    /// The kind of cards to which one belongs, if that is cursed.
    const ColiseumData::ColiseumRandomPart* FindRandomPart(const std::string& card) const;
    /// What is chosen so far, by the kinds of cards.
    OrderedMap<std::string, std::string> GetChosenCards();
    /// Chooses them again, where they can be. False when the creature has them already.
    bool RestoreChoice(const OrderedMap<std::string, std::string>& choice);
    /// Each creature's place; empty when all stand where they stood.
    OrderedMap<int, int> GetNewOrder() const;
    bool IsSelectingParts() const { return session.sessionStatus == ColiseumStatus::selecting_parts; }

    /// As high as it needs.
    Ref<RectTransform> window;
    Ref<SceneObject> panelCursing;
    Ref<ColiseumPointer> fighterPointer;
    /// The cursed creature's, each with a pointer.
    std::vector<Ref<NormalCard>> cards;
    std::vector<Ref<ColiseumPointer>> cardPointers;

    Ref<SceneObject> panelOptions;
    /// Shows which card the options are for.
    Ref<RectTransform> optionArrow;
    std::vector<Ref<NormalCard>> optionCards;
    int currentCardIndex = 0;

    /// A copy, in which the player chooses. What he hasn't saved stays in it until the next session.
    ColiseumData session;
    Ref<StoreFollower> follower;
    ServerChange change;
};
