#pragma once

#include "engine/core/Callback.h"
#include "engine/net/WebHeaders.h"

#include <cstddef>
#include <memory>
#include <string>
#include <string_view>

class WebForm;

/// What came of a WebRequest.
struct WebAnswer {
    /// The error of a request that ran out of time, for those who treat it apart.
    static constexpr std::string_view timeoutError = "Request timeout";

    int status = 0;    ///< The HTTP status; 0 unless a whole answer arrived.
    std::string error; ///< Empty after success. A status of 400 and above is an error as well.
    std::string bytes; ///< The body, unpacked; an error status may have one too.
    WebHeaders headers;
    std::string address; ///< Where it came from in the end, after redirects.

    /// The bytes without the mark that some editors put before a text.
    std::string_view Text() const;
};

/// One request to a web server. It ends exactly once, with an answer or an error, and tells so on the main
/// thread, where all of this is called. It runs to its end even if nobody keeps it; only Abort stops it.
///
///     auto request = std::make_shared<WebRequest>("POST", address);
///     request->headers.Set("Content-Type", "application/json");
///     request->body = json;
///     request->WhenDone(this, &ShopView::OnBought); // void OnBought(WebRequest& request)
///     request->Send();
///
/// Certificates are checked. Redirects are followed, a few, but never from TLS to plain text, and another
/// server than the one addressed gets none of the headers that were set, tokens least of all.
class WebRequest : public std::enable_shared_from_this<WebRequest> {
public:
    /// `method` is "GET", "POST", "PUT", "PATCH" or "DELETE".
    WebRequest(std::string method, std::string address);
    ~WebRequest();

    // What to send and within which limits. Changes after Send have no effect.
    const std::string method;
    const std::string address;
    WebHeaders headers;
    std::string body;
    double timeout = 0;               ///< Seconds from Send to the whole answer; 0 for no such limit.
    double stallTimeout = 90;         ///< Whole seconds without a byte moving; then it ends as timed out.
    std::size_t sizeLimit = 64 << 20; ///< The longest body accepted, in bytes after unpacking.
    bool wantsBody = true;            ///< False to throw the answer's body away.
    bool mayReadFiles = false;        ///< Allows "file://" and a path, taken literally.

    /// Makes the form the body and sets its "Content-Type".
    void SetForm(const WebForm& form);

    void Send();
    /// Ends the request with an error; its listeners are told in the next frame. One that hasn't been sent
    /// yet ends as soon as it is.
    void Abort();

    /// Calls the listener when the request is done: right now if it is already.
    void WhenDone(Callback<WebRequest&> listener);
    template <class Owner, class F>
    void WhenDone(Owner* owner, F operation) {
        WhenDone(Callback<WebRequest&>(owner, std::move(operation)));
    }

    bool IsSent() const { return isSent; }
    bool IsDone() const { return isDone; }
    bool HasSucceeded() const { return isDone && answer.error.empty(); }
    const WebAnswer& Answer() const { return answer; }

    /// From 0 to 1. A download of unknown length stays at 0 until it is done.
    float UploadProgress() const;
    float DownloadProgress() const;

private:
    class Transfer;

    void Finish(WebAnswer received);

    std::shared_ptr<Transfer> transfer; ///< The part of it that lives on the HTTP thread.
    Event<WebRequest&> done;
    WebAnswer answer;
    bool isSent = false;
    bool isDone = false;
    bool isAborted = false;
};
