/*
 * Shows the session's wins, streak, losses and remaining time, and asks the server again once the
 * time is up. Refresh runs when the session changes or the countdown ends. If an expired session
 * still counts as running, it calls CheckLater; an answer updates the session and leads back to
 * Refresh, while an error schedules another check.
 */
#include "modes/coliseum/ColiseumProgressView.h"

#include "engine/core/Later.h"
#include "engine/core/Reflect.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "localization/texts/ColiseumTexts.h"
#include "models/modes/ColiseumData.h"
#include "store/GameServerAPI.h"
#include "store/actions/ModeActions.h"
#include "ui/framework/BaseUIView.h"
#include "ui/framework/Follow.h"
#include "ui/framework/UIHelper.h"
#include "ui/widgets/texts/TimeLeft.h"

#include <algorithm>

REFLECT(ColiseumProgressView, Component) {
    FIELDS(textWins, textWinstreak, textTimer, sliderProgress, loseHolders, loseTicks);
}

void ColiseumProgressView::OnFirstFrame() {
    textTimer->onEnded.Set(this, &ColiseumProgressView::Refresh);
    Follow<ColiseumData>(this, &ColiseumProgressView::Refresh);
}

void ColiseumProgressView::Refresh() {
    const auto session = GameServerAPI::Store()->GetColiseum();
    constexpr int maxMarks = 20; // bogus numbers mustn't fill the screen
    UIHelper::ResizeListEntries(loseHolders, std::min(session->maxLose, maxMarks));
    UIHelper::ResizeListEntries(loseTicks, std::min(session->lose, maxMarks));
    // 3 of 12 wins fill a quarter. Without a maximum the bar stays empty, which avoids a division
    // by zero.
    sliderProgress->SetShare(session->maxWin > 0 ? static_cast<float>(session->win) / session->maxWin : 0);
    textWins->SetText(std::to_string(session->win));
    textWinstreak->SetText(std::to_string(session->winStreak));

    constexpr std::int64_t day = 86400;
    const std::int64_t left = TimeLeft::SecondsUntil(session->validUntil);
    if (left == 0) {
        textTimer->Stop("-");
        const bool isRunning = ColiseumStatus::HasSession(session->sessionStatus);
        if (isRunning && session->validUntil.IsSet()) CheckLater(); // until the server has ended the session
        return;
    }
    // There is time left, so the next expiry starts with short waits again.
    checkDelay = shortestDelay;
    textTimer->Show(session->validUntil,
                    left > day ? LocText::Coliseum::EndsIn() : LocText::Coliseum::EndsSoon());
}

void ColiseumProgressView::CheckLater() {
    // Refresh can run several times during the wait, but one check is enough.
    if (isCheckPending) return;
    isCheckPending = true;
    const auto check = [this] {
        // Cleared before the view is examined, so that a later Refresh can schedule a check even
        // if this one stops here.
        isCheckPending = false;
        // Also ask while the page is frozen, since nothing else would ask once it's back.
        const auto* view = GetComponentInParents<BaseUIView>();
        if (!view || !view->IsOpen()) return;
        const auto onAnswer = [this](const ActionPtr& action) {
            if (action->error) CheckLater(); // a response updates the session, which calls Refresh
        };
        GameServerAPI::Dispatch(StoreActions::ColiseumCheck(), {this, onAnswer});
    };
    Later::Call(checkDelay, {this, check});
    // Doubled for the next check, so the waits grow 1, 2, 4 times while the session stays expired.
    checkDelay *= 2;
}
