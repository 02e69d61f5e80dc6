#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

#include <vector>

class Image;
class Label;

/// The direction of the road from a stage to the next.
enum class PathDirection { TopLeft, TopRight, BotRight, BotLeft, None };

/// Returns the next stage's position relative to this one. It matches the drawn road.
Vec2 GetPathOffset(PathDirection direction);

/// A stage on the map: its stone, the road to the next one, grass, and a decoration if the stage is open.
class WorldLevelPoint : public Component {
public:
    /// Number of decorations. The last one marks the end of the world.
    static constexpr int TotalItemDecorates = 14;

    void SetInfo(int index, int stars, bool isUnlocked);
    void SetChosen(bool value);
    // These show a variant of the grass or the decoration. Numbers after the last one wrap around.
    void SetGlass(int variant);
    void SetItem(int variant);
    void SetPath(PathDirection direction);

    /// Called by the layout's button. Reports the stage through HomeEvents.
    void OnTapped();

private:
    friend Reflection;

    void UpdateStone();

    std::vector<Ref<SceneObject>> paths; ///< in the order of PathDirection
    std::vector<Ref<SceneObject>> grasses;
    Ref<SceneObject> itemHolder;
    std::vector<Ref<SceneObject>> items;
    Ref<SceneObject> starHolder;
    std::vector<Ref<SceneObject>> starFills;
    Ref<Image> stone;
    Ref<Label> number;
    Ref<SceneObject> lock;

    int index = 0;
    bool isUnlocked = false;
    bool isChosen = false;
};
