/*
 * Runs a figure's animations as commands, one at a time, with a queue for those that wait. The
 * Play methods pass Enqueue a mode that decides what happens to earlier commands. OnFrame then
 * advances the running command, calls its onEnd and starts the next one or the idle animation.
 * Idling isn't a command, so a queued command needn't wait for it.
 */
#include "battle/presentation/BaseFigureController.h"

#include "engine/core/Clock.h"
#include "engine/core/Reflect.h"

#include <algorithm>

REFLECT(BaseFigureController, Component) {
    FIELDS(animationSpeed);
}

namespace {

/// Commands advance at this share of their animation's speed, unless the animation itself is ahead.
constexpr float Pace = 0.9f;

} // namespace

void BaseFigureController::PlayIdleAnimation() {
    if (!runningCommand) PlayAnimation(animations.idle, true);
}

void BaseFigureController::PlayDefenseAnimation(const std::string& name, Callback<> onEnd) {
    const auto& known = animations.defenses;
    // Without hit animations, onEnd is called at once, so that the caller isn't left waiting.
    if (known.empty()) return onEnd();
    // Instead of a missing animation, its variant without "-crit" is played, or else any other.
    auto found = std::ranges::find(known, name);
    // For "hit-left-crit", this looks for "hit-left". If the name has no such suffix, rfind
    // returns npos, the whole name is searched for again, and the first animation is taken.
    if (found == known.end()) found = std::ranges::find(known, name.substr(0, name.rfind("-crit")));
    if (found == known.end()) found = known.begin();
    Enqueue(QueueMode::Interrupt, {.animation = *found, .onEnd = std::move(onEnd)});
}

void BaseFigureController::PlayEvadeAnimation(Callback<> onEnd) {
    Enqueue(QueueMode::Interrupt, {.animation = animations.evade, .onEnd = std::move(onEnd)});
}

void BaseFigureController::PlayVictoryAnimation() {
    Enqueue(QueueMode::Interrupt, {.animation = animations.victory});
}

void BaseFigureController::PlaySupportAnimation() {
    Enqueue(QueueMode::Interrupt, {.animation = animations.support});
}

void BaseFigureController::PlayDeathAnimation(Callback<> onEnd) {
    Enqueue(QueueMode::ReplaceQueue, {.animation = animations.death, .onEnd = std::move(onEnd)});
}

void BaseFigureController::PlayMoveAnimation(bool isBack) {
    const MoveAnimationInfo* info = GetMoveAnimationInfo(isBack);
    if (info) Enqueue(QueueMode::Append, {.animation = info->animName});
}

const MoveAnimationInfo* BaseFigureController::GetMoveAnimationInfo(bool isBack) const {
    const auto& info = isBack ? animations.moveBackward : animations.moveForward;
    return info ? &*info : nullptr;
}

void BaseFigureController::CancelCommands() {
    runningCommand.reset();
    queuedCommands.clear();
}

void BaseFigureController::Enqueue(QueueMode mode, Command command) {
    if (mode != QueueMode::Append) queuedCommands.clear();
    command.duration = GetAnimationDuration(command.animation);
    queuedCommands.push_back(std::move(command));
    // PlayNext takes the front of the queue, which is this command because the queue has just been
    // cleared. The onEnd of the command it replaces is never called.
    if (mode == QueueMode::Interrupt) PlayNext();
}

void BaseFigureController::PlayNext() {
    runningCommand = std::move(queuedCommands.front());
    queuedCommands.pop_front();
    PlayAnimation(runningCommand->animation, false);
}

void BaseFigureController::OnFrame() {
    if (!runningCommand) {
        if (!queuedCommands.empty()) PlayNext();
        return;
    }
    Command& command = *runningCommand;
    // With a pace of 0.9, an animation of 1.8 seconds takes 2, unless SyncAnimationTrack reports
    // more progress. The lower limit prevents a division by zero.
    const float passed = Clock::Delta() * Pace / std::max(command.duration, 0.001f);
    command.progress = SyncAnimationTrack(command.progress + passed);
    if (command.progress < 1) return;
    // The callback is copied because the reset destroys the command. It is called last because it
    // may enqueue a new command, which a later reset could drop.
    const Callback<> onEnd = command.onEnd;
    runningCommand.reset();
    if (queuedCommands.empty()) PlayIdleAnimation();
    onEnd();
}
