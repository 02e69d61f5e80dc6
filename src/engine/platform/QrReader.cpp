/*
 * Hands the grey pixels to ZBar, with all kinds of codes but QR switched off, and returns the
 * first result's text.
 */
#include "engine/platform/QrReader.h"

#include <zbar.h>

#include <memory>

namespace QrReader {

std::string Read(const GreyPicture& picture) {
    const std::unique_ptr<zbar::zbar_image_scanner_t, void (*)(zbar::zbar_image_scanner_t*)> scanner(
        zbar::zbar_image_scanner_create(), zbar::zbar_image_scanner_destroy);
    // Turn all kinds of codes off, then QR codes on.
    zbar::zbar_image_scanner_set_config(scanner.get(), zbar::ZBAR_NONE, zbar::ZBAR_CFG_ENABLE, 0);
    zbar::zbar_image_scanner_set_config(scanner.get(), zbar::ZBAR_QRCODE, zbar::ZBAR_CFG_ENABLE, 1);

    const std::unique_ptr<zbar::zbar_image_t, void (*)(zbar::zbar_image_t*)> image(zbar::zbar_image_create(),
                                                                                   zbar::zbar_image_destroy);
    // Y800 means eight bits of brightness per pixel, which is how GreyPicture stores them.
    zbar::zbar_image_set_format(image.get(), zbar_fourcc('Y', '8', '0', '0'));
    zbar::zbar_image_set_size(image.get(), static_cast<unsigned>(picture.width),
                              static_cast<unsigned>(picture.height));
    // ZBar doesn't copy the pixels, and without a handler it doesn't free them either, so
    // `picture` must outlive `image`.
    zbar::zbar_image_set_data(image.get(), picture.pixels.data(), picture.pixels.size(), nullptr);
    // Negative after an error and 0 if nothing was found; both give an empty text.
    if (zbar::zbar_scan_image(scanner.get(), image.get()) <= 0) return {};

    const zbar::zbar_symbol_t* code = zbar::zbar_image_first_symbol(image.get());
    return {zbar::zbar_symbol_get_data(code), zbar::zbar_symbol_get_data_length(code)};
}

} // namespace QrReader
