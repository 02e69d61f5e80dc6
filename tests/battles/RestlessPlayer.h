#pragma once

#include "Hands.h"

#include <random>
#include <vector>

/// Somebody who wants to battle all the time and touches whatever there is: mostly what makes sense, now and
/// then something silly.
class RestlessPlayer {
public:
    explicit RestlessPlayer(unsigned seed)
        : chance(seed) {}

    /// Once a frame. He takes his time between two touches.
    void Play();

    /// Whether he is at home, where nothing holds him.
    static bool IsFree();

    /// A number from 0 to 1.
    double Draw() { return std::uniform_real_distribution(0.0, 1.0)(chance); }

private:
    void PlayBattle();
    void PlayCard();
    void AimArtifact();
    void TapButton();

    template <class T>
    T* Choose(const std::vector<T*>& ones) {
        return ones.empty() ? nullptr
                            : ones[static_cast<std::size_t>(Draw() * static_cast<double>(ones.size()))];
    }
    Vec2 ChoosePlace();
    bool Tap(const char* name);

    std::mt19937 chance;
    double nextTouch = 0;
};
