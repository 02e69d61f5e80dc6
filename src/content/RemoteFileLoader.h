#pragma once

#include "engine/core/Task.h"
#include "store/ApiError.h"

#include <memory>
#include <optional>
#include <string>

class Texture;
struct Sprite;

/// Gets files and pictures from the content host: banners, chat pictures, tables, replays. Copies stay on the
/// device, one for each path, and need no network the next time. Who is silent for 15 seconds is given up.
///
///     const auto loading = RemoteFileLoader::LoadBytes(address);
///     const auto replay = co_await loading;
///     if (replay.error) …
namespace RemoteFileLoader {

template <class T>
struct Loaded {
    std::optional<ApiError> error;
    std::shared_ptr<T> content; ///< none after an error
};
using File = Loaded<const std::string>;

/// Where a file may come from and whether a copy is kept.
enum class Copy { Use, Renew, None };

Task<File> LoadBytes(std::string address, Copy copy = Copy::Use);

// Only what is a picture is kept, and one that isn't there after 15 seconds is given up. Whoever asks for a
// picture that is on its way, or that somebody still shows, shares it.
Task<Loaded<Texture>> LoadTexture(std::string address, Copy copy = Copy::Use);
Task<Loaded<const Sprite>> LoadSprite(std::string address, Copy copy = Copy::Use);

/// Unpacks a picture on another thread. None, with the name in the log, when it is broken.
Task<std::shared_ptr<Texture>> Decode(std::shared_ptr<const std::string> bytes, std::string name);

} // namespace RemoteFileLoader
