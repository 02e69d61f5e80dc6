#include "engine/net/HttpTransfer.h"

#include "engine/net/Address.h"
#include "engine/net/HttpStatus.h"
#include "engine/net/WebRequest.h"

#include <curl/curl.h>

#include <algorithm>
#include <cstdlib>
#include <utility>

namespace {

constexpr int maxRedirects = 8;
constexpr std::size_t maxHeadSize = 256 << 10;

using Steady = std::chrono::steady_clock;

double SecondsSince(Steady::time_point time) {
    return std::chrono::duration<double>(Steady::now() - time).count();
}

template <class T>
void Set(void* handle, CURLoption option, T value) {
    curl_easy_setopt(handle, option, value);
}

} // namespace

void HttpTransfer::Deleter::operator()(void* handle) const {
    curl_easy_cleanup(handle);
}
void HttpTransfer::Deleter::operator()(curl_slist* list) const {
    curl_slist_free_all(list);
}

HttpTransfer::HttpTransfer(Call toMake) {
    Prepare(std::move(toMake));
}

void HttpTransfer::Prepare(Call toMake) {
    call = std::move(toMake);
    redirects = 0;
    refusal.clear();
}

void* HttpTransfer::Begin() {
    const auto target = Address::Parse(call.address);
    if (!target || (target->scheme != "http" && target->scheme != "https")) {
        End("Unsupported address");
        return nullptr;
    }
    if (redirects == 0) startTime = Steady::now(); // the timeout includes all redirects
    lastProgressTime = Steady::now();
    movedBytes = 0;
    status = 0;
    received = {};
    headSize = 0;
    hasHead = false;

    handle.reset(curl_easy_init());
    Set(handle.get(), CURLOPT_URL, call.address.c_str());
    Set(handle.get(), CURLOPT_PROTOCOLS_STR, "http,https");
    Set(handle.get(), CURLOPT_PATH_AS_IS, 1L); // otherwise, curl resolves "..", even if it is escaped
    // Compressed data can't be unpacked from the middle, so it isn't accepted if only a range is requested.
    if (!call.headers.Has("Range")) Set(handle.get(), CURLOPT_ACCEPT_ENCODING, "");
    Set(handle.get(), CURLOPT_SSLVERSION, static_cast<long>(CURL_SSLVERSION_TLSv1_2));
    if (const char* trusted = std::getenv("SSL_CERT_FILE")) Set(handle.get(), CURLOPT_CAINFO, trusted);
    if (target->IsLoopback()) Set(handle.get(), CURLOPT_NOPROXY, "*");
    SetBody();
    if (call.method != "GET") PreventResending();
    SetHeaders();
    SetLimits();
    SetReceivers();
    return handle.get();
}

void HttpTransfer::SetReceivers() {
    // Both functions return the number of bytes they have taken. If that isn't `size`, curl aborts.
    Set(handle.get(), CURLOPT_HEADERDATA, this);
    Set(
        handle.get(), CURLOPT_HEADERFUNCTION, +[](char* line, std::size_t, std::size_t size, void* self) {
            return static_cast<HttpTransfer*>(self)->ReadHeadLine({line, size}) ? size : 0;
        });
    Set(handle.get(), CURLOPT_WRITEDATA, this);
    Set(
        handle.get(), CURLOPT_WRITEFUNCTION, +[](char* piece, std::size_t, std::size_t size, void* self) {
            auto& transfer = *static_cast<HttpTransfer*>(self);
            const bool shouldContinue = transfer.IsRedirect() || transfer.OnBody({piece, size});
            return shouldContinue ? size : 0;
        });
}

void HttpTransfer::SetBody() {
    const bool hasBody =
        !call.body.empty() || call.method == "POST" || call.method == "PUT" || call.method == "PATCH";
    if (hasBody) {
        Set(handle.get(), CURLOPT_POSTFIELDS, call.body.data());
        Set(handle.get(), CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(call.body.size()));
    }
    Set(handle.get(), CURLOPT_CUSTOMREQUEST, call.method.c_str());
}

/// Keeps curl from sending the request again on a new connection if a reused one drops. The server may have
/// carried out the request already, and it may be a purchase.
void HttpTransfer::PreventResending() {
    isSent = false;
    Set(handle.get(), CURLOPT_PREREQDATA, this);
    Set(
        handle.get(), CURLOPT_PREREQFUNCTION, +[](void* self, char*, char*, int, int) {
            auto& transfer = *static_cast<HttpTransfer*>(self);
            if (transfer.isSent) { // curl tries again on a new connection
                transfer.Refuse(curl_easy_strerror(CURLE_GOT_NOTHING));
                return CURL_PREREQFUNC_ABORT;
            }
            transfer.isSent = true;
            return CURL_PREREQFUNC_OK;
        });
}

void HttpTransfer::SetHeaders() {
    curl_slist* lines = nullptr;
    for (const auto& [name, value] : call.headers) {
        // For a header without a value, curl expects "name;".
        const std::string line = value.empty() ? name + ";" : name + ": " + value;
        lines = curl_slist_append(lines, line.c_str());
    }
    // Curl adds these two headers itself unless they are set to nothing.
    lines = curl_slist_append(lines, "Expect:");
    if (!call.headers.Has("Content-Type")) lines = curl_slist_append(lines, "Content-Type:");
    headerLines.reset(lines);
    Set(handle.get(), CURLOPT_HTTPHEADER, lines);
}

