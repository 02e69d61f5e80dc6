#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

#include <vector>

class Image;
class Label;

/// Where the road leads from a stage.
enum class PathDirection { TopLeft, TopRight, BotRight, BotLeft, None };

/// The next stage's place, seen from this one, as the road is drawn.
Vec2 GetPathOffset(PathDirection direction);

/// A stage on the map: its stone, the road to the next, what grows there, and once it is open what stands
/// there.
class WorldLevelPoint : public Component {
public:
    /// So many things stand at stages. The last one marks the world's end.
    static constexpr int TotalItemDecorates = 14;

    void SetInfo(int index, int stars, bool isUnlocked);
    void SetChosen(bool value);
    // Each shows one of its variants, beginning anew after the last.
    void SetGlass(int variant);
    void SetItem(int variant);
    void SetPath(PathDirection direction);

    /// For the layout's button: tells the home which stage was touched.
    void OnTapped();

private:
    friend Reflection;

    void UpdateStone();

    std::vector<Ref<SceneObject>> paths; ///< by PathDirection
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
