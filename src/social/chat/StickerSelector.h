#pragma once

#include "engine/core/Component.h"

#include <string>
#include <vector>

class StickerView;

/// The panel in which the player picks a sticker for the chat. It closes after that.
class StickerSelector : public Component {
public:
    /// Loads the stickers again.
    void Reload();

    /// Gets the id of the picked sticker, StickerData::GetUuid.
    Event<std::string> onClickString;

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    friend Reflection;

    void Refresh();
    void OnItemClicked(StickerView* picked);

    Ref<StickerView> prefab;
    Ref<SceneObject> emptyNotice;
    std::vector<Ref<StickerView>> views;
};
