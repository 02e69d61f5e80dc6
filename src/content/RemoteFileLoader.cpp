/*
 * Downloads files and pictures through the request queue and keeps copies on disk. LoadBytes and
 * FetchTexture both try ReadCopy, then Download, and turn the answer into content or an error with
 * ToFile. Pictures are then decoded on a worker thread. LoadTexture avoids double work with two
 * maps: runningLoads has the loads under way, and shownTextures finds textures that are still in
 * use. LoadSprite builds on LoadTexture.
 */
#include "content/RemoteFileLoader.h"

#include "app/Runner.h"
#include "app/WebRequestQueue.h"
#include "app/util/CommonUtil.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "engine/net/WebRequest.h"
#include "engine/platform/Files.h"
#include "engine/platform/Worker.h"

#include <fmt/format.h>

#include <atomic>
#include <map>

namespace RemoteFileLoader {

namespace {

using Request = std::shared_ptr<WebRequest>;

/// `kind` and `prefix` are parts of the error messages, which differ for files and pictures.
File ToFile(const WebAnswer& answer, const char* kind, const char* prefix) {
    // An empty error text means success. A timeout gets its own kind of error, with a message such
    // as "Request file timeout"; other errors keep the status of the answer.
    if (answer.error.empty()) return {.content = std::make_shared<const std::string>(answer.Text())};
    if (answer.error == WebAnswer::timeoutError)
        return {.error =
                    ApiError::Create(ApiErrorKind::RequestTimeout, fmt::format("Request {} timeout", kind))};
    return {.error = ApiError::Create(answer.status, prefix + answer.error)};
}

Wait Download(const Request& request) {
    WebRequestQueue::QueueRequest(request, WebRequestQueue::Lane::Downloads);
    // The condition holds its own reference to the request, so the request lives as long as the
    // wait. The wait ends after a failure too, so callers must look at the answer.
    return Until([request] { return request->IsDone(); });
}

// A result without content means that the file must be downloaded. An empty cached file counts as
// missing.
File ReadCopy(const std::string& path, Copy copy) {
    if (copy != Copy::Use) return {};
    auto known = Files::Read(path);
    if (!known || known->empty()) return {};
    return {.content = std::make_shared<const std::string>(std::move(*known))};
}

// Weak pointers, so that this map doesn't keep textures in memory once nobody uses them.
std::map<std::string, std::weak_ptr<Texture>> shownTextures; ///< by address
// The copy mode is part of the key, because a Renew request mustn't be answered by a Use load,
// which may return the old copy.
std::map<std::pair<std::string, Copy>, Task<Loaded<Texture>>> runningLoads;

/// Removes a load from runningLoads when it ends, even if it is aborted.
struct RunningLoadGuard {
    std::pair<std::string, Copy> load;
    // Erasing does nothing if the load ended before LoadTexture could add it.
    ~RunningLoadGuard() { runningLoads.erase(load); }
};

Task<Loaded<Texture>> FetchTexture(std::string address, Copy copy) {
    const RunningLoadGuard guard{{address, copy}}; // removes the load from runningLoads at the end
    const std::string path = CommonUtil::GetCachePath(address);
    File file = ReadCopy(path, copy);
    const bool isCached = file.content != nullptr;
    if (!isCached) {
        // Deleted before the download, so no old picture is left if that fails. LoadBytes keeps
        // its old copy in this case.
        if (copy == Copy::Renew) Files::Delete(path);
        const auto request = std::make_shared<WebRequest>("GET", Runner::NoCache(address));
        request->timeout = 15;
        const Wait answer = Download(request);
        co_await answer;
        file = ToFile(request->Answer(), "texture", "[TextureRequest]");
        if (file.error) co_return Loaded<Texture>{file.error, nullptr};
    }
    const auto decoding = Decode(file.content, address);
    const std::shared_ptr<Texture> texture = co_await decoding;
    if (!texture) {
        if (isCached) Files::Delete(path); // so that it is downloaded again next time
        co_return Loaded<Texture>{ApiError::Create(ApiErrorKind::FileInvalid, "File Invalid"), nullptr};
    }
    // Written only after decoding has succeeded. Decode shares the bytes, so they are still here
    // to write.
    if (!isCached && copy != Copy::None) Files::WriteAsync(path, *file.content);
    // Drops the entries of textures that are gone, or the map would grow with each new address.
    std::erase_if(shownTextures, [](const auto& known) { return known.second.expired(); });
    shownTextures[address] = texture;
    co_return Loaded<Texture>{{}, texture};
}

} // namespace

Task<File> LoadBytes(std::string address, Copy copy) {
    // Must come before the request, which takes over `address`.
    const std::string path = CommonUtil::GetCachePath(address);
    const File known = ReadCopy(path, copy);
    if (known.content) co_return known;
    const auto request = std::make_shared<WebRequest>("GET", std::move(address));
    // Limits silence, not the whole download, so a large file may take longer while data keeps
    // coming.
    request->stallTimeout = 15;
    const Wait answer = Download(request);
    co_await answer;
    const File file = ToFile(request->Answer(), "file", "BinaryRequestError: ");
    // With Renew, the old copy stays until a download succeeds. LoadLocalizeJob relies on this
    // when it falls back to the cached table.
    if (file.content && copy != Copy::None) Files::WriteAsync(path, *file.content);
    co_return file;
}

// Looks for a running load with the same address and mode first, then, for Use only, for a texture
// still in use, and only then starts a fetch.
Task<Loaded<Texture>> LoadTexture(std::string address, Copy copy) {
    const auto running = runningLoads.find({address, copy});
    if (running != runningLoads.end()) return running->second;
    const auto shown = shownTextures.find(address);
    if (copy == Copy::Use && shown != shownTextures.end()) {
        // The entry can outlive its texture. The lock then gives null and the picture is fetched
        // again.
        if (const auto texture = shown->second.lock()) { // known, so the task is finished at once
            const TaskSource<Loaded<Texture>> source;
            source.Finish({.content = texture});
            return source.GetTask();
        }
    }
    const auto loading = FetchTexture(address, copy);
    // FetchTexture removes the entry when it ends, so one that has already ended mustn't be added.
    if (!loading.IsDone()) runningLoads.emplace(std::pair(address, copy), loading);
    return loading;
}

Task<Loaded<const Sprite>> LoadSprite(std::string address, Copy copy) {
    const auto loading = LoadTexture(std::move(address), copy);
    const Loaded<Texture> texture = co_await loading;
    // An error is passed on with a null sprite.
    co_return Loaded<const Sprite>{texture.error, texture.content ? Sprite::Whole(texture.content) : nullptr};
}

Task<std::shared_ptr<Texture>> Decode(std::shared_ptr<const std::string> bytes, std::string name) {
    struct Work {
        std::optional<Picture> picture;
        std::atomic<bool> isDone = false;
    };
    static Worker worker;
    // Shared by the worker and the waiting coroutine, so the worker can still write its result if
    // the wait is aborted.
    const auto work = std::make_shared<Work>();
    worker.Do([work, bytes, name] {
        try {
            work->picture = Picture::Decode(*bytes, name);
        } catch (...) { // or the caller would wait forever
            Log::Exception("Can't unpack picture " + name);
        }
        // Set last, after a failure too. The atomic flag ensures that whoever sees it set also
        // sees the finished picture.
        work->isDone = true;
    });
    const Wait done = Until([work] { return work->isDone.load(); });
    co_await done;
    if (!work->picture) co_return nullptr;
    auto texture = Texture::Create(std::move(*work->picture), {.shrinks = true});
    texture->SetName(name);
    texture->ReadAhead(); // spreads the upload over several frames
    co_return texture;
}

} // namespace RemoteFileLoader
