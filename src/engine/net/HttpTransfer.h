#pragma once

#include "engine/net/WebHeaders.h"

#include <atomic>
#include <chrono>
#include <memory>
#include <string>
#include <string_view>

struct curl_slist;

/// One HTTP exchange while it is under way. WebRequest and EventStream each have a kind of their own. All of
/// it happens on the HTTP thread.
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

    /// Prepares the next step and gives its curl handle, or ends the transfer and gives none.
    void* Begin();
    /// Takes the result of the step. True when another must follow, for a redirect.
    bool Continue(int curlResult);
    void Abort();

    static constexpr std::string_view abortedError = "Request aborted";

    /// Parts of the whole from 0 to 1. May be read from any thread.
    std::atomic<float> uploaded = 0;
    std::atomic<float> downloaded = 0;

protected:
    /// The head of the answer is there. This and OnBody return false, by way of Refuse, to end the transfer.
    virtual bool OnHead() { return true; }
    virtual bool OnBody(std::string_view piece) = 0;
    /// The last call. A transfer may be given another Call here and be started again.
    virtual void OnEnd(std::string error) = 0;

    bool Refuse(std::string why);
    void Prepare(Call toMake);
    void End(std::string error);

    Call call; ///< Changes with every redirect.
    int status = 0;
    WebHeaders received;

private:
    struct Deleter {
        void operator()(void* handle) const;
        void operator()(curl_slist* list) const;
    };
    using Time = std::chrono::steady_clock::time_point;

    void SetBody();
    void SendOnce();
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
