#pragma once

#include "battle/hud/cards/ICardHolder.h"
#include "engine/core/Component.h"

class Button;
class Label;
class LocalizedText;

/// Asks the player to throw cards away while he holds too many. He drags them here.
class DismissCardPopup : public Component, public ICardHolder {
public:
    void AddCard(const BattleCardInfo& card, CommonCard& view, const Vec2* from) override;
    void SetRemainTime(int seconds);
    /// It is too late, or was never asked for.
    void Abort();

    // For the layout's button
    void Submit();

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    friend Reflection;

    void Begin(int count);
    int CountMissing() const;

    Ref<SceneObject> window; ///< switched off while there is nothing to be thrown away
    Ref<SceneObject> itemHolder;
    Ref<LocalizedText> hintText;
    Ref<Label> timeText; ///< switched off while nobody counts
    Ref<Button> submitButton;
    int requireDismissCards = 0;
    int lastMissing = -1;
};
