#include "content/RemoteFileLoader.h"

#include "app/WebRequestQueue.h"
#include "app/util/CommonUtil.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Texture.h"
#include "engine/net/WebRequest.h"
#include "engine/platform/Files.h"
#include "engine/platform/Worker.h"

#include <atomic>

namespace RemoteFileLoader {

namespace {

File Fail(const WebAnswer& answer) {
    if (answer.error == WebAnswer::timeoutError)
        return {ApiError::Create(ApiErrorKind::RequestTimeout, "Request file timeout"), nullptr};
    return {ApiError::Create(answer.status, "BinaryRequestError: " + answer.error), nullptr};
}

} // namespace

Task<File> LoadBytes(std::string address, Copy copy) {
    const std::string path = CommonUtil::GetCachePath(address);
    if (copy == Copy::Use) {
        auto known = Files::Read(path);
        if (known && !known->empty())
            co_return File{{}, std::make_shared<const std::string>(std::move(*known))};
    }
    const auto request = std::make_shared<WebRequest>("GET", std::move(address));
    request->stallTimeout = 15;
    WebRequestQueue::QueueRequest(request, WebRequestQueue::Lane::Downloads);
    const Wait answer = Until([request] { return request->IsDone(); });
    co_await answer;
    if (!request->HasSucceeded()) co_return Fail(request->Answer());
    const std::string bytes(request->Answer().Text());
    if (copy != Copy::None) Files::WriteSoon(path, bytes);
    co_return File{{}, std::make_shared<const std::string>(bytes)};
}

Task<Loaded<Texture>> LoadTexture(std::string address, Copy copy) {
    const Task<File> loading = LoadBytes(address, copy);
    const File file = co_await loading;
    if (file.error) co_return Loaded<Texture>{file.error, nullptr};
    const auto decoding = Decode(file.content, address);
    const std::shared_ptr<Texture> texture = co_await decoding;
    if (texture) co_return Loaded<Texture>{{}, texture};
    Files::Delete(CommonUtil::GetCachePath(address)); // so that the next time it is downloaded again
    co_return Loaded<Texture>{ApiError::Create(ApiErrorKind::FileInvalid, "File Invalid"), nullptr};
}

Task<std::shared_ptr<Texture>> Decode(std::shared_ptr<const std::string> bytes, std::string name) {
    struct Work {
        std::optional<Picture> picture;
        std::atomic<bool> isDone = false;
    };
    static Worker worker;
    const auto work = std::make_shared<Work>();
    worker.Do([work, bytes, name] {
        work->picture = Picture::Decode(*bytes, name);
        work->isDone = true;
    });
    const Wait done = Until([work] { return work->isDone.load(); });
    co_await done;
    if (!work->picture) co_return nullptr;
    auto texture = Texture::Create(std::move(*work->picture), {.shrinks = true});
    texture->SetName(name);
    co_return texture;
}

} // namespace RemoteFileLoader
