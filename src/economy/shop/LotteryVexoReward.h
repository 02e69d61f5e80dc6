#pragma once

#include "engine/core/Component.h"
#include "engine/core/Task.h"

#include <string>

class Image;
class Label;
class Vexo2dSkeletonGraphic;

/// A Vexo that can be won in the lottery.
class LotteryVexoReward : public Component {
public:
    /// `tag` is the Vexo's rare edition, such as "Origin". It's empty for most.
    void Setup(int vexoId, const std::string& tag);

private:
    friend Reflection;

    Task<> LoadPicture(int vexoId);
    /// Shows the animated figure if there's no picture.
    void ShowFigure(int vexoId);

    Ref<Label> idText;
    Ref<Image> vexoImage;
    Ref<Vexo2dSkeletonGraphic> figure;
    Ref<SceneObject> tagFrame;
    Ref<Label> tagText;
    // Badges for two of the editions
    Ref<SceneObject> tagOrigin;
    Ref<SceneObject> tagJapan;

    int shownId = 0;
};
