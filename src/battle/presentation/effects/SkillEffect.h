#pragma once

#include "battle/presentation/effects/VfxEffect.h"
#include "engine/animation/Tween.h"

#include <span>

class FighterEffect;

/// One blow of a skill, as it is seen: "SkillEffects2/beast_bite" shows a bite. Its clip moves the objects of
/// its layout and calls the operations below when their moments have come. FighterEffect makes and plays it.
///
/// The child "@attacker" stands where the attacker is, "@defender" where the targets are, and "@projectile"
/// flies from one to the other.
class SkillEffect : public VfxEffect {
public:
    static constexpr const char* Folder = "SkillEffects2/";
    static float GetScale() { return VfxConstants::SkillScale; }
    static inline Loader asyncLoader;
    /// Whether a fighter may play one several times at once. Each then sleeps when it is over.
    static inline bool multipleEffect = false;

    bool rotateProjectile = true; ///< towards the target

    // Set before each play.
    Ref<FighterEffect> attacker;
    bool isFirst = true; ///< of the skill's hits
    std::vector<Ref<FighterEffect>> defenders;
    int loopCount = 1;
    bool isMissed = false;   ///< Nothing is seen at the targets, and what flies there flies past.
    bool isCritical = false; ///< see Impact

    /// Every play tells of its hit, its way back and its end, even when the clip doesn't or is cut short.
    void Play(const std::string& attackAnimation = {}, const std::string& hitAnimation = {});

    Event<SkillEffect&> onStart;
    Event<SkillEffect&> onStartLoop;
    Event<SkillEffect&, const std::string&> onAttack;
    Event<SkillEffect&, float> onThrow;
    Event<SkillEffect&, const std::string&> onHit;
    Event<SkillEffect&> onEndLoop;
    Event<SkillEffect&> onBack;
    Event<SkillEffect&> onEnd;

    /// What it aims at in the world.
    Vec2 GetTargetPosition() const;
    /// The middle of all targets for what flies; for who walks there, the nearest on the left, at a height
    /// between them.
    static Vec2 GetTargetPosition(bool isRanged, std::span<const Vec2> targets);

protected:
    void OnLateFrame() override;

private:
    friend Reflection;

    // The clip's moments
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
    float startLoop = 0; ///< the part of the clip before the loop
    bool hasHit = false;
    bool isGoingBack = false;
    int endCallId = 0;
};
