/*
 * Downloads a picture when the component is enabled or given a new address, and puts the texture
 * on the target image.
 */
#include "ui/loading/InternetImageLoader.h"

#include "content/RemoteFileLoader.h"
#include "engine/core/Reflect.h"
#include "engine/ui/RawImage.h"

REFLECT(InternetImageLoader, Component) {
    FIELDS(imageUrl);
    OPTIONAL(targetImage);
    METHODS(StartDownload);
}

void InternetImageLoader::OnEnabled() {
    if (!imageUrl.empty()) Download(imageUrl);
}

void InternetImageLoader::StartDownload(const std::string& address) {
    imageUrl = address;
    // An empty address starts no download, and the picture already shown stays.
    OnEnabled();
}

// The address is a copy, because imageUrl can change while the coroutine waits.
Task<> InternetImageLoader::Download(std::string address) {
    const auto loading = RemoteFileLoader::LoadTexture(address);
    const auto picture = co_await loading;
    if (picture.error) Log::Error("Failed to download texture: {}", picture.error->errorMessage);
    if (picture.content && targetImage && imageUrl == address) targetImage->SetTexture(picture.content);
}
