#pragma once

#include "Hands.h"

#include <random>
#include <vector>

/// Starts battles and taps at random: mostly sensible moves, now and then silly ones.
class RandomPlayer {
public:
    explicit RandomPlayer(unsigned seed)
        : random(seed) {}

    /// Called once per frame. Pauses between two touches.
    void Play();

    /// Whether the player is at home and can start a battle.
    static bool IsFree();

    /// Returns a random number from 0 to 1.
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
