#pragma once

#include "Hands.h"

#include <random>
#include <vector>

/// Somebody who wants to battle all the time and touches whatever there is: mostly what makes sense, now and
/// then something silly.
class RandomPlayer {
public:
    explicit RandomPlayer(unsigned seed)
        : random(seed) {}

    /// Once a frame. He takes his time between two touches.
    void Play();

    /// Whether he is at home, where nothing holds him.
    static bool IsFree();

    /// A number from 0 to 1.
    double Draw() { return std::uniform_real_distribution(0.0, 1.0)(random); }

private:
    void PlayBattle();
    void PlayCard();
    void AimArtifact();
    void TapButton();

    template <class T>
    T* Choose(const std::vector<T*>& ones) {
        if (ones.empty()) return nullptr;
        const double index = Draw() * static_cast<double>(ones.size());
        return ones[static_cast<std::size_t>(index)];
    }
    Vec2 ChoosePoint();
    bool Tap(const char* name);

    std::mt19937 random;
    double nextTouch = 0;
};
