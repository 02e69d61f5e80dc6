#pragma once

#include "engine/net/WebHeaders.h"

#include <atomic>
#include <chrono>
#include <memory>
#include <string>
#include <string_view>

struct curl_slist;

/// An HTTP request in progress, including its redirects. WebRequest and EventStream each derive a class of
/// their own. Used only on the HTTP thread.
class HttpTransfer {
public:
    struct Call {
        std::string method;
        std::string address;
        WebHeaders headers;
        std::string body;
        double timeout = 0;
        double stallTimeout = 0;
    };

    explicit HttpTransfer(Call toMake);
    HttpTransfer(const HttpTransfer&) = delete;
    virtual ~HttpTransfer() = default;

    /// Prepares the next request and returns its curl handle. If that isn't possible, ends the transfer
    /// and returns null.
    void* Begin();
    /// Handles the result of a request. Returns true if a redirect requires another one.
    bool Continue(int curlResult);
    void Abort();

    static constexpr std::string_view abortedError = "Request aborted";

    /// Progress from 0 to 1. May be read from any thread.
    std::atomic<float> uploaded = 0;
    std::atomic<float> downloaded = 0;

protected:
    /// The response's headers are complete. To end the transfer, OnHead and OnBody return Refuse("why").
    virtual bool OnHead() { return true; }
    virtual bool OnBody(std::string_view piece) = 0;
    /// The transfer has ended. This function may prepare another Call and start the transfer again.
    virtual void OnEnd(std::string error) = 0;

    bool Refuse(std::string why);
    void Prepare(Call toMake);
    void End(std::string error);

    Call call; ///< Each redirect changes it.
    int status = 0;
    WebHeaders received;

private:
    struct Deleter {
        void operator()(void* handle) const;
        void operator()(curl_slist* list) const;
    };
    using Time = std::chrono::steady_clock::time_point;

    void SetBody();
    void PreventResending();
    void SetHeaders();
    void SetLimits();
    void SetReceivers();
    bool IsRedirect() const;
    std::string Redirect();
    std::string DescribeFailure(int curlResult) const;

    bool ReadHeadLine(std::string_view line);
    bool UpdateProgress(double down, double downTotal, double up, double upTotal);

    std::unique_ptr<void, Deleter> handle;
    std::unique_ptr<curl_slist, Deleter> headerLines;
    std::string refusal;
    std::size_t headSize = 0;
    bool hasHead = false;
    bool isSent = false;
    int redirects = 0;
    Time startTime;
    Time lastProgressTime;
    double movedBytes = 0;
};
