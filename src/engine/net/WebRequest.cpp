/*
 * Takes a request from the main thread to the HTTP thread and brings its answer back. Send copies
 * the settings into a Transfer, which gathers the answer and holds a reference to the request, so
 * the request lives on without other owners. When the transfer ends, OnEnd posts both the
 * reference and the answer to the main thread, where Finish stores the answer and calls the
 * listeners. The request's flags are used on the main thread only.
 */
#include "engine/net/WebRequest.h"

#include "engine/core/MainThread.h"
#include "engine/net/HttpThread.h"
#include "engine/net/HttpTransfer.h"
#include "engine/net/WebForm.h"

#include <filesystem>
#include <fstream>

namespace fs = std::filesystem;

namespace {

constexpr std::string_view fileScheme = "file://";

} // namespace

std::string_view WebAnswer::Text() const {
    constexpr std::string_view mark = "\xEF\xBB\xBF";
    const std::string_view text = bytes;
    return text.starts_with(mark) ? text.substr(mark.size()) : text;
}

class WebRequest::Transfer : public HttpTransfer {
public:
    // The body is moved rather than copied, so it can't be relied on after Send. The request must
    // be owned by a shared_ptr, or shared_from_this throws.
    explicit Transfer(WebRequest& request)
        : HttpTransfer({.method = request.method,
                        .address = request.address,
                        .headers = request.headers,
                        .body = std::move(request.body),
                        .timeout = request.timeout,
                        .stallTimeout = request.stallTimeout})
        , sizeLimit(request.sizeLimit)
        , wantsBody(request.wantsBody)
        , request(request.shared_from_this()) {}

    void ReadFile() {
        const std::string path = call.address.substr(fileScheme.size());
        std::error_code error;
        if (!fs::is_regular_file(path, error)) return End("File not found");
        // If this fails, it returns the largest possible value, which the next check refuses under
        // any smaller limit.
        const auto size = fs::file_size(path, error);
        if (size > sizeLimit) return End("Answer too large");
        answer.bytes.resize(size);
        std::ifstream stream(path, std::ios::binary);
        if (!stream.read(answer.bytes.data(), static_cast<std::streamsize>(size)))
            return End("File not readable");
        // Set only after the whole file was read. Until then the status is 0, and OnEnd drops what
        // was read.
        status = 200;
        End({});
    }

private:
    bool OnBody(std::string_view piece) override {
        // Counted apart from answer.bytes, so that the limit also holds if the body isn't wanted.
        // With a limit of 10, pieces of 6 and 5 bytes make 11, and the second is refused before it
        // is stored.
        size += piece.size();
        if (size > sizeLimit) return Refuse("Answer too large");
        if (wantsBody) answer.bytes += piece;
        return true;
    }

    void OnEnd(std::string error) override {
        answer.status = status;
        answer.error = std::move(error);
        if (status == 0) answer.bytes.clear();
        answer.headers = std::move(received);
        answer.address = call.address;
        // The request is moved along, since it has to be destroyed on the main thread.
        MainThread::Post([request = std::move(request), answer = std::move(answer)]() mutable {
            request->Finish(std::move(answer));
        });
    }

    const std::size_t sizeLimit;
    const bool wantsBody;
    std::shared_ptr<WebRequest> request;
    std::size_t size = 0;
    WebAnswer answer;
};

WebRequest::WebRequest(std::string method, std::string address)
    : method(std::move(method))
    , address(std::move(address)) {}

WebRequest::~WebRequest() = default;

void WebRequest::SetForm(const WebForm& form) {
    headers.Set("Content-Type", form.ContentType());
    body = form.Body();
}

void WebRequest::Send() {
    if (isSent) return;
    isSent = true;
    if (isAborted) {
        // Posted, so that listeners are not called within Send.
        MainThread::Post([self = shared_from_this()] { self->Finish({}); }); // Finish adds the error
        return;
    }
    transfer = std::make_shared<Transfer>(*this);
    if (mayReadFiles && address.starts_with(fileScheme)) {
        HttpThread::Run([transfer = transfer] { transfer->ReadFile(); });
    } else {
        HttpThread::Start(transfer);
    }
}

void WebRequest::Abort() {
    if (isDone || isAborted) return;
    isAborted = true;
    // Before Send there is no transfer to cancel; the flag alone makes Send fail the request.
    if (transfer) HttpThread::Cancel(transfer);
}

void WebRequest::WhenDone(Callback<WebRequest&> listener) {
    if (isDone) {
        listener(*this);
    } else {
        done.Add(std::move(listener));
    }
}

void WebRequest::Finish(WebAnswer received) {
    answer = std::move(received);
    // The response may have arrived before the request was aborted.
    if (isAborted) answer = {.error = std::string(HttpTransfer::abortedError)};
    // Set before the listeners run, so they can read the answer, and a listener added by one of
    // them is called at once.
    isDone = true;
    transfer.reset();
    done(*this);
    // Releases the listeners with all they hold. The posted call still owns the request here, even
    // if a listener dropped the last other reference.
    done = {};
}

float WebRequest::UploadProgress() const {
    // This is also the result after a failure, as the transfer is gone by then.
    if (isDone) return 1;
    return transfer ? transfer->uploaded.load() : 0;
}
float WebRequest::DownloadProgress() const {
    if (isDone) return 1;
    return transfer ? transfer->downloaded.load() : 0;
}
