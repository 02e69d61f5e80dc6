#pragma once

#include "battle/presentation/effects/VfxEffect.h"
#include "engine/animation/Tween.h"

#include <span>

class FighterEffect;

/// Shows one hit of a skill: "SkillEffects2/beast_bite" shows a bite. Its clip moves the objects of its
/// layout and calls the private functions below at the right moments. FighterEffect creates and plays it.
///
/// The child "@attacker" is placed at the attacker, "@defender" at the targets, and "@projectile" flies from
/// one to the other.
class SkillEffect : public VfxEffect {
public:
    static constexpr const char* Folder = "SkillEffects2/";
    static float GetScale() { return VfxConstants::SkillScale; }
    static inline Loader asyncLoader;
    /// Whether a fighter can play an effect several times at once. If so, effects are deactivated at the end.
    static inline bool multipleEffect = false;

    bool rotateProjectile = true; ///< whether the projectile points at the target

    // Set these before each play.
    Ref<FighterEffect> attacker;
    bool isFirst = true; ///< whether this is the skill's first hit
    std::vector<Ref<FighterEffect>> defenders;
    int loopCount = 1;
    bool isMissed = false;   ///< nothing is shown at the targets, and projectiles fly past them
    bool isCritical = false; ///< has a stronger Impact

    /// Always raises onHit, onBack and onEnd, even if the clip lacks them or is cut short.
    void Play(const std::string& attackAnimation = {}, const std::string& hitAnimation = {});

    Event<SkillEffect&> onStart;
    Event<SkillEffect&> onStartLoop;
    Event<SkillEffect&, const std::string&> onAttack;
    Event<SkillEffect&, float> onThrow;
    Event<SkillEffect&, const std::string&> onHit;
    Event<SkillEffect&> onEndLoop;
    Event<SkillEffect&> onBack;
    Event<SkillEffect&> onEnd;

    /// Returns the point at which the effect aims, in world coordinates.
    Vec2 GetTargetPosition() const;
    /// Ranged skills aim at the centre of all targets; others at the leftmost target, but at a height between
    /// all of them.
    static Vec2 GetTargetPosition(bool isRanged, std::span<const Vec2> targets);

protected:
    void OnLateFrame() override;

private:
    friend Reflection;

    // Called by the clip
    void OnStartLoop();
    void OnAttack(const std::string& animation);
    void OnThrow(float seconds);
    void OnHit(const std::string& animation);
    void OnEndLoop();
    void OnBack();

    const Clip::Event* FindEvent(std::string_view operation) const;
    void PlayFrom(float start);
    void OnClipEnded();
    void End();
    void PlaceMarkers();
    void RotateProjectile();
    void FlyPast(float seconds);

    std::string overrideAttack;
    std::string overrideHit;
    Ref<SceneObject> projectile;
    Tween flight;
    float startLoop = 0; ///< the share of the clip that is played before the loop
    bool hasHit = false;
    bool isGoingBack = false;
    int endCallId = 0;
};
