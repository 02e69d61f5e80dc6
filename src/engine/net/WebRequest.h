#pragma once

#include "engine/core/Callback.h"
#include "engine/net/WebHeaders.h"

#include <cstddef>
#include <memory>
#include <string>
#include <string_view>

class WebForm;

/// The result of a WebRequest.
struct WebAnswer {
    /// The text of `error` after a timeout, for callers that handle timeouts differently.
    static constexpr std::string_view timeoutError = "Request timeout";

    int status = 0;    ///< The HTTP status; 0 unless the response is complete.
    std::string error; ///< Empty if successful. A status from 400 on is an error, too.
    std::string bytes; ///< The body, unpacked; errors may have one, too.
    WebHeaders headers;
    std::string address; ///< Where the response came from, after any redirects.

    /// The body without a byte order mark.
    std::string_view Text() const;
};

/// One request to a web server. It ends exactly once, with a response or an error, and then calls its
/// listeners. It continues even if nobody keeps it; only Abort stops it. Main thread only.
///
///     auto request = std::make_shared<WebRequest>("POST", address);
///     request->headers.Set("Content-Type", "application/json");
///     request->body = json;
///     request->WhenDone(this, &ShopView::OnBought); // void OnBought(WebRequest& request)
///     request->Send();
///
/// Certificates are checked. A few redirects are followed, but never from TLS to plain text. A redirect to
/// another server doesn't pass on the headers, since they may contain tokens.
class WebRequest : public std::enable_shared_from_this<WebRequest> {
public:
    /// `method` is "GET", "POST", "PUT", "PATCH" or "DELETE".
    WebRequest(std::string method, std::string address);
    ~WebRequest();

    // What to send, and its limits. Changes after Send have no effect.
    const std::string method;
    const std::string address;
    WebHeaders headers;
    std::string body;
    double timeout = 0;               ///< Seconds from Send to the complete response; 0 for no limit.
    double stallTimeout = 90;         ///< Seconds without any data until it times out; checked every second.
    std::size_t sizeLimit = 64 << 20; ///< The maximum size of the response's body, in bytes after unpacking.
    bool wantsBody = true;            ///< If false, the response's body is dropped.
    bool mayReadFiles = false;        ///< Allows addresses such as "file:///path", without escapes.

    /// Sets the body and its "Content-Type".
    void SetForm(const WebForm& form);

    void Send();
    /// Ends the request with an error. Its listeners are called in one of the next frames, not within this
    /// call. A request that hasn't been sent yet fails after Send is called.
    void Abort();

    /// Calls the listener when the request is done; at once if it is done already.
    void WhenDone(Callback<WebRequest&> listener);
    template <class Owner, class F>
    void WhenDone(Owner* owner, F operation) {
        WhenDone(Callback<WebRequest&>(owner, std::move(operation)));
    }

    bool IsSent() const { return isSent; }
    bool IsDone() const { return isDone; }
    bool HasSucceeded() const { return isDone && answer.error.empty(); }
    const WebAnswer& Answer() const { return answer; }

    /// From 0 to 1. A download of unknown size stays at 0 until it is done.
    float UploadProgress() const;
    float DownloadProgress() const;

private:
    class Transfer;

    void Finish(WebAnswer received);

    std::shared_ptr<Transfer> transfer; ///< The part of the request that runs on the HTTP thread.
    Event<WebRequest&> done;
    WebAnswer answer;
    bool isSent = false;
    bool isDone = false;
    bool isAborted = false;
};
