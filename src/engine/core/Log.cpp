#include "engine/core/Log.h"

#include <spdlog/sinks/stdout_color_sinks.h>
#include <spdlog/spdlog.h>

#include <algorithm>
#include <mutex>
#include <vector>

namespace Log {

namespace {

struct Outlets {
    // Recursive, since an outlet may log in turn.
    std::recursive_mutex mutex;
    std::vector<std::pair<int, Sink>> list;
    int lastNumber = 0;
    int captures = 0;
};

// Neither is ever destroyed: what is written last, while the program ends, may still fail.
Outlets& GetOutlets() {
    static Outlets& outlets = *new Outlets;
    return outlets;
}

spdlog::logger& Terminal() {
    static spdlog::logger* const logger = [] {
        auto* made = new spdlog::logger("client", std::make_shared<spdlog::sinks::stderr_color_sink_mt>());
        made->set_pattern("%H:%M:%S.%e %^%l%$ %v");
        return made;
    }();
    return *logger;
}

} // namespace

void Write(Level level, std::string_view message) {
    Outlets& outlets = GetOutlets();
    const std::lock_guard lock(outlets.mutex);
    if (outlets.captures == 0) {
        static constexpr spdlog::level::level_enum levels[] = {spdlog::level::info, spdlog::level::warn,
                                                               spdlog::level::err};
        Terminal().log(levels[static_cast<int>(level)], message);
    }
    const auto list = outlets.list;
    for (const auto& [number, outlet] : list) outlet(level, message);
}

void Exception(std::string_view where) {
    try {
        throw;
    } catch (const std::exception& error) {
        Error("{}: {}", where, error.what());
    } catch (...) {
        Error("{}: unknown exception", where);
    }
}

int AddSink(Sink outlet) {
    Outlets& outlets = GetOutlets();
    const std::lock_guard lock(outlets.mutex);
    outlets.list.emplace_back(++outlets.lastNumber, std::move(outlet));
    return outlets.lastNumber;
}

void RemoveSink(int number) {
    Outlets& outlets = GetOutlets();
    const std::lock_guard lock(outlets.mutex);
    std::erase_if(outlets.list, [number](const auto& entry) { return entry.first == number; });
}

Capture::Capture()
    : outlet(AddSink([this](Level, std::string_view message) { text.append(message).push_back('\n'); })) {
    const std::lock_guard lock(GetOutlets().mutex);
    ++GetOutlets().captures;
}

Capture::~Capture() {
    RemoveSink(outlet);
    const std::lock_guard lock(GetOutlets().mutex);
    --GetOutlets().captures;
}

} // namespace Log
