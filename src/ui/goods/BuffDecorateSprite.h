#pragma once

#include "engine/core/Component.h"

#include <string>

class SpriteRenderer;
class WorldText;

/// The icon of an effect above a fighter, with its level and the data for its tooltip.
class BuffDecorateSprite : public Component {
public:
    SpriteRenderer* GetIconImage() const { return iconImage; }
    WorldText* GetStackLevel() const { return stackLevel; }

    void SetToolTipInfo(const std::string& kind, const std::string& configId);
    const std::string& GetTipKind() const { return tipKind; }
    const std::string& GetTipConfigId() const { return tipConfigId; }

private:
    friend Reflection;
    Ref<SpriteRenderer> iconImage;
    Ref<WorldText> stackLevel;
    std::string tipKind;
    std::string tipConfigId;
};
