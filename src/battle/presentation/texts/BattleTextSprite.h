#pragma once

#include "battle/presentation/texts/BattleTextMotion.h"
#include "engine/core/Component.h"

#include <memory>
#include <string>

class SpriteRenderer;
class WorldText;
struct BattleFontMaterialContain;
struct Sprite;

/// A text that floats over the battlefield, with or without an icon. When it ends, it deactivates its object,
/// and DefaultBattleTextManager can reuse it.
class BattleTextSprite : public Component {
public:
    /// `font` may be null, which keeps the current font.
    void SetMsgText(const std::string& text, const Color& defaultColor,
                    const BattleFontMaterialContain* font);
    /// Sets the icon in front of the text. Null hides it.
    void SetIcon(const std::shared_ptr<const Sprite>& icon);
    /// Returns the size of the text and its icon together.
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
    Ref<WorldText> rimText; ///< the same text behind `msgText`, thicker, so that it looks like a rim
    BattleTextMotion motion;
};
