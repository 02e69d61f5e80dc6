#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

#include <deque>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// An animation with which a figure goes somewhere.
struct MoveAnimationInfo {
    std::string animName;
    float middleTime = 0; ///< When the figure sets off, in seconds.
    float duration = 0;
};

/// Makes a fighter's figure do things by their names: stand, walk, get hurt, fall. What is asked for waits
/// until the figure has done what came before, but pain and evasion don't wait. SpineFigureController does it
/// on a skeleton.
class BaseFigureController : public Component {
public:
    /// Stands there until something else comes. Who is still busy does so afterwards anyway.
    void PlayIdleAnimation();
    /// One of the figure's ways to be hit. For a name that it doesn't know it takes the same without "-crit",
    /// or its first.
    void PlayDefenseAnimation(const std::string& name, Callback<> onEnd = {});
    void PlayEvadeAnimation(Callback<> onEnd = {});
    void PlayVictoryAnimation();
    /// Does something for itself or its team.
    void PlaySupportAnimation();
    void PlayDeathAnimation(Callback<> onEnd = {});
    void PlayMoveAnimation(bool isBack);
    /// None when the figure can't walk that way.
    const MoveAnimationInfo* GetMoveAnimationInfo(bool isBack) const;
    /// Something else plays on the figure now: what ran or waited is over, and nobody is told.
    void EndRunningCommand();
    /// Something that was asked for hasn't begun yet.
    bool HasQueuedCommands() const { return !queuedCommands.empty(); }

    float animationSpeed = 1;

    /// Where a part of the figure is in the world, such as its "horn".
    virtual Vec2 GetPartWorldPosition(std::string_view part) const = 0;
    /// 1 or -1, by the sign of the figure's own size.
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
        std::string support;
        std::vector<std::string> defenses;
        std::string death;
        std::string evade;
    };
    AnimationTable animations;

    virtual void PlayAnimation(const std::string& animation, bool loops) = 0;
    /// How much of the animation has really passed, for a command that thinks it was this much.
    virtual float SyncAnimationTrack(float progress) const = 0;

private:
    /// What a command does to those before it.
    enum class QueueMode {
        Append,       ///< waits for all of them
        ReplaceQueue, ///< waits for the running one; the others are forgotten
        Interrupt     ///< takes the place of all
    };
    struct Command {
        std::string animation;
        Callback<> onEnd = {};
        float duration = 0;
        float progress = 0;
    };

    void Enqueue(QueueMode mode, Command command);
    void PlayNext();

    std::deque<Command> queuedCommands;
    std::optional<Command> runningCommand;
};
