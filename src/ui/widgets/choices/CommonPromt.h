#pragma once

#include "ui/framework/IMoneyQuestion.h"
#include "ui/framework/ViewOf.h"

#include <string>

class Button;
class InputField;
class Label;

/// The question that a CommonPromt asks.
struct CommonPromtData {
    bool closable = false;
    bool hideOnSubmit = true;
    /// The height of the field. With one line, Return submits; with more, it starts a new line.
    int lines = 1;
    /// 0 means no limit.
    int characterLimit = 0;
    // If these three are empty, they take up no space.
    std::string title = {};
    std::string message = {};
    std::string warning = {};
    std::string button = {};
    std::string defaultValue = {};
    std::string placeholder = {};
    Callback<std::string> onSubmit = {};
};

/// Asks the player for a text, such as a name, a code, or the password of something that may cost a fee. The
/// prompt doesn't check the answer. A caller that does sets `hideOnSubmit` to false, and then either hides
/// the prompt or calls Setup again with a warning:
///
///     UIManager::Instance()->Show(ViewNames::CommonPromt, {.initData = CommonPromt::ViewData{…}});
class CommonPromt : public ViewOf<CommonPromtData>, public IMoneyQuestion {
public:
    using ViewData = CommonPromtData;

    /// Can also be called while the prompt is shown. The field then contains `defaultValue` again.
    void Setup(const ViewData& data);
    void OnSubmit();

    /// Shows the field with this many lines, to try how that looks.
    void testHigh(int lines);

protected:
    void OnEnabled() override;
    void OnBeforeShow(const ViewData& data) override;
    void OnShown() override;

private:
    friend Reflection;

    void ApplyLineCount();

    Ref<Button> buttonClose;
    Ref<InputField> inputField;
    Ref<Label> titleText;
    Ref<Label> messageText;
    Ref<Label> warningText;
    Ref<Label> buttonText;
    /// The field's height per line.
    float lineHeight = 73;

    ViewData viewData;
    int showCount = 0;
};
