#include "engine/core/Frame.h"

#include "engine/core/CallList.h"
#include "engine/core/Clock.h"
#include "engine/core/Component.h"
#include "engine/core/Graveyard.h"
#include "engine/core/LaterList.h"
#include "engine/core/MainThread.h"
#include "engine/core/SceneLoader.h"
#include "engine/core/Task.h"

#include <array>
#include <deque>

namespace Frame {

// Initialized at compile time, so that other static objects can add listeners while the program loads.
constinit Event<bool> onPause;
constinit Event<> onQuitting;

namespace {

/// The actions of a step. A deque, so that the running action stays in place when it adds others. A static
/// inside a function, since actions are added while the program loads.
std::deque<std::function<void()>>& ActionsOf(Step step) {
    static std::array<std::deque<std::function<void()>>, static_cast<std::size_t>(Step::End) + 1> steps;
    return steps[static_cast<std::size_t>(step)];
}

bool isDrawingWanted = true;
bool isQuitting = false;

void StepWaits(Wait::Point point) {
    Routines::Step(point);
    Tasks::Step(point);
    Later::Step(point);
}

template <class Action>
void Try(const Action& action) {
    try {
        action();
    } catch (...) {
        Log::Exception("A frame step failed");
    }
}

void Do(Step step) {
    const auto& actions = ActionsOf(step);
    for (std::size_t i = 0; i < actions.size(); ++i) Try(actions[i]);
}

} // namespace

void Add(Step step, std::function<void()> action) {
    ActionsOf(step).push_back(std::move(action));
}

void Run(double seconds) {
    Clock::Advance(seconds);
    MainThread::RunPosted();
    Do(Step::Input);

    Try(SceneLoader::Step);
    CallList::CallFirstFrames();
    CallList::Frames().Call();
    StepWaits(Wait::Point::Routines);
    Do(Step::Updates);

    Do(Step::Tweens);
    CallList::LateFrames().Call();
    Do(Step::LateUpdates);
    Do(Step::Layout);
    Do(Step::Draw);

    StepWaits(Wait::Point::EndOfFrame);
    Do(Step::End);
    Graveyard::Clear();
}

void RequestDrawing() {
    isDrawingWanted = true;
}
bool TakeDrawingRequest() {
    return std::exchange(isDrawingWanted, false);
}

void Quit() {
    if (isQuitting) return;
    isQuitting = true;
    onQuitting();
}

bool IsQuitting() {
    return isQuitting;
}

void Shutdown() {
    Quit();
    SceneLoader::Clear();
    Routines::Clear();
    Tasks::Clear();
    Later::Clear();
    Graveyard::Clear();
    isQuitting = false;
}

} // namespace Frame
