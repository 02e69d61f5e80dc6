/*
 * Scans the camera's pictures for QR codes and hands each text it reads to a callback. Show
 * activates the object and starts OpenCamera, which starts two loops once it has a camera.
 * ShowPictures stores and displays the latest picture, and ReadCodes searches that stored picture
 * instead of asking the camera itself.
 */
#include "startup/login/ReadQRCode.h"

#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Texture.h"
#include "engine/platform/Camera.h"
#include "engine/platform/QrReader.h"
#include "engine/ui/RawImage.h"

REFLECT(ReadQRCode, Component) {
    METHODS(Hide);
}

ReadQRCode::ReadQRCode() = default;
ReadQRCode::~ReadQRCode() = default;

// One grey byte becomes four: a shade of 90 gives 90, 90, 90, 255.
static Picture ToPicture(const GreyPicture& grey) {
    Picture picture(grey.width, grey.height);
    std::uint8_t* pixel = picture.pixels.data();
    for (const std::uint8_t shade : grey.pixels) {
        constexpr std::uint8_t opaque = 255;
        std::fill_n(pixel, 3, shade); // red, green and blue
        pixel[3] = opaque;
        pixel += 4;
    }
    return picture;
}

/// Cuts out the largest square in the middle, which is where people hold a code.
static GreyPicture CutSquare(const GreyPicture& picture) {
    const int side = std::min(picture.width, picture.height);
    // A picture of 640 x 480 gives side 480, left 80 and top 0, so each row is copied from column
    // 80 up to, but not including, column 560.
    const int left = (picture.width - side) / 2;
    const int top = (picture.height - side) / 2;
    GreyPicture square{.width = side, .height = side};
    for (int row = top; row < top + side; ++row) {
        const auto start = picture.pixels.begin() + row * picture.width + left;
        square.pixels.insert(square.pixels.end(), start, start + side);
    }
    return square;
}

void ReadQRCode::Show(RawImage* cameraImage, Callback<const std::string&> onToken) {
    // Otherwise a second call would start OpenCamera again beside the running loops.
    if (GetObject()->IsActive()) return;
    refCamImage = cameraImage;
    onGotAccessToken = std::move(onToken);
    GetObject()->SetActive(true);
    StartRoutine(OpenCamera());
}

void ReadQRCode::Hide() {
    GetObject()->SetActive(false);
}

void ReadQRCode::OnDisabled() {
    webCamTexture.reset();
    picture = {};
}

Routine ReadQRCode::OpenCamera() {
    webCamTexture = Camera::Open();
    // Tries again every second for as long as the camera can't be opened. The loops start only
    // afterwards, because ShowPictures uses webCamTexture without a check.
    while (!webCamTexture) {
        co_await Seconds(1);
        webCamTexture = Camera::Open();
    }
    StartRoutine(ShowPictures());
    StartRoutine(ReadCodes());
}

Routine ReadQRCode::ShowPictures() {
    while (refCamImage) {
        picture = webCamTexture->Look();
        if (picture.width > 0) refCamImage->SetTexture(Texture::Create(ToPicture(picture)));
        co_await Seconds(0.1);
    }
}

Routine ReadQRCode::ReadCodes() {
    constexpr double secondsToFocus = 1.25;
    co_await Seconds(secondsToFocus);
    while (true) {
        const std::string token = QrReader::Read(CutSquare(picture));
        if (!token.empty()) onGotAccessToken(token);
        co_await Seconds(0.5);
    }
}
