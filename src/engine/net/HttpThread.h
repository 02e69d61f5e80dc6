#pragma once

#include <functional>
#include <memory>

class HttpTransfer;

/// The thread on which all HTTP runs. It starts with the first use. Everything here may be called from any
/// thread, but Shutdown only from the main thread.
namespace HttpThread {

void Start(std::shared_ptr<HttpTransfer> transfer, double afterSeconds = 0);
/// Ends the transfer as aborted, unless it has ended already.
void Cancel(std::shared_ptr<HttpTransfer> transfer);
/// Runs it on the thread: at once when called there.
void Run(std::function<void()> order);

void Shutdown();

} // namespace HttpThread
