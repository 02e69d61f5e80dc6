/*
 * Stands in for a camera with a picture file, which is read anew for each look, so a replaced file
 * shows up in the next one.
 */
#include "engine/platform/Camera.h"

#include "engine/platform/Files.h"

#include <cstdlib>

namespace {

class PictureFile final : public Camera {
public:
    explicit PictureFile(std::string path)
        : path(std::move(path)) {}
    GreyPicture Look() override { return GreyPicture::FromFile(Files::Read(path).value_or("")); }

private:
    std::string path;
};

} // namespace

std::unique_ptr<Camera> Camera::Open() {
    const char* picture = std::getenv("CLIENT_CAMERA");
    return picture && *picture ? std::make_unique<PictureFile>(picture) : nullptr;
}
