#include "engine/core/Log.h"

#include <spdlog/sinks/stdout_color_sinks.h>
#include <spdlog/spdlog.h>

#include <algorithm>
#include <mutex>
#include <vector>

namespace Log {

namespace {

struct Sinks {
    // Recursive, since a sink may log in turn.
    std::recursive_mutex mutex;
    std::vector<std::pair<int, Sink>> list;
    int lastNumber = 0;
    int captures = 0;
};

// Neither the sinks nor the terminal's logger are ever destroyed, since messages may still come while
// the program ends.
Sinks& GetSinks() {
    static Sinks& sinks = *new Sinks;
    return sinks;
}

spdlog::logger& Terminal() {
    static spdlog::logger* const logger = [] {
        const auto sink = std::make_shared<spdlog::sinks::stderr_color_sink_mt>();
        auto* created = new spdlog::logger("client", sink);
        created->set_pattern("%H:%M:%S.%e %^%l%$ %v");
        return created;
    }();
    return *logger;
}

} // namespace

void Write(Level level, std::string_view message) {
    Sinks& sinks = GetSinks();
    const std::lock_guard lock(sinks.mutex);
    const bool isCaptured = sinks.captures > 0; // messages then go to the sinks only
    if (!isCaptured) {
        // These are in the order of Level.
        static constexpr spdlog::level::level_enum levels[] = {spdlog::level::info, spdlog::level::warn,
                                                               spdlog::level::err};
        Terminal().log(levels[static_cast<int>(level)], message);
    }
    // Sinks may log, and add or remove others. That's why the mutex is recursive and the list is copied.
    const auto list = sinks.list;
    for (const auto& [number, sink] : list) sink(level, message);
}

void Exception(std::string_view where) {
    try {
        throw; // the exception that the caller is handling
    } catch (const std::exception& error) {
        Error("{}: {}", where, error.what());
    } catch (...) {
        Error("{}: unknown exception", where);
    }
}

int AddSink(Sink sink) {
    Sinks& sinks = GetSinks();
    const std::lock_guard lock(sinks.mutex);
    const int number = ++sinks.lastNumber;
    sinks.list.emplace_back(number, std::move(sink));
    return number;
}

void RemoveSink(int number) {
    Sinks& sinks = GetSinks();
    const std::lock_guard lock(sinks.mutex);
    std::erase_if(sinks.list, [number](const auto& entry) { return entry.first == number; });
}

Capture::Capture()
    : sinkNumber(AddSink([this](Level, std::string_view message) { text.append(message).push_back('\n'); })) {
    const std::lock_guard lock(GetSinks().mutex);
    ++GetSinks().captures;
}

Capture::~Capture() {
    RemoveSink(sinkNumber);
    const std::lock_guard lock(GetSinks().mutex);
    --GetSinks().captures;
}

} // namespace Log
