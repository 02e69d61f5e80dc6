#pragma once

#include "console/ConsoleCommand.h"
#include "engine/core/Component.h"

#include <vector>

class EnumSelector;
class InputField;
class Label;

/// A command in the console: an input for each of its fields, and the button that runs it.
class CommandRow : public Component {
public:
    void Setup(ListedCommand& entry);
    /// Shows the command's stored values in the inputs, if it has any.
    void LoadStoredValues();
    /// For the layout's button
    void OnRun();

    /// Raised after the command has run.
    Event<const ListedCommand&> onDone;

private:
    friend Reflection;

    void ShowFields();
    bool ReadFields();

    Ref<Label> name;
    Ref<InputField> input; ///< Template that is copied for each field
    Ref<EnumSelector> choice;

    ListedCommand* listed = nullptr;
    std::vector<Ref<InputField>> inputs;
};
