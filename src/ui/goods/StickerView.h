#pragma once

#include "engine/core/Component.h"
#include "models/economy/ShopStickerListData.h"
#include "ui/framework/ServerChange.h"

class CurrencyView;
class Image;
class Label;
class RarityView;

/// A sticker: its picture, and the event in a battle that triggers it. If the layout has the buttons for it,
/// the player can activate and deactivate the sticker. Only one sticker per event can be active.
class StickerView : public Component {
public:
    void Setup(const ShopStickerData& sticker);
    const ShopStickerData& GetData() const { return data; }

    bool IsSelected() const;
    void SetSelected(bool value);

    Event<StickerView*> onClick;

    // Called by layouts
    void OnClick() { onClick(this); }
    void OnActiveButtonClicked();
    void OnDeactiveButtonClicked();

private:
    friend Reflection;

    /// Sends a change to the server. The button shows that it is waiting for the answer.
    void SendChange(const ActionPtr& action, const Ref<SceneObject>& button);

    Ref<Image> icon;
    // Optional in layouts
    Ref<Label> triggerText;
    Ref<RarityView> rarityView;
    Ref<CurrencyView> costView;
    Ref<SceneObject> selectedObject;
    /// The button that activates the sticker, visible while it's inactive.
    Ref<SceneObject> activeGO;
    /// The button that deactivates the sticker, visible while it's active. It may also be just an image.
    Ref<SceneObject> deactiveGO;

    ShopStickerData data;
    ServerChange change;
};
