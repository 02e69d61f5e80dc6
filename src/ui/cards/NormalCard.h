#pragma once

#include "engine/core/Callback.h"
#include "engine/ui/PointerEvents.h"
#include "ui/cards/CardLayout1.h"

struct AbilityCardInfo;
struct ICardInfo;

/// A card outside of battles, in a collection or beside the creature that it belongs to. It can be tapped and
/// chosen: UIHelper::New<NormalCard>("Components/NormalCard", parent) makes one, 300 by 400 units large.
class NormalCard : public CardLayout1, public IPointerClick {
public:
    /// An ability whoever has it, as it is on the first level.
    void ForceAbilityInfo(const AbilityCardInfo& info);
    /// Without an id it is face down, as is what is no ability.
    void SetInfo(std::shared_ptr<const ICardInfo> card);

    // What is shown: one of them, or none.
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
