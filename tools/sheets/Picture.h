#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

/// Pixels in cairo's format: 0xAARRGGBB with premultiplied alpha, in rows from top to bottom.
struct Picture {
    int width = 0, height = 0;
    std::vector<std::uint32_t> pixels = std::vector<std::uint32_t>(std::size_t(width) * height);

    std::uint32_t& At(int x, int y) { return pixels[std::size_t(y) * width + x]; }
    std::uint32_t At(int x, int y) const { return pixels[std::size_t(y) * width + x]; }

    /// Writes a PNG. Throws if that fails.
    void Save(const std::string& file) const;
};

/// A drawing from assets/art, rendered to pixels, with the properties that its root element declares.
struct Drawing {
    std::string name; ///< the sprite's name: the path of the file without ".svg"
    Picture picture;
    std::array<double, 4> border{}; ///< the edges that aren't stretched, in pixels: left, bottom, right, top
    std::array<double, 2> pivot{0.5, 0.5}; ///< as shares of width and height, from the lower left corner
    double scale = 1;                      ///< pixels per design unit
    bool dyed = false;                     ///< painted in the four colours that Dyes.h explains
    /// The size before empty edges were trimmed, and how much was trimmed at the left and top.
    std::array<int, 2> original{}, offset{};

    /// Renders an SVG file. `width` and `height` of its root element are the size in pixels. `viewBox`,
    /// `data-border` (left, bottom, right, top) and `data-pivot` (x, y) are in design units. A drawing with a
    /// pivot is placed by that point, so its empty edges are trimmed. `data-dyed` is "true" or missing.
    /// `size` scales the result: 0.5 is half the size. Throws if the file is invalid.
    explicit Drawing(std::string file, double size = 1);

private:
    void TrimEdges();
};
