#pragma once

#include "engine/ui/Selectable.h"

#include <memory>
#include <vector>

class Image;
struct Sprite;

/// Shows the state of the button on its object with several images:
///
///     <component type="ButtonMultipleGraphics">
///       <set field="targets"><item target="frame" default-sprite="…" pressing-sprite="…"/></set>
///     </component>
class ButtonMultipleGraphics : public Component {
public:
    struct TargetGraphic {
        Ref<Image> target;
        std::shared_ptr<const Sprite> defaultSprite;
        // If these are null, the default sprite is shown.
        std::shared_ptr<const Sprite> pressingSprite;
        std::shared_ptr<const Sprite> inactiveSprite;
    };
    std::vector<TargetGraphic> targets;

protected:
    void OnFirstFrame() override;

private:
    void ShowState(Selectable::State state);
};
