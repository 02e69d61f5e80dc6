/*
 * Puts local or downloaded sprites on images. A component on the image records the wanted address,
 * and both Load and Show change that record. A download that ends late compares its own address
 * with it and leaves the image alone if they differ.
 */
#include "ui/loading/RemoteSprite.h"

#include "app/util/CommonExtensions.h"
#include "engine/core/Reflect.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/AspectFitter.h"
#include "engine/ui/Image.h"
#include "ui/framework/DefaultAssets.h"
#include "ui/framework/UIHelper.h"

REFLECT(RemoteSprite, Component) {}

void RemoteSprite::Load(Image* image, const std::string& address, RemoteFileLoader::Copy copy) {
    if (!image) return;
    auto* remote = CommonExtensions::GetOrAddComponent<RemoteSprite>(image);
    // If the address is the same, the old picture stays until it has been loaded again.
    if (remote->wanted != address) Show(image, nullptr);
    // Has to come after Show, which clears wanted; Fetch sets it again.
    remote->Fetch(address, copy);
}

void RemoteSprite::Show(Image* image, const std::shared_ptr<const Sprite>& sprite) {
    // Clearing the address also makes a download that is still running lose its claim to the
    // image.
    if (auto* remote = CommonExtensions::GetComponentSafe<RemoteSprite>(image)) remote->wanted.clear();
    SetSprite(image, sprite);
}

void RemoteSprite::SetSprite(Image* image, const std::shared_ptr<const Sprite>& sprite) {
    CommonExtensions::SetSprite(image, sprite ? sprite : UIHelper::Assets().emptySprite);
    auto* fitter = CommonExtensions::GetComponentSafe<AspectFitter>(image);
    // A sprite of 200 by 100 gives the ratio 2. Without a sprite, the fitter keeps its last ratio.
    if (fitter && sprite) fitter->SetRatio(sprite->GetSize().x / sprite->GetSize().y);
}

Task<> RemoteSprite::Fetch(std::string address, RemoteFileLoader::Copy copy) {
    wanted = address;
    const auto loading = RemoteFileLoader::LoadSprite(address, copy);
    const auto picture = co_await loading;
    // Calls SetSprite rather than Show, which would clear wanted, so that the next Load of the
    // same address would blank the image first.
    if (picture.content && wanted == address) SetSprite(GetComponent<Image>(), picture.content);
}
