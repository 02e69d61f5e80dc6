#pragma once

#include "battle/presentation/FigureRecords.h"
#include "engine/core/Component.h"
#include "engine/core/Math.h"

#include <deque>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// Makes a fighter's figure do things by their names: stand, walk, get hurt, fall. What is asked for waits
/// until the figure has done what came before, but pain and evasion don't wait. SpineFigureController does it
/// on a skeleton.
class BaseFigureController : public Component {
public:
    /// Stands there until something else comes.
    void PlayIdleAnimation();
    /// One of the figure's ways to be hit; its first for a name that it doesn't know.
    void PlayDefenseAnimation(const std::string& name, Callback<> onEnd = {});
    void PlayEvadeAnimation(Callback<> onEnd = {});
    void PlayVictoryAnimation();
    void PlayDeathAnimation(Callback<> onEnd = {});
    void PlayMoveAnimation(bool isBack);
    /// None when the figure can't walk that way.
    const MoveAnimationInfo* GetMoveAnimationInfo(bool isBack) const;
    /// Something else plays on the figure now: what ran is over, and nobody is told.
    void EndRunningCommand();

    float animationSpeed = 1;

    /// Where a part of the figure is in the world, such as its "horn".
    virtual Vec2 GetPartWorldPosition(std::string_view part) const = 0;
    /// 1 to the right, -1 to the left.
    virtual float GetFaceDirection() const = 0;
    virtual void SetVisible(bool isVisible) = 0;
    /// Leaves nothing but eyes and a mouth, or gives the body back.
    virtual void SetGhostMode(bool isGhost) = 0;
    virtual void SetSortingOrder(int order) = 0;
    virtual float GetAnimationDuration(const std::string& animation) const = 0;

protected:
    void OnFrame() override;

    /// What a figure is able to do, by its animations' names. Empty for what it can't.
    struct AnimationTable {
        std::optional<MoveAnimationInfo> moveBackward;
        std::optional<MoveAnimationInfo> moveForward;
        std::string idle;
        std::string victory;
        std::vector<std::string> defenses;
        std::string death;
        std::string evade;
    };
    AnimationTable animations;

    virtual void PlayAnimation(const std::string& animation, bool loops) = 0;
    /// How much of the animation has really passed, for a command that thinks it was this much.
    virtual float SyncAnimationTrack(float progress) const = 0;

private:
    enum class FigureState { Idle, Forward, Backward, Eva, Hit, Death, Attack, Action };
    struct Command {
        std::string animation;
        FigureState state;
        float duration = 0;
        float start = 0; ///< the part of it that is left out, and by which the one before ends earlier
        float progress = 0;
        Callback<> onEnd = {};
    };

    void Enqueue(FigureState state, const std::string& animation, Callback<> onEnd = {});
    void PlayNext();

    std::deque<Command> queuedCommands;
    std::optional<Command> runningCommand;
};
