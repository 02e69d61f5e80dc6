/*
 * Turns SVG files into pixels, and pixels into PNG files. A drawing's file is read twice: pugixml
 * gets the attributes of the root element, then librsvg renders the shapes into a picture whose
 * size follows from these attributes. Rendering and saving both reach the pixels through a cairo
 * surface that borrows them. Trimming comes last, because it needs the rendered pixels and the
 * pivot.
 */
#include "Picture.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <librsvg/rsvg.h>
#include <memory>
#include <pugixml.hpp>
#include <sstream>
#include <stdexcept>

namespace {

using Surface = std::unique_ptr<cairo_surface_t, decltype(&cairo_surface_destroy)>;

/// Lets cairo draw into the picture's pixels, without a copy.
Surface SurfaceOf(Picture& picture) {
    // The surface only borrows the pixels: the picture must outlive it, and its vector must not be
    // resized meanwhile. Rows have no padding, so the stride is 4 bytes per pixel.
    return {cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(picture.pixels.data()),
                                                CAIRO_FORMAT_ARGB32, picture.width, picture.height,
                                                picture.width * 4),
            cairo_surface_destroy};
}

// Numbers are separated by spaces. A missing attribute reads as empty text, so it throws too. A
// failed stream stays failed, so one check after the loop is enough.
template <std::size_t N>
std::array<double, N> ReadNumbers(const pugi::xml_attribute& attribute) {
    std::array<double, N> values{};
    std::istringstream text(attribute.value());
    for (double& value : values) text >> value;
    if (!text) throw std::runtime_error(fmt::format("{} needs {} numbers", attribute.name(), N));
    return values;
}

void Render(const std::string& file, Picture& picture) {
    GError* error = nullptr;
    const std::unique_ptr<RsvgHandle, decltype(&g_object_unref)> svg(
        rsvg_handle_new_from_file(file.c_str(), &error), g_object_unref);
    const Surface surface = SurfaceOf(picture);
    const std::unique_ptr<cairo_t, decltype(&cairo_destroy)> context(cairo_create(surface.get()),
                                                                     cairo_destroy);
    const RsvgRectangle all{0, 0, double(picture.width), double(picture.height)};
    // If loading failed, svg is null and rendering is skipped, so error comes from whichever call
    // failed.
    if (svg && rsvg_handle_render_document(svg.get(), context.get(), &all, &error)) return;
    const std::string message = error->message;
    g_error_free(error);
    throw std::runtime_error(message);
}

} // namespace

void Picture::Save(const std::string& file) const {
    // Cairo wants writable pixels, but this method is const.
    Picture copy = *this;
    const auto status = cairo_surface_write_to_png(SurfaceOf(copy).get(), file.c_str());
    if (status != CAIRO_STATUS_SUCCESS)
        throw std::runtime_error(fmt::format("{}: {}", file, cairo_status_to_string(status)));
}

Drawing::Drawing(std::string file, double size)
    : name(file.substr(0, file.rfind('.'))) {
    pugi::xml_document document;
    const pugi::xml_parse_result read = document.load_file(file.c_str());
    if (!read) throw std::runtime_error(read.description());
    const pugi::xml_node root = document.document_element();
    const auto [left, top, width, height] = ReadNumbers<4>(root.attribute("viewBox"));
    // Rounded after scaling: a width of 25 at half size becomes 13 pixels. A missing attribute
    // counts as 0 and is rejected below.
    picture = {int(std::lround(root.attribute("width").as_int() * size)),
               int(std::lround(root.attribute("height").as_int() * size))};
    if (picture.pixels.empty() || width <= 0 || height <= 0)
        throw std::runtime_error("the drawing has no size");
    scale = picture.width / width;
    // Rounding may shift the height by less than a pixel. For 10 x 30 pixels and a viewBox of 10 x
    // 10, the scale is 1 and the height is off by 20, so it throws.
    if (std::abs(scale * height - picture.height) >= 1)
        throw std::runtime_error("width and height don't have the proportions of the viewBox");

    Render(file, picture);
    dyed = root.attribute("data-dyed").as_bool();
    original = {picture.width, picture.height};
    if (const auto attribute = root.attribute("data-border")) {
        border = ReadNumbers<4>(attribute);
        for (double& side : border) side *= scale;
    }
    if (const auto attribute = root.attribute("data-pivot")) {
        const auto [x, y] = ReadNumbers<2>(attribute);
        pivot = {(x - left) / width, 1 - (y - top) / height}; // as shares, from the lower left corner
        TrimEdges();
    }
}

// Finds the smallest box around all pixels that aren't fully transparent; right and bottom are
// exclusive.
void Drawing::TrimEdges() {
    int left = picture.width;
    int right = 0;
    int top = picture.height;
    int bottom = 0;
    for (int y = 0; y < picture.height; y++) {
        for (int x = 0; x < picture.width; x++) {
            const bool isEmpty = picture.At(x, y) >> 24 == 0;
            if (isEmpty) continue;
            left = std::min(left, x);
            right = std::max(right, x + 1);
            top = std::min(top, y);
            bottom = std::max(bottom, y + 1);
        }
    }
    // The start values only stay crossed if no pixel was found, so checking one axis is enough.
    if (left >= right) throw std::runtime_error("the drawing is empty");

    Picture trimmed{right - left, bottom - top};
    for (int y = 0; y < trimmed.height; y++)
        std::copy_n(&picture.At(left, top + y), trimmed.width, &trimmed.At(0, y));
    const int trimmedBelow = picture.height - bottom; // the pivot is measured from the lower edge
    // With 100 x 100 pixels trimmed to 20 x 50, 20 cut off at the left and 10 below, the pivot
    // (0.3, 0.2) becomes (10 / 20, 10 / 50) = (0.5, 0.2). This needs the old size, so the picture
    // is replaced afterwards.
    pivot = {(pivot[0] * picture.width - left) / trimmed.width,
             (pivot[1] * picture.height - trimmedBelow) / trimmed.height};
    picture = std::move(trimmed);
    offset = {left, top};
}
