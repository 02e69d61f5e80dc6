#pragma once

#include "engine/core/Component.h"

#include <string>
#include <vector>

/// A rare kind of Vexo, such as "mystic". A tap opens its details.
class CCCollectibleCell : public Component {
public:
    void Setup(bool isUnlocked);
    // For the layout
    void OnTapped() const;

    std::string kind;

private:
    friend Reflection;

    Ref<SceneObject> deactiveLayer;
};

/// Shows which rare kinds of Vexo count in the player's coliseum session.
class CCCollectibleListView : public Component {
public:
    void Refresh();

protected:
    void OnFirstFrame() override;

private:
    friend Reflection;

    Ref<SceneObject> goHasReward;
    Ref<SceneObject> goNoReward;
    std::vector<Ref<CCCollectibleCell>> items;
};
