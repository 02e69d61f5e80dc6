#pragma once

#include "ui/framework/BaseUIView.h"

#include <vector>

class Button;
class ChooseClassCell;
class Label;

/// Asks new players which classes they like. Their answer determines the teams they can choose from.
class ChooseYourClass : public BaseUIView {
public:
    /// Whether the player has no team and too few Vexos to create one.
    static bool IsNeeded();

protected:
    void OnFirstFrame() override;

private:
    friend Reflection;

    void OnToggleChanged(const ChooseClassCell& cell);
    void OnClickNext();
    void Refresh();
    int CountSelected() const;

    Ref<Label> textDetail;
    std::vector<Ref<ChooseClassCell>> cells; ///< one per class
    Ref<Button> buttonNext;
};
