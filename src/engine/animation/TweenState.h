#pragma once

// The inside of tweens. Included by Tween.h.

/// A tween on its way.
struct TweenState {
    virtual ~TweenState() = default;

    /// It leaves its start for the first time.
    virtual void Begin() = 0;
    /// Shows it at this part of its change: from 0 to 1, a little beyond with some eases, and by 1 more each
    /// time that an incremental loop begins again.
    virtual void Apply(double progress) = 0;
    /// It is about to start from 0 once more.
    virtual void Rewind() {}

    /// Shows it so many seconds after its start. False once it has come to its end. One that fails is at its
    /// end too, so that whoever waits for it goes on.
    bool GoTo(double time);
    /// Goes to the end, however long that would take.
    void GoToEnd();
    void End();
    /// Shows a part of the present round.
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
    /// A sequence steps it.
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
        // Only the alpha, so that the colour is free for others.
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
