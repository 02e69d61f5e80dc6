#pragma once

#include "engine/core/Component.h"
#include "engine/core/Task.h"

#include <string>

class Image;
class Label;
class Vexo2dSkeletonGraphic;

/// A creature that can be won in a lottery.
class LotteryVexoReward : public Component {
public:
    /// `tag` names the edition that makes it rare, such as "Origin"; most have none.
    void Setup(int vexoId, const std::string& tag);

private:
    friend Reflection;

    Task<> LoadPicture(int vexoId);
    /// As everywhere else in the game, for want of a picture.
    void ShowFigure(int vexoId);

    Ref<Label> idText;
    Ref<Image> vexoImage;
    Ref<Vexo2dSkeletonGraphic> figure;
    Ref<SceneObject> tagFrame;
    Ref<Label> tagText;
    // The badges of two editions
    Ref<SceneObject> tagOrigin;
    Ref<SceneObject> tagJapan;

    int shownId = 0;
};
