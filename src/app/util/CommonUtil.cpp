/*
 * Turns durations into milliseconds and addresses into cache paths, and answers questions about
 * touches and the device. The functions keep no state between calls: touches, screen and memory
 * are read anew each time. The three touch functions look at the first touch alone, so further
 * fingers have no effect on them.
 */
#include "app/util/CommonUtil.h"

#include "engine/core/Frame.h"
#include "engine/data/Letters.h"
#include "engine/data/NumberText.h"
#include "engine/platform/Clipboard.h"
#include "engine/platform/DataFolder.h"
#include "engine/platform/Device.h"
#include "engine/platform/FileNames.h"
#include "engine/ui/Input.h"

#include <algorithm>

namespace CommonUtil {

namespace {

bool IsTouchIn(Input::Touch::Phase phase) {
    const auto touches = Input::GetTouches();
    return !touches.empty() && touches.front().phase == phase;
}

} // namespace

std::int64_t ParseDurationMs(std::string_view text) {
    // The first unit with which a name ends is used, so "ms" has to come before "s".
    struct Unit {
        std::string_view name;
        std::int64_t length;
        std::int64_t count = 0;
    } units[] = {{"h", 3'600'000}, {"ms", 1}, {"m", 60'000}, {"s", 1000}};

    constexpr std::string_view digits = "0123456789";
    // Each turn takes one group of digits and the name after it. "1h30m" gives 1 for "h", then 30
    // for "m", which is 3,600,000 + 1,800,000 = 5,400,000 ms. `end` is at least 1 here, so the
    // loop ends.
    while (!text.empty()) {
        // If nothing follows the digits, std::min turns npos into the text's length. The name is
        // then empty, matches no unit, and the digits are ignored.
        const std::size_t nameBegin = std::min(text.find_first_not_of(digits), text.size());
        const std::size_t end = std::min(text.find_first_of(digits, nameBegin), text.size());
        const std::string_view name = text.substr(nameBegin, end - nameBegin);
        const auto unit =
            std::ranges::find_if(units, [&](const Unit& one) { return name.ends_with(one.name); });
        if (unit != std::end(units)) {
            // A later group of the same unit replaces the earlier one.
            unit->count = NumberText::Parse<std::int32_t>(text.substr(0, nameBegin)).value_or(0);
        }
        text.remove_prefix(end);
    }

    std::int64_t sum = 0;
    // The counts are read as 32-bit numbers, so even the largest number of hours gives about
    // 7.7e15, far within 64 bits.
    for (const Unit& unit : units) sum += unit.count * unit.length;
    return sum;
}

Vec2 GetTouchPosition() {
    const auto touches = Input::GetTouches();
    return touches.empty() ? Vec2() : touches.front().position;
}
bool IsTouchBegan() {
    return IsTouchIn(Input::Touch::Phase::Began);
}
bool IsTouchEnded() {
    return IsTouchIn(Input::Touch::Phase::Ended);
}

std::string GetCachePath(std::string_view address) {
    if (address.starts_with("http")) {
        constexpr std::size_t schemeLength = std::string_view("https://").size();
        const std::size_t hostEnd = address.find('/', schemeLength);
        if (hostEnd != std::string_view::npos) address.remove_prefix(hostEnd + 1);
    }
    const std::string path = Letters::Lower(address.substr(0, address.find('?')));
    return FileNames::PathFor(DataFolder::File("downloads"), path);
}

void CopyToClipboard(const std::string& text) {
    Clipboard::Set(text);
}

int GetDeviceTier() {
    constexpr int weakMemory = 1024;
    constexpr int weakScreen = 720;
    const Device::Screen screen = Device::GetScreen();
    // The shorter side is the same in portrait and landscape. Both limits are inclusive: 1280x720
    // is weak, 1920x1080 with 2048 MB isn't. A side of 0 is left out of the decision, which then
    // rests on the memory.
    const int side = std::min(screen.width, screen.height);
    const bool isWeak = Device::MemoryMegabytes() <= weakMemory || (side > 0 && side <= weakScreen);
    constexpr int lowTier = 1;
    constexpr int highTier = 2;
    return isWeak ? lowTier : highTier;
}

void QuitApp() {
    Frame::Quit();
}

} // namespace CommonUtil
