#pragma once

#include "engine/core/Component.h"
#include "engine/core/Math.h"

#include <deque>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// An animation with which a figure moves to another place.
struct MoveAnimationInfo {
    std::string animName;
    float middleTime = 0; ///< when the figure leaves its place, in seconds
    float duration = 0;
};

/// Plays a fighter's animations by purpose, such as walking, being hit or dying. Walking and dying wait for
/// the running animation; hits and most others interrupt it. SpineFigureController does this for skeletons.
class BaseFigureController : public Component {
public:
    /// Plays the idle animation until another one starts. Does nothing if a command is running, because the
    /// figure idles after it anyway.
    void PlayIdleAnimation();
    /// Plays the hit animation with this name. If there's none, tries the name without "-crit", then uses the
    /// first hit animation.
    void PlayDefenseAnimation(const std::string& name, Callback<> onEnd = {});
    void PlayEvadeAnimation(Callback<> onEnd = {});
    void PlayVictoryAnimation();
    /// Plays the animation for actions that help the fighter itself or its team.
    void PlaySupportAnimation();
    void PlayDeathAnimation(Callback<> onEnd = {});
    void PlayMoveAnimation(bool isBack);
    /// Returns null if the figure can't walk in this direction.
    const MoveAnimationInfo* GetMoveAnimationInfo(bool isBack) const;
    /// Drops the running and all queued commands without calling back. Call this when something else is
    /// played on the figure.
    void CancelCommands();
    /// Whether a command is still waiting to start.
    bool HasQueuedCommands() const { return !queuedCommands.empty(); }

    float animationSpeed = 1;

    /// Returns the world position of a part of the figure, such as "horn".
    virtual Vec2 GetPartWorldPosition(std::string_view part) const = 0;
    /// Returns 1 or -1, the sign of the figure's own horizontal scale.
    virtual float GetFaceDirection() const = 0;
    virtual void SetVisible(bool isVisible) = 0;
    /// Hides everything but the eyes and the mouth, or shows the body again.
    virtual void SetGhostMode(bool isGhost) = 0;
    virtual void SetSortingOrder(int order) = 0;
    virtual float GetAnimationDuration(const std::string& animation) const = 0;

protected:
    void OnFrame() override;

    /// The figure's animations by purpose. Empty if the figure has no such animation.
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
    /// Returns the progress of the animation itself if it is ahead of `progress`, the command's estimate.
    virtual float SyncAnimationTrack(float progress) const = 0;

private:
    /// How a new command treats earlier ones.
    enum class QueueMode {
        Append,       ///< waits for all of them
        ReplaceQueue, ///< waits for the running one, and drops the others
        Interrupt     ///< replaces all of them at once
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
