#pragma once

#include "console/ConsoleCommand.h"
#include "engine/core/Component.h"

#include <vector>

class EnumSelector;
class InputField;
class Label;

/// A command with a field for all that it asks for, and the button that runs it.
class CommandRow : public Component {
public:
    void Setup(ListedCommand& entry);
    /// Shows what is stored by now, where the command begins with that.
    void LoadStoredValues();
    /// For the layout's button.
    void OnRun();

    /// It ran.
    Event<const ListedCommand&> onDone;

private:
    friend Reflection;

    void ShowFields();
    bool ReadFields();

    Ref<Label> name;
    Ref<InputField> input; ///< The pattern of all.
    Ref<EnumSelector> choice;

    ListedCommand* listed = nullptr;
    std::vector<Ref<InputField>> inputs;
};
