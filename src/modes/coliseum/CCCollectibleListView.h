#pragma once

#include "engine/core/Component.h"

#include <string>
#include <vector>

/// A rare kind of Vexo, such as "mystic". A tap opens its details.
class CCCollectibleCell : public Component {
public:
    void Setup(bool isUnlocked);
    // Called by the layout
    void OnTapped() const;

    std::string kind;

private:
    friend Reflection;

    Ref<SceneObject> deactiveLayer;
};

/// Shows which rare kinds of Vexo in the session's team raise the rewards of the coliseum.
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
