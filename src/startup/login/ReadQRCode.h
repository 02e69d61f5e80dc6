#pragma once

#include "engine/core/Component.h"
#include "engine/platform/GreyPicture.h"

#include <memory>
#include <string>

class Camera;
class RawImage;

/// Reads an access token from a QR code that the player holds before the camera. Its object is switched on
/// only meanwhile.
class ReadQRCode : public Component {
public:
    ReadQRCode();
    ~ReadQRCode() override;

    /// Shows in the image what the camera sees, and tells every code, again and again while it is in view.
    /// Nothing happens when it runs already.
    void Show(RawImage* cameraImage, Callback<const std::string&> onToken);
    void Hide();

protected:
    void OnDisabled() override;

private:
    Routine OpenCamera();
    Routine ShowPictures();
    Routine ReadCodes();

    std::unique_ptr<Camera> webCamTexture;
    GreyPicture picture; ///< what the camera saw last
    Ref<RawImage> refCamImage;
    Callback<const std::string&> onGotAccessToken;
};
