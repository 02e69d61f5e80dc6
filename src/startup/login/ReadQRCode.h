#pragma once

#include "engine/core/Component.h"
#include "engine/platform/GreyPicture.h"

#include <memory>
#include <string>

class Camera;
class RawImage;

/// Reads an access token from a QR code in front of the camera. Its object is active only while it scans.
class ReadQRCode : public Component {
public:
    ReadQRCode();
    ~ReadQRCode() override;

    /// Shows the camera's picture in `cameraImage`, and calls back for each code it reads, repeatedly while
    /// the code is visible. Does nothing if it is running already.
    void Show(RawImage* cameraImage, Callback<const std::string&> onToken);
    void Hide();

protected:
    void OnDisabled() override;

private:
    Routine OpenCamera();
    Routine ShowPictures();
    Routine ReadCodes();

    std::unique_ptr<Camera> webCamTexture;
    GreyPicture picture; ///< the camera's latest picture
    Ref<RawImage> refCamImage;
    Callback<const std::string&> onGotAccessToken;
};
