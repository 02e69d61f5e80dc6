#pragma once

// Implementation of tweens, included by Tween.h.

/// A running tween.
struct TweenState {
    virtual ~TweenState() = default;

    /// Called once, when the tween begins to move.
    virtual void Begin() = 0;
    /// Shows the tween at this progress: 0 to 1, slightly beyond with some eases, plus 1 for each repeat of
    /// an incremental loop.
    virtual void Apply(double progress) = 0;
    /// Called before the tween restarts from 0.
    virtual void Rewind() {}

    /// Shows the tween `time` seconds after its start. Returns false once it has reached its end. A tween
    /// that throws has ended, too, so that nothing waits for it for ever.
    bool GoTo(double time);
    /// Goes to the end, however much time is left.
    void GoToEnd();
    void End();
    /// Shows a point of the current loop; `part` goes from 0 to 1.
    void Show(double part);
    double GetLength() const { return delay + seconds * std::max(loops, 1); }
    bool IsOn(const Object* object) const { return object == target || object == otherTarget; }

    LifeHandle life;
    const Object* target = nullptr;
    const Object* otherTarget = nullptr;

    double seconds = 0;
    double delay = 0;
    double time = 0;
    int loops = 1;
    int loopIndex = 0;
    LoopType loopType = LoopType::Restart;
    Ease ease = Ease::OutQuad;
    std::shared_ptr<const KeyedCurve> curve;
    Event<> onEnd;
    std::int64_t startFrame = 0;

    bool isUnscaled = false;
    bool isLate = false;
    bool hasBegun = false;
    bool isOver = false;
    /// Whether the tween belongs to a sequence, which then advances it.
    bool isPart = false;
};

template <class Read, class Step>
Tween Tween::Make(const Object* target, float seconds, Read read, Step step) {
    struct Change final : TweenState {
        Change(Read r, Step s)
            : read(std::move(r))
            , step(std::move(s)) {}
        void Begin() override { start = read(); }
        void Apply(double progress) override { step(start, progress); }

        Read read;
        Step step;
        std::invoke_result_t<Read&> start{};
    };
    auto state = std::make_shared<Change>(std::move(read), std::move(step));
    state->target = target;
    state->seconds = seconds;
    return Tween(std::move(state));
}

template <class T>
Tween Tween::FadeTo(T* target, float alpha, float seconds) {
    if constexpr (requires { target->SetAlpha(alpha); }) {
        return Make(
            target, seconds, [target] { return target->GetAlpha(); },
            [target, alpha](float from, double part) {
                target->SetAlpha(Lerp(from, alpha, static_cast<float>(part)));
            });
    } else {
        // Changes only the alpha, so that other code can change the colour meanwhile.
        return Make(
            target, seconds, [target] { return target->GetColor().a; },
            [target, alpha](float from, double part) {
                target->SetColor(target->GetColor().WithAlpha(Lerp(from, alpha, static_cast<float>(part))));
            });
    }
}

template <class T>
Tween Tween::ColorTo(T* target, const Color& color, float seconds) {
    return Make(
        target, seconds, [target] { return Color(target->GetColor()); },
        [target, color](const Color& from, double part) {
            target->SetColor(Lerp(from, color, static_cast<float>(part)));
        });
}

template <class Owner, class T, class F>
Tween Tween::Value(Owner* owner, T from, T to, float seconds, F step) {
    using Kept = std::conditional_t<std::is_arithmetic_v<T>, float, T>;
    return Make(
        owner, seconds, [from] { return static_cast<Kept>(from); },
        [owner, to = static_cast<Kept>(to), step = std::move(step)](const Kept& start, double part) {
            const Kept value = Lerp(start, to, static_cast<float>(part));
            if constexpr (std::is_member_function_pointer_v<F>) {
                (owner->*step)(value);
            } else {
                step(value);
            }
        });
}
