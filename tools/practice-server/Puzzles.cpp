#include "Puzzles.h"

#include <openssl/evp.h>
#define STB_IMAGE_WRITE_IMPLEMENTATION
#define STB_IMAGE_WRITE_STATIC
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wunused-function"
#pragma GCC diagnostic ignored "-Wmissing-field-initializers"
#include <stb_image_write.h>
#pragma GCC diagnostic pop

#include <array>
#include <cmath>
#include <random>
#include <vector>

namespace {

using Color = std::array<unsigned char, 3>;

/// Returns the color at a point of the scene: a house on a meadow under the sun, so that nobody doubts which
/// way is up. Both axes run from -1 to 1, y upwards.
Color GetSceneColor(double x, double y) {
    const auto within = [&](double left, double right, double bottom, double top) {
        return x > left && x < right && y > bottom && y < top;
    };
    if (std::hypot(x, y) > 0.97) return {255, 255, 255};
    if (within(-0.08, 0.12, -0.45, -0.1)) return {120, 72, 48};          // door
    if (within(-0.3, -0.16, -0.15, 0.0)) return {255, 236, 150};         // window
    if (within(-0.4, 0.35, -0.45, 0.1)) return {238, 214, 186};          // walls
    if (y >= 0.1 && y < 0.5 - std::abs(x + 0.025)) return {196, 70, 62}; // roof
    if (within(0.16, 0.26, 0.2, 0.52)) return {140, 84, 70};             // chimney
    if (std::hypot(x - 0.62, y + 0.08) < 0.2) return {70, 140, 76};      // tree
    if (within(0.58, 0.66, -0.5, -0.2)) return {120, 84, 56};            // its trunk
    if (std::hypot(x + 0.55, y - 0.55) < 0.16) return {255, 205, 60};    // sun
    if (y < -0.42 + 0.05 * std::sin(x * 4)) return {128, 190, 90};       // meadow
    return {static_cast<unsigned char>(150 - 50 * y), static_cast<unsigned char>(205 - 25 * y), 240}; // sky
}

/// Draws the scene turned clockwise, as a PNG file. Turning it back by the same angle sets it upright.
std::string DrawTurned(int degrees) {
    constexpr int size = 256;
    constexpr int fine = 2; // points per pixel in each direction; their mean makes smooth edges
    const double angle = degrees * std::acos(-1.0) / 180;
    const double cosine = std::cos(angle), sine = std::sin(angle);
    std::vector<unsigned char> pixels;
    pixels.reserve(size * size * 3);
    for (int row = 0; row < size; row++) {
        for (int column = 0; column < size; column++) {
            std::array<int, 3> sum{};
            for (int point = 0; point < fine * fine; point++) {
                // The scene's coordinates go from -1 to 1, from left to right and from bottom to top.
                const double x = (column + (point % fine + 0.5) / fine) * 2 / size - 1;
                const double y = 1 - (row + (point / fine + 0.5) / fine) * 2 / size;
                const Color color = GetSceneColor(x * cosine - y * sine, x * sine + y * cosine);
                for (int i = 0; i < 3; i++) sum[i] += color[i];
            }
            for (const int part : sum) pixels.push_back(static_cast<unsigned char>(part / (fine * fine)));
        }
    }
    std::string png;
    const auto write = [](void* to, void* data, int length) {
        static_cast<std::string*>(to)->append(static_cast<char*>(data), length);
    };
    stbi_write_png_to_func(write, &png, size, size, 3, pixels.data(), size * 3);
    return png;
}

} // namespace

std::string Puzzles::Create(const std::string& name) {
    static std::mt19937 random(std::random_device{}());
    const int angle = std::uniform_int_distribution(1, 11)(random) * 30; // never upright
    angles[name] = angle;
    const std::string png = DrawTurned(angle);
    // Base64 writes four characters for three bytes, and EVP_EncodeBlock a zero byte behind them.
    std::string text(4 * ((png.size() + 2) / 3) + 1, '\0');
    const int length = EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()),
                                       reinterpret_cast<const unsigned char*>(png.data()), int(png.size()));
    text.resize(length);
    return text;
}

int Puzzles::GetSolution(const std::string& name) const {
    const auto found = angles.find(name);
    return found == angles.end() ? -1 : found->second;
}

bool Puzzles::CheckAnswer(const std::string& name, long angle) {
    const bool right = angle == GetSolution(name);
    angles.erase(name);
    return right;
}
