#pragma once

#include "content/RemoteFileLoader.h"
#include "engine/core/Component.h"
#include "engine/core/Task.h"

#include <memory>
#include <string>

class Image;
struct Sprite;

/// Puts sprites on an image, be they at hand or still on their way from the web. The last one counts, however
/// late an earlier one comes; nothing is seen meanwhile, or when there is none. An AspectFitter of the image
/// learns their proportions.
///
///     RemoteSprite::Load(avatar, address);
class RemoteSprite : public Component {
public:
    static void Load(Image* image, const std::string& address,
                     RemoteFileLoader::Copy copy = RemoteFileLoader::Copy::Renew);
    static void Show(Image* image, const std::shared_ptr<const Sprite>& sprite);

private:
    friend Reflection;

    static void SetSprite(Image* image, const std::shared_ptr<const Sprite>& sprite);
    Task<> Fetch(std::string address, RemoteFileLoader::Copy copy);

    /// What is on its way, or was the last to come; empty for a sprite that was at hand.
    std::string wanted;
};
