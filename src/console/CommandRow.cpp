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

/// A number that nobody has typed.
static constexpr const char* nothing = "0";

/// Commands that ask for nothing needn't describe themselves.
static const Fields& GetFields(const ConsoleCommand& command) {
    static const Fields none;
    const ClassType* type = ClassType::Of(command);
    return type ? type->AllFields() : none;
}

void CommandRow::Setup(ListedCommand& shown) {
    listed = &shown;
    name->SetText(shown.name);
    ShowFields();
}

void CommandRow::ReadStored() {
    if (listed->command->ReadStored()) ShowFields();
}

void CommandRow::ShowFields() {
    ConsoleCommand& command = *listed->command;
    const Fields& fields = GetFields(command);
    void* object = dynamic_cast<void*>(&command);
    const std::vector<std::string> options =
        fields.empty() ? std::vector<std::string>() : command.GetOptions(fields[0]->name);
    choice->GetObject()->SetActive(!options.empty());
    if (!options.empty()) choice->Setup({options.begin(), options.end()}, 0);

    UIHelper::ResizeListEntries(inputs, options.empty() ? static_cast<int>(fields.size()) : 0, input.Get());
    for (std::size_t i = 0; i < inputs.size() && i < fields.size(); ++i) {
        inputs[i]->SetPlaceholder(fields[i]->name);
        const std::string value = fields[i]->type->ToText(fields[i]->In(fields[i].In(object)));
        inputs[i]->SetTextSilently(value == nothing ? "" : value); // so that its name is seen
    }
}

/// False when one isn't what the command needs, which is then marked.
bool CommandRow::ReadFields() {
    const Fields& fields = GetFields(*listed->command);
    void* object = dynamic_cast<void*>(listed->command.get());
    bool isGood = true;
    for (std::size_t i = 0; i < fields.size(); ++i) {
        const bool isChosen = choice->GetObject()->IsActive();
        std::string text = isChosen ? choice->GetValueData().text : inputs[i]->GetText();
        if (text.empty() && fields[i]->type->kind != Type::Kind::Text) text = nothing;
        const bool isRead = fields[i]->type->FromText(fields[i]->In(fields[i].In(object)), text);
        if (!isChosen) inputs[i]->SetWrong(!isRead);
        isGood = isGood && isRead;
    }
    return isGood;
}

void CommandRow::OnRun() {
    if (!ReadFields()) return;
    listed->command->Run();
    onDone(*listed);
}
