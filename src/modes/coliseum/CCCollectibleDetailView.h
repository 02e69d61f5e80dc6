#pragma once

#include "ui/framework/ViewOf.h"

#include <string>
#include <vector>

class Label;
class TeamTags;
class Vexo2dSkeletonGraphic;

/// Explains a rare kind of Vexo, and shows those in the coliseum team. Opened with the kind's tag.
class CCCollectibleDetailView : public ViewOf<std::string> {
public:
    static constexpr const char* name = "NewUI/ColiseumCollectible";

protected:
    void OnBeforeShow(const std::string& tag) override;

private:
    friend Reflection;

    Ref<TeamTags> tagIcon;
    Ref<Label> tagNameText;
    Ref<Label> conditionText;
    std::vector<Ref<Vexo2dSkeletonGraphic>> figures;
    Ref<SceneObject> textNoVexos;
};
