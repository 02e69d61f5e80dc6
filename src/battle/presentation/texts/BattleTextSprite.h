#pragma once

#include "battle/presentation/IBattleTextManager.h"
#include "engine/core/Component.h"

#include <memory>
#include <string>
#include <vector>

class SpriteRenderer;
class WorldText;
struct BattleFontMaterialContain;
struct Sprite;

/// One text that floats over the battlefield, with an icon or without. Once it has floated off, it switches
/// its object off: then DefaultBattleTextManager may have it show another.
class BattleTextSprite : public Component {
public:
    /// Without a font it keeps its own.
    void SetMsgText(const std::string& text, const Color& usual, const BattleFontMaterialContain* font);
    /// In front of the text; none hides it.
    void SetIcon(const std::shared_ptr<const Sprite>& icon);
    /// Sets off after so many seconds, or once words that rose from there have made room, and can't be seen
    /// before.
    void SetTransitionMode(BattleTextMode mode, float delay);

private:
    friend Reflection;

    void SetAlpha(float alpha);
    void DoTransition();
    void MakeJumpText(float height);
    void PunchUp(float rise);
    void PunchExplode(float rise);
    float FindLandingPlace() const;
    bool IsReadBefore(const BattleTextSprite& next) const;
    /// Numbers that have been read make room for this one.
    void SendReadOnesAway() const;
    /// In seconds, until words that rose from here have made room.
    float FindWaitForWords() const;
    /// All that float in the same way.
    std::vector<const BattleTextSprite*> FindOthers() const;
    void Free();

    Ref<SpriteRenderer> iconImage;
    Ref<WorldText> msgText;
    Ref<WorldText> rimText; ///< the same behind it, whose thicker letters are the rim

    BattleTextMode pendingTransitionMode = BattleTextMode::PunchUp;
    Vec2 place;           ///< where a number lands, and where a word begins
    double startTime = 0; ///< in the game's time
};
