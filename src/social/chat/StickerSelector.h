#pragma once

#include "engine/core/Component.h"

#include <string>
#include <vector>

class StickerView;

/// The player's stickers, of which he picks one for the chat. It closes with that.
class StickerSelector : public Component {
public:
    /// Reads them anew.
    void Reload();

    /// Told StickerData::GetUuid.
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
