#pragma once

#include "engine/core/Task.h"
#include "store/ApiError.h"

#include <memory>
#include <optional>
#include <string>

class Texture;
struct Sprite;

/// Downloads files and pictures from the content host: banners, chat pictures, tables, replays. A copy of
/// each is cached on the device and used the next time. Gives up if the host is silent for 15 seconds.
///
///     const auto loading = RemoteFileLoader::LoadBytes(address);
///     const auto replay = co_await loading;
///     if (replay.error) …
namespace RemoteFileLoader {

template <class T>
struct Loaded {
    std::optional<ApiError> error;
    std::shared_ptr<T> content; ///< null after an error
};
using File = Loaded<const std::string>;

/// What to do with the cached copy: use it if there is one, replace it with a new download, or ignore it.
enum class Copy { Use, Renew, None };

Task<File> LoadBytes(std::string address, Copy copy = Copy::Use);

// Only valid pictures are cached, and a download may take 15 seconds at most. Requests for a picture that is
// being loaded, or that is still shown somewhere, share it.
Task<Loaded<Texture>> LoadTexture(std::string address, Copy copy = Copy::Use);
Task<Loaded<const Sprite>> LoadSprite(std::string address, Copy copy = Copy::Use);

/// Decodes a picture on another thread. If it is invalid, logs its name and returns null.
Task<std::shared_ptr<Texture>> Decode(std::shared_ptr<const std::string> bytes, std::string name);

} // namespace RemoteFileLoader
