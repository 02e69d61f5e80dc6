#pragma once

#include "battle/presentation/texts/BattleTextMotion.h"
#include "engine/core/Component.h"

#include <memory>
#include <string>

class SpriteRenderer;
class WorldText;
struct BattleFontMaterialContain;
struct Sprite;

/// One text that floats over the battlefield, with an icon or without. Once it has floated off, it switches
/// its object off: then DefaultBattleTextManager may have it show another.
class BattleTextSprite : public Component {
public:
    /// Without a font it keeps its own.
    void SetMsgText(const std::string& text, const Color& defaultColor,
                    const BattleFontMaterialContain* font);
    /// In front of the text; none hides it.
    void SetIcon(const std::shared_ptr<const Sprite>& icon);
    /// Of both together.
    Vec2 GetSize() const;

    void Play(const BattleTextMotion& planned);
    const BattleTextMotion& GetMotion() const { return motion; }
    void EndBy(double time) { motion.EndBy(time); }

protected:
    void OnFrame() override;

private:
    friend Reflection;

    void SetAlpha(float alpha);

    Ref<SpriteRenderer> iconImage;
    Ref<WorldText> msgText;
    Ref<WorldText> rimText; ///< the same behind it, whose thicker letters are the rim
    BattleTextMotion motion;
};
