#pragma once

#include "app/HomeEvents.h"
#include "engine/core/Component.h"

#include <map>
#include <vector>

class CommonUIEffect;
struct UIFXComponentEntry;

/// Plays all GroupedUIEffects of a group when a screen sends OnHomeFadeInGroup or OnHomeFadeOutGroup.
class HomeUIFXEventReceiver : public Component {
protected:
    void OnCreated() override;

private:
    void AddUIEffectToGroup(const UIFXComponentEntry& entry);
    void RemoveUIEffectInGroup(const UIFXComponentEntry& entry);
    void FadeInGroup(const UIFXGroup& group);
    void FadeOutGroup(const UIFXGroup& group);

    std::map<UIFXGroup, std::vector<Ref<CommonUIEffect>>> groupFXs;
};
