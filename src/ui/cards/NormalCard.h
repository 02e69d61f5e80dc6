#pragma once

#include "engine/core/Callback.h"
#include "engine/ui/PointerEvents.h"
#include "ui/cards/CardLayout1.h"

struct AbilityCardInfo;
struct ICardInfo;

/// A card outside of battles, in a collection or beside its creature. It can be clicked and selected.
/// UIHelper::New<NormalCard>("Components/NormalCard", parent) creates one, 300 by 400 units large.
class NormalCard : public CardLayout1, public IPointerClick {
public:
    /// Shows an ability in general, at level 1.
    void ForceAbilityInfo(const AbilityCardInfo& info);
    /// Shows the card, or its back if it has no id or isn't an ability.
    void SetInfo(std::shared_ptr<const ICardInfo> card);

    // What the card shows. At least one of the two is null.
    const AbilityCardInfo* GetAbilityCardInfo() const { return abilityCardInfo; }
    const std::shared_ptr<const ICardInfo>& GetCardInfo() const { return cardInfo; }

    bool IsSelected() const;
    void SetSelected(bool isSelected);

    Event<NormalCard*> onClicked;

    void OnPointerClick(const PointerEvent&) override { onClicked(this); }

private:
    friend Reflection;

    void ShowBack(bool isShown);

    Ref<Image> cardBack;
    Ref<SceneObject> objSelected;
    std::shared_ptr<const ICardInfo> cardInfo;
    const AbilityCardInfo* abilityCardInfo = nullptr;
};
