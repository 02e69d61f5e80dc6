#include "startup/TroublePopup.h"

#include "app/text/RichText.h"
#include "config/TextKeys.h"
#include "localization/LocText.h"
#include "store/ApiError.h"
#include "ui/framework/UIManager.h"

namespace TroublePopup {

namespace {

constexpr LocText::Text noAnswerTitle{"locid.trouble.noanswer.title", "No answer"};
constexpr LocText::Text noAnswer{"locid.trouble.noanswer",
                                 "We can't reach the server. Please check your connection and try again."};
constexpr LocText::Text badAnswerTitle{"locid.trouble.badanswer.title", "Server trouble"};
constexpr LocText::Text badAnswer{"locid.trouble.badanswer",
                                  "Something went wrong on our side. Please try again in a moment."};

} // namespace

Kind KindOf(const ApiError& error) {
    const bool isSilent = error.Is(ApiErrorKind::RequestFailed) || error.Is(ApiErrorKind::RequestTimeout);
    return isSilent ? Kind::NoAnswer : Kind::BadAnswer;
}

std::string WithDetail(const std::string& message, const std::string& detail) {
    return message + "\n\n" + RichText::Size(RichText::Color(RichText::StripTags(detail), "ink-muted"), 24);
}

void Show(Kind kind, const std::string& detail, Callback<bool> onAnswer, const std::string& otherChoice) {
    const bool isSilent = kind == Kind::NoAnswer;
    UIManager::Instance()->ShowConfirmPopup(
        (isSilent ? noAnswerTitle : badAnswerTitle)(),
        WithDetail((isSilent ? noAnswer : badAnswer)(), detail), std::move(onAnswer),
        {.confirmText = LocText::Retry(),
         .cancelText = otherChoice.empty() ? LocText::Get(TextKeys::Exit, "Exit") : otherChoice,
         .stackPopup = false,
         .closesOnBack = !otherChoice.empty()});
}

} // namespace TroublePopup
