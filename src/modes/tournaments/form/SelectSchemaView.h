#pragma once

#include "modes/tournaments/form/TournamentPickerData.h"
#include "ui/framework/ViewOf.h"

#include <vector>

class Button;
class Label;
class SchemaLine;

/// Divides a tournament's prize among the first twenty ranks. It can be confirmed once all of it is given
/// away, and to the first ranks without a gap.
class SelectSchemaView : public ViewOf<SelectSchemaViewData> {
public:
    // For the layout
    void RefreshButtons();
    void OnSubmit();

protected:
    void OnBeforeShow(const SelectSchemaViewData& data) override;

private:
    friend Reflection;

    Ref<SchemaLine> lineTemplate;
    Ref<Label> total;
    Ref<Button> buttonSubmit;

    std::vector<Ref<SchemaLine>> lines;
    SelectSchemaViewData viewData;
};
