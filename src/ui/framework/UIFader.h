#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/PointerEvents.h"

class BaseUIView;

/// Lies under the top view of a layer. It dims what is below and keeps touches from it; a tap closes the view
/// when the view allows it. Beside a page, which dims nothing, a tap does nothing: thumbs rest there.
class UIFader : public Image, public IPointerClick {
public:
    /// Goes right behind the view and follows its wishes; without one it goes away.
    void PutUnder(BaseUIView* top);
    BaseUIView* GetView() const { return view; }

    void OnPointerClick(const PointerEvent& event) override;

protected:
    void Paint(Painter& painter) override;

private:
    Ref<BaseUIView> view;
};
