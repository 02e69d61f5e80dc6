#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/PointerEvents.h"

class BaseUIView;

/// The dark sheet behind the top view of a layer. It dims everything below and blocks touches there. A tap on
/// it closes the view, if the view allows that. Around a page, which dims nothing, taps do nothing, because
/// thumbs rest there.
class UIFader : public Image, public IPointerClick {
public:
    /// Moves the fader right behind the view, and makes it as dark as the view requests. Hides the fader if
    /// `top` is null.
    void PutUnder(BaseUIView* top);
    BaseUIView* GetView() const { return view; }

    void OnPointerClick(const PointerEvent& event) override;

protected:
    void Paint(Painter& painter) override;

private:
    Ref<BaseUIView> view;
};
