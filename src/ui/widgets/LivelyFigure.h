#pragma once

#include "engine/core/Component.h"
#include "engine/ui/PointerEvents.h"

/// Gives the figure on its object, or on one below, a mind of its own: now and then it does something else
/// than standing there, and it is glad when it is touched.
class LivelyFigure : public Component, public IPointerClick {
public:
    void OnPointerClick(const PointerEvent& event) override;

protected:
    void OnFirstFrame() override;

private:
    void Do(std::string_view animation);
    Routine Live();
};
