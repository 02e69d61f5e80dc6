#pragma once

#include "engine/core/Component.h"

#include <string>
#include <vector>

/// One kind of rare Vexos, "mystic" for instance. A touch tells more of it.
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

/// Which rare Vexos count in the player's session in the coliseum.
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
