#pragma once

#include "modes/tournaments/form/TournamentPickerData.h"
#include "ui/framework/ViewOf.h"

#include <vector>

class Button;
class Label;
class SchemaLine;

/// Lets the host divide a tournament's prize among the first twenty ranks. The host can only confirm if the
/// shares add up to 100 percent and no rank between two winners is left out.
class SelectSchemaView : public ViewOf<SelectSchemaViewData> {
public:
    // Called by the layout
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
