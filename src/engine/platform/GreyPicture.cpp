/*
 * Asks PictureDecoder for one byte per pixel, then moves the pixels over without copying.
 */
#include "engine/platform/GreyPicture.h"

#include "engine/data/PictureDecoder.h"

GreyPicture GreyPicture::FromFile(std::string_view content) {
    PictureDecoder::Result read = PictureDecoder::Decode(content, 1);
    return {read.width, read.height, std::move(read.pixels)};
}
