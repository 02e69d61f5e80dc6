#include "ui/framework/SystemBroadcast.h"

#include "engine/animation/Tween.h"
#include "engine/core/Reflect.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"

#include <algorithm>

REFLECT(SystemBroadcast, BaseUIView) {
    FIELDS(container, txtMessage);
}

void SystemBroadcast::ShowBroadcast(const std::string& message, double duration, int loopTime) {
    items.insert(items.end(), static_cast<std::size_t>(std::max(loopTime, 1)), {message, duration});
}

void SystemBroadcast::OnEnabled() {
    txtMessage->GetObject()->SetActive(false);
    StartRoutine(Run());
}

void SystemBroadcast::OnHided() {
    // Transparent, so that the next broadcast can fade in.
    if (auto* group = GetComponent<CanvasGroup>()) group->SetAlpha(0);
}

Routine SystemBroadcast::Run() {
    while (true) {
        co_await NextFrame();
        // Hide does nothing while the view is still fading in, so it is called in each frame.
        if (items.empty()) {
            Hide(ViewTransitionType::FadeOut);
            continue;
        }
        const Item item = items.front();
        items.pop_front();
        txtMessage->SetText(item.message);
        txtMessage->GetObject()->SetActive(true);
        // Starts outside the right edge and ends when all of the text has passed the left edge.
        const float width = container->GetSize().x;
        txtMessage->GetRectTransform()->SetAnchoredPosition({width, 0});
        Tween run = Tween::MoveAnchoredTo(txtMessage, {-txtMessage->GetPreferredSize(0), 0},
                                          static_cast<float>(item.duration));
        run.Ease(Ease::Linear).Unscaled();
        co_await run;
        txtMessage->GetObject()->SetActive(false);
    }
}
