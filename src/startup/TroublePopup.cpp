/*
 * Turns an error into one confirm popup, choosing title and text by the kind of error. A refusal
 * shows the server's own message, a missing answer points to the connection, and the rest go to
 * the overload that takes a text, which first checks for a full disk. Both overloads end in
 * ShowPopup, which hands `onAnswer` on to the popup.
 */
#include "startup/TroublePopup.h"

#include "app/text/RichText.h"
#include "config/TextKeys.h"
#include "engine/platform/DataFolder.h"
#include "localization/LocText.h"
#include "store/ApiError.h"
#include "ui/framework/UIManager.h"

#include <fmt/format.h>

#include <filesystem>

namespace TroublePopup {

namespace {

constexpr LocText::Text noAnswerTitle{"locid.trouble.noanswer.title", "No answer"};
constexpr LocText::Text noAnswer{"locid.trouble.noanswer",
                                 "We can't reach the server. Please check your connection and try again."};
constexpr LocText::Text badAnswerTitle{"locid.trouble.badanswer.title", "Server trouble"};
constexpr LocText::Text badAnswer{"locid.trouble.badanswer",
                                  "Something went wrong on our side. Please try again in a moment."};

constexpr LocText::Text noRoomTitle{"locid.trouble.noroom.title", "No room left"};
constexpr LocText::Text noRoom{"locid.trouble.noroom",
                               "Your device is full. Please free some space and try again."};

/// Whether the disk is full. If so, that's the likely cause of an error, not the server.
bool IsDeviceFull() {
    // 1 << 20 is 1,048,576 bytes, or 1 MiB.
    constexpr std::uintmax_t neededBytes = 1 << 20;
    std::error_code error;
    const auto disk = std::filesystem::space(DataFolder::Path(), error);
    // If the query itself fails, the disk counts as not full, and the popup speaks of server
    // trouble instead.
    return !error && disk.available < neededBytes;
}

} // namespace

std::string WithDetail(const std::string& message, const std::string& detail) {
    // Tags are stripped before the colour and size are added. The other way round, the detail
    // would lose its own styling.
    return message + "\n\n" + RichText::Size(RichText::Color(RichText::StripTags(detail), "ink-muted"), 24);
}

static void ShowPopup(const std::string& title, const std::string& message, Callback<bool> onAnswer,
                      const std::string& otherChoice) {
    // An empty `otherChoice` has two effects: the second button says "Exit", and the back key
    // doesn't close the popup.
    UIManager::Instance()->ShowConfirmPopup(
        title, message, std::move(onAnswer),
        {.confirmText = LocText::Retry(),
         .cancelText = otherChoice.empty() ? LocText::Get(TextKeys::Exit, "Exit") : otherChoice,
         .triesAgain = true,
         .closesOnBack = !otherChoice.empty()}); // Escape mustn't choose "Exit"
}

void Show(const std::string& detail, Callback<bool> onAnswer, const std::string& otherChoice) {
    if (IsDeviceFull()) return ShowPopup(noRoomTitle(), noRoom(), std::move(onAnswer), otherChoice);
    ShowPopup(badAnswerTitle(), WithDetail(badAnswer(), detail), std::move(onAnswer), otherChoice);
}

void Show(const ApiError& error, Callback<bool> onAnswer, const std::string& otherChoice) {
    if (error.IsRefusal()) {
        const std::string code = fmt::format("[{}]", error.errorCode);
        ShowPopup(LocText::Notice(), WithDetail(error.errorMessage, code), std::move(onAnswer), otherChoice);
    } else if (error.IsUnanswered()) {
        const std::string message = WithDetail(noAnswer(), error.ToString());
        ShowPopup(noAnswerTitle(), message, std::move(onAnswer), otherChoice);
    } else {
        // Only this kind of ApiError reaches the disk check, because the overload for texts makes
        // it.
        Show(error.ToString(), std::move(onAnswer), otherChoice);
    }
}

} // namespace TroublePopup