void HttpTransfer::SetLimits() {
    Set(handle.get(), CURLOPT_NOSIGNAL, 1L);
    Set(handle.get(), CURLOPT_CONNECTTIMEOUT, 30L);
    Set(handle.get(), CURLOPT_QUICK_EXIT, 1L); // don't wait for a name that is still being looked up
    Set(handle.get(), CURLOPT_TCP_KEEPALIVE, 1L);
    Set(handle.get(), CURLOPT_TCP_KEEPINTVL, 10L);
    if (call.timeout > 0) {
        const double left = call.timeout - SecondsSince(startTime);
        Set(handle.get(), CURLOPT_TIMEOUT_MS, std::max(1L, static_cast<long>(left * 1000)));
    }
    Set(handle.get(), CURLOPT_NOPROGRESS, 0L);
    Set(handle.get(), CURLOPT_XFERINFODATA, this);
    Set(
        handle.get(), CURLOPT_XFERINFOFUNCTION,
        +[](void* self, curl_off_t downTotal, curl_off_t down, curl_off_t upTotal, curl_off_t up) {
            auto& transfer = *static_cast<HttpTransfer*>(self);
            const bool shouldContinue = transfer.UpdateProgress(down, downTotal, up, upTotal);
            return shouldContinue ? 0 : 1;
        });
}

bool HttpTransfer::ReadHeadLine(std::string_view line) {
    headSize += line.size();
    if (headSize > maxHeadSize) return Refuse("Answer too large");
    if (line.starts_with("HTTP/")) {
        received = {};
    } else if (line != "\r\n" && line != "\n") {
        received.AddReceived(line);
    } else if (!hasHead) { // an empty line ends the headers
        long code = 0;
        curl_easy_getinfo(handle.get(), CURLINFO_RESPONSE_CODE, &code);
        if (code < 200) return true; // "100 Continue" and the like; the real headers follow
        status = static_cast<int>(code);
        hasHead = true;
        if (IsRedirect()) return true;
        return OnHead();
    }
    return true;
}

bool HttpTransfer::UpdateProgress(double down, double downTotal, double up, double upTotal) {
    if (downTotal > 0) downloaded = static_cast<float>(down / downTotal);
    if (upTotal > 0) uploaded = static_cast<float>(up / upTotal);
    if (down + up != movedBytes) {
        movedBytes = down + up;
        lastProgressTime = Steady::now();
    }
    if (call.stallTimeout <= 0 || SecondsSince(lastProgressTime) < call.stallTimeout) return true;
    return Refuse(std::string(WebAnswer::timeoutError));
}

bool HttpTransfer::Continue(int curlResult) {
    if (curlResult != CURLE_OK) {
        status = 0;
        End(DescribeFailure(curlResult));
        return false;
    }
    if (!hasHead) {
        End("Answer cut off");
        return false;
    }
    if (IsRedirect()) {
        std::string error = Redirect();
        if (error.empty()) return true; // `call` is now the next request
        End(std::move(error));
    } else {
        End(status >= 400 ? HttpStatus::Describe(status) : "");
    }
    return false;
}

std::string HttpTransfer::DescribeFailure(int curlResult) const {
    if (!refusal.empty()) return refusal;
    if (curlResult == CURLE_OPERATION_TIMEDOUT) return std::string(WebAnswer::timeoutError);
    return curl_easy_strerror(static_cast<CURLcode>(curlResult));
}

bool HttpTransfer::IsRedirect() const {
    static constexpr int kinds[] = {301, 302, 303, 307, 308};
    return std::ranges::find(kinds, status) != std::end(kinds) && received.Has("Location");
}

/// Changes the call to the one that the response redirects to. Returns an error if that isn't allowed.
std::string HttpTransfer::Redirect() {
    const char* next = nullptr;
    curl_easy_getinfo(handle.get(), CURLINFO_REDIRECT_URL, &next);
    const auto from = Address::Parse(call.address);
    const auto to = Address::Parse(next ? next : "");
    ++redirects;
    if (redirects > maxRedirects) return "Too many redirects";
    if (!from || !to || (from->IsTls() && !to->IsTls())) return "Redirect refused";

    // Browsers also turn a redirected POST into a GET.
    if (status == 303 || (status < 303 && call.method == "POST")) {
        call.method = "GET";
        call.body.clear();
        call.headers.Remove("Content-Type");
    }
    if (!to->IsSameOrigin(*from)) {
        // The headers and the body may contain tokens, which only the first server may get.
        if (call.method != "GET") return "Redirect refused";
        call.headers = {};
    }
    call.address = next;
    return {};
}

void HttpTransfer::Abort() {
    status = 0;
    End(std::string(abortedError));
}

void HttpTransfer::End(std::string error) {
    handle.reset();
    headerLines.reset();
    OnEnd(std::move(error));
}

bool HttpTransfer::Refuse(std::string why) {
    refusal = std::move(why);
    return false;
}
