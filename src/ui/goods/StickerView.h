#pragma once

#include "engine/core/Component.h"
#include "models/economy/ShopStickerListData.h"

class Image;
class Label;

/// A sticker that can be chosen: its picture, and the moment of a battle in which it is shown.
class StickerView : public Component {
public:
    virtual void Setup(const ShopStickerData& sticker);
    const ShopStickerData& GetData() const { return data; }

    bool IsSelected() const;
    void SetSelected(bool value);

    /// For layouts.
    void OnClick() { onClick(this); }
    Event<StickerView*> onClick;

private:
    friend Reflection;

    Ref<Image> icon;
    Ref<Label> triggerText;
    Ref<SceneObject> selectedObject;
    ShopStickerData data;
};
