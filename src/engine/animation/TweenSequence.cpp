#include "engine/animation/TweenSequence.h"

#include <algorithm>
#include <vector>

/// Plays the parts at their times on the sequence's timeline.
struct TweenSequence::State final : TweenState {
    struct Part {
        double start = 0;
        std::shared_ptr<TweenState> tween; ///< null for a call
        Event<> call;
        bool isDone = false;
    };

    void Begin() override {}

    void Apply(double progress) override {
        // There's no value to add to, so an incremental loop simply restarts.
        if (loopType == LoopType::Incremental) progress -= loopIndex;
        const double now = std::clamp(progress, 0.0, 1.0) * seconds;
        if (now >= position) {
            position = now;
            // By index, and only while the sequence is running, because calls may stop it.
            for (std::size_t i = 0; i < parts.size() && parts[i].start <= now && !isOver; ++i)
                PlayPart(parts[i], now);
        } else {
            GoBackTo(now);
        }
    }
    void Rewind() override { GoBackTo(0); }

    void PlayPart(Part& part, double now) {
        if (part.isDone) return;
        if (!part.tween) {
            part.isDone = true;
            const Event<> call = part.call;
            call();
        } else if (part.tween->isOver || !part.tween->life.IsAlive()) {
            part.isDone = true;
        } else if (!part.tween->GoTo(now - part.start)) {
            part.isDone = true;
            const Event<> onEnd = part.tween->onEnd;
            onEnd();
        }
    }

    /// Undoes what the parts have done after `now`, the last part first. If several of them have changed the
    /// same value, it thus ends up as it was before the first one.
    void GoBackTo(double now) {
        position = now;
        for (auto part = parts.rbegin(); part != parts.rend(); ++part) {
            const bool isCall = !part->tween;
            if (isCall) {
                if (part->start >= now) part->isDone = false; // called again when its time comes
                continue;
            }
            const bool isStillOver = part->start + part->tween->GetLength() <= now;
            if (isStillOver) continue;
            if (part->tween->hasBegun && part->tween->life.IsAlive())
                part->tween->GoTo(std::max(0.0, now - part->start));
            part->isDone = false;
        }
    }

    void Add(Part part) {
        if (hasBegun) {
            Log::Error("Can't add to a tween sequence that has started");
            return;
        }
        const double end = part.start + (part.tween ? part.tween->GetLength() : 0);
        seconds = std::max(seconds, end);
        lastStart = part.start;
        const auto later =
            std::upper_bound(parts.begin(), parts.end(), part.start,
                             [](double start, const Part& other) { return start < other.start; });
        parts.insert(later, std::move(part));
    }

    std::vector<Part> parts;
    double lastStart = 0;
    double position = 0;
};

TweenSequence::TweenSequence(const Object* owner) {
    auto sequence = std::make_shared<State>();
    sequence->target = owner;
    sequence->ease = ::Ease::Linear;
    Tween::operator=(Tween(std::move(sequence)));
}

TweenSequence::State& TweenSequence::GetState() const {
    return static_cast<State&>(*state);
}

TweenSequence& TweenSequence::Append(const Tween& tween) {
    return Insert(static_cast<float>(state->seconds), tween);
}
TweenSequence& TweenSequence::Join(const Tween& tween) {
    return Insert(static_cast<float>(GetState().lastStart), tween);
}

TweenSequence& TweenSequence::Insert(float seconds, const Tween& tween) {
    tween.state->isPart = true;
    GetState().Add({.start = seconds, .tween = tween.state, .call = {}});
    return *this;
}

TweenSequence& TweenSequence::Wait(float seconds) {
    state->seconds += seconds;
    return *this;
}

TweenSequence& TweenSequence::Call(Callback<> action) {
    Event<> call;
    call.Add(std::move(action));
    GetState().Add({.start = state->seconds, .tween = nullptr, .call = std::move(call)});
    return *this;
}
