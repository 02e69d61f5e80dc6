#pragma once

#include <fmt/core.h>

#include <functional>
#include <string>
#include <string_view>

/// The client's log. Messages go to the terminal and to all sinks, such as the developer console. May be
/// called from any thread.
namespace Log {

enum class Level { Info, Warning, Error };

void Write(Level level, std::string_view message);

template <class... T>
void Info(fmt::format_string<T...> format, T&&... values) {
    Write(Level::Info, fmt::format(format, std::forward<T>(values)...));
}

template <class... T>
void Warning(fmt::format_string<T...> format, T&&... values) {
    Write(Level::Warning, fmt::format(format, std::forward<T>(values)...));
}

template <class... T>
void Error(fmt::format_string<T...> format, T&&... values) {
    Write(Level::Error, fmt::format(format, std::forward<T>(values)...));
}

/// Logs the exception that is being handled, as an error that begins with `where`.
void Exception(std::string_view where);

using Sink = std::function<void(Level, std::string_view)>;

/// Adds a receiver for all messages. Returns its number, for RemoveSink.
int AddSink(Sink sink);
void RemoveSink(int number);

/// Captures all messages while it exists, and keeps them off the terminal. For tests that expect messages.
class Capture {
public:
    Capture();
    ~Capture();
    Capture(const Capture&) = delete;

    const std::string& Text() const { return text; }
    bool Contains(std::string_view part) const { return text.find(part) != std::string::npos; }

private:
    std::string text;
    int sinkNumber;
};

} // namespace Log
