#include "console/CommandRow.h"

#include "engine/core/Reflect.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "ui/framework/UIHelper.h"
#include "ui/widgets/choices/EnumSelector.h"

REFLECT(CommandRow, Component) {
    FIELDS(name, input, choice);
    METHODS(OnRun);
}

using Fields = std::vector<ClassType::Found<Field>>;

/// Numbers that haven't been entered are 0, and their inputs are empty.
static constexpr const char* unsetNumber = "0";

/// The command's reflected fields. A command without fields doesn't need a REFLECT.
static const Fields& GetFields(const ConsoleCommand& command) {
    static const Fields none;
    const ClassType* type = ClassType::Of(command);
    return type ? type->AllFields() : none;
}

/// Returns the address of the field's value in the command.
static void* FindValue(const ClassType::Found<Field>& field, ConsoleCommand& command) {
    void* object = dynamic_cast<void*>(&command);
    return field->In(field.In(object));
}

void CommandRow::Setup(ListedCommand& entry) {
    listed = &entry;
    name->SetText(entry.name);
    ShowFields();
}

void CommandRow::LoadStoredValues() {
    const bool hasValues = listed->command->LoadStoredValues();
    if (hasValues) ShowFields();
}

void CommandRow::ShowFields() {
    ConsoleCommand& command = *listed->command;
    const Fields& fields = GetFields(command);
    std::vector<std::string> options; // only commands with a single field have any
    if (!fields.empty()) options = command.GetOptions(fields[0]->name);
    choice->GetObject()->SetActive(!options.empty());
    constexpr int firstOption = 0;
    if (!options.empty()) choice->Setup({options.begin(), options.end()}, firstOption);

    const std::size_t inputCount = options.empty() ? fields.size() : 0;
    UIHelper::ResizeListEntries(inputs, static_cast<int>(inputCount), input.Get());
    for (std::size_t i = 0; i < inputCount; ++i) {
        inputs[i]->SetPlaceholder(fields[i]->name);
        const std::string value = fields[i]->type->ToText(FindValue(fields[i], command));
        // An empty input shows the field's name as its placeholder.
        inputs[i]->SetTextSilently(value == unsetNumber ? "" : value);
    }
}

/// Reads the inputs into the command. Returns false if a value is invalid, and marks its input.
bool CommandRow::ReadFields() {
    ConsoleCommand& command = *listed->command;
    const Fields& fields = GetFields(command);
    const bool hasOptions = choice->GetObject()->IsActive();
    bool areValid = true;
    for (std::size_t i = 0; i < fields.size(); ++i) {
        const Type& type = *fields[i]->type;
        std::string text = hasOptions ? choice->GetSelectedOption().text : inputs[i]->GetText();
        if (text.empty() && type.kind != Type::Kind::Text) text = unsetNumber;
        const bool isValid = type.FromText(FindValue(fields[i], command), text);
        if (!hasOptions) inputs[i]->SetWrong(!isValid);
        areValid = areValid && isValid;
    }
    return areValid;
}

void CommandRow::OnRun() {
    const bool areValid = ReadFields();
    if (!areValid) return;
    listed->command->Run();
    onDone(*listed);
}
