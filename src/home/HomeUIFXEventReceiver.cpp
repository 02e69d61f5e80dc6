/*
 * Keeps a list of UI effects for each group and starts the transitions of a whole group at once.
 * Effects are added and removed, and fades requested, through HomeEvents, so the senders need no
 * reference to this component.
 */
#include "home/HomeUIFXEventReceiver.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Reflect.h"
#include "ui/widgets/motion/GroupedUIEffect.h"

REFLECT(HomeUIFXEventReceiver, Component) {}

void HomeUIFXEventReceiver::OnCreated() {
    using enum HomeEventId;
    using Self = HomeUIFXEventReceiver;
    HomeEvents::AddListener<UIFXComponentEntry>(OnAddUIFXComponent, this, &Self::AddUIEffectToGroup);
    HomeEvents::AddListener<UIFXComponentEntry>(OnRemoveUIFXComponent, this, &Self::RemoveUIEffectInGroup);
    HomeEvents::AddListener<UIFXGroup>(OnHomeFadeInGroup, this, &Self::FadeInGroup);
    HomeEvents::AddListener<UIFXGroup>(OnHomeFadeOutGroup, this, &Self::FadeOutGroup);
}

void HomeUIFXEventReceiver::AddUIEffectToGroup(const UIFXComponentEntry& entry) {
    CommonExtensions::AddIfNotExist(groupFXs[entry.id], entry.uiEffect);
}

// Removing an effect that isn't in the list does nothing.
void HomeUIFXEventReceiver::RemoveUIEffectInGroup(const UIFXComponentEntry& entry) {
    std::erase(groupFXs[entry.id], entry.uiEffect);
}

// An effect added after this event doesn't catch up. For an unknown group, `[]` creates an empty
// list, so nothing plays.
void HomeUIFXEventReceiver::FadeInGroup(const UIFXGroup& group) {
    for (const auto& effect : groupFXs[group]) effect->TransitionIn();
}

void HomeUIFXEventReceiver::FadeOutGroup(const UIFXGroup& group) {
    for (const auto& effect : groupFXs[group]) effect->TransitionOut();
}
