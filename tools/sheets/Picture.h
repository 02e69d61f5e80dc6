#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

/// Pixels as cairo keeps them: blue, green, red, alpha, with alpha multiplied in; rows from the top.
struct Picture {
    int width = 0, height = 0;
    std::vector<std::uint32_t> pixels = std::vector<std::uint32_t>(std::size_t(width) * height);

    std::uint32_t& At(int x, int y) { return pixels[std::size_t(y) * width + x]; }
    std::uint32_t At(int x, int y) const { return pixels[std::size_t(y) * width + x]; }

    /// Writes a PNG; throws when the file can't be written.
    void Save(const std::string& file) const;
};

/// One drawing of assets/art/ as pixels, with what its root element says about its use.
struct Drawing {
    std::string name; ///< path below its folder, without ".svg"
    Picture picture;
    std::array<double, 4> border{};        ///< left, bottom, right, top: what doesn't stretch, in pixels
    std::array<double, 2> pivot{0.5, 0.5}; ///< as parts of width and height, from the lower left
    double scale = 1;                      ///< pixels per design unit
    bool dyed = false;                     ///< painted in the colours of Dyes.h
    /// The size before empty edges were cut off, and what was cut off at the left and at the top.
    std::array<int, 2> original{}, offset{};

    /// Draws an SVG file. `width` and `height` of its root are the size in pixels, `viewBox` is in design
    /// units. So are "data-border" (left, bottom, right, top) and "data-pivot" (x, y in the viewBox): a
    /// drawing with a pivot is placed by that point, so its empty edges are cut off. "data-dyed" is true or
    /// missing. `size` makes all of it smaller. Throws what went wrong.
    explicit Drawing(std::string file, double size = 1);

private:
    void TrimEdges();
};
