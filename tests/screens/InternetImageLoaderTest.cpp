/*
 * Starts two downloads in a row on one loader and passes once the target image has a texture.
 */
#include "ui/loading/InternetImageLoader.h"

#include "SignedIn.h"
#include "engine/ui/RawImage.h"

namespace {

class InternetImageLoaderTest : public SignedIn {};

TEST_F(InternetImageLoaderTest, ShowsTheLatestPicture) {
    const std::string folder = server.Address() + "/content/packs/vexo-vintrel/StandaloneLinux64/news/";
    SceneObject* object = SceneObject::CreateRect("poster");
    auto* image = object->AddComponent<RawImage>();
    auto* loader = object->AddComponent<InternetImageLoader>();
    loader->targetImage = image;
    loader->StartDownload(folder + "nowhere.png");
    // Follows at once, without waiting for the first download, so the loader has to cope with a
    // second request.
    loader->StartDownload(folder + "festival.png");
    ASSERT_TRUE(RunUntil([&] { return image->GetTexture() != nullptr; }));
}

} // namespace
