#pragma once

#include <functional>
#include <memory>

class HttpTransfer;

/// The thread for all HTTP. It starts when it is first used. These functions may be called from any thread,
/// but Shutdown only from the main thread.
namespace HttpThread {

void Start(std::shared_ptr<HttpTransfer> transfer, double afterSeconds = 0);
/// Ends the transfer as aborted, unless it has already ended.
void Cancel(std::shared_ptr<HttpTransfer> transfer);
/// Runs `order` on the HTTP thread.
void Run(std::function<void()> order);

void Shutdown();

} // namespace HttpThread
