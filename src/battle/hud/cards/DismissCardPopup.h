#pragma once

#include "battle/hud/cards/ICardHolder.h"
#include "engine/core/Component.h"

class Button;
class Label;
class LocalizedText;

/// Asks the player to dismiss cards if the hand has too many. The player drags them here.
class DismissCardPopup : public Component, public ICardHolder {
public:
    void AddCard(const BattleCardInfo& card, CommonCard& view, const Vec2* from) override;
    void SetRemainTime(int seconds);
    /// Closes the popup without dismissing any cards.
    void Abort();

    // Called by the layout's button
    void Submit();

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    friend Reflection;

    void Begin(int count);
    int CountMissing() const;

    Ref<SceneObject> window; ///< inactive while no cards have to be dismissed
    Ref<SceneObject> itemHolder;
    Ref<LocalizedText> hintText;
    Ref<Label> timeText; ///< inactive if there is no time limit
    Ref<Button> submitButton;
    int requireDismissCards = 0;
    int lastMissing = -1;
};
