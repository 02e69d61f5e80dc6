#pragma once

#include "engine/core/Component.h"
#include "models/economy/ShopStickerListData.h"
#include "ui/framework/ServerChange.h"

class CurrencyView;
class Image;
class Label;
class RarityView;

/// A sticker: its picture, and the moment of a battle in which it is shown. Where its layout has the buttons,
/// the player switches it on and off; of those for one moment only one is on.
class StickerView : public Component {
public:
    void Setup(const ShopStickerData& sticker);
    const ShopStickerData& GetData() const { return data; }

    bool IsSelected() const;
    void SetSelected(bool value);

    Event<StickerView*> onClick;

    // For layouts
    void OnClick() { onClick(this); }
    void OnActiveButtonClicked();
    void OnDeactiveButtonClicked();

private:
    friend Reflection;

    /// The button waits for the answer.
    void SendChange(const ActionPtr& action, const Ref<SceneObject>& button);

    Ref<Image> icon;
    // A sticker has what its layout gives it.
    Ref<Label> triggerText;
    Ref<RarityView> rarityView;
    Ref<CurrencyView> costView;
    Ref<SceneObject> selectedObject;
    Ref<SceneObject> activeGO;   ///< Switches it on; seen while it is off.
    Ref<SceneObject> deactiveGO; ///< Switches it off; seen while it is on. It may also be just a sign.

    ShopStickerData data;
    ServerChange change;
};
