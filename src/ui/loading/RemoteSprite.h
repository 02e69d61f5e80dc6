#pragma once

#include "content/RemoteFileLoader.h"
#include "engine/core/Component.h"
#include "engine/core/Task.h"

#include <memory>
#include <string>

class Image;
struct Sprite;

/// Shows a sprite on an image, and downloads the sprite first if necessary:
///
///     RemoteSprite::Load(avatar, address);
///
/// The latest call wins, even if an earlier download finishes later. Until the sprite is loaded, the image is
/// empty, unless it already shows an older copy of the same file. If the image has an AspectFitter, it gets
/// the sprite's proportions.
class RemoteSprite : public Component {
public:
    static void Load(Image* image, const std::string& address,
                     RemoteFileLoader::Copy copy = RemoteFileLoader::Copy::Renew);
    static void Show(Image* image, const std::shared_ptr<const Sprite>& sprite);

private:
    friend Reflection;

    static void SetSprite(Image* image, const std::shared_ptr<const Sprite>& sprite);
    Task<> Fetch(std::string address, RemoteFileLoader::Copy copy);

    /// The address that is being loaded or was loaded last. Empty after Show.
    std::string wanted;
};
